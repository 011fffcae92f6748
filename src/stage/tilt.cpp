/*
 * Leans a plane back in perspective and cancels that lean for whatever stands on it. TiltedPlane
 * adds a lean about its middle to its node transform; Standing gathers the transforms up to the
 * nearest plane and builds the opposite from that plane's height_ and away_.
 */
#include "stage/tilt.h"

#include <numbers>

#include "stage/window.h"

namespace stage {
namespace {

const double eyeDistance = designSize.height / 1.1566;

Transform moved(Vec2 by) { return {1, 0, by.x, 0, 1, by.y}; }

}  // namespace

TiltedPlane::TiltedPlane(double degrees)
    : degrees_(degrees),
      height_(std::cos(degrees * std::numbers::pi / 180)),
      away_(-std::sin(degrees * std::numbers::pi / 180) / eyeDistance) {}

Transform TiltedPlane::transform() const {
    const Vec2 middle{width() / 2, height() / 2};
    const Transform lean{1, 0, 0, 0, height_, 0, 0, away_, 1};
    return Node::transform() * moved(middle) * lean * moved({-middle.x, -middle.y});
}

// The plane leans everything back. This is the upright picture, seen through that transform.
Transform Standing::transform() const {
    const Transform own = Node::transform();
    Transform between;
    const Node* above = parent();
    for (; above && !dynamic_cast<const TiltedPlane*>(above); above = above->parent())
        between = above->transform() * between;
    const auto* plane = static_cast<const TiltedPlane*>(above);
    if (!plane || plane->away_ == 0) return own;

    const double h = plane->height_, k = plane->away_, zoom = between.a;
    const Vec2 ground{between.tx - plane->width() / 2, between.ty - plane->height() / 2};
    const Vec2 at = position();
    // For a point d below position(), the last row changes the divisor by -k * zoom / h * d and
    // the lean adds the same amount back. The whole node is thus divided like its position and
    // keeps its shape.
    const Transform upright{1, k * ground.x / h, at.x, 0, (1 + k * ground.y) / h, at.y, 0, -k * zoom / h, 1};
    return upright * moved({-at.x, -at.y}) * own;
}

}  // namespace stage
