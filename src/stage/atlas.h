#pragma once
#include <array>
#include <optional>
#include <vector>

#include "stage/gl.h"

// The pages that small pictures and glyphs share. They are layers of one texture, so that one draw call can read all of
// them. The atlas begins with a part of one page, for a quick start.
namespace stage {

struct Spot {
    int page{}, x{}, y{}, width{}, height{};
    unsigned age = 0;  // the atlas's own when the spot was taken
};

class Atlas {
public:
    static constexpr int side = 2048, mostPages = 4;

    Atlas();

    // Stores pixels (rows from the top) where there is room. Returns nothing when the atlas is full: call makeRoom()
    // and try again. The edge of a picture is repeated around it, so that neighbours never shine through. Glyphs bring
    // an empty edge.
    std::optional<Spot> put(int width, int height, const void* pixels);
    // Does the same with the lower left corner of the framebuffer that is bound for reading.
    std::optional<Spot> copy(int width, int height);
    // Does the same with a place inside that framebuffer, with an empty edge around it.
    std::optional<Spot> copyFrom(int x, int y, int width, int height);

    // Grows the atlas, or empties the next of its pages in turn when it can't grow any more. Everything that is drawn
    // from it must have been sent before.
    void makeRoom();
    void growWhole();  // grows to the largest size
    // How often a page was emptied.
    unsigned age() const { return age_; }
    // Whether the spot still shows what was stored there.
    bool holds(const Spot& spot) const { return spot.age >= emptied_[static_cast<std::size_t>(spot.page)]; }
    // Size of a pixel in texture coordinates.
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
    void emptyNext();

    GLuint texture_ = 0;
    bool half_ = false;  // whether a pixel has 16 bits
    int height_ = 0;     // height of each page
    std::vector<Skyline> pages_;
    unsigned age_ = 0;
    std::array<unsigned, mostPages> emptied_{};  // the age since which each page fills
    Spot white_;
};

}  // namespace stage
