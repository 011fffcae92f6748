#pragma once
#include <array>
#include <cstddef>
#include <vector>

#include "stage/program.h"

// Gathers quads and sends them in few draw calls. Pictures, letters and boxes share one form, so that a panel, its icon
// and its caption go together in the order in which they are drawn. A quad may also join an earlier batch when it
// overlaps nothing that was drawn since.
namespace stage {

struct Corner {
    float x, y, w;
    float u, v;  // in the texture; of a box: from its middle, in its own points
    float page;  // of the atlas; of a box: -1 less its number in the batch
    std::uint32_t tint;
};

// What makes a box, as "shader/box.vsh" reads it.
struct BoxShape {
    float halfX, halfY, radius, border;
    float inset, shadow, shiftX, shiftY;
    std::uint32_t top, bottom, borderColor, insetColor;
    std::uint32_t shadowColor, light, unused[2];
};

struct Cut {  // in pixels of the target; none when it has no width
    int x{}, y{}, width{}, height{};
    bool operator==(const Cut&) const = default;
};

// What all quads of one draw call have in common.
struct Look {
    int program = 0;
    GLuint texture = 0;  // of one picture; 0 for the shared pages
    int values = -1;     // of the program's uniforms
    Cut cut;
    bool large = false;  // pictures that keep away from boxes, whose program takes longer for each pixel
    bool operator==(const Look&) const = default;
};

struct Bounds {
    float left, bottom, right, top;
};

// Where it all goes: the window or a texture.
struct Target {
    GLuint frame = 0;
    int x{}, y{}, width{}, height{};  // in pixels
    Size size;                        // in points
    bool fromTop = false;             // rows from the top, as in a picture's file
};

class Batcher {
public:
    using Columns = unsigned __int128;               // a bit for each
    static constexpr std::size_t mostQuads = 16384;  // in one draw call: what 16 bits can number
    static constexpr std::size_t mostBoxes = 256;    // what every card lets a program read at once

    explicit Batcher(const Target& target) : target_(target) {}
    const Target& target() const { return target_; }
    void aim(const Target& target) { target_ = target; }

    // Room for the corners of `quads` quads, four for each: lower left, lower right, upper right, upper left.
    Corner* room(const Look& look, const Bounds& bounds, std::size_t quads) {
        return grow(batchFor(look, bounds, quads, 0), quads);
    }
    // The same for one box, and what to write as its corners' page.
    std::pair<Corner*, float> room(const Look& look, const Bounds& bounds, const BoxShape& box) {
        Batch& batch = batchFor(look, bounds, 1, 1);
        batch.boxes.push_back(box);
        return {grow(batch, 1), -static_cast<float>(batch.boxes.size())};
    }

    struct Batch {
        Look look;
        std::size_t quads = 0;
        std::vector<Corner> corners;  // the first four for each quad are in use
        std::vector<BoxShape> boxes;
        // Which parts of the target it covers, in a grid fine enough to tell the rows of a list apart.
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
