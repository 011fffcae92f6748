#pragma once
#include <cstdint>
#include <string_view>
#include <vector>

// Font files and their glyphs. A name ("title", "body" or a packaged file) stands for a list of faces: its own face
// first, then the system's fallbacks. A glyph that one face lacks comes from the next.
namespace stage::fonts {

int named(std::string_view font);

struct Letter {
    int face;
    float advance;  // as a fraction of the font size
};
Letter letter(int font, char32_t letter);

// A drawn glyph: how much of each pixel it covers, with an empty edge around it. Its upper left corner lies `left` to
// the right of the pen and `top` above the baseline.
struct Shape {
    int left{}, top{}, width{}, height{};
    std::vector<std::uint8_t> cover;
};
struct Size {
    double pixels{};   // size of the em
    double outline{};  // width of the outline around the letter, in pixels
    double shift{};    // offset of the pen to the right, a fraction of a pixel
};
Shape draw(int face, char32_t letter, const Size& size);

}  // namespace stage::fonts
