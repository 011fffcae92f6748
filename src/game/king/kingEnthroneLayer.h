/*
 * Declares the one function that opens the window of the king's court.
 */
#pragma once

namespace kingEnthroneLayer {
void open();
}
