#pragma once
#include <random>

namespace host {

// Random numbers for visual effects, for the values of archery and for the seed of a duel. Tests that depend on them
// set a seed and get the same run each time.
inline std::minstd_rand& chance() {
    static std::minstd_rand engine(std::random_device{}());
    return engine;
}

// A whole number from `least` to `most`, both included.
inline int random(int least, int most) { return std::uniform_int_distribution(least, most)(chance()); }

}  // namespace host
