#pragma once
#include <functional>
#include <memory>

#include "game/world/MarchFigure.h"

// Who is seen on a march: scouts, carts or an army in its order.
struct MarchTroops {
    stage::NodePtr node;
    stage::Vec2 offset;                                               // of its middle from the march's point
    std::function<void(const BuildServerData& target)> playAttack{};  // nothing for those who don't fight
};

namespace worldMapLayer_teamDisplay {

constexpr double c_playAttackTime = 5;

// `asOne`: a single soldier stands for the army.
MarchTroops create(MapLayer& map, const QueueServerData& march, const MarchWay& way, bool asOne = false);

}  // namespace worldMapLayer_teamDisplay
