#pragma once
#include <functional>
#include <map>

#include "kit/ui.h"
#include "state/PlayerBuildMode.h"

// The choice of what to build on an empty place of the home city.
namespace buildSelect {

// Opens it. It shows first what a task asks for, unless something is wanted (a row of Build).
void create(int place, int wantConfigId = 0);
void setWantConfigID(int configId);  // turns the open one there

}  // namespace buildSelect

// Which general is stationed in a building, and who could be.
namespace BuildingGrarrisonLayer {

void open(int configId, PlayerBuildMode::Build record);

}  // namespace BuildingGrarrisonLayer

// Where the player decides to build something new or to raise a building by a level. It checks what can be checked here
// and asks the server for nothing: its opener does, when it is called back.
namespace buildingUpgrade {
struct Callbacks {
    std::function<void()> onStart;                   // the work may begin; the window has closed
    std::function<void()> onFastDone;                // finished at once, for gems; the window has closed
    std::function<void(int configId)> onMoveCancle;  // the player wants to see to a building that is required
    std::function<void()> onCancle;                  // closed
    std::function<void()> onClose;                   // about to be left for a source of items
};
void open(int configId, Callbacks callbacks, PlayerBuildMode::Build record);
}  // namespace buildingUpgrade

// What a building is and does at its level.
namespace buildingInformation {
void open(int configId, PlayerBuildMode::Build record);
}

// What the player's buildings give.
namespace BuildingUIHelper {
struct OutPut {
    double total{}, base{};  // an hour, with and without buffs
};
OutPut getResourceBuildOutPut(int kind);  // of all resource fields of a kind

// By output type. What a building doesn't have reads 0.
struct Outputs {
    std::map<int, double> value, bonus;  // the bonus is part of the value
};
Outputs getJiaoChangInfo();  // of the drill ground
}  // namespace BuildingUIHelper
