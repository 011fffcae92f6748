#pragma once
#include <functional>
#include <string>

#include "data/values.h"

// The observatory.
namespace CornucopiaView {
enum Tab { astrology, meteors, combine, sacrifice, decompose };
void open(Tab tab = astrology, std::function<void()> closed = {});  // `closed` follows the close button only
}  // namespace CornucopiaView

// What a draw brought, and how to repeat it.
struct DrawResult {
    enum Tab { generic, astrology, meteor, wheel, sacrifice };

    std::vector<data::DropTriple> data{};  // the second of two and the eleventh are a bonus
    int times = 1;                         // or 10
    Tab tab = generic;                     // whose prices hold
    int freeTimes = 0;                     // left, of astrology and meteors
    // The window may outlive who opened it: a window hands over `bound(…)`.
    std::function<void()> nextTen{}, nextOne{}, closeWin{};

    int gem = 0;                  // at the wheel for each turn, else for the whole draw
    int itemId = 0, itemNum = 0;  // generic: what can pay one draw in place of gems
    bool drawn = true;            // what was made has no bonus, and comes without sound and glory
};

struct DrawPrice {
    std::string text;
    int icon = 0;  // a sprite; 0 for none
    bool possible = true;
};
DrawPrice priceOfAgain(const DrawResult& draw);
void showDraw(DrawResult draw);  // reveals the rewards one by one, then offers to draw again
