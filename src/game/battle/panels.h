#pragma once
#include "core/json.h"
#include "data/wars.h"
#include "doors/battle.h"
#include "stage/node.h"
#include "state/map/mapGrid.h"

// The panels over the two battle maps, part of every game scene and shown with their map.
namespace battlePanel {
stage::NodePtr createGuildWar();
stage::NodePtr createCityBattle();
void updatePlayerInfo();  // the player's record has changed

// ---- what its map tells a panel. The first of these come while the map is being built
void onMapUpdate(data::War war, const Value& reply);  // a whole-map reply is drawn and stands in the models
// With every move of the view.
void updateShow_arrow(data::War war, Tile current, Tile home, stage::Vec2 currentPositionCenter);

// Opens the strategic map, unless it is open, for the player to choose where he stands. With a zone it chooses that.
void chooseRespawnPoint(data::War war, int zone = 0);
}  // namespace battlePanel
