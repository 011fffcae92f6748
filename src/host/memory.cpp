#include "host/memory.h"

#include <sys/prctl.h>

extern "C" {
// The allocator of release builds, jemalloc, reads its settings here. Freed memory stays with the process: returning it
// and getting it back can take 6 ms for each MB, and the pictures of a window take many.
const char* malloc_conf = "dirty_decay_ms:-1,muzzy_decay_ms:-1";
}

namespace host {

void doWithoutHugePages() { prctl(PR_SET_THP_DISABLE, 1, 0, 0, 0); }

}  // namespace host
