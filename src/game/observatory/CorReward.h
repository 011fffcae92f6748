#pragma once
#include "data/values.h"
#include "kit/BaseLayer.h"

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

bool isGodToken(const data::DropTriple& reward);

// Reveals the rewards of a draw one by one, then offers to draw again.
class CorReward : public BaseLayer {
public:
    explicit CorReward(DrawResult draw);

private:
    void showTitle();
    void step();
    void flyIn(Node& slot, const data::DropTriple& reward);
    void presentGod(Node& slot, int token);
    void finish();
    Node& slotOf(std::size_t reward) const;
    Vec2 middleIn(const Node& node) const;  // of the window

    DrawResult draw_;
    std::size_t next_ = 0;
};
