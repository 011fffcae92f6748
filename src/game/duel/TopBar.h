#pragma once
#include "duel/stepLog.h"
#include "kit/BaseLayer.h"

namespace duel {

// Shows the names, health and heads of both sides, and the number of the round.
class TopBar : public Bound {
public:
    explicit TopBar(const std::array<std::string, 2>& playerNames);

    void kel_onSeasonStateChange(const StepLog& log, int season);
    void kel_onRoundStateChange(const Round& round, int number);
    void setHP(Side side, int current, int most);  // a second bar follows the first one slowly

private:
    Node& panel(Side side) const { return ui(side == A ? "Panel_1" : "Panel_2"); }
    double showHP(Side side, int current, int most);
};

}  // namespace duel
