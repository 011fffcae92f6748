#pragma once
#include <cstdlib>

namespace bench {

// With BENCH_ONCE in the environment a run only shows that every bench still works: each plays one round, and no limit
// counts.
inline bool once() { return std::getenv("BENCH_ONCE"); }
inline int rounds(int usual) { return once() ? 1 : usual; }

}  // namespace bench
