#pragma once

namespace host {

// Huge pages speed up the start, which fills large buffers. In a running game the heap grows by a few nodes at a time,
// and getting a whole huge page ready for them can take longer than a frame.
void doWithoutHugePages();

// What was freed stays with the process. To give it back and get it anew can take 6 ms for each MB, and a window's
// pictures have many.
void keepFreedMemory();

}  // namespace host
