#pragma once
#include <functional>
#include <optional>

#include "stage/node.h"

// Blocks every touch outside its target, and counts the wrong taps.
class GuideEventMask : public stage::Node {
public:
    GuideEventMask();

    std::optional<stage::Rect> passRect;   // the target on the screen; empty: every touch is blocked
    std::optional<stage::Rect> twinRect;   // a second target with the same effect
    std::function<void()> clickCallback;   // replaces the action of the node in the rectangle
    std::function<void()> hitCallback;     // runs at each touch on the target
    std::function<void()> failedCallback;  // runs at each wrong tap
    std::function<void()> madCallback;     // runs at the seventh wrong tap in a row

private:
    stage::Answer begin(const stage::Touch& touch);
    void end(const stage::Touch& touch);
    bool passes(stage::Vec2 place) const {
        return passRect && (passRect->contains(place) || (twinRect && twinRect->contains(place)));
    }
    void hit();

    std::optional<int> finger_;  // the finger whose touch the mask has taken
    int wrong_ = 0;
};
