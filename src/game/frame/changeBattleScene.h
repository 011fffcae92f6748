#pragma once
#include <functional>

#include "data/wars.h"

// The ways into the map of a war, from any other; `changeMapScene` leads out again. `callback` comes when the map
// stands, at once where it does already.
namespace changeBattleScene {

// To the player's home there, behind the war's enter effect, which closes every window. With isInit at once.
void changeToWorld(data::War war, bool isInit = false, std::function<void()> callback = {});
void reloadMap(data::War war, std::function<void()> callback = {});  // the same although it shows: the land has changed

// Shows that tile; the second one opens the menu of what stands there, and comes behind clouds.
void gotoWorld_BigTileIndex(data::War war, int x, int y, std::function<void()> callback = {});
void gotoWorldAndOpenInterface_BigTileIndex(data::War war, int x, int y, std::function<void()> callback = {});

}  // namespace changeBattleScene
