#pragma once

// Tells the scene manager the parts of each kind of scene.
void wireScenes();
