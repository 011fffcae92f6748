#pragma once
#include <functional>
#include <memory>

#include "game/world/MarchFigure.h"

// The soldiers of a march: a scout, a cart with guards, or an army in formation.
struct MarchTroops {
    stage::NodePtr node;
    stage::Vec2 offset;  // from the march's place to the middle of the formation
    std::function<void(const BuildServerData& target)> playAttack{};  // empty for marches that don't fight
};

namespace worldMapLayer_teamDisplay {

constexpr double c_playAttackTime = 5;  // seconds for which a battle is shown

// With `asOne` a single soldier stands for the whole army.
MarchTroops create(MapLayer& map, const QueueServerData& march, const MarchWay& way, bool asOne = false);

}  // namespace worldMapLayer_teamDisplay
