#pragma once
#include "game/city/PlaceEntry.h"

// What the buttons around a building do, and the buildings that have no such buttons.
namespace smallMenuClick {

void onClick(int menuId, const PlaceEntry& entry);  // a row of Build_menu

void onClick_Market(const PlaceEntry& entry);
void onClick_Grindery(const PlaceEntry& entry);
void onClick_Tournament(const PlaceEntry& entry);
void onClick_God(const PlaceEntry& entry);
void onClick_Stars(const PlaceEntry& entry);
void onClick_Activity(const PlaceEntry& entry);

long long gemPriceOfBonus(int kind);  // for more output of a resource building of that kind

}  // namespace smallMenuClick
