#pragma once
#include <functional>
#include <vector>

#include "data/Setting.h"
#include "data/value.h"

struct PlayerBuild;

// What the ring menus, the bubbles over buildings and the windows about them share.
namespace homeBuilding {

// Takes a building's new record from a reply; the place redraws itself. What is no record changes nothing.
void take(const data::Value& record);
void takeFinished(const data::Value& record);  // and lights the building up: it has just been built or raised

// Ends a running upgrade for gems, when the player agrees to the price.
void offerToFinish(const PlayerBuild& building, std::function<void()> finished = {});

// The start settings that name what the city takes for a building to open its doors.
constexpr auto starsOpening = data::Setting::zhanxing_open_build_line,
               shrineOpening = data::Setting::shenkan_open_build_line;
bool isOpen(data::Setting opening);

// Leads to the building that an upgrade still needs, or to where it can be built.
void leadTo(int configId);

// Gathers what resource buildings of one kind (m_BuildOriginType) have brought in; it flies to its counter.
void harvest(int kind, const std::vector<int>& places);

}  // namespace homeBuilding
