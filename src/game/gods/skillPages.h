#pragma once
#include "game/gods/GodPage.h"

// What the three pages about skills share.
class SkillPage : public GodPage {
protected:
    using GodPage::GodPage;

    // The panel "raise": the price of the next level and its button, or that there is no next one.
    void showRaise(const GodGeneralMode::Price& price, int shownLevel, bool allowed);
    // The three places of battle skills; only open ones answer a tap, and only an open one shows as chosen.
    void wireSlots();
    void showSlots(const PlayerGeneral& general);
    // What the chosen place does; nothing while it is empty or locked.
    std::optional<GodGeneralMode::BattleSkill> chosenSkill(const PlayerGeneral& general) const;

    int slot_ = 1;
};

class GodSkillPage : public SkillPage {
public:
    explicit GodSkillPage(const Shrine& shrine);
    void updateInfo() override;

private:
    void doGodSkillLevelUp();
};

class BattleSkillPage : public SkillPage {
public:
    BattleSkillPage(const Shrine& shrine, std::function<void()> toWash);
    void updateInfo() override;

private:
    void onOtherGod() override { slot_ = 1; }
    void doBattleSkillLevelUp();
};

// Draws another battle skill for a place: free once a day, else for xuantie.
class WashPage : public SkillPage {
public:
    explicit WashPage(const Shrine& shrine);
    void updateInfo() override;

private:
    void onOtherGod() override;
    void showCost();
    void onWash();
    void wash(int slot);

    int countdown_ = 0;
};
