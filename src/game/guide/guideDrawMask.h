#pragma once
#include "stage/node.h"

// Darkens the screen but for a hole with a soft edge.
class GuideVeil : public stage::Node {
public:
    explicit GuideVeil(bool hidden);

    void showCircle(stage::Vec2 middle, double radius);
    void showRect(const stage::Rect& hole);
    // The hole closes in on its place from far out; a hidden veil shows for that.
    void kel_palyTips();

private:
    void draw(stage::Canvas& canvas) override;

    // Both kinds of hole are a rectangle with a rim of that radius around it.
    stage::Vec2 middle_, half_;
    double radius_ = 0;
    double flashScale_ = 1, flashed_ = 1;  // seconds since the last flash began
    bool hidden_;
};
