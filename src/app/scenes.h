#pragma once

// Tells the scene manager what each kind of scene consists of.
void wireScenes();
