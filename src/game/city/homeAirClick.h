#pragma once
#include "game/city/PlaceEntry.h"

// What the bubbles over buildings do when they are tapped. The bubble hides by itself; where the server refuses, it
// comes back with one of the city's next refreshes.
namespace homeAirClick {

void onClick_harvest(const PlaceEntry& entry);  // of every building of that kind which has something to harvest
void onClick_harvest_Workshop(const PlaceEntry& entry);
void onClick_harvest_Soldiers(const PlaceEntry& entry);
void onClick_harvest_Hospital(const PlaceEntry& entry);
void onClick_harvest_Grindery(const PlaceEntry& entry);

void onClick_LevelUp_Free(const PlaceEntry& entry);
void onClick_Help(const PlaceEntry& entry);  // with whatever runs there
void onClick_helpAll_ThePlace(const PlaceEntry& entry);

void onClick_Rampart(const PlaceEntry& entry);
void onClick_wanqiangdouzhi_rampart(const PlaceEntry& entry);
void onClick_Bar(const PlaceEntry& entry);
void onClick_canWear_MainCity(const PlaceEntry& entry);
void onClick_sleep_Spectacular(const PlaceEntry& entry);
void onClick_canUse_god(const PlaceEntry& entry);
void onClick_free_stars(const PlaceEntry& entry);
void onClick_wudou(const PlaceEntry& entry);

}  // namespace homeAirClick
