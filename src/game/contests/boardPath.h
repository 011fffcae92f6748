#pragma once
#include <algorithm>
#include <vector>

// The squares that the player's piece (a head) walks over, with both ends. From square 3 it takes the short cut through
// 15 and 16. If no route connects the two squares, the piece jumps, and the path holds only the last square.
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
