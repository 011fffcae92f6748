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

// A building trains one kind of soldiers (m_SoldierOriginType), or all traps, which have this number.
constexpr int Trap = 99999;

int getSolierTypeByBuildId(int buildConfigId);  // infantry if the building isn't a camp
PlayerBuildMode::Build getCampBuildInfoByType(int kind);
std::string getBuildName(int kind);  // of the camp or workshop
int getSoundType(int kind);          // an id of Sounds, for the start of a batch
int getCompleteSoundType(int kind);  // for its collection

// One sort of soldiers or traps. Their ids overlap: only the kind tells them apart.
struct SoldierTrap {
    int id{}, kind{};
    int name{}, intro{}, needBuildId{};
    int head{}, portrait{}, level{};  // sprites
    std::vector<data::Pair> cost;     // for one
    int gemCost{};                    // for ten thousand without waiting
    int trainTime{};                  // seconds for one, before buffs
    const data::Soldier* soldier{};
    const data::Trap* trap{};
};

struct Sorts {
    std::vector<SoldierTrap> all;  // by rising id
    int highest = 0;               // index of the last that the player's camp can train
};
Sorts getDataByType(int kind);

double getTrainTime(const SoldierTrap& sort, int place);  // seconds for one, trained there

// ---- food an hour

double getAllFarmlandsOutPut();
double getFoodCost(const data::Soldier& soldier);  // for one soldier
double getLeftFarmOutput();                        // the output of the farms without the army's share; at least 0

// ---- how many

struct BatchLimit {
    int count{};   // the most in one order
    int byFood{};  // the most that the remaining food can feed
};
BatchLimit getBuildCountMax(const SoldierTrap& sort, int place);

struct Owned {
    long long own{}, family{};  // of this sort, and of all soldiers or all traps
    int capacity{};             // for traps
    long long serving{};        // soldiers of this sort in armies, not among `own`
};
Owned getCurMaxCount(const SoldierTrap& sort);

// ---- the newest sort, which gets a mark

int getNewLockSoldierID(int kind);  // 0 once the player has seen it
void setNewLockSoldierID(int kind);

}  // namespace MilitaryCampData
