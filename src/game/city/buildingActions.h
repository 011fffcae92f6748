#pragma once
#include <vector>

#include "data/Setting.h"
#include "doors/city.h"

// What the ring menus and the bubbles over buildings share.
namespace homeBuilding {

// The start settings that name what the city takes for a building to open its doors.
constexpr auto starsOpening = data::Setting::zhanxing_open_build_line,
               shrineOpening = data::Setting::shenkan_open_build_line;
bool isOpen(data::Setting opening);

// To a building's ring. One at work can neither be raised nor take more, which the player hears.
void visit(int place, std::function<void()> then);

// Gathers what resource buildings of one kind (m_BuildOriginType) have brought in; it flies to its counter.
void harvest(int kind, const std::vector<int>& places);

}  // namespace homeBuilding
