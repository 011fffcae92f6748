#pragma once
#include <algorithm>
#include <array>
#include <ctime>
#include <vector>

#include "bench/once.h"

// For benches that compare two things: the medians of many short runs.
namespace bench {

struct Median {
    double cpu, wall;  // milliseconds; `cpu` is the time of this thread only
};

inline double milliseconds(clockid_t clock) {
    timespec time{};
    clock_gettime(clock, &time);
    return time.tv_sec * 1e3 + time.tv_nsec / 1e6;
}

// Runs the works by turns, so that other programs on the machine disturb them equally.
template <class... Works>
std::array<Median, sizeof...(Works)> medians(int count, Works&&... works) {
    std::array<std::vector<double>, sizeof...(Works)> cpu, wall;
    auto run = [&](std::size_t i, auto& work) {
        const double wallBefore = milliseconds(CLOCK_MONOTONIC), cpuBefore = milliseconds(CLOCK_THREAD_CPUTIME_ID);
        work();
        cpu[i].push_back(milliseconds(CLOCK_THREAD_CPUTIME_ID) - cpuBefore);
        wall[i].push_back(milliseconds(CLOCK_MONOTONIC) - wallBefore);
    };
    for (int round = 0; round < bench::rounds(count); ++round) {
        std::size_t i = 0;
        (run(i++, works), ...);
    }
    auto middle = [](std::vector<double>& times) {
        std::ranges::nth_element(times, times.begin() + times.size() / 2);
        return times[times.size() / 2];
    };
    std::array<Median, sizeof...(Works)> result;
    for (std::size_t i = 0; i < result.size(); ++i) result[i] = {middle(cpu[i]), middle(wall[i])};
    return result;
}

}  // namespace bench
