#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "stage/geometry.h"

// Text measured and broken into lines. It needs FreeType but no screen, so lists can be laid out anywhere.
namespace stage {

enum class Align { left, center, right };

struct TextStyle {
    std::string font;  // "title", "body" or a packaged font file; unknown ones read as "body"
    double size = 22;
    Color color{};
    double outline = 0;
    Color outlineColor{0, 0, 0, 255};
    Vec2 shadow{};  // offset; none when zero
    Color shadowColor{0, 0, 0, 128};
    bool underline = false;
    bool operator==(const TextStyle&) const = default;
};

// One placed glyph; x and y are its pen on the baseline, from the lower left corner of the text.
struct Glyph {
    char32_t letter;
    int face;
    float x, y;
};

struct TextBlock {
    std::vector<Glyph> glyphs;
    Size size;
    int lines = 0;
};

// Breaks at blanks, between Chinese characters and at line feeds. width 0: no wrapping. The block is as wide as its
// widest line, and the others are aligned to that.
TextBlock layOut(std::string_view text, const TextStyle& style, double width = 0, Align align = Align::left);
// The same into a block that is used again: for texts that change all the time.
void layOut(TextBlock& block, std::string_view text, const TextStyle& style, double width = 0,
            Align align = Align::left);
bool mayBreak(char32_t before, char32_t after);  // whether a line may end between these two letters
Size measure(std::string_view text, const TextStyle& style, double width = 0);

double lineHeight(const TextStyle& style);
std::u32string decode(std::string_view utf8);  // broken bytes become U+FFFD
std::string encode(std::u32string_view text);
std::string trimmed(const std::string& text);  // without the blanks at its ends

}  // namespace stage
