#pragma once
#include "game/gods/GodPage.h"

// The common base of the three pages about skills.
class SkillPage : public GodPage {
protected:
    using GodPage::GodPage;

    // Fills the panel "raise": the price of the next level with its button, or a note that this is the top level.
    void showRaise(const GodGeneralMode::Price& price, int shownLevel, bool allowed);
    // The three slots of battle skills. Only an open slot can be chosen.
    void wireSlots();
    void showSlots(const PlayerGeneral& general);
    // The skill in the chosen slot; empty while the slot has none or is locked.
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

// Replaces the battle skill of a slot by a random one. This is free once a day and otherwise costs xuantie.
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
