#include "host/memory.h"

#include <mimalloc.h>
#include <sys/prctl.h>

// The checked builds do without this allocator.
#pragma weak mi_option_set

namespace host {

void doWithoutHugePages() { prctl(PR_SET_THP_DISABLE, 1, 0, 0, 0); }

void keepFreedMemory() {
#if MI_MALLOC_VERSION < 210
    constexpr mi_option_t option = mi_option_allow_decommit;
    constexpr long never = 0;
#else
    constexpr mi_option_t option = mi_option_purge_delay;
    constexpr long never = -1;
#endif
    if (mi_option_set) mi_option_set(option, never);
}

}  // namespace host
