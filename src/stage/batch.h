#pragma once
#include <array>
#include <cstddef>
#include <vector>

#include "stage/program.h"

// Gathers quads and sends them in few draw calls. A quad may join an earlier batch when it overlaps nothing that was
// drawn since, so that boxes, pictures and letters of a whole window come together however they alternate.
namespace stage {

struct SpotCorner {  // of a picture or letter
    float x, y, w;
    float u, v, page;
    std::uint32_t tint;
};

struct BoxCorner {
    float x, y, w;
    float atX, atY, halfX, halfY;
    float radius, border, inset, shadow;
    float shiftX, shiftY;
    std::uint32_t top, bottom, borderColor, insetColor, shadowColor;
};

struct Cut {  // in pixels of the target; none when it has no width
    int x{}, y{}, width{}, height{};
    bool operator==(const Cut&) const = default;
};

// What all quads of one draw call have in common.
struct Look {
    Stuff stuff = Stuff::pages;
    int program = 0;
    GLuint texture = 0;
    int values = -1;  // of the program's uniforms
    Cut cut;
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
    static constexpr std::size_t mostQuads = 16384;  // in one draw call: what 16 bits can number

    explicit Batcher(const Target& target) : target_(target) {}
    const Target& target() const { return target_; }
    void aim(const Target& target) { target_ = target; }

    // Room for the corners of `quads` quads, four for each: lower left, lower right, upper right, upper left.
    template <class Corner>
    Corner* room(const Look& look, const Bounds& bounds, std::size_t quads) {
        return reinterpret_cast<Corner*>(take(look, bounds, quads, quads * 4 * sizeof(Corner)));
    }

    struct Batch {
        Look look;
        std::size_t quads = 0, used = 0;
        std::vector<std::byte> corners;
        // Which parts of the target it covers, in a grid fine enough to tell the rows of a list apart.
        std::array<std::uint64_t, 72> cover{};
    };
    std::vector<Batch>& batches() { return batches_; }
    std::size_t count() const { return count_; }
    void clear() { count_ = 0; }

private:
    static constexpr std::size_t lookBack = 24;

    struct Area {
        std::size_t low, high;
        std::uint64_t columns;
    };
    Area area(const Bounds& bounds) const;
    std::byte* take(const Look& look, const Bounds& bounds, std::size_t quads, std::size_t bytes);

    Target target_;
    std::vector<Batch> batches_;  // the first count_ are in use; the others keep their memory
    std::size_t count_ = 0;
};

}  // namespace stage
