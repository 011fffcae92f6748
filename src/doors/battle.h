#pragma once
#include <functional>

#include "data/wars.h"
#include "stage/node.h"

// The maps on which the guild war and the city battle are fought, and everything shown over them (`game/battle/`).
//
// The two wars are twins. `warMode(war)` holds everything in which they differ, and `warState(war)` what is known of
// the player's battle; both are in `src/state/war/`. Code asks these two, and never which map is shown.
//
// A `BattleMap` is a world map (`doors/world.h`) with a siege on it. The panel over it (`game/battle/panels.h`)
// consists of six `PanelPiece`s. They exist only while their map is shown, and read only what `WarState` holds, so that
// no frame waits for the server. `battleNews` shows the events of a battle, `battleRing` decides which buttons an
// element has and what they do, and `battleDialogs` are the windows over the map, each written once for both wars.

// The curtain that covers the screen while a battle map is entered.
namespace enterEffect {

// Returns the curtain for the caller to add. It shows the two sides and takes every touch. `covered` is called once,
// when the map can be built behind it. A moment later the curtain removes itself.
stage::NodePtr create(data::War war, std::function<void()> covered);

}  // namespace enterEffect

// The panels over the two battle maps. They are part of every game scene; each is shown together with its map.
namespace battlePanel {
void viewChangeShow();           // the player is on another map now; concerns both panels
void showBeacon(bool attacked);  // on the guild war's panel: the player's city is under attack
}  // namespace battlePanel
