/*
 * Builds the reach of a blow as coloured triangles around the node's own origin, facing angle 0.
 * The triangles are rebuilt only when the reach changes, while following a general just moves and
 * turns the node. Ranges puts two such sectors and the picture of the walking area on one layer,
 * and fit must give them their sizes before they are of use.
 */
#include "game/duel/ranges.h"

#include "duel/buffs.h"

namespace duel {
namespace {
constexpr double fill = 0.25, line = 0.65, faint = 0.45, lineWidth = 1.5;
constexpr Color yellow{255, 252, 0}, cyan{0, 255, 255};
}  // namespace

void Sector::quad(Point a, Point b, Point c, Point d, double alpha) {
    const Color color{color_.r, color_.g, color_.b, static_cast<std::uint8_t>(alpha * 255)};
    // The two triangles share the diagonal from a to c, so the corners must be given in order
    // around the outline.
    for (const Point corner : {a, b, c, a, c, d}) corners_.push_back({vec(corner), {}, color});
}

void Sector::band(double inner, double outer, double from, double to, double alpha) {
    quad(heading(from) * inner, heading(from) * outer, heading(to) * outer, heading(to) * inner, alpha);
}

void Sector::setReach(const Reach& reach) {
    corners_.clear();
    // A reach too narrow or without depth draws nothing, since the old corners are already gone.
    if (reach.angle < 2 || reach.max <= reach.min) return;
    // Halves are rounded up, so both sides stay equal: an angle of 45 gives 23 on each side.
    const int half = static_cast<int>(std::ceil(std::ceil(std::min(reach.angle, 360.0)) / 2));
    // Wider sectors get coarser steps to limit the triangles. Half of 60 and half of 180 both give
    // 60 strips.
    const int step = half <= 60 ? 2 : half < 180 ? 3 : 6;
    for (int from = -half; from < half; from += step) {
        // The last strip may be shorter: with half 80 and step 3 it runs from 79 to 80.
        const int to = std::min(from + step, half);
        band(reach.min, reach.max, from, to, fill);
        band(reach.max - lineWidth, reach.max, from, to, line);
        band(reach.max, reach.max + lineWidth, from, to, faint);
        // Close to the centre the inner edge is left without a line.
        if (reach.min <= 20) continue;
        band(reach.min, reach.min + lineWidth, from, to, line);
        band(reach.min - lineWidth, reach.min, from, to, faint);
    }
    // A full circle has no straight sides to draw.
    if (reach.angle >= 359) return;
    for (const int edge : {-half, half}) {
        const Point near = heading(edge) * reach.min, far = heading(edge) * reach.max,
                    side = heading(edge + 90) * lineWidth;
        quad(near - side, far - side, far + side, near + side, line);
    }
}

void Sector::draw(stage::Canvas& canvas) {
    if (!corners_.empty()) canvas.triangles(nullptr, corners_);
}

Ranges::Ranges(Node& layer)
    : move(layer.add(std::make_shared<Image>("tournament/move_range.png"), 1)),
      attack(layer.add(std::make_shared<Sector>(yellow), 2)),
      skill(layer.add(std::make_shared<Sector>(cyan), 3)) {
    move->setAnchor(0.5, 0.5);
    move->setName("move_range");
    attack->setName("attack_range");
    skill->setName("skill_range");
    show(false, false, false);
}

void Ranges::fit(const Hero& hero, Point origin) {
    // The height has its own factor, which turns the circle into an ellipse.
    move->setSize({2 * moveRadius(hero), 2 * moveRadius(hero) * m_MoveSinDivCos});
    move->setPosition(vec(origin));
    attack->setReach(widenedAttack(hero));
    skill->setReach(hero.skillReach());
}

void Ranges::follow(Point place, double angle) {
    for (Sector* sector : {attack, skill}) {
        sector->setPosition(vec(place));
        sector->setRotation(-angle);  // the stage turns clockwise
    }
}

void Ranges::show(bool moveShown, bool attackShown, bool skillShown) {
    move->setVisible(moveShown);
    attack->setVisible(attackShown);
    skill->setVisible(skillShown);
}

}  // namespace duel
