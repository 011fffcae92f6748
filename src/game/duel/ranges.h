#pragma once
#include "game/duel/effects.h"
#include "stage/canvas.h"

namespace duel {

// Draws the reach of a blow on the floor.
class Sector : public Node {
public:
    explicit Sector(Color color) : color_(color) {}
    void setReach(const Reach& reach);

protected:
    void draw(stage::Canvas& canvas) override;

private:
    void quad(Point a, Point b, Point c, Point d, double alpha);
    void band(double inner, double outer, double from, double to, double alpha);

    Color color_;
    std::vector<stage::Vertex2> corners_;
};

// Shows where a general can go and what its blows can reach, including buffs. All three are hidden at first.
struct Ranges {
    explicit Ranges(Node& layer);
    void fit(const Hero& hero, Point origin);
    void follow(Point place, double angle);
    void show(bool moveShown, bool attackShown, bool skillShown);

    Image* move;
    Sector *attack, *skill;
};

}  // namespace duel
