#pragma once
#include <cmath>
#include <numbers>

#include "stage/geometry.h"

// Degrees, 0 to 360, counter-clockwise; 0 points to the right.
inline double angleOf(stage::Vec2 way) {
    const double angle = std::atan2(way.y, way.x) * 180 / std::numbers::pi;
    return angle < 0 ? angle + 360 : angle;
}

// Soldiers and engines are drawn in five directions; the other three are mirrored pictures.
struct Facing {
    int direction;  // 0 to 7, counter-clockwise; 0 is to the right
    const char* clip;
    bool mirrored;
};

inline Facing facingOf(stage::Vec2 way) {
    constexpr const char* clips[] = {"Ce", "Bei45", "Bei", "Bei45", "Ce", "Zheng45", "Zheng", "Zheng45"};
    const int direction = static_cast<int>((angleOf(way) + 22.5) / 45) % 8;
    return {direction, clips[direction], direction >= 3 && direction <= 5};
}
