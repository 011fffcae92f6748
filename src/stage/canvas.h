#pragma once
#include <memory>
#include <span>
#include <string>
#include <string_view>

#include "stage/geometry.h"
#include "stage/picture.h"
#include "stage/text.h"

// What nodes draw on. All places are in the drawing node's own plane; the walk over the tree has set its transform,
// tint and program before it calls Node::draw. Quads are gathered and sent in as few draw calls as their order allows.
namespace stage {

// A rounded rectangle, the stuff the whole interface is made of.
struct Box {
    Color top{}, bottom{};  // fill, as a gradient downwards
    double radius = 0;
    double border = 0;
    Color borderColor{0, 0, 0, 0};
    double inset = 0;  // a second, fine line this far inside; none when 0
    Color insetColor{0, 0, 0, 0};
    double shadow = 0;  // how far the shadow spreads; none when 0
    Vec2 shadowOffset{};
    Color shadowColor{0, 0, 0, 0};
    bool operator==(const Box&) const = default;
};

// Names the program that adds a colour to what is below, as light does. It is built in: lights are drawn together with
// all else.
constexpr std::string_view lightProgram = "light";

struct Insets {
    double left{}, bottom{}, right{}, top{};
};

struct Vertex2 {
    Vec2 place;
    Vec2 uv;  // 0 to 1 over the picture, y up
    Color color{};
};

class Canvas {
public:
    virtual ~Canvas() = default;

    // ---- set by the walk, and by nodes that draw others
    virtual void enter(const Transform& toScreen, Color tint, std::string_view program) = 0;
    virtual bool offScreen(const Transform& toScreen, Size size) const = 0;

    // ---- drawing
    virtual void picture(const PicturePtr& picture, const Rect& place, bool flipX = false, bool flipY = false) = 0;
    virtual void part(const PicturePtr& picture, const Rect& pixels,
                      const Rect& place) = 0;  // pixels: from the lower left
    virtual void nine(const PicturePtr& picture, const Rect& place, const Insets& fixed) = 0;
    virtual void box(const Box& box, const Rect& place) = 0;
    virtual void text(const TextBlock& block, const TextStyle& style, Vec2 lowerLeft) = 0;
    virtual void triangles(const PicturePtr& picture,
                           std::span<const Vertex2> corners) = 0;  // no picture: plain colour

    // What follows is cut to this rectangle of the current plane (and to the clips around it), until unclip().
    virtual void clip(const Rect& inside) = 0;
    virtual void unclip() = 0;

    // Values and further pictures for the current program; they hold for what this node draws next.
    virtual void uniform(std::string_view name, std::span<const float> values) = 0;
    virtual void sampler(std::string_view name, const PicturePtr& picture) = 0;

    // Reads a named program anew from "shaders/NAME.vsh" and ".fsh". False, with the fault in the log, when it is
    // broken; what should be drawn through it is drawn plainly then. Without this call a program is read when it is
    // first used.
    virtual bool load(std::string_view program) = 0;
};

}  // namespace stage
