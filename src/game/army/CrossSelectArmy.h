#pragma once
#include "game/army/ArmySource.h"
#include "kit/Picker.h"

// Chooses the soldiers of one unit in a war: one of two kinds, and their number where soldiers are bought.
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
