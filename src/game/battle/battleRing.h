#pragma once
#include "stage/node.h"
#include "state/map/mapRecords.h"
#include "state/war/WarMode.h"

class BattleMap;

// The rings of buttons that a tap on a battle map opens, for the map's layer of menus. Open land has none.
namespace battleRing {

stage::NodePtr createForBuild(BattleMap& map, const BuildServerData& build);
stage::NodePtr createForTeam(BattleMap& map, const QueueServerData& march);

// Everything that decides which buttons an element has.
struct Situation {
    enum Holder { nobody, me, friend_, foe };
    SiegeRole role{};
    Holder holder = nobody;  // of an engine's crew, or of a home
    bool attacker = false;
    bool spent = false;       // a broken gate, or an engine with nothing left to do there
    bool foreign = false;     // in a zone that the player's side doesn't hold
    bool insideCity = false;  // on the map inside the city, where both sides may take catapults
    bool warHall = false;     // the player has a war hall at home
};
int keyOf(const Situation& situation);  // number of the list of buttons in the element's row of Map_build_menu

}  // namespace battleRing
