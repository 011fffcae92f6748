#pragma once
#include <functional>

namespace m_MapEnum {
enum { home = 1, world, guildwar, citybattle };
}

// Which map the game shows, and the way from one to another.
namespace changeMapScene {

int getCurrentMapStatus();  // of m_MapEnum: the map that shows, or to which the game is on its way

// With isInit it builds the city at once; else behind clouds, and calls back when it shows.
void changeToHome(bool isInit = false, std::function<void()> callback = {});
void changeToWorld(bool isInit = false, std::function<void()> callback = {});
// Shows that tile of the world map, from wherever the player is.
void gotoWorld_BigTileIndex(int x, int y, std::function<void()> callback = {});
// Shows that building place of the home city, from wherever the player is.
void gotoHome_Place(int place, std::function<void()> callback = {});

}  // namespace changeMapScene
