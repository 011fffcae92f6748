#pragma once

bool questionIsOpen();

// Whether a window or a question is open. What is worth seeing waits until none is.
bool windowIsOpen();
