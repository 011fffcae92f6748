#pragma once
#include <unordered_map>

#include "state/model.h"

namespace data {
struct Soldier;
}

// Soldiers of one type who serve in no unit.
struct PlayerSoldier {
    int soldier_id{};
    long long num{};
};

class SoldierMode : public Model<std::vector<PlayerSoldier>> {
public:
    SoldierMode() : Model("PlayerSoldier") {}

    static const data::Soldier* GetBasicInfo(int soldierId);
    long long GetSoldierNumber(int soldierId);
    long long GetAllSoldierNumber();

private:
    void rebuild(const std::vector<PlayerSoldier>& soldiers) override;

    std::unordered_map<int, long long> byId_;
    long long all_ = 0;
};

struct PlayerTrap {
    int trap_id{};
    long long num{};
};

class TrapMode : public Model<std::vector<PlayerTrap>> {
public:
    TrapMode() : Model("PlayerTrap") {}

    int GetTrapCount();  // number of traps that the wall can hold; 0 without a wall
};

// Wounded soldiers of one type.
struct PlayerSoldierInjured {
    long long id{};
    int soldier_id{};
    long long num{};
    bool operator==(const PlayerSoldierInjured&) const = default;
};

class PlayerSoldierInjuredMode : public Model<std::vector<PlayerSoldierInjured>> {
public:
    PlayerSoldierInjuredMode() : Model("PlayerSoldierInjured") {}
};

class WallData {
public:
    bool showPop();  // whether the wall is damaged and can be repaired now
};

inline SoldierMode* g_SoldierMode = nullptr;
inline TrapMode* g_TrapMode = nullptr;
inline PlayerSoldierInjuredMode* g_PlayerSoldierInjuredMode = nullptr;
inline WallData* g_wallData = nullptr;
