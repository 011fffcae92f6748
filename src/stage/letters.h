#pragma once
#include <map>
#include <unordered_map>

#include "stage/atlas.h"
#include "stage/making.h"

// Glyphs in the atlas, drawn at the size in which they appear on the screen.
namespace stage {

class Letters {
public:
    struct Drawn {
        Spot spot;          // a width of 0 means that nothing is visible
        int left{}, top{};  // position of the spot, in pixels from the pen on the baseline
        bool ready = false;
    };
    // All glyphs of one face, size and outline.
    struct Set {
        int face{};
        double pixels{}, outline{};
        std::vector<Drawn> latin;
        std::unordered_map<std::uint32_t, Drawn> others;
    };
    static constexpr int shifts = 4;  // a glyph is drawn separately for each quarter of a pixel

    Letters(Atlas& atlas, Making& making) : atlas_(atlas), making_(making), age_(atlas.age()) {}

    // Returns the size in which glyphs for that size in pixels are drawn. Large sizes share the size of their
    // neighbours.
    static double nearest(double pixels);

    Set& set(int face, double pixels, double outline);
    // Returns nothing when the atlas is full. Earlier results stay valid until the atlas makes room.
    const Drawn* find(Set& set, char32_t letter, int shift) {
        if (letter < 128) {
            const Drawn& known = set.latin[letter * shifts + static_cast<unsigned>(shift)];
            if (holds(known)) return &known;
        }
        return look(set, letter, shift);
    }

private:
    bool holds(const Drawn& drawn) const { return drawn.ready && (!drawn.spot.width || atlas_.holds(drawn.spot)); }
    const Drawn* look(Set& set, char32_t letter, int shift);

    Atlas& atlas_;
    Making& making_;
    unsigned age_;  // of the atlas, when the sets were last forgotten
    std::map<std::tuple<int, int, int>, Set> sets_;
};

}  // namespace stage
