#pragma once
#include <optional>
#include <vector>

#include "stage/gl.h"

// The pages that small pictures and glyphs share: the layers of one texture, so that one draw call reads them all. It
// begins as a part of one page, for a quick start.
namespace stage {

struct Spot {
    int page{}, x{}, y{}, width{}, height{};
    unsigned age = 0;  // good while it is the atlas's own
};

class Atlas {
public:
    static constexpr int side = 2048, mostPages = 4;

    Atlas();

    // Puts pixels (rows from the top) where there is room. Nothing when there is none: then makeRoom() and try again.
    // An edge is repeated around pictures, so that neighbours never shine through; glyphs bring an empty one.
    std::optional<Spot> put(int width, int height, const void* pixels);
    // The same for what stands in the lower left corner of the framebuffer that is bound for reading.
    std::optional<Spot> copy(int width, int height);
    // The same for what stands there farther in, with an empty edge around.
    std::optional<Spot> copyFrom(int x, int y, int width, int height);

    // Grows, or begins anew when that is no longer possible. Whatever was to be drawn from it must have been sent.
    void makeRoom();
    void growWhole();  // as far as it ever does
    unsigned age() const { return age_; }
    // What a pixel is in the texture's own measure.
    float across() const { return 1.0f / side; }
    float down() const { return 1.0f / static_cast<float>(height_); }
    GLuint texture() const { return texture_; }
    const Spot& white() const { return white_; }  // a few white pixels, for plain colours

private:
    // The skyline of one page: how high it is filled, from left to right.
    struct Step {
        int x, top, width;
    };
    using Skyline = std::vector<Step>;

    std::optional<Spot> find(int width, int height);
    std::optional<Spot> fit(Skyline& skyline, int width, int height) const;
    void resize(int height, int pages);
    void clear();

    GLuint texture_ = 0;
    bool half_ = false;  // has 16 bits a pixel
    int height_ = 0;     // of each page
    std::vector<Skyline> pages_;
    unsigned age_ = 0;
    Spot white_;
};

}  // namespace stage
