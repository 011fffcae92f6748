/*
 * Offers a single function, so callers open the window without knowing its class.
 */
#pragma once

namespace kingInfoLayer {
void open();
}
