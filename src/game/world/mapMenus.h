#pragma once
#include <optional>
#include <vector>

#include "stage/node.h"
#include "state/map/mapGrid.h"
#include "state/map/mapRecords.h"

namespace data {
struct Map_Element;
}
namespace mapRingClick {
struct Target;
}
class MapLayer;

// What a tap on a map opens. All of it goes to the middle of what was tapped.
namespace mapMenus {

stage::NodePtr createForBuild(MapLayer& map, const BuildServerData& build);
stage::NodePtr createForTeam(MapLayer& map, const QueueServerData& march);
stage::NodePtr createForTile(MapLayer& map, Tile bigTileIndex);

// The same rings for a map whose buttons (rows of Build_menu_type) do other things.
using OnClick = void (*)(int id, const mapRingClick::Target&);
stage::NodePtr createForBuild(MapLayer& map, const BuildServerData& build, const std::vector<int>& ids,
                              OnClick onClick);
stage::NodePtr createForTeam(MapLayer& map, const QueueServerData& march, OnClick onClick);
// Which list of its row in Map_build_menu an element of the world has; nothing for one without a ring.
std::optional<int> keyOf(const MapLayer& map, const BuildServerData& build);

// Where the buttons and the bar of a ring will be on the screen once it has sprung open.
std::vector<stage::Rect> placesOf(const stage::Node* ring);

// Where the view has to look for these places on the screen, which go with that node of the map, to come clear of the
// frame; nothing where they are.
std::optional<stage::Vec2> clearView(const MapLayer& map, const stage::Node& node,
                                     const std::vector<stage::Rect>& places);

// Marks that button of the ring that is open, and no other; 0 marks none.
void setTipMenuID(MapLayer& map, int tipMenuId);

}  // namespace mapMenus
