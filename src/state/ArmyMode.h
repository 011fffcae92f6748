#pragma once
#include <map>

#include "state/GeneralMode.h"
#include "state/model.h"

// An army, which has a few units.
struct PlayerArmy {
    long long id{};
    int position{};                 // number of the army, from 1
    int status{};                   // 0 at home, 1 out on a march
    long long fill_soldier_time{};  // time of the last refill; only in the city battle
    int leader_general_id{};        // 0 without a leader
    long long weight{};             // load that it can carry
};

// A unit: one general who leads soldiers of one type.
struct PlayerArmyUnit {
    long long army_id{};
    int general_id{};
    int soldier_id{};  // 0: no troops
    int soldier_num{};
    int unit{};  // its place in the army, from 1
    long long power{};
};

// A place on the drill ground: a general and a unit. Either may be missing.
struct CropData {
    std::optional<PlayerGeneral> generalData;
    std::optional<PlayerArmyUnit> armyUnitData;
};

class ArmyMode : public Model<std::map<long long, PlayerArmy>> {
public:
    ArmyMode() : Model("PlayerArmy") {}

    int GetArmyPosition(long long armyId);  // 0 for an unknown army
    int GetMaxArmyNum(int generalId);       // soldiers that this general can lead
    int maxArmies();                        // number of armies that the player may use
    int generalsPerArmy();

    bool ShowPop();  // whether an army has room for a general; then getCurArmy() is its number
    int getCurArmy() const { return curArmy_; }

private:
    int curArmy_ = 1;
};

class ArmyUnitMode : public Model<std::vector<PlayerArmyUnit>> {
public:
    ArmyUnitMode() : Model("PlayerArmyUnit") {}

    std::map<int, long long> GetAllSodier();       // soldiers at home by m_SoldierOriginType
    std::map<int, long long> GetArmyAllSoldier();  // soldiers by number of the army, also on marches
    bool ShowPop();                                // whether idle soldiers fit into a unit
};

inline ArmyMode* g_ArmyMode = nullptr;
inline ArmyUnitMode* g_ArmyUnitMode = nullptr;
