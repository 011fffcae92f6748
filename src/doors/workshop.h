// The mill, which makes materials one after the other.
//
// - `g_millData` (state/MillData.h) holds its queue. Every order is answered with the whole queue.
// - A finished product is collected by itself while the window is open, else by a tap on the mill.
#pragma once

namespace MillLayer {
void open();
}
