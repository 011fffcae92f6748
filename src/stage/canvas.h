#pragma once
#include <memory>
#include <span>
#include <string>
#include <string_view>

#include "stage/geometry.h"
#include "stage/picture.h"
#include "stage/text.h"

// The surface that nodes draw on. All coordinates are in the plane of the drawing node. The walk over the tree has set
// the node's transform, tint and program before it calls Node::draw. Quads are collected and sent in as few draw calls
// as their order allows.
namespace stage {

// A rounded rectangle. The whole interface is made of these.
struct Box {
    Color top{}, bottom{};  // fill, as a gradient downwards
    double radius = 0;
    double border = 0;
    Color borderColor{0, 0, 0, 0};
    double inset = 0;  // distance of a second, fine line inside the edge; 0 for none
    Color insetColor{0, 0, 0, 0};
    double shadow = 0;  // width of the shadow; 0 for none
    Vec2 shadowOffset{};
    Color shadowColor{0, 0, 0, 0};
    bool operator==(const Box&) const = default;
};

// Name of the program that adds a colour to the colours below, as light does. It is built in, because lights are drawn
// together with everything else.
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

    // ---- set by the walk over the tree, and by nodes that draw others
    virtual void enter(const Transform& toScreen, Color tint, std::string_view program) = 0;
    virtual bool offScreen(const Transform& toScreen, Size size) const = 0;

    // ---- drawing
    virtual void picture(const PicturePtr& picture, const Rect& place, bool flipX = false, bool flipY = false) = 0;
    // `pixels` is the part of the picture, from its lower left corner.
    virtual void part(const PicturePtr& picture, const Rect& pixels, const Rect& place) = 0;
    virtual void nine(const PicturePtr& picture, const Rect& place, const Insets& fixed) = 0;
    virtual void box(const Box& box, const Rect& place) = 0;
    virtual void text(const TextBlock& block, const TextStyle& style, Vec2 lowerLeft) = 0;
    // Without a picture they have a plain colour.
    virtual void triangles(const PicturePtr& picture, std::span<const Vertex2> corners) = 0;

    // Clips the following drawing to this rectangle of the current plane, and to the clips around it, until unclip().
    virtual void clip(const Rect& inside) = 0;
    virtual void unclip() = 0;

    // Sets uniforms and further pictures of the current program. They apply to the next drawing of this node.
    virtual void uniform(std::string_view name, std::span<const float> values) = 0;
    virtual void sampler(std::string_view name, const PicturePtr& picture) = 0;

    // Reads a named program again from "shaders/NAME.vsh" and ".fsh". Returns false when it is broken: the log then
    // names the fault, and drawing through it is plain. Without this call a program is read at its first use.
    virtual bool load(std::string_view program) = 0;
};

}  // namespace stage
