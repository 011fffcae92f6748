#pragma once
#include <optional>

#include "game/barracks/MilitaryCampData.h"
#include "game/barracks/unitWheel.h"
#include "kit/BaseLayer.h"
#include "kit/CountControls.h"

// One camp, or the workshop: what it trains, how many the player wants and what that takes; the batch under way.
class TrainingWindow : public BaseLayer {
public:
    TrainingWindow(const PlayerBuild& building, int taskNum);  // taskNum: how many a task asks for, or 0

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

    // Shows everything anew; without a count as many as can be trained.
    void update(std::optional<int> count = {});
    void showPortrait();
    void showOwned();
    std::string reasonAgainst() const;  // why the chosen sort can't be trained; "" when it can
    void setCount(std::optional<int> count);
    void showCosts();

    const Sort* inWork() const;  // what the batch under way consists of
    void showJob();
    void tick();

    bool mayBegin();
    void begin();
    void finishAtOnce();
    void order(int sort, int count, bool atOnce);
    void fetch();
    void speedUp();
    void arrived();  // what was trained

    void openDetails();

    int kind_, place_, taskNum_;
    MilitaryCampData::Sorts sorts_;
    int chosen_ = 0, count_ = 0, missing_ = 0;  // missing: a currency that is short, or 0
    int trapType_ = 0, ticking_ = 0;
    double wholeJob_ = 0;  // seconds that the batch would take without buffs
    NodePtr trapPicture_;
    UnitWheel wheel_;
    CountControls controls_;
};
