/*
 * Paints a sample window of a game straight onto a canvas, for tests that need a full and varied
 * picture. `draw` wraps the canvas in a `Drawing` and paints from back to front, so what comes
 * later covers what came before. The small functions above it paint the pieces that repeat. Sizes
 * are those of a screen of 1280 by 720, and `Drawing` turns each height around, because the canvas
 * counts y upwards from the lower edge. Tests read colours at fixed points of this picture, so
 * moving or recolouring a piece can break them.
 */
#pragma once
#include <string>

#include "stage/canvas.h"

// Draws a whole window by hand: boxes, letters and pictures in the order of a tree of nodes. Positions count from the
// upper left corner, as on a sketch.
namespace barracks {

using namespace stage;

// The casts keep the lowest byte: 0x2a1814 >> 8 is 0x2a18, of which 0x18 stays as green.
constexpr Color rgb(unsigned value, int alpha = 255) {
    return {static_cast<std::uint8_t>(value >> 16), static_cast<std::uint8_t>(value >> 8),
            static_cast<std::uint8_t>(value), static_cast<std::uint8_t>(alpha)};
}
constexpr Color ink = rgb(0x2a1814), bronze = rgb(0xb98b4a), gold = rgb(0xe7c67a), red = rgb(0xb8322a);

// Keeps only a reference, so the canvas must outlive it.
class Drawing {
public:
    explicit Drawing(Canvas& canvas) : canvas_(canvas) {}

    void box(double x, double y, double width, double height, Box look) {
        // The canvas wants the lower left corner. A box at y 96 with height 560 reaches down to
        // 656, which is 64 above the lower edge.
        canvas_.box(look, {x, 720 - y - height, width, height});
    }
    void fill(double x, double y, double width, double height, Color color, double radius = 0) {
        box(x, y, width, height, {.top = color, .bottom = color, .radius = radius});
    }
    // `part` of the text stands left of x: 0, a half or all of it.
    void text(std::string_view text, double x, double middle, double size, Color color, const char* font = "title",
              double part = 0) {
        // The text is laid out first because its width is needed to shift it and its height to
        // centre it on `middle`. With `part` 1 it ends at x.
        const TextStyle style{.font = font, .size = size, .color = color};
        const TextBlock block = layOut(text, style);
        canvas_.text(block, style, {x - block.size.width * part, 720 - middle - block.size.height / 2});
    }
    void disc(double x, double y, double radius, Box look) {
        // A box whose corners have a radius of half its side is a circle. `look` is a copy, so a
        // radius given by the caller is overwritten without harm.
        look.radius = radius;
        box(x - radius, y - radius, radius * 2, radius * 2, look);
    }

private:
    Canvas& canvas_;
};

inline void counter(Drawing& on, double x, const char* sign, Color color, const char* count) {
    on.box(x, 9, 120, 28, {rgb(0x0e0a08), rgb(0x0e0a08), 14, 1, rgb(0x6d5230)});
    on.disc(x + 14, 23, 12, {color, color});
    // A half centres the sign on its disc. The count is set with 1, so that numbers of different
    // length end at the same place, 12 units before the right edge.
    on.text(sign, x + 14, 23, 14, ink, "body", 0.5);
    on.text(count, x + 108, 23, 18, rgb(0xefe2c4), "body", 1);
}

inline void unit(Drawing& on, double y, const char* sign, Color color, const char* name, const char* count,
                 bool chosen) {
    const Color paper = chosen ? rgb(0xfff7e0) : rgb(0xefe2c4);
    // The chosen unit differs in three things: lighter paper, a thicker border and a red one.
    on.box(240, y, 190, 84, {paper, paper, 8, chosen ? 3.0 : 1.0, chosen ? red : rgb(0xb79b66)});
    on.box(250, y + 10, 64, 64, {color, color, 6, 0, {}, 4, rgb(0xffffff, 128)});
    on.text(sign, 282, y + 42, 40, rgb(0xfff7e0), "title", 0.5);
    on.text(name, 328, y + 30, 22, ink);
    on.text(count, 328, y + 58, 16, rgb(0x7a6440), "body");
}

// `width` is a length, not a share. The track is 280 long, so a larger value would run out of it.
inline void bar(Drawing& on, double y, const char* name, Color color, double width) {
    on.text(name, 706, y + 7, 18, rgb(0x5a4630), "body");
    on.fill(760, y, 280, 14, rgb(0xd3bd8d), 7);
    on.fill(760, y, width, 14, color, 7);
}

// Nothing compares price and stock; the caller picks the colour. Here wood costs 90.0K against
// 54.2K in the counter above and is red, while grain is covered and stays in ink.
inline void price(Drawing& on, double x, const char* sign, Color color, const char* count, Color text) {
    on.disc(x, 520, 13, {color, color});
    on.text(sign, x, 520, 15, ink, "body", 0.5);
    on.text(count, x + 22, 520, 18, text, "body");
}

inline void draw(Canvas& canvas) {
    Drawing on(canvas);
    on.box(0, 0, 1280, 720, {rgb(0x44575c), rgb(0x414a33)});
    on.fill(0, 0, 1280, 46, rgb(0x1c1512, 217));
    on.fill(0, 45, 1280, 2, bronze);
    counter(on, 560, "金", rgb(0xc9a13a), "128.4K");
    counter(on, 700, "粮", rgb(0x8fae4b), "96.0K");
    counter(on, 840, "木", rgb(0xa8713c), "54.2K");
    counter(on, 980, "玉", rgb(0x4fb0c8), "2,460");

    on.box(190, 96, 900, 560, {rgb(0x4a2a22), rgb(0x2a1814), 14, 0, {}, 3, bronze, 24, {0, -10}, rgb(0x000000, 130)});
    on.text("兵 营", 640, 128, 34, gold, "title", 0.5);
    on.fill(560, 152, 160, 2, bronze);
    on.disc(1058, 128, 21, {rgb(0xc9483a), rgb(0x962a22), 0, 2, gold});
    on.text("×", 1058, 128, 34, rgb(0xf6e7c1), "body", 0.5);

    on.box(214, 176, 852, 456, {rgb(0xf1e6cb), rgb(0xdfcda4), 8, 0, {}, 6, rgb(0xb79b66)});
    unit(on, 202, "兵", rgb(0x5c9e5c), "长枪兵", "拥有 1,200", true);
    unit(on, 298, "盾", rgb(0x4a86c8), "重盾兵", "拥有 300", false);
    unit(on, 394, "卫", rgb(0x8c8c88), "虎贲卫", "兵营 12 级", false);

    on.box(452, 202, 230, 276, {ink, ink, 8, 0, {}, 4, bronze});
    on.text("兵", 567, 340, 170, red, "title", 0.5);
    on.text("长枪兵", 706, 222, 28, ink);
    on.text("步兵 · 克制骑兵", 706, 256, 18, rgb(0x5a4630), "body");
    bar(on, 286, "攻击", red, 160);
    bar(on, 316, "防御", rgb(0x4f8a6b), 210);
    bar(on, 346, "生命", rgb(0x33506b), 190);
    on.fill(706, 402, 334, 12, rgb(0xb79b66), 6);
    // 600 of 1000 on a track of 334 is about 200. The knob sits at its end, 706 + 200 = 906, so
    // these numbers change together.
    on.fill(706, 402, 200, 12, bronze, 6);
    on.disc(906, 408, 15, {rgb(0xc79a58), rgb(0x8f6a36), 0, 2, rgb(0xfff7e0)});
    on.text("600 / 1000", 873, 448, 22, ink, "body", 0.5);

    price(on, 252, "粮", rgb(0x8fae4b), "48.0K", ink);
    price(on, 372, "木", rgb(0xa8713c), "90.0K", red);
    on.text("时间 01:20:00", 520, 520, 18, ink, "body");
    on.box(559, 555, 222, 58, {rgb(0xc79a58), rgb(0x8f6a36), 11, 2, rgb(0x6d5230)});
    on.text("立即完成 480", 670, 584, 26, ink, "title", 0.5);
    on.box(805, 555, 236, 58, {rgb(0xc9483a), rgb(0x962a22), 11, 2, rgb(0x5e1a15)});
    on.text("开始训练", 923, 584, 26, rgb(0xfbeecb), "title", 0.5);
}

}  // namespace barracks
