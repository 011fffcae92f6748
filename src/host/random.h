#pragma once
#include <random>

namespace host {

// Chance, for what is only seen. Tests that look at its outcome seed it and get the same run each time.
inline std::minstd_rand& chance() {
    static std::minstd_rand engine(std::random_device{}());
    return engine;
}

// A whole number from `least` to `most`, both included.
inline int random(int least, int most) { return std::uniform_int_distribution(least, most)(chance()); }

}  // namespace host
