#pragma once
#include <sys/prctl.h>

namespace host {

// Huge pages speed up the start, which fills large buffers. In a running game the heap grows by a few nodes at a time,
// and getting a whole huge page ready for them can take longer than a frame.
inline void doWithoutHugePages() { prctl(PR_SET_THP_DISABLE, 1, 0, 0, 0); }

}  // namespace host
