#pragma once

namespace host {

// Huge pages speed up the start, which fills large buffers. In a running game the heap grows by a few nodes at a time,
// and preparing a whole huge page for them can take longer than a frame.
void doWithoutHugePages();

}  // namespace host
