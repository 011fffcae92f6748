// The windows about a building of the home city, and the choice of what to build on an empty place.
//
// - The windows read the table Build, which has a row for each level of each kind of building.
// - Costs, conditions and outputs of a level are listed by one panel (game/buildings/infoPanle.cpp) in all windows.
// - The upgrade window only checks and asks. The request is sent by its opener, through `Callbacks`.
#pragma once
#include <functional>
#include <map>

#include "kit/ui.h"
#include "state/PlayerBuildMode.h"

// The choice of what to build on an empty place of the home city.
namespace buildSelect {

// Opens the choice. It begins with `wantConfigId` (an id of Build), or with the building that a task asks for.
void create(int place, int wantConfigId = 0);
void setWantConfigID(int configId);  // chooses that building in the open window

}  // namespace buildSelect

// The general who is stationed in a building, and those who could be.
namespace BuildingGrarrisonLayer {

void open(int configId, PlayerBuildMode::Build record);

}  // namespace BuildingGrarrisonLayer

// The window in which the player decides to build something or to raise a building by a level. It sends nothing itself:
// the callbacks of its opener do.
namespace buildingUpgrade {
struct Callbacks {
    std::function<void()> onStart;                   // the work may begin; the window has closed
    std::function<void()> onFastDone;                // finished at once, for gems; the window has closed
    std::function<void(int configId)> onMoveCancle;  // the player goes to a required building
    std::function<void()> onCancle;                  // closed
    std::function<void()> onClose;                   // the player leaves to get an item
};
void open(int configId, Callbacks callbacks, PlayerBuildMode::Build record);
}  // namespace buildingUpgrade

// The window that tells what a building is and does at its level.
namespace buildingInformation {
void open(int configId, PlayerBuildMode::Build record);
}

// The outputs of the player's buildings.
namespace BuildingUIHelper {
struct OutPut {
    double total{}, base{};  // an hour: with buffs and without
};
OutPut getResourceBuildOutPut(int kind);  // of all resource fields of a kind

// By output type. A missing type has the value 0.
struct Outputs {
    std::map<int, double> value, bonus;  // the bonus is part of the value
};
Outputs getJiaoChangInfo();  // of the drill ground
}  // namespace BuildingUIHelper
