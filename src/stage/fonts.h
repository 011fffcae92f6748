#pragma once
#include <cstdint>
#include <string_view>
#include <vector>

// Font files and what is in them. A name ("title", "body", a packaged file) stands for a row of faces: its own first,
// then what the system would fall back to, so that a glyph which one face lacks comes from the next.
namespace stage::fonts {

int named(std::string_view font);

struct Letter {
    int face;
    float advance;  // in parts of the size
};
Letter letter(int font, char32_t letter);

// A drawn glyph: how much of each pixel it covers, with an empty edge around. Its upper left corner lies `left` to the
// right of the pen and `top` above the baseline.
struct Shape {
    int left{}, top{}, width{}, height{};
    std::vector<std::uint8_t> cover;
};
struct Size {
    double pixels{};   // of the em
    double outline{};  // how much fatter than the letter itself, in pixels
    double shift{};    // of the pen to the right, a part of a pixel
};
Shape draw(int face, char32_t letter, const Size& size);

}  // namespace stage::fonts
