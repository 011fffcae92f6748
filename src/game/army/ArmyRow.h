#pragma once
#include "doors/army.h"
#include "game/army/ArmySource.h"
#include "kit/BaseLayer.h"

// An army with its units.
struct ListedArmy {
    PlayerArmy record;
    std::vector<PlayerArmyUnit> units;

    bool isOut() const { return record.status != 0; }
    long long soldiers() const;
};

// The server's data about the way to a target.
struct MarchWay {
    std::map<long long, long long> time, collection;  // by army id: seconds on the way, and what the army would gather
    int collectionType{};
    int needMove{}, freeMove{};

    int quickCost(const battleSettingView::March& march) const;  // in stamina
};

// One army in the window where the player chooses who marches.
class ArmyRow : public BaseWidget {
public:
    struct Actions {
        std::function<void(const ListedArmy&)> march, quickMarch, refill, edit, view;
        std::function<void(const ListedArmy&, ArmySource::Payment)> buy;
    };
    ArmyRow(const ArmySource& source, Actions actions);

    void show(const ListedArmy& army, const MarchWay& way, const battleSettingView::March& march);

private:
    void wire(const char* button, std::function<void(const ListedArmy&)> Actions::*action);
    void showTotals();
    void showUnit(Node& place, const PlayerArmyUnit& unit) const;
    void showAtHome(const MarchWay& way, const battleSettingView::March& march);
    void showInWar();

    ArmySource source_;
    Actions actions_;
    ListedArmy army_;
    int waiting_ = 0;  // timer that counts down to the next refill
};
