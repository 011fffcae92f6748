#pragma once
#include "stage/geometry.h"

// The design surface of 1280 x 720 points and the part of it that a screen of this shape would show when filled whole.
// Windows are placed by these points and scale their content by `scale`, so that they fit narrow screens.
class Display {
public:
    Display();
    explicit Display(stage::Size pixels);

    stage::Size sizeInPixels, size, visibleSize;
    stage::Vec2 visibleOrigin;
    double width, height, cx, cy, left, right, bottom, top, scale;
    stage::Vec2 center, left_top, left_bottom, left_center, right_top, right_bottom, right_center, top_center,
        bottom_center;
};

inline Display* g_display = nullptr;
