#pragma once
#include <array>
#include <cstddef>
#include <vector>

#include "stage/program.h"

// Collects quads and sends them in few draw calls. Pictures, letters and boxes share one vertex format, so that a
// panel, its icon and its caption go out together in drawing order. A quad may also join an earlier batch when it
// overlaps nothing that was drawn since.
namespace stage {

struct Corner {
    float x, y, w;
    float u, v;  // texture coordinates; for a box: points from its middle
    float page;  // page of the atlas; for a box: -1 minus its number in the batch
    std::uint32_t tint;
};

// The data of a box, as "shader/box.vsh" reads it.
struct BoxShape {
    float halfX, halfY, radius, border;
    float inset, shadow, shiftX, shiftY;
    std::uint32_t top, bottom, borderColor, insetColor;
    std::uint32_t shadowColor, light, unused[2];
};

struct Cut {  // in pixels of the target; a width of 0 means no clipping
    int x{}, y{}, width{}, height{};
    bool operator==(const Cut&) const = default;
};

// The state that all quads of one draw call share.
struct Look {
    int program = 0;
    GLuint texture = 0;  // texture of a single picture; 0 for the shared pages
    int values = -1;     // index of the program's uniforms
    Cut cut;
    bool large = false;  // large pictures are drawn apart from boxes, whose program takes longer for each pixel
    bool operator==(const Look&) const = default;
};

struct Bounds {
    float left, bottom, right, top;
};

// The target of the drawing: the window or a texture.
struct Target {
    GLuint frame = 0;
    int x{}, y{}, width{}, height{};  // in pixels
    Size size;                        // in points
    bool fromTop = false;             // rows from the top, as in a picture's file
};

class Batcher {
public:
    using Columns = unsigned __int128;               // one bit for each column
    static constexpr std::size_t mostQuads = 16384;  // in one draw call, because indexes have 16 bits
    static constexpr std::size_t mostBoxes = 256;    // the number that every graphics card lets a program read at once

    explicit Batcher(const Target& target) : target_(target) {}
    const Target& target() const { return target_; }
    void aim(const Target& target) { target_ = target; }

    // Makes room for the corners of `quads` quads, four for each: lower left, lower right, upper right, upper left.
    Corner* room(const Look& look, const Bounds& bounds, std::size_t quads) {
        return grow(batchFor(look, bounds, quads, 0), quads);
    }
    // Does the same for one box. Also returns the value for the page field of its corners.
    std::pair<Corner*, float> room(const Look& look, const Bounds& bounds, const BoxShape& box) {
        Batch& batch = batchFor(look, bounds, 1, 1);
        batch.boxes.push_back(box);
        return {grow(batch, 1), -static_cast<float>(batch.boxes.size())};
    }

    struct Batch {
        Look look;
        std::size_t quads = 0;
        std::vector<Corner> corners;  // the first four for each quad are used
        std::vector<BoxShape> boxes;
        // The parts of the target that this batch covers, in a grid fine enough to tell the rows of a list apart.
        std::array<Columns, 72> cover{};
    };
    std::vector<Batch>& batches() { return batches_; }
    std::size_t count() const { return count_; }
    void clear() { count_ = 0; }

private:
    static constexpr std::size_t lookBack = 24;

    struct Area {
        std::size_t low, high;
        Columns columns;
    };
    Area area(const Bounds& bounds) const;
    Batch& batchFor(const Look& look, const Bounds& bounds, std::size_t quads, std::size_t boxes);
    static Corner* grow(Batch& batch, std::size_t quads);

    Target target_;
    std::vector<Batch> batches_;  // the first count_ are in use; the others keep their memory
    std::size_t count_ = 0;
};

}  // namespace stage
