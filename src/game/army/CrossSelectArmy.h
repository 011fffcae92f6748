#pragma once
#include "game/army/ArmySource.h"
#include "kit/Picker.h"

// Fills one unit in a war: one of the two kinds of its general's arm, and, where soldiers are bought, how many.
class CrossSelectArmy : public Picker {
public:
    using Picked = std::function<void(int soldierId, int num)>;
    CrossSelectArmy(const ArmySource& source, const PlayerArmyUnit& unit, Picked picked);

private:
    void handBack() override { picked_(soldier_, num_); }
    void mark(int soldierId);
    void showCount(int num);

    Picked picked_;
    int firstKind_, soldier_, most_, num_;
};
