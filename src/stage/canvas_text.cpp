/*
 * Draws blocks of laid-out text as textured quads, one for each letter that has a picture in the
 * atlas. A call puts down shadow, outline, letters and underline from back to front, and the first
 * three are the same glyph pass with another color, offset or outline. That pass drops text that
 * can't be seen, picks a letter size in pixels, collects the pictures of the letters in found_ and
 * then writes four corners per picture into the batcher. found_ runs parallel to the glyphs of the
 * block, so it must be complete before a corner is written.
 */
#include <cmath>

#include "stage/fonts.h"
#include "stage/gl_canvas.h"

namespace stage {

void GlCanvas::text(const TextBlock& block, const TextStyle& style, Vec2 from) {
    const bool outlined = style.outline > 0;
    // The shadow gets the width of the outline too, so it matches the outlined letters rather than
    // the bare ones.
    if (style.shadow != Vec2{})
        glyphs(block, from + style.shadow, style.size, outlined ? style.outline : 0, style.shadowColor);
    // The outline also lies beneath the letters and would darken them while they fade. So it is drawn before them.
    if (outlined) glyphs(block, from, style.size, style.outline, style.outlineColor * Color{.a = screen_->tint.a});
    glyphs(block, from, style.size, 0, style.color);
    if (style.underline) underline(block, style, from);
}

void GlCanvas::glyphs(const TextBlock& block, Vec2 from, double size, double outline, Color color) {
    if (block.glyphs.empty()) return;
    const double reach = outline + size * 0.05;  // letters reach a little beyond their line
    const Rect all{from.x - reach, from.y - reach, block.size.width + reach * 2, block.size.height + reach * 2};
    const Point four[4] = {place(all.x, all.y), place(all.right(), all.y), place(all.right(), all.top()),
                           place(all.x, all.top())};
    const Bounds bounds = around(four);
    Look ignored;
    if (!seen(bounds, ignored)) return;

    const Transform& t = screen_->transform;
    const Target& target = screen_->batcher.target();
    const double wide = target.width / target.size.width, high = target.height / target.size.height;
    // Upright letters are aligned to whole pixels. Others are turned and stretched with their node.
    const bool upright = t.flat() && t.b == 0 && t.c == 0 && t.a > 0 && t.d > 0;
    // The root of the determinant is the geometric mean of both stretches: 2 across and 8 up give
    // 4.
    double scale = std::sqrt(std::abs(t.a * t.d - t.b * t.c));
    // With perspective the scale differs from point to point, so it is measured at the start of
    // the text, by steps of one unit to the right and up.
    if (!t.flat()) {
        const Vec2 here = t(from), right = t(from + Vec2{1, 0}), up = t(from + Vec2{0, 1});
        scale = std::sqrt((right - here).length() * (up - here).length());
    }
    const double wanted = size * scale * wide;
    // The negated test also returns on NaN, and it keeps the division by `wanted` below away from
    // zero.
    if (!(wanted >= 1)) return;  // too small to be readable
    const double pixels = Letters::nearest(wanted);
    // The outline in pixels of the letter size that was picked. With size 20, wanted 40 and pixels
    // 48, an outline of 1.5 is 3 pixels on the target and 3.6 in the letter's picture.
    const double fat = outline * scale * wide * pixels / wanted;
    const bool exact = upright && pixels < 64;

    const auto column = [&](const Glyph& glyph) { return (t.a * (from.x + glyph.x) + t.tx) * wide; };
    const auto shiftOf = [&](const Glyph& glyph) {
        if (!exact) return 0;
        // Only the fraction of the column chooses the picture: if there were four shifts, column
        // 10.6 would give 0.6 * 4, cut down to 2.
        const double at = column(glyph);
        return static_cast<int>((at - std::floor(at)) * Letters::shifts);
    };
    const auto findAll = [&] {
        // Each try starts with an empty list and no set, so nothing found before makeRoom() is
        // used after it.
        found_.clear();
        Letters::Set* set = nullptr;
        for (const Glyph& glyph : block.glyphs) {
            if (!set || set->face != glyph.face) set = &letters_.set(glyph.face, pixels, fat);
            const Letters::Drawn* drawn = letters_.find(*set, glyph.letter, shiftOf(glyph));
            if (!drawn) return false;
            found_.push_back(drawn);
        }
        return true;
    };
    // Room is made at most ten times; the eleventh failed search gives up.
    for (int tries = 0; !findAll(); ++tries) {
        if (tries == 10) return;  // there are more different letters than all pages can hold
        makeRoom();
    }

    // A text is drawn only when all of its letters are loaded: letters that appear one after the other look like
    // misspelt words.
    if (!std::ranges::all_of(found_, &Letters::Drawn::ready)) return;

    const std::uint32_t tint = ink(color);
    // Letters whose spot has no width get no quad. This count must agree with the skip in the loop
    // below, or the room taken would not match the corners written.
    const auto inked = static_cast<std::size_t>(
        std::ranges::count_if(found_, [](const auto* drawn) { return drawn->spot.width > 0; }));
    const auto look = inked ? lookAt(bounds, 0) : std::nullopt;
    if (!look) return;
    Corner* to = screen_->batcher.room(*look, bounds, inked);

    const double perPixel = size / pixels;                       // in the node's own points
    const float across = atlas_.across(), down = atlas_.down();  // size of a pixel in texture coordinates
    for (std::size_t i = 0; i < found_.size(); ++i) {
        const Letters::Drawn& drawn = *found_[i];
        const Glyph& glyph = block.glyphs[i];
        if (!drawn.spot.width) continue;
        const float left = static_cast<float>(drawn.spot.x) * across, top = static_cast<float>(drawn.spot.y) * down;
        const float right = left + static_cast<float>(drawn.spot.width) * across;
        const float bottom = top + static_cast<float>(drawn.spot.height) * down;
        const auto page = static_cast<float>(drawn.spot.page);
        Point low, beside, far, up;
        if (exact) {
            // The whole part of the column places the picture. The fraction cut off here is the
            // one shiftOf() used to choose that picture, so both must start from the same
            // column().
            const double x = std::floor(column(glyph)) + drawn.left;
            // Rows have no shifted pictures, so the height is rounded to the nearest pixel
            // instead.
            const double y = std::round((t.d * (from.y + glyph.y) + t.ty) * high) + drawn.top;
            const auto x0 = static_cast<float>(x / wide), x1 = static_cast<float>((x + drawn.spot.width) / wide);
            const auto y0 = static_cast<float>((y - drawn.spot.height) / high), y1 = static_cast<float>(y / high);
            low = {x0, y0, 1}, beside = {x1, y0, 1}, far = {x1, y1, 1}, up = {x0, y1, 1};
        } else {
            const double x0 = from.x + glyph.x + drawn.left * perPixel, x1 = x0 + drawn.spot.width * perPixel;
            const double y1 = from.y + glyph.y + drawn.top * perPixel, y0 = y1 - drawn.spot.height * perPixel;
            low = place(x0, y0), beside = place(x1, y0), far = place(x1, y1), up = place(x0, y1);
        }
        // Texture rows count downwards while y grows upwards, so the two lower corners take
        // `bottom`.
        to[0] = {low.x, low.y, low.w, left, bottom, page, tint};
        to[1] = {beside.x, beside.y, beside.w, right, bottom, page, tint};
        to[2] = {far.x, far.y, far.w, right, top, page, tint};
        to[3] = {up.x, up.y, up.w, left, top, page, tint};
        to += 4;
    }
}

void GlCanvas::underline(const TextBlock& block, const TextStyle& style, Vec2 from) {
    const std::uint32_t tint = ink(style.color);
    // Each round takes the neighboring glyphs with exactly the same y and gives them one bar. The
    // glyph at `begin` matches itself, so `end` moves on and `end - 1` is a valid index.
    for (std::size_t begin = 0, end = 0; begin < block.glyphs.size(); begin = end) {
        const float y = block.glyphs[begin].y;
        while (end < block.glyphs.size() && block.glyphs[end].y == y) ++end;
        const Glyph& last = block.glyphs[end - 1];
        const double right = last.x + fonts::letter(fonts::named(style.font), last.letter).advance * style.size;
        // At size 36 the bar starts 5.76 below the line and is 2 thick. Below size 18 it stays 1
        // thick.
        quad(whitePiece(),
             {from.x + block.glyphs[begin].x, from.y + y - style.size * 0.16, right - block.glyphs[begin].x,
              std::max(1.0, style.size / 18)},
             tint, tint);
    }
}

}  // namespace stage
