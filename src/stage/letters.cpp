/*
 * Hands out glyphs from the atlas and draws each when it is first needed. set picks the group by
 * face, size and outline; find answers known Latin letters and leaves the rest to look, which
 * draws again when the atlas has dropped a spot.
 */
#include "stage/letters.h"

#include <cmath>

#include "stage/fonts.h"

namespace stage {

double Letters::nearest(double pixels) {
    if (pixels < 64) return std::max(1.0, std::round(pixels * 4) / 4);
    // Gives 16 steps per doubling: 150 has a step of 8 and becomes 152.
    const double step = std::exp2(std::floor(std::log2(pixels)) - 4);
    return std::min(std::round(pixels / step) * step, 512.0);
}

Letters::Set& Letters::set(int face, double pixels, double outline) {
    if (atlas_.age() - age_ >= Atlas::mostPages) {  // every page was emptied since
        sets_.clear();
        age_ = atlas_.age();
    }
    // Expects sizes from nearest, whose quarters make whole keys: 17.25 becomes 69.
    Set& set = sets_[{face, static_cast<int>(pixels * 4), static_cast<int>(std::lround(outline * 4))}];
    if (set.latin.empty()) {
        set.face = face;
        set.pixels = pixels;
        set.outline = std::round(outline * 4) / 4;
        set.latin.resize(128 * shifts);
    }
    return set;
}

const Letters::Drawn* Letters::look(Set& set, char32_t letter, int shift) {
    const auto key = static_cast<std::uint32_t>(letter) * shifts + static_cast<unsigned>(shift);
    Drawn& drawn = letter < 128 ? set.latin[key] : set.others[key];
    if (holds(drawn)) return &drawn;
    static constexpr Drawn leftOut{};
    // Isn't stored, so a later frame tries again.
    if (!making_.allowsLetter()) return &leftOut;

    const fonts::Shape shape =
        fonts::draw(set.face, letter, {set.pixels, set.outline, static_cast<double>(shift) / shifts});
    if (shape.width) {
        std::vector<std::uint32_t> pixels(shape.cover.size());
        for (std::size_t i = 0; i < pixels.size(); ++i) pixels[i] = shape.cover[i] * 0x01010101u;
        const auto spot = atlas_.put(shape.width, shape.height, pixels.data());
        if (!spot) return nullptr;
        drawn = {*spot, shape.left, shape.top, false};
    }
    // Blank glyphs are ready as well and aren't drawn again.
    drawn.ready = true;
    return &drawn;
}

}  // namespace stage
