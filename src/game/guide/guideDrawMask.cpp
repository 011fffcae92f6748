/*
 * Draws a dark veil around a hole as two rings of triangles, one fading at the rim and one
 * reaching far beyond the screen. The show methods set the hole's shape, and flashed_ counts
 * seconds in each frame to drive both the shrinking and the visibility. It starts at 1, so the
 * hole first appears at its real size and a hidden veil stays unseen until a flash.
 */
#include "game/guide/guideDrawMask.h"

#include <cmath>
#include <numbers>

#include "core/display.h"
#include "stage/canvas.h"

using stage::Vec2;

namespace {

constexpr double shrinks = 0.5, flashShows = 1;

}  // namespace

GuideVeil::GuideVeil(bool hidden) : hidden_(hidden) {
    setSize(g_display->size);
    eachFrame([this](double seconds) { flashed_ += seconds; });
}

void GuideVeil::showCircle(Vec2 middle, double radius) {
    middle_ = middle;
    half_ = {};
    radius_ = radius;
    flashScale_ = 10;
}

void GuideVeil::showRect(const stage::Rect& hole) {
    constexpr double corner = 12;
    middle_ = {hole.x + hole.width / 2, hole.y + hole.height / 2};
    // The corner radius is taken off here and added again by the rim: a width of 100 gives 38 + 12
    // = 50 to each side. Holes narrower than 24 keep a half size of 0 and come out 24 wide.
    half_ = {std::max(0.0, hole.width / 2 - corner), std::max(0.0, hole.height / 2 - corner)};
    radius_ = corner;
    flashScale_ = 12;
}

void GuideVeil::kel_palyTips() {
    // A flash that is still shrinking isn't restarted, so quick repeated calls don't hold the hole
    // at its largest.
    if (flashed_ >= shrinks) flashed_ = 0;
}

void GuideVeil::draw(stage::Canvas& canvas) {
    if (hidden_ && flashed_ >= flashShows) return;
    constexpr int perCorner = 13, points = 4 * perCorner;
    constexpr double beyondTheScreen = 4000;
    constexpr stage::Color clear{0, 0, 0, 0}, dark{0, 0, 0, 128};
    // Halfway through the shrinking, at 0.25 seconds, a circle is drawn at 5.5 times its size.
    const double scale = std::lerp(flashScale_, 1.0, std::min(1.0, flashed_ / shrinks));
    // The soft edge is a fifth of the rim, but at least 8 and never more than the rim: 12 gives 8,
    // and 100 gives 20.
    const double rim = radius_ * scale, edge = std::min(rim, std::max(8.0, rim / 5));

    const auto at = [&](int point, double out, stage::Color color) {
        // Each corner has 13 points from 0 to 90 degrees, both ends included, so straight sides
        // arise between neighbouring corners. Point 52 wraps to 0 and closes the ring.
        const int corner = point % points / perCorner;
        const double angle = (corner + point % perCorner / (perCorner - 1.0)) * std::numbers::pi / 2;
        const Vec2 from{corner == 0 || corner == 3 ? half_.x : -half_.x, corner < 2 ? half_.y : -half_.y};
        return stage::Vertex2{middle_ + from * scale + Vec2{std::cos(angle), std::sin(angle)} * out, {}, color};
    };
    std::vector<stage::Vertex2> corners;
    corners.reserve(points * 12);
    const auto band = [&](double inner, stage::Color within, double outer) {
        for (int i = 0; i < points; ++i)
            corners.insert(corners.end(), {at(i, inner, within), at(i, outer, dark), at(i + 1, outer, dark),
                                           at(i, inner, within), at(i + 1, outer, dark), at(i + 1, inner, within)});
    };
    band(rim - edge, clear, rim);
    band(rim, dark, rim + beyondTheScreen);
    canvas.triangles(nullptr, corners);
}
