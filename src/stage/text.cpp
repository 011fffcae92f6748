/*
 * Turns UTF-8 into placed glyphs and back. layOut() decodes one character at a time, puts its
 * glyph at the pen, and moves the glyphs after the last possible break to a new line when the
 * width is exceeded. Only when all lines are known does a second pass align them and set their
 * heights, since both depend on the whole block. measure() runs the same layout and keeps just the
 * size.
 */
#include "stage/text.h"

#include "stage/fonts.h"

namespace stage {
namespace {

// All fonts have the same line height, and a Chinese character stands in the middle of the line.
constexpr double lineRatio = 1.25, baseRatio = 0.245;

// Returns the next character; a broken byte counts as one character.
char32_t next(std::string_view text, std::size_t& at) {
    // Reads 0 past the end, which is no continuation byte, so a text cut off within a character is
    // found broken below.
    const auto byte = [&](std::size_t i) { return i < text.size() ? static_cast<unsigned char>(text[i]) : 0u; };
    const unsigned first = byte(at++);
    if (first < 0x80) return first;
    const int more = first >= 0xf0 && first < 0xf5   ? 3
                     : first >= 0xe0 && first < 0xf0 ? 2
                     : first >= 0xc2 && first < 0xe0 ? 1
                                                     : 0;
    if (!more) return 0xfffd;
    // The mask keeps the payload of the first byte: 5, 4 or 3 bits for 1, 2 or 3 more bytes. The
    // bytes c3 a9 give 3, then 3 << 6 | 0x29 = 0xe9.
    char32_t letter = first & (0x3fu >> more);
    for (int i = 0; i < more; ++i) {
        const unsigned part = byte(at + static_cast<std::size_t>(i));
        if ((part & 0xc0) != 0x80) return 0xfffd;
        letter = letter << 6 | (part & 0x3f);
    }
    // Refuses characters written with more bytes than they need, as well as surrogates and values
    // beyond Unicode.
    static constexpr char32_t least[] = {0, 0x80, 0x800, 0x10000};
    if (letter < least[more] || letter > 0x10ffff || (letter >= 0xd800 && letter < 0xe000)) return 0xfffd;
    // Skipped only on success. After a broken start, the following bytes are read again on their
    // own.
    at += static_cast<std::size_t>(more);
    return letter;
}

// Characters that may stand beside the end of a line, on either side.
bool wide(char32_t letter) { return letter >= 0x2e80 && letter < 0xe000 ? true : letter >= 0xf900 && letter < 0x40000; }

bool in(std::u32string_view all, char32_t letter) { return all.find(letter) != all.npos; }

}  // namespace

bool mayBreak(char32_t before, char32_t after) {
    // The order matters: a break falls after the last of several blanks, and a blank permits it
    // even before closing punctuation. Two Latin letters reach the last line and stay together.
    if (after == ' ') return false;
    if (before == ' ') return true;
    if (in(U"，。、！？；：）》」』”’…％·,.!?;:)]}%", after) || in(U"（《「『“‘([{", before)) return false;
    return wide(before) || wide(after);
}

void layOut(TextBlock& block, std::string_view text, const TextStyle& style, double width, Align align) {
    const int font = fonts::named(style.font);
    const double high = lineHeight(style);
    block.glyphs.clear();
    block.lines = 1;

    // `begin` is the first glyph of the line, `joint` the last possible break, `end` the width up to there.
    std::size_t begin = 0, joint = 0;
    double pen = 0, widest = 0;
    char32_t before = 0;
    struct Line {
        std::size_t end;
        double width;
    };
    // Kept between calls to save allocations, one for each thread.
    thread_local std::vector<Line> lines;
    lines.clear();

    // Blanks at the end of a line take no room.
    const auto endLine = [&](std::size_t end) {
        double right = 0;
        for (std::size_t i = end; i-- > begin;)
            if (const Glyph& last = block.glyphs[i]; last.letter != ' ') {
                right = last.x + fonts::letter(font, last.letter).advance * style.size;
                break;
            }
        lines.push_back({end, right});
        widest = std::max(widest, right);
        begin = joint = end;
    };

    for (std::size_t at = 0; at < text.size();) {
        const char32_t letter = next(text, at);
        if (letter == '\r') continue;
        if (letter == '\n') {
            endLine(block.glyphs.size());
            // Forgetting the character keeps the next line from getting a break before its first
            // glyph.
            pen = 0, before = 0;
            continue;
        }
        const auto [face, advance] = fonts::letter(font, letter);
        const double step = advance * style.size;
        if (before && mayBreak(before, letter)) joint = block.glyphs.size();
        // A blank may hang over the edge. A line needs at least one glyph before it wraps, so a
        // width smaller than a letter gives one letter per line.
        if (width > 0 && pen + step > width + 0.01 && letter != ' ' && block.glyphs.size() > begin) {
            // A word with no break in it is cut before the current letter. With letters and blanks
            // 20 wide and a width of 100, the second b of "aaa bb" would end at 120: the line ends
            // after the blank, measures 60, and the first b moves from 80 to 0.
            const std::size_t from = joint > begin ? joint : block.glyphs.size();
            endLine(from);
            const double moved = from < block.glyphs.size() ? block.glyphs[from].x : pen;
            for (std::size_t i = from; i < block.glyphs.size(); ++i) block.glyphs[i].x -= static_cast<float>(moved);
            pen -= moved;
        }
        block.glyphs.push_back({letter, face, static_cast<float>(pen), 0});
        pen += step;
        before = letter;
    }
    // Closes the last line even if it is empty, so an empty text has one line and a line feed at
    // the end adds one.
    endLine(block.glyphs.size());

    block.lines = static_cast<int>(lines.size());
    block.size = {widest, high * block.lines};
    const double part = align == Align::left ? 0 : align == Align::center ? 0.5 : 1;
    std::size_t i = 0;
    for (std::size_t line = 0; line < lines.size(); ++line) {
        const auto x = static_cast<float>((widest - lines[line].width) * part);
        // y grows upwards, so the first line gets the largest. Two lines of size 20 are 25 high
        // each and have their baselines at 29.9 and 4.9.
        const auto y =
            static_cast<float>(high * (block.lines - 1 - static_cast<double>(line)) + baseRatio * style.size);
        // `i` runs on from line to line, as each line starts where the previous one ended.
        for (; i < lines[line].end; ++i) block.glyphs[i].x += x, block.glyphs[i].y = y;
    }
}

TextBlock layOut(std::string_view text, const TextStyle& style, double width, Align align) {
    TextBlock block;
    layOut(block, text, style, width, align);
    return block;
}

Size measure(std::string_view text, const TextStyle& style, double width) {
    thread_local TextBlock block;
    // The alignment doesn't affect the size, so any would do.
    layOut(block, text, style, width, Align::left);
    return block.size;
}

double lineHeight(const TextStyle& style) { return style.size * lineRatio; }

std::string trimmed(const std::string& text) {
    constexpr const char* blanks = " \t\r\n";
    const std::size_t first = text.find_first_not_of(blanks);
    return first == text.npos ? "" : text.substr(first, text.find_last_not_of(blanks) + 1 - first);
}

std::u32string decode(std::string_view utf8) {
    std::u32string letters;
    for (std::size_t at = 0; at < utf8.size();) letters += next(utf8, at);
    return letters;
}

std::string encode(std::u32string_view text) {
    std::string bytes;
    for (const char32_t letter : text) {
        const auto put = [&](char32_t byte) { bytes += static_cast<char>(byte); };
        if (letter < 0x80) {
            put(letter);
        } else if (letter < 0x800) {
            put(0xc0 | letter >> 6), put(0x80 | (letter & 0x3f));
        } else if (letter < 0x10000) {
            // Six bits go into each following byte: U+4E2D becomes e4 b8 ad.
            put(0xe0 | letter >> 12), put(0x80 | (letter >> 6 & 0x3f)), put(0x80 | (letter & 0x3f));
        } else {
            put(0xf0 | letter >> 18), put(0x80 | (letter >> 12 & 0x3f)), put(0x80 | (letter >> 6 & 0x3f)),
                put(0x80 | (letter & 0x3f));
        }
    }
    return bytes;
}

}  // namespace stage
