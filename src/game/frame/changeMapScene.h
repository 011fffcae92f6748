#pragma once
#include <functional>

namespace m_MapEnum {
enum { home = 1, world, guildwar, citybattle };
}

// Which map the game shows, and the way between the home city and the world. A way leads behind clouds; `callback`
// comes when the player has arrived, at once where he is there already.
namespace changeMapScene {

int getCurrentMapStatus();          // of m_MapEnum: the map that shows, or to which the game is on its way
void setCurrentMapStatus(int map);  // for the battle maps, which have ways of their own
bool isChanging();                  // the clouds of a way between home and world are on the screen

// With isInit the map stands there at once, without clouds.
void changeToHome(bool isInit = false, std::function<void()> callback = {});
void changeToWorld(bool isInit = false, std::function<void()> callback = {});  // at the player's castle
void changeToChange(std::function<void()> callback = {});                      // out of the city, or back into it

// Shows that tile of the world map, from wherever the player is; the second one opens the menu of what stands there.
void gotoWorld_BigTileIndex(int x, int y, std::function<void()> callback = {});
void gotoWorldAndOpenInterface_BigTileIndex(int x, int y, std::function<void()> callback = {});
// Shows that building place of the home city, from wherever the player is; the second one opens its menu.
void gotoHome_Place(int place, std::function<void()> callback = {});
void gotoHomeAndOpenInterface_Place(int place, std::function<void()> callback = {});

}  // namespace changeMapScene
