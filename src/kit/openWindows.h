#pragma once

bool questionIsOpen();

// Whether a window or a question is open. What is worth seeing waits until none is.
bool windowIsOpen();

// Whether the player has one to close: a banner of rewards passes by itself.
bool windowHoldsPlayer();
