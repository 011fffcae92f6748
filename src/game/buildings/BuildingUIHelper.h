#pragma once
#include <functional>
#include <map>

#include "doors/buildings.h"
#include "kit/ui.h"
#include "state/PlayerBuildMode.h"

namespace data {
struct Pair;
}

// The costs and effects of a building's level, with the player's present buffs. A `place` of 0 counts the player's own
// buffs only, any other place also those of the general stationed there.
namespace BuildingUIHelper {

double calculateCostTime(double seconds, int place = 0);  // the building time after all buffs
double resourceNeeded(const data::Pair& cost);            // the amount after the player's discount

bool isFreeQueueBusy();
struct ChargeQueue {
    bool usable{};      // it is free, so work can begin now
    bool longEnough{};  // it stays hired until the work is finished
};
ChargeQueue checkChargeQueue(const data::Build& work, int place = 0);

Outputs getBuindInfoByOriginID(int kind);  // of the player's first building of that kind
Outputs getWarehouseInfo();

// ---- the panel about one level

enum class About {
    present,  // the level that stands there
    first,    // the level to be built
    next,     // the level after the given one
};
struct PanelHost {
    std::function<void(int configId)> jump{};  // the player goes to a required building
    std::function<void()> updateView{};        // the player got a resource: the panel is out of date
    std::function<void()> leave{};             // the player goes elsewhere to get something
};
struct InfoPanle {
    NodePtr node;
    bool buildingsMet = true, resourcesMet = true, queueMet = true;
};
// `record` is the building's record, an empty one before it is built.
InfoPanle createInfoPanle(const data::Build& row, About about, const PlayerBuild& record, const PanelHost& host = {});

}  // namespace BuildingUIHelper
