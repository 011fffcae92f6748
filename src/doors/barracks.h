// The camps, the workshop and the hospital: soldiers and traps are trained, raised, healed and dismissed here.
//
// - One window (game/barracks/TrainingWindow.cpp) serves all camps and the workshop. MilitaryCampData.cpp has a row
//   for each, and the rules: times, limits and food.
// - A finished batch waits in the building until the player collects it.
// - The farms limit the army: only as many soldiers can be trained as their output feeds.
#pragma once
#include <array>
#include <functional>
#include <optional>
#include <string>
#include <string_view>

#include "state/PlayerBuildMode.h"

struct PlayerBuild;

// The training of soldiers in a camp, and of traps in the workshop.
namespace SoldierTraningLayer {

void createLayer(int buildConfigId, int taskNum = 0);  // opens the window; taskNum: the first number

// The running batch of a camp or the workshop. While it is idle, the name is empty and the numbers are 0.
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

// The hospital, where wounded soldiers are healed or dismissed.
namespace HospitalLayer {

void open(int configId, PlayerBuildMode::Build record);

}  // namespace HospitalLayer

// The upgrade of soldiers to the next better sort.
namespace SoldierUpgrade {

// Opens the dialog. `raised` runs after an upgrade, `closed` whenever the dialog has closed.
void createLayer(int soldierId, std::function<void()> raised = {}, std::function<void()> closed = {});

}  // namespace SoldierUpgrade

// The rules of soldiers, traps and the buildings that make them.
namespace MilitaryCampData {
bool getUpSoldierIsLock(int soldierId);  // whether the camp can upgrade them
// Remembers the soldier or trap that this level of a building unlocks: the training window marks it as new.
void saveUnlockSolider(int buildConfigId);
long long getFasterTrainingEnd();  // when the next timed boost of training ends; 0 while none runs
// The bonus of the player's buffs on attack, defence and life; empty if it isn't known.
std::optional<std::array<int, 3>> getSoldierBuffValue(int soldierId);
}  // namespace MilitaryCampData
