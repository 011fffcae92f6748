/*
 * Declares the one call that opens the workshop's window.
 */
#pragma once

namespace MillLayer {
void open();
}
