#pragma once
#include "duel/Duel.h"
#include "duel/buffs.h"
#include "game/duel/Controls.h"
#include "game/duel/DuelStage.h"
#include "game/duel/ranges.h"

namespace duel {

// A duel that the player fights. LiveDuel.cpp leads from bout to bout. aiming.cpp handles the player's choices.
class LiveDuel : public DuelStage {
public:
    LiveDuel(PkInfo input, data::Draw draw, std::function<void(const StepLog&)> ended);

    const Duel& duel() const { return duel_; }
    OperateState getOperateState() const { return state_; }

private:
    enum class TouchState { no, showAuto, moveSelf, atkAngle, sklAngle };

    const Round& now() const { return duel_.log().round(duel_.getSeason(), duel_.getRound()); }
    const Hero& hero() const { return now().of(own_).origin_heroPart; }
    bool held() const { return has(hero(), dizzy) || has(hero(), fixed); }

    // ---- the flow
    void openRound();
    void playReadying();
    void playGuildDialogStep(std::size_t page);
    void announceBuffs();
    void playRound(double wait);
    void nextRound();
    void nextSeason();
    void handOff();

    // ---- the player's choice
    void setOperateState(OperateState state);
    void showRanges();
    void operated();  // hides the idle tip and restarts its delay
    void update(double seconds);
    void showIdleTip();
    stage::Answer onTouchBegan(const stage::Touch& touch);
    void onTouchMoved(const stage::Touch& touch);
    void onTouchEnded();
    void onCancelButton();
    void onSkillButton();
    void onCompletButton();

    Duel duel_;
    std::function<void(const StepLog&)> ended_;
    const Side own_;
    Ranges ownRanges_, enemyRanges_;
    Controls* controls_;
    stage::Armature* tip_;
    Figure* ghost_ = nullptr;  // shows where the player's general stood at the start of the round

    OperateState state_ = OperateState::readying;
    TouchState touch_ = TouchState::no;
    Point grip_;  // distance from the finger to the general's feet
    bool turned_ = false;
    double idle_ = 0;
};

}  // namespace duel
