#pragma once
#include <map>
#include <unordered_map>

#include "stage/atlas.h"
#include "stage/making.h"

// Letters in the atlas, drawn at the size in which they appear on the screen.
namespace stage {

class Letters {
public:
    struct Drawn {
        Spot spot;          // without width: nothing to be seen
        int left{}, top{};  // of the spot, from the pen on the baseline, in pixels
        bool ready = false;
    };
    // All letters of one face, size and outline.
    struct Set {
        int face{};
        double pixels{}, outline{};
        std::vector<Drawn> latin;
        std::unordered_map<std::uint32_t, Drawn> others;
    };
    static constexpr int shifts = 4;  // a letter is drawn anew for each quarter of a pixel

    Letters(Atlas& atlas, Making& making) : atlas_(atlas), making_(making) {}

    // The size in which letters for that size in pixels are drawn; big ones share a size with their neighbours.
    static double nearest(double pixels);

    Set& set(int face, double pixels, double outline);
    // Nothing when the atlas is full. What was found before is good until the atlas is cleared.
    const Drawn* find(Set& set, char32_t letter, int shift) {
        if (letter < 128) {
            const Drawn& known = set.latin[letter * shifts + static_cast<unsigned>(shift)];
            if (known.ready) return &known;
        }
        return look(set, letter, shift);
    }

private:
    const Drawn* look(Set& set, char32_t letter, int shift);

    Atlas& atlas_;
    Making& making_;
    unsigned age_ = 0;
    std::map<std::tuple<int, int, int>, Set> sets_;
};

}  // namespace stage
