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

// The rings of buttons that taps on a map open. A ring stands around the middle of what was tapped.
namespace mapMenus {

stage::NodePtr createForBuild(MapLayer& map, const BuildServerData& build);
stage::NodePtr createForTeam(MapLayer& map, const QueueServerData& march);
stage::NodePtr createForTile(MapLayer& map, Tile bigTileIndex);

// Rings for the battle maps, which choose their own buttons (rows of Build_menu_type) and what these do.
using OnClick = void (*)(int id, const mapRingClick::Target&);
stage::NodePtr createForBuild(MapLayer& map, const BuildServerData& build, const std::vector<int>& ids,
                              OnClick onClick);
stage::NodePtr createForTeam(MapLayer& map, const QueueServerData& march, OnClick onClick);
// The number of an element's list of buttons in its row of Map_build_menu. Empty for an element without a ring.
std::optional<int> keyOf(const MapLayer& map, const BuildServerData& build);

// Where the buttons and the bar of a ring will be on the screen once it has sprung open.
std::vector<stage::Rect> placesOf(const stage::Node* ring);

// Where the view has to look so that the frame doesn't cover these places. They are places on the screen and move with
// `node`, which lies on the map. Empty if they are free already.
std::optional<stage::Vec2> clearView(const MapLayer& map, const stage::Node& node,
                                     const std::vector<stage::Rect>& places);

// Marks one button of the open ring, and no other. 0 removes the mark.
void setTipMenuID(MapLayer& map, int tipMenuId);

}  // namespace mapMenus
