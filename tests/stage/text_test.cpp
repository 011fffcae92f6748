/*
 * Checks how text is broken into lines, measured, aligned, drawn and converted from and to UTF-8.
 * The first tests look at the glyphs of layOut and need no window, while those on fonts and
 * loading also draw and read the pixels back. At size 20 a Chinese letter is 20 wide, from which
 * the expected widths and breaks follow.
 */
#include "stage/text.h"

#include "stage/gl_canvas.h"
#include "tests/stage/shot.h"

namespace text_test {

using namespace stage;

const TextStyle style{.font = "body", .size = 20};

// Puts the lines together again from the glyphs: a new one begins wherever y changes. An empty
// line has no glyph and is therefore missing from the result.
std::vector<std::string> linesOf(std::string_view text, double width) {
    std::vector<std::string> lines;
    float y = -1;
    for (const Glyph& glyph : layOut(text, style, width).glyphs) {
        if (glyph.y != y) lines.emplace_back();
        y = glyph.y;
        lines.back() += encode(std::u32string(1, glyph.letter));
    }
    return lines;
}

TEST(Text, BreaksWhereAReaderWould) {
    using Lines = std::vector<std::string>;
    // Four letters of 20 fill the width of 80.
    EXPECT_EQ(linesOf("招募士兵三百", 80), (Lines{"招募士兵", "三百"}));
    // The comma would be the fifth letter, so the letter before it moves down with it.
    EXPECT_EQ(linesOf("招募士兵，三百", 80), (Lines{"招募士", "兵，三百"}));  // no line begins with a comma
    EXPECT_EQ(linesOf("train the soldiers", 100), (Lines{"train the ", "soldiers"}));
    EXPECT_EQ(linesOf("一\n二", 0), (Lines{"一", "二"}));
    EXPECT_EQ(linesOf("abcdefghijklmnopqrstuvwxyz", 100).size(), 3u);  // a word longer than a line
    // One empty line lies between the two letters and another follows the last line break.
    EXPECT_EQ(layOut("一\n\n二\n", style).lines, 4);
}

TEST(Text, MeasuresTheWidestLineAndAlignsTheOthers) {
    const TextBlock block = layOut("士兵\n一二三四", style, 0, Align::right);
    EXPECT_NEAR(block.size.width, 80, 0.5);
    EXPECT_DOUBLE_EQ(block.size.height, 2 * lineHeight(style));
    // The widest line has four letters and is 80 wide. The other one is 40 wide and is moved right
    // by the remaining 40.
    EXPECT_NEAR(block.glyphs[0].x, 40, 0.5);
    // Glyph 2 is the first of the second line, as the line break has no glyph, and y grows
    // upwards.
    EXPECT_GT(block.glyphs[0].y, block.glyphs[2].y);
    // An empty text still has the height of one line.
    EXPECT_EQ(measure("", style), (Size{0, lineHeight(style)}));
}

TEST(Text, IsWrittenWhateverTheFontLacks) {
    const shot::Folder folder;
    folder.write("font/broken.ttf", "this is no font");
    testing::internal::CaptureStderr();
    // Chinese, Cyrillic, Korean and an emoji, in fonts that may lack them, can't be read or don't
    // exist. The width shows that other fonts step in.
    for (const char* font : {"title", "body", "broken", "nowhere/simhei.ttf"})
        EXPECT_GT(measure("秦я한😀", {.font = font, .size = 20}).width, 50) << font;
    const std::string said = testing::internal::GetCapturedStderr();
    EXPECT_NE(said.find("font/broken.ttf"), said.npos) << said;
    EXPECT_NE(said.find("nowhere/simhei.ttf"), said.npos) << said;

    // Every letter has its own picture, not the same empty box.
    const TextStyle style{.font = "title", .size = 40};
    const shot::Shot shot = shot::draw([&](Canvas& canvas) { canvas.text(layOut("я한", style), style, {0, 0}); });
    int alike = 0;
    // Compares 20 x 50 pixels with those 20 further right. More than 50 of the 1000 pairs must
    // differ.
    for (int y = 0; y < 50; ++y)
        for (int x = 0; x < 20; ++x) alike += shot.at(x, y) == shot.at(x + 20, y);
    EXPECT_LT(alike, 950);
}

TEST(Text, ShowsWholeOrNotYet) {
    const TextStyle style{.font = "title", .size = 41};  // a style that no other test uses
    const auto isSeen = [&](const char* text, Making::Words words = Making::Words::limited) {
        const shot::Shot shot = shot::draw([&](Canvas& canvas) {
            Making& making = windowCanvas()->making();
            making.limit(0, words);  // one load in each frame
            canvas.text(layOut(text, style), style, {0, 0});
            // Without this the limit would also hold up text in later tests.
            making.unlimit();
        });
        // The two letters of size 41 take 82 x 41 pixels.
        for (int i = 0; i < 82 * 41; ++i)
            if (shot.at(i % 82, i / 82).r > 99) return true;
        return false;
    };
    // The first frame loads one of the two letters and shows neither. The second frame loads the
    // other, and the text appears as a whole.
    EXPECT_FALSE(isSeen("秦汉"));
    EXPECT_TRUE(isSeen("秦汉"));
    // Two letters not used before, so that nothing loaded earlier helps.
    EXPECT_TRUE(isSeen("楚魏", Making::Words::all));
}

TEST(Text, ReadsBrokenBytesAsOneSignEach) {
    EXPECT_EQ(decode("a\xff\xe5\x85\xb5"), U"a\ufffd兵");
    // The first two bytes of a letter of three: one sign for each byte.
    EXPECT_EQ(decode("\xe5\x85"), U"\ufffd\ufffd");
    // The first two bytes are an overlong form of the slash, which must not pass as a slash. The
    // other three encode half of a surrogate pair.
    EXPECT_EQ(decode("\xc0\xaf\xed\xa0\x80").find(U'/'), std::u32string::npos);
    EXPECT_EQ(encode(U"兵 a😀é"), "兵 a😀é");
    EXPECT_EQ(decode("兵 a😀é"), U"兵 a😀é");
}

}  // namespace text_test
