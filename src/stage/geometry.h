#pragma once
#include <algorithm>
#include <array>
#include <cmath>
#include <cstdint>

// Points, sizes and colours. y points up, angles are degrees and turn clockwise, coordinates are double.
namespace stage {

struct Vec2 {
    double x{}, y{};
    friend Vec2 operator+(Vec2 a, Vec2 b) { return {a.x + b.x, a.y + b.y}; }
    friend Vec2 operator-(Vec2 a, Vec2 b) { return {a.x - b.x, a.y - b.y}; }
    friend Vec2 operator*(Vec2 a, double k) { return {a.x * k, a.y * k}; }
    bool operator==(const Vec2&) const = default;
    double length() const { return std::hypot(x, y); }
};

struct Size {
    double width{}, height{};
    bool operator==(const Size&) const = default;
};

struct Rect {
    double x{}, y{}, width{}, height{};
    bool operator==(const Rect&) const = default;
    double right() const { return x + width; }
    double top() const { return y + height; }
    bool contains(Vec2 p) const { return p.x >= x && p.x <= right() && p.y >= y && p.y <= top(); }
    bool meets(const Rect& o) const { return x < o.right() && o.x < right() && y < o.top() && o.y < top(); }
};

struct Color {
    std::uint8_t r{255}, g{255}, b{255}, a{255};
    bool operator==(const Color&) const = default;
};

inline Color operator*(Color x, Color y) {
    auto mix = [](int p, int q) { return static_cast<std::uint8_t>((p * q + 127) / 255); };
    return {mix(x.r, y.r), mix(x.g, y.g), mix(x.b, y.b), mix(x.a, y.a)};
}

// Maps a node's plane to the plane of its parent or of the screen. The last row is (0, 0, 1) except on tilted maps,
// whose far side is smaller.
struct Transform {
    double a{1}, c{}, tx{};
    double b{}, d{1}, ty{};
    double px{}, py{}, pw{1};

    bool flat() const { return px == 0 && py == 0 && pw == 1; }

    Vec2 operator()(Vec2 p) const {
        const double x = a * p.x + c * p.y + tx, y = b * p.x + d * p.y + ty;
        if (flat()) return {x, y};
        const double w = px * p.x + py * p.y + pw;
        return {x / w, y / w};
    }

    // Combines two transforms: first `inner`, then this one.
    Transform operator*(const Transform& i) const {
        if (flat() && i.flat())
            return {a * i.a + c * i.b, a * i.c + c * i.d, a * i.tx + c * i.ty + tx,
                    b * i.a + d * i.b, b * i.c + d * i.d, b * i.tx + d * i.ty + ty};
        return {a * i.a + c * i.b + tx * i.px,   a * i.c + c * i.d + tx * i.py,   a * i.tx + c * i.ty + tx * i.pw,
                b * i.a + d * i.b + ty * i.px,   b * i.c + d * i.d + ty * i.py,   b * i.tx + d * i.ty + ty * i.pw,
                px * i.a + py * i.b + pw * i.px, px * i.c + py * i.d + pw * i.py, px * i.tx + py * i.ty + pw * i.pw};
    }

    // Returns the inverse. When the plane is squeezed to a line, the inverse maps everything far away.
    Transform inverse() const;
};

inline Transform Transform::inverse() const {
    const double det = a * (d * pw - ty * py) - c * (b * pw - ty * px) + tx * (b * py - d * px);
    if (det == 0) return {0, 0, 1e9, 0, 0, 1e9};
    const double k = 1 / det;
    return {(d * pw - ty * py) * k, (tx * py - c * pw) * k, (c * ty - tx * d) * k,
            (ty * px - b * pw) * k, (a * pw - tx * px) * k, (tx * b - a * ty) * k,
            (b * py - d * px) * k,  (c * px - a * py) * k,  (a * d - c * b) * k};
}

}  // namespace stage
