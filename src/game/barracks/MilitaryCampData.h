#pragma once
#include <vector>

#include "data/values.h"
#include "doors/barracks.h"
#include "state/PlayerBuildMode.h"

namespace data {
struct Soldier;
struct Trap;
}  // namespace data

// The rules of soldiers, traps and the buildings that make them.
namespace MilitaryCampData {

// What is trained in one building: a kind of soldiers (m_SoldierOriginType), or all traps.
constexpr int Trap = 99999;

int getSolierTypeByBuildId(int buildConfigId);  // infantry for a building that trains nobody
PlayerBuildMode::Build getCampBuildInfoByType(int kind);
std::string getBuildName(int kind);  // of the camp
int getSoundType(int kind);          // a row of Sounds: a batch begins
int getCompleteSoundType(int kind);  // a batch is fetched

// One sort of soldiers or traps. Their ids overlap: only the kind tells them apart.
struct SoldierTrap {
    int id{}, kind{};
    int name{}, intro{}, needBuildId{};
    int head{}, portrait{}, level{};  // sprites
    std::vector<data::Pair> cost;     // of one
    int gemCost{};                    // of ten thousand that are there at once
    int trainTime{};                  // seconds for one, before buffs
    const data::Soldier* soldier{};
    const data::Trap* trap{};
};

struct Sorts {
    std::vector<SoldierTrap> all;  // by rising id
    int highest = 0;               // the last that the player's camp trains
};
Sorts getDataByType(int kind);

double getTrainTime(const SoldierTrap& sort, int place);  // seconds for one, trained there

// ---- food an hour

double getAllFarmlandsOutPut();
double getFoodCost(const data::Soldier& soldier);  // what one eats
double getLeftFarmOutput();                        // what the farms bring beyond what the army eats; never below 0

// ---- how many

struct BatchLimit {
    int count{};   // that one order may hold
    int byFood{};  // soldiers that the food left could feed
};
BatchLimit getBuildCountMax(const SoldierTrap& sort, int place);

struct Owned {
    long long own{}, family{};  // of this sort, and of all soldiers or all traps
    int capacity{};             // for traps
    long long serving{};        // of this sort, beside those owned: soldiers in armies
};
Owned getCurMaxCount(const SoldierTrap& sort);

// ---- better ones

int getNewLockSoldierID(int kind);  // 0: the player has seen it
void setNewLockSoldierID(int kind);

}  // namespace MilitaryCampData
