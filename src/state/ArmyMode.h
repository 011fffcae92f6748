#pragma once
#include <map>

#include "state/GeneralMode.h"
#include "state/model.h"

// An army: a numbered place with a few units.
struct PlayerArmy {
    long long id{};
    int position{};                 // from 1
    int status{};                   // 0 at home, 1 out on a march
    long long fill_soldier_time{};  // last refill; only in the city battle
    int leader_general_id{};        // 0 without a leader
    long long weight{};             // load that it can carry
};

// A unit: one general with soldiers of one type.
struct PlayerArmyUnit {
    long long army_id{};
    int general_id{};
    int soldier_id{};  // 0: no troops
    int soldier_num{};
    int unit{};  // place in the army, from 1
    long long power{};
};

// A row of a drill screen: a general and the general's unit. Either may be missing.
struct CropData {
    std::optional<PlayerGeneral> generalData;
    std::optional<PlayerArmyUnit> armyUnitData;
};

class ArmyMode : public Model<std::map<long long, PlayerArmy>> {
public:
    ArmyMode() : Model("PlayerArmy") {}

    int GetArmyPosition(long long armyId);  // 0 for an unknown army
    int GetMaxArmyNum(int generalId);       // most soldiers in a unit of that general
    int maxArmies();                        // number of armies that the player may use
    int generalsPerArmy();

    bool ShowPop();  // whether an army has room for another general; getCurArmy() then returns that army
    int getCurArmy() const { return curArmy_; }

private:
    int curArmy_ = 1;
};

class ArmyUnitMode : public Model<std::vector<PlayerArmyUnit>> {
public:
    ArmyUnitMode() : Model("PlayerArmyUnit") {}

    std::map<int, long long> GetAllSodier();       // soldiers at home by m_SoldierOriginType
    std::map<int, long long> GetArmyAllSoldier();  // soldiers by the army's position; includes armies on a march
    bool ShowPop();                                // whether a unit has room for soldiers
};

inline ArmyMode* g_ArmyMode = nullptr;
inline ArmyUnitMode* g_ArmyUnitMode = nullptr;
