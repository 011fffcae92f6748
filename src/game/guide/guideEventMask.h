#pragma once
#include <functional>
#include <optional>

#include "stage/node.h"

// Takes every touch but those on its target, and counts the wrong taps.
class GuideEventMask : public stage::Node {
public:
    GuideEventMask();

    std::optional<stage::Rect> passRect;   // on the screen; without one nothing passes
    std::optional<stage::Rect> twinRect;   // what does the same as the target passes with it
    std::function<void()> clickCallback;   // runs in place of what lies in the rectangle
    std::function<void()> hitCallback;     // a touch has met the target
    std::function<void()> failedCallback;  // a wrong tap
    std::function<void()> madCallback;     // the seventh in a row

private:
    stage::Answer begin(const stage::Touch& touch);
    void end(const stage::Touch& touch);
    bool passes(stage::Vec2 place) const {
        return passRect && (passRect->contains(place) || (twinRect && twinRect->contains(place)));
    }
    void hit();

    std::optional<int> finger_;  // the one that it follows
    int wrong_ = 0;
};
