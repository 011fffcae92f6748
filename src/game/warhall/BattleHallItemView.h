#pragma once
#include "game/warhall/rallies.h"
#include "kit/BaseLayer.h"

// A row of a list of rallies, with two of them side by side.
class BattleHallItemView : public BaseWidget {
public:
    explicit BattleHallItemView(RallyActions actions);
    void show(const Rally* left, const Rally* right);  // either may be null

private:
    struct Side {
        Node* panel{};
        Rally rally;
    };
    void wire(Side& side);
    void fill(Side& side, const Rally* rally);
    void showTarget(const Side& side);
    void showArmies(const Side& side);
    void countDown();
    void setOff(Side& side);

    RallyActions actions_;
    Side left_, right_;
};
