#pragma once
#include <cmath>

namespace data {
struct Duel_map_para;
}

// The plane of a duel: 1280 x 960 points, y up; angles are degrees, counter-clockwise from +x, of any size.
namespace duel {

constexpr double stageWidth = 1280, stageHeight = 960;
constexpr double m_RoleRadius = 25;      // every general is a disc
constexpr double m_MoveSinDivCos = 0.5;  // the height of a move ellipse by its width

struct Point {
    double x{}, y{};
    friend Point operator+(Point a, Point b) { return {a.x + b.x, a.y + b.y}; }
    friend Point operator-(Point a, Point b) { return {a.x - b.x, a.y - b.y}; }
    friend Point operator*(Point a, double k) { return {a.x * k, a.y * k}; }
    bool operator==(const Point&) const = default;
    double length() const { return std::sqrt(x * x + y * y); }
};

// A sector of a ring around a general, its axis where he aims.
struct Reach {
    double min{}, max{}, angle{};
};

double directionOf(Point way);  // -180 to 180; 0 for no way at all
Point heading(double degrees);  // of length 1
Point onEllipse(double degrees, double radius);
int octantOf(double degrees);  // 0 right, 2 up, 4 left, 6 down

// Whether a blow from there, aimed so, touches the body of a general at `target`.
bool hits(Point from, double aim, const Reach& reach, Point target);

bool onFloor(const data::Duel_map_para& floor, Point point);

// Keeps a drag inside the move ellipse. Beyond it, it ends at the ellipse's parameter angle, not on the line.
Point checkMovePoint(Point origin, Point wanted, double radius);
// Keeps it on the floor: it ends at the edge, and who stands on the edge already slides along it.
Point checkWantPoint(const data::Duel_map_para& floor, Point origin, Point wanted, double radius);

}  // namespace duel
