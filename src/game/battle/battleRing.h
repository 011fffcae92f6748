#pragma once
#include "stage/node.h"
#include "state/map/mapRecords.h"
#include "state/war/WarMode.h"

class BattleMap;

// What a tap on a battle map opens; it goes into the map's layer of menus. Open land has no ring there.
namespace battleRing {

stage::NodePtr createForBuild(BattleMap& map, const BuildServerData& build);
stage::NodePtr createForTeam(BattleMap& map, const QueueServerData& march);

// All that decides which buttons an element has.
struct Situation {
    enum Holder { nobody, me, friend_, foe };
    SiegeRole role{};
    Holder holder = nobody;  // who mans an engine, whose a home is
    bool attacker = false;
    bool spent = false;       // a gate that is down, or an engine whose gate or ladder is settled
    bool foreign = false;     // it stands in a zone that isn't the player's side's
    bool insideCity = false;  // where catapults are fought over
    bool warHall = false;     // at home
};
int keyOf(const Situation& situation);  // which list of its row in Map_build_menu

}  // namespace battleRing
