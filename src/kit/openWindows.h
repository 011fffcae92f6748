#pragma once

bool questionIsOpen();

// Whether a window or a question is open. Things worth seeing wait until none is.
bool windowIsOpen();

// Whether the player has to close something. A banner of rewards passes by itself.
bool windowHoldsPlayer();
