#pragma once
#include <vector>

#include "data/Setting.h"
#include "doors/city.h"

// Functions that the ring menus and the bubbles over buildings share.
namespace homeBuilding {

// These settings hold the level of the main building at which the observatory and the shrine open.
constexpr auto starsOpening = data::Setting::zhanxing_open_build_line,
               shrineOpening = data::Setting::shenkan_open_build_line;
bool isOpen(data::Setting opening);

// Opens the ring of a building, or points at its bubble, and runs `then`. A message tells the player if the building is
// still at work.
void visit(int place, std::function<void()> then);

// Harvests resource buildings of one kind (m_BuildOriginType). The gains fly to their counter.
void harvest(int kind, const std::vector<int>& places);

}  // namespace homeBuilding
