#pragma once
#include <algorithm>
#include <vector>

// The squares that the head walks over, including both ends. From square 3 it takes the short cut through 15 and 16.
// When no route holds both squares, the head leaps, and the path holds only the last one.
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
