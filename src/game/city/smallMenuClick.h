#pragma once
#include "game/city/PlaceEntry.h"

// The actions of the buttons around a building, and of the buildings without such buttons.
namespace smallMenuClick {

void onClick(int menuId, const PlaceEntry& entry);  // `menuId`: an id of Build_menu

void onClick_Market(const PlaceEntry& entry);
void onClick_Grindery(const PlaceEntry& entry);
void onClick_Tournament(const PlaceEntry& entry);
void onClick_God(const PlaceEntry& entry);
void onClick_Stars(const PlaceEntry& entry);
void onClick_Activity(const PlaceEntry& entry);

long long gemPriceOfBonus(int kind);  // of the output bonus for that kind of resource building

}  // namespace smallMenuClick
