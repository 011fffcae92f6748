#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "stage/geometry.h"

// Measures texts and breaks them into lines. This needs FreeType but no screen, so lists can be arranged anywhere.
namespace stage {

enum class Align { left, center, right };

struct TextStyle {
    std::string font;  // "title", "body" or a packaged font file; an unknown name means "body"
    double size = 22;
    Color color{};
    double outline = 0;
    Color outlineColor{0, 0, 0, 255};
    Vec2 shadow{};  // offset; zero for no shadow
    Color shadowColor{0, 0, 0, 128};
    bool underline = false;
    bool operator==(const TextStyle&) const = default;
};

// One placed glyph. x and y are the position of its pen on the baseline, from the lower left corner of the text.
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

// Breaks a text at blanks, between Chinese characters and at line feeds. A width of 0 means no wrapping. The block is
// as wide as its widest line, and the other lines are aligned to that.
TextBlock layOut(std::string_view text, const TextStyle& style, double width = 0, Align align = Align::left);
// Does the same and reuses a block, for texts that change all the time.
void layOut(TextBlock& block, std::string_view text, const TextStyle& style, double width = 0,
            Align align = Align::left);
bool mayBreak(char32_t before, char32_t after);  // whether a line may end between these two characters
Size measure(std::string_view text, const TextStyle& style, double width = 0);

double lineHeight(const TextStyle& style);
std::u32string decode(std::string_view utf8);  // broken bytes become U+FFFD
std::string encode(std::u32string_view text);
std::string trimmed(const std::string& text);  // removes blanks at both ends

}  // namespace stage
