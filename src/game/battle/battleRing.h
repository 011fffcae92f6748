#pragma once
#include "game/world/mapRecords.h"
#include "stage/node.h"

class BattleMap;

// What a tap on a battle map opens; it goes into the map's layer of menus. Open land has no ring there.
namespace battleRing {

stage::NodePtr createForBuild(BattleMap& map, const BuildServerData& build);
stage::NodePtr createForTeam(BattleMap& map, const QueueServerData& march);

}  // namespace battleRing
