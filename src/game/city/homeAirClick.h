#pragma once
#include "game/city/PlaceEntry.h"

// The actions of the bubbles over buildings. A tapped bubble hides by itself; if the server refuses, one of the city's
// next refreshes brings it back.
namespace homeAirClick {

void onClick_harvest(const PlaceEntry& entry);  // harvests all buildings of that kind
void onClick_harvest_Workshop(const PlaceEntry& entry);
void onClick_harvest_Soldiers(const PlaceEntry& entry);
void onClick_harvest_Hospital(const PlaceEntry& entry);
void onClick_harvest_Grindery(const PlaceEntry& entry);

void onClick_LevelUp_Free(const PlaceEntry& entry);
void onClick_Help(const PlaceEntry& entry);  // asks the alliance to help with the work there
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
