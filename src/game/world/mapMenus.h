#pragma once
#include "game/world/mapGrid.h"
#include "game/world/mapRecords.h"
#include "stage/node.h"

namespace data {
struct Map_Element;
}
class MapLayer;

// What a tap on a map opens. All of it goes to the middle of what was tapped.
namespace mapMenus {

stage::NodePtr createForBuild(MapLayer& map, const BuildServerData& build);
stage::NodePtr createForTeam(MapLayer& map, const QueueServerData& march);
stage::NodePtr createForTile(MapLayer& map, Tile bigTileIndex);

// Windows of those that have no menu.
void onClick_SmallMonster(const data::Map_Element& row, const BuildServerData& build);
void onClick_BossMonster(const data::Map_Element& row, const BuildServerData& build);
void onClick_Heshibi(const data::Map_Element& row, const BuildServerData& build);

}  // namespace mapMenus
