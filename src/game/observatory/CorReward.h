#pragma once
#include "data/values.h"
#include "doors/observatory.h"
#include "kit/BaseLayer.h"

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
    Vec2 middleIn(const Node& node) const;  // in the window's coordinates

    DrawResult draw_;
    std::size_t next_ = 0;
};
