/*
 * Answers the geometric questions of a duel: whether a blow touches a body, and where a drag may
 * end. `hits` tries the target's centre against the sector first and the sector's two straight
 * sides second. `checkWantPoint` turns the floor's corner list into edges, looks for where the
 * drag crosses them and slides along an edge if the drag is blocked at once. Nothing here keeps
 * state between calls.
 */
#include "duel/geometry.h"

#include <numbers>

#include "data/duel.h"

namespace duel {
namespace {

double dot(Point a, Point b) { return a.x * b.x + a.y * b.y; }
double cross(Point a, Point b) { return a.x * b.y - a.y * b.x; }

// Brings an angle into 0 to 360, both included: 360 stays a full circle, 400 becomes 40.
double normalized(double angle) {
    const double rest = std::abs(angle) <= 360 ? angle : std::fmod(angle, 360);
    return rest < 0 ? 360 + rest : rest;
}

// The difference is folded at 180 so that sectors work across 0 degrees: direction 350 and aim 10
// are 340 apart, which becomes 20 and fits a width of 60.
bool inSector(double direction, double aim, double width) {
    const double opening = normalized(width);
    if (opening >= 360) return true;
    const double apart = std::abs(normalized(direction) - normalized(aim));
    return (apart > 180 ? std::abs(apart - 360) : apart) <= opening / 2;
}

bool overlap(double a, double b, double c, double d) {
    return std::min(a, b) <= std::max(c, d) && std::min(c, d) <= std::max(a, b);
}

// Tells whether a segment crosses the edge of the body. A segment that lies wholly inside doesn't.
bool crossesBody(Point begin, Point end, Point body) {
    // The length must not be 0, since the way is divided by it. `hits` ensures this by turning
    // away rings thinner than 2 first.
    const double length = (end - begin).length();
    const Point way = (end - begin) * (1 / length), off = begin - body;
    const double a = dot(way, way), b = 2 * dot(off, way), c = dot(off, off) - m_RoleRadius * m_RoleRadius;
    const double discriminant = b * b - 4 * a * c;
    if (discriminant < 0) return false;
    const auto within = [&](double along) { return along >= 0 && along <= length; };
    return within((-b - std::sqrt(discriminant)) / (2 * a)) || within((-b + std::sqrt(discriminant)) / (2 * a));
}

struct Edge {
    Point begin, end;
};

std::vector<Edge> edgesOf(const data::Duel_map_para& floor) {
    // `move_range` is a flat list x, y, x, y. With 4 corners, edge 3 runs from corner 3 back to
    // corner 0 through the modulo.
    const std::size_t corners = floor.move_range.size() / 2;
    const auto corner = [&](std::size_t i) {
        return Point{double(floor.move_range[i % corners * 2]), double(floor.move_range[i % corners * 2 + 1])};
    };
    std::vector<Edge> edges;
    for (std::size_t i = 0; i < corners; ++i) edges.push_back({corner(i), corner(i + 1)});
    return edges;
}

// Tolerates rounding: a point that was computed to lie on an edge counts as inside.
bool nearlyOnFloor(const std::vector<Edge>& edges, Point point) {
    return std::ranges::none_of(edges, [&](const Edge& edge) {
        const Point along = edge.end - edge.begin, off = point - edge.begin;
        // The corners have to run counter-clockwise, as the floor is taken to lie left of each
        // edge. The cross product is the distance from the line times the edge's length: for an
        // edge from (0, 0) to (100, 0), the point (50, -0.5) gives 50 and passes, while (50, -2)
        // gives 200 and fails.
        return -cross(along, off) >= std::max(along.length(), 1e-7) && dot(along, off) >= 0;
    });
}

bool clampInto(double& value, double a, double b) {
    const double low = std::min(a, b), high = std::max(a, b);
    if (value < low - 0.001 || value > high + 0.001) return false;
    value = std::clamp(value, low, high);
    return true;
}

std::optional<Point> crossing(const Edge& move, const Edge& edge) {
    const Point way = move.end - move.begin, along = edge.end - edge.begin;
    // Parallel lines have no single crossing, and the division below would blow up.
    if (std::abs(cross(way, along)) < 0.00001) return {};
    Point at = move.begin + way * (cross(edge.begin - move.begin, along) / cross(way, along));
    // The lines are endless, so the crossing must also lie within the extent of both segments,
    // give or take 0.001.
    for (const Edge& extent : {edge, move})
        if (!clampInto(at.x, extent.begin.x, extent.end.x) || !clampInto(at.y, extent.begin.y, extent.end.y)) return {};
    return at;
}

// Expects an origin on the edge, so that the nearer end lies opposite the farther one. With origin
// (50, 0), an edge from (0, 0) to (200, 0), a move of (-80, -30) and radius 100, the projection is
// -80, which the nearer end limits to -50: the slide stops at (0, 0).
std::optional<Point> slide(const Edge& edge, Point origin, Point move, double radius) {
    Point far = edge.end - origin, near = edge.begin - origin;
    if (near.length() > far.length()) std::swap(far, near);
    const double length = far.length();
    if (length < 1) return {};
    const double most = onEllipse(directionOf(far), radius).length();
    const double step = std::clamp(std::clamp(dot(move, far) / length, -most, most), -near.length(), length);
    return origin + far * (step / length);
}

}  // namespace

double directionOf(Point way) { return std::atan2(way.y, way.x) * 180 / std::numbers::pi; }

Point heading(double degrees) {
    const double radians = degrees * (std::numbers::pi / 180);
    return {std::cos(radians), std::sin(radians)};
}

// The degrees are the ellipse's parameter, not the direction of the result: 45 with radius 100
// gives about (70.7, 35.4), which points to about 27 degrees.
Point onEllipse(double degrees, double radius) {
    const Point way = heading(degrees);
    return {radius * way.x, radius * m_MoveSinDivCos * way.y};
}

// Adding 22.5 centres each octant on its direction: 350 becomes 372, then 12, thus octant 0.
int octantOf(double degrees) { return static_cast<int>(std::floor(normalized(degrees) + 22.5)) % 360 / 45; }

bool hits(Point from, double aim, const Reach& reach, Point target) {
    const double distance = (target - from).length();
    if (inSector(directionOf(target - from), aim, reach.angle))
        return overlap(distance - m_RoleRadius, distance + m_RoleRadius, reach.min, reach.max);
    // The centre is outside the sector, but the disc may still reach over one of its sides.
    if (reach.max - reach.min < 2 || reach.max < 2 || reach.angle < 2) return false;
    const auto edgeHits = [&](double edge) {
        return crossesBody(from + heading(edge) * reach.min, from + heading(edge) * reach.max, target);
    };
    return edgeHits(aim - reach.angle / 2) || edgeHits(aim + reach.angle / 2);
}

bool onFloor(const data::Duel_map_para& floor, Point point) { return data::isWalkable(floor, point.x, point.y); }

Point checkMovePoint(Point origin, Point wanted, double radius) {
    const Point way = wanted - origin, limit = onEllipse(directionOf(way), radius);
    return dot(way, way) > dot(limit, limit) ? origin + limit : wanted;
}

Point checkWantPoint(const data::Duel_map_para& floor, Point origin, Point wanted, double radius) {
    if (onFloor(floor, wanted)) return wanted;
    const std::vector<Edge> edges = edgesOf(floor);
    Point place = wanted;
    const Edge* left = nullptr;
    if ((wanted - origin).length() >= 1)
        for (const Edge& edge : edges)
            if (const auto at = crossing({origin, wanted}, edge))
                if (!left || (*at - origin).length() > (place - origin).length()) place = *at, left = &edge;
    if (left && (place - origin).length() < 1) place = slide(*left, origin, wanted - origin, radius).value_or(place);
    return nearlyOnFloor(edges, place) ? place : origin;
}

}  // namespace duel
