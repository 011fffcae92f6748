#pragma once
#include <algorithm>
#include <vector>

// The squares over which the head walks, both ends included. Whoever starts on square 3 takes the short cut through 15
// and 16. Where no route holds both squares it leaps: the path is the last one alone.
inline std::vector<int> boardPath(int from, int to) {
    constexpr int fork = 3, lastOfRing = 14;
    const std::vector<int> route = from == fork || std::max(from, to) > lastOfRing
                                       ? std::vector{1, 2, 3, 15, 16, 10, 11, 12, 13, 14}
                                       : std::vector{1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14};
    auto square = std::ranges::find(route, from);
    if (square == route.end() || !std::ranges::count(route, to)) return {to};
    std::vector<int> path{from};
    while (path.back() != to) {
        if (++square == route.end()) square = route.begin();
        path.push_back(*square);
    }
    return path;
}
