#pragma once
#include <optional>

#include "game/barracks/MilitaryCampData.h"
#include "game/barracks/unitWheel.h"
#include "kit/BaseLayer.h"
#include "kit/CountControls.h"

// The window of a camp or the workshop. The player chooses a sort and a number, and sees the costs or the running
// batch.
class TrainingWindow : public BaseLayer {
public:
    TrainingWindow(const PlayerBuild& building, int taskNum);  // taskNum: the number that a task asks for, or 0

private:
    using Sort = MilitaryCampData::SoldierTrap;

    void showSorts();
    NodePtr makePage(int index);
    void choose(int index);
    const Sort& chosen() const { return sorts_.all[static_cast<std::size_t>(chosen_)]; }
    PlayerBuildMode::Build camp() const { return MilitaryCampData::getCampBuildInfoByType(kind_); }
    bool working() const;
    void followCamp();
    bool isTrap() const { return kind_ == MilitaryCampData::Trap; }

    // Shows everything anew. Without a count it chooses as many as can be trained.
    void update(std::optional<int> count = {});
    void showPortrait();
    void showOwned();
    std::string reasonAgainst() const;  // why the chosen sort can't be trained; empty when it can
    void setCount(std::optional<int> count);
    void showFaster(double secondsForOne);
    void showCosts();

    const Sort* inWork() const;  // the sort of the running batch
    void showJob();
    void tick();

    bool mayBegin();
    void begin();
    void finishAtOnce();
    void order(int sort, int count, bool atOnce);
    void fetch();
    void speedUp();
    void arrived();  // the trained soldiers or traps

    void openDetails();

    int kind_, place_, taskNum_;
    MilitaryCampData::Sorts sorts_;
    int chosen_ = 0, count_ = 0, missing_ = 0;     // missing_: a currency of which there is too little, or 0
    int trapType_ = 0, ticking_ = 0, faster_ = 0;  // the last two are timers
    double wholeJob_ = 0;                          // seconds for the batch without buffs
    NodePtr trapPicture_;
    UnitWheel wheel_;
    CountControls controls_;
};
