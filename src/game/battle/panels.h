#pragma once
#include "core/json.h"
#include "data/wars.h"
#include "doors/battle.h"
#include "stage/node.h"
#include "state/map/mapGrid.h"

// The panels over the two battle maps. They are part of every game scene; each is shown together with its map.
namespace battlePanel {
stage::NodePtr createGuildWar();
stage::NodePtr createCityBattle();
void updatePlayerInfo();  // call it when the player's record has changed

// ---- calls of a map to its panel. The first come while the map is being built
void onMapUpdate(data::War war, const Value& reply);  // a whole-map reply is drawn and stored in the models
// Called with every move of the view.
void updateShow_arrow(data::War war, Tile current, Tile home, stage::Vec2 currentPositionCenter);

// Opens the strategic map, so that the player chooses a zone for the home. With `zone`, the side's default zone is
// chosen without asking.
void chooseRespawnPoint(data::War war, int zone = 0);
}  // namespace battlePanel
