#pragma once
#include <functional>
#include <map>

#include "doors/buildings.h"
#include "kit/ui.h"
#include "state/PlayerBuildMode.h"

namespace data {
struct Pair;
}

// What a level of a building takes and gives for the player as he is now. A `place` of 0 counts his own buffs only, any
// other one the general stationed there as well.
namespace BuildingUIHelper {

double calculateCostTime(double seconds, int place = 0);  // of work, after the speed of building
double resourceNeeded(const data::Pair& cost);            // after what the player saves on it

bool isFreeQueueBusy();
struct ChargeQueue {
    bool usable{};      // it can begin now
    bool longEnough{};  // it stays hired for longer than the work takes
};
ChargeQueue checkChargeQueue(const data::Build& work, int place = 0);

Outputs getBuindInfoByOriginID(int kind);  // of the player's first building of that kind
Outputs getWarehouseInfo();

// ---- the panel that tells all about a level

enum class About {
    present,  // the level that stands there
    first,    // the level to be built
    next,     // the level after the given one
};
struct PanelHost {
    std::function<void(int configId)> jump{};  // the player wants to see to a building that is required
    std::function<void()> updateView{};        // he got something: the panel is out of date
    std::function<void()> leave{};             // he goes elsewhere to get something
};
struct InfoPanle {
    NodePtr node;
    bool buildingsMet = true, resourcesMet = true, queueMet = true;
};
// `record` is the building, an empty one before it is built.
InfoPanle createInfoPanle(const data::Build& row, About about, const PlayerBuild& record, const PanelHost& host = {});

}  // namespace BuildingUIHelper
