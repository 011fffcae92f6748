#pragma once
#include <cmath>

namespace data {
struct Duel_map_para;
}

// The plane of a duel: 1280 x 960 points, y up; angles are degrees, counter-clockwise from +x, of any size.
namespace duel {

constexpr double stageWidth = 1280, stageHeight = 960;
constexpr double m_RoleRadius = 25;      // radius of the disc that stands for a general
constexpr double m_MoveSinDivCos = 0.5;  // height of a move ellipse divided by its width

struct Point {
    double x{}, y{};
    friend Point operator+(Point a, Point b) { return {a.x + b.x, a.y + b.y}; }
    friend Point operator-(Point a, Point b) { return {a.x - b.x, a.y - b.y}; }
    friend Point operator*(Point a, double k) { return {a.x * k, a.y * k}; }
    bool operator==(const Point&) const = default;
    double length() const { return std::sqrt(x * x + y * y); }
};

// A sector of a ring around a general. Its middle points where the general aims.
struct Reach {
    double min{}, max{}, angle{};
};

double directionOf(Point way);  // -180 to 180; 0 for a way without length
Point heading(double degrees);  // a vector of length 1
Point onEllipse(double degrees, double radius);
int octantOf(double degrees);  // 0 right, 2 up, 4 left, 6 down

// Tells whether a blow from a place in a direction touches the body of a general at `target`.
bool hits(Point from, double aim, const Reach& reach, Point target);

bool onFloor(const data::Duel_map_para& floor, Point point);

// Keeps a drag inside the move ellipse. A point beyond it is moved to the ellipse's point of the same parameter angle,
// which doesn't lie on the straight line to the centre.
Point checkMovePoint(Point origin, Point wanted, double radius);
// Keeps a drag on the floor. It ends at the edge; a general who stands on the edge already slides along it.
Point checkWantPoint(const data::Duel_map_para& floor, Point origin, Point wanted, double radius);

}  // namespace duel
