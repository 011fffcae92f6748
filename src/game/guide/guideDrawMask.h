#pragma once
#include "stage/node.h"

// Darkens the whole screen except for a hole with a soft edge.
class GuideVeil : public stage::Node {
public:
    explicit GuideVeil(bool hidden);

    void showCircle(stage::Vec2 middle, double radius);
    void showRect(const stage::Rect& hole);
    // Flashes: the hole shrinks to its size from a much larger one. A hidden veil becomes visible for this.
    void kel_palyTips();

private:
    void draw(stage::Canvas& canvas) override;

    // Both kinds of hole are a rectangle (`half_` is half its size, 0 for a circle) with a rim of `radius_` around it.
    stage::Vec2 middle_, half_;
    double radius_ = 0;
    double flashScale_ = 1;  // size of the hole when a flash begins, relative to its real size
    double flashed_ = 1;     // seconds since the last flash began
    bool hidden_;
};
