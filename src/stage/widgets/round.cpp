#include "stage/widgets/round.h"

#include <numbers>

namespace stage {
namespace {

enum class Rim { ellipse, box };

// A fan around the middle that covers this part of a clockwise turn, starting at twelve o'clock.
void drawFan(Canvas& canvas, const Image& image, double turns, Rim rim) {
    constexpr int steps = 48;  // a multiple of eight, so that the corners of a box are included
    const auto corner = [&](Vec2 uv) { return Vertex2{{uv.x * image.width(), uv.y * image.height()}, uv}; };
    const auto onRim = [&](double turn) {
        const double x = std::sin(turn * 2 * std::numbers::pi), y = std::cos(turn * 2 * std::numbers::pi);
        const double reach = rim == Rim::box ? 0.5 / std::max(std::abs(x), std::abs(y)) : 0.5;
        return corner({0.5 + x * reach, 0.5 + y * reach});
    };
    std::array<Vertex2, 3 * steps> corners;
    std::size_t count = 0;
    for (double step = 0; step < turns * steps; ++step) {
        corners[count++] = corner({0.5, 0.5});
        corners[count++] = onRim(step / steps);
        corners[count++] = onRim(std::min((step + 1) / steps, turns));
    }
    canvas.triangles(image.picture(), std::span(corners).first(count));
}

}  // namespace

void RoundImage::draw(Canvas& canvas) {
    if (picture()) drawFan(canvas, *this, 1, Rim::ellipse);
}

NodePtr RoundImage::copy() const {
    auto image = std::make_shared<RoundImage>(path());
    image->setSize(size());
    return image;
}

void RadialBar::draw(Canvas& canvas) { drawFan(canvas, *this, percent_ / 100, picture() ? Rim::box : Rim::ellipse); }

NodePtr RadialBar::copy() const {
    auto bar = std::make_shared<RadialBar>(path());
    bar->setSize(size());
    bar->percent_ = percent_;
    return bar;
}

}  // namespace stage
