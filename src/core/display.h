#pragma once
#include "stage/geometry.h"

// The design surface of 1280 x 720 points, and the part of it that is visible when it covers a screen of a given shape.
// Layouts are placed by these points and scaled by `scale`. The client's window shows the whole surface between bars,
// so there `scale` is 1 and the points lie on the picture's own edges, also after the window was resized.
class Display {
public:
    Display();  // for the picture between the bars of the open window
    explicit Display(stage::Size pixels);

    stage::Size sizeInPixels, size, visibleSize;
    stage::Vec2 visibleOrigin;
    double width, height, cx, cy, left, right, bottom, top, scale;
    stage::Vec2 center, left_top, left_bottom, left_center, right_top, right_bottom, right_center, top_center,
        bottom_center;
};

inline Display* g_display = nullptr;
