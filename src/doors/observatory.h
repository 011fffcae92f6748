#pragma once
#include <functional>
#include <string>

#include "data/values.h"

// The observatory, where the player draws pieces of god armour and souls. Its window shows one `observatory::Page` at a
// time (game/observatory/observatoryPages.h). Every draw, here or in an activity, ends in `showDraw`, which reveals the
// rewards and offers the next draw. `priceOfAgain` gives the price of that one.
namespace CornucopiaView {
enum Tab { astrology, meteors, combine, sacrifice, decompose };
// `closed` is called only after a tap on the close button.
void open(Tab tab = astrology, std::function<void()> closed = {});
}  // namespace CornucopiaView

// The rewards of a draw, and how to repeat it.
struct DrawResult {
    enum Tab { generic, astrology, meteor, wheel, sacrifice };

    std::vector<data::DropTriple> data{};  // the second of two and the eleventh are a bonus
    int times = 1;                         // or 10
    Tab tab = generic;                     // decides the price of the next draw
    int freeTimes = 0;                     // free draws left, for astrology and meteors
    // The reveal may outlive the window that opened it, so windows must pass `bound(…)`.
    std::function<void()> nextTen{}, nextOne{}, closeWin{};

    int gem = 0;                  // price in gems: of each turn at the wheel, otherwise of the whole draw
    int itemId = 0, itemNum = 0;  // for `generic`: the item that can pay a draw in place of gems
    bool drawn = true;            // false for things that were made: no bonus, no sound, no fireworks
};

struct DrawPrice {
    std::string text;
    int icon = 0;  // sprite, 0 for none
    bool possible = true;
};
DrawPrice priceOfAgain(const DrawResult& draw);
void showDraw(DrawResult draw);  // reveals the rewards one by one, then offers to draw again
