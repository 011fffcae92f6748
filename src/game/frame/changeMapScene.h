#pragma once
#include <functional>

// Which map the game shows, and the way from one to another.
namespace changeMapScene {

// With isInit it builds the city at once; else behind clouds, and calls back when it shows.
void changeToHome(bool isInit = false, std::function<void()> callback = {});
void changeToWorld(bool isInit = false, std::function<void()> callback = {});
// Shows that building place of the home city, from wherever the player is.
void gotoHome_Place(int place, std::function<void()> callback = {});

}  // namespace changeMapScene
