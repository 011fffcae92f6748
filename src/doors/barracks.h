#pragma once
#include <array>
#include <functional>
#include <optional>
#include <string>
#include <string_view>

#include "state/PlayerBuildMode.h"

struct PlayerBuild;

// Trains soldiers in a camp, and makes traps in the workshop.
namespace SoldierTraningLayer {

void createLayer(int buildConfigId, int taskNum = 0);  // the window; taskNum presets how many

// What a camp or the workshop is busy with; no name and 0 when it is idle.
struct Job {
    std::string name;
    long long num{};
    int level{};  // of the soldiers, 0 for traps
};
Job jobOf(const PlayerBuild& building);
Job getInfantryInfo();
Job getCavalryInfo();
Job getArcherInfo();
Job getCatapultsInfo();
Job getTrapInfo();

// Offers to finish that building's job for gems. `method` is "soldier/accelerateRecruit" or "trap/accelerateProduce".
void quickBuild(const PlayerBuild& building, std::string_view method, std::function<void()> callback = {});

}  // namespace SoldierTraningLayer

// The wounded, who are healed or dismissed here.
namespace HospitalLayer {

void open(int configId, PlayerBuildMode::Build record);

}  // namespace HospitalLayer

// Turns soldiers into the next better kind.
namespace SoldierUpgrade {

// Opens the dialog for a kind; `raised` runs after soldiers were raised, `closed` whenever the dialog has gone.
void createLayer(int soldierId, std::function<void()> raised = {}, std::function<void()> closed = {});

}  // namespace SoldierUpgrade

// The rules of soldiers, traps and the buildings that make them.
namespace MilitaryCampData {
bool getUpSoldierIsLock(int soldierId);  // the camp can turn them into the next better sort
// Remembers the soldier or trap that a building of that config id opens as the newest of its kind.
void saveUnlockSolider(int buildConfigId);
long long getFasterTrainingEnd();  // when the next timed boost of training ends; 0 while none runs
// What the player's buffs add to attack, defence and life; nothing where that isn't known.
std::optional<std::array<int, 3>> getSoldierBuffValue(int soldierId);
}  // namespace MilitaryCampData
