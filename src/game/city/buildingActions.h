#pragma once
#include <vector>

#include "data/value.h"

// What the ring menus and the bubbles over buildings share.
namespace homeBuilding {

// Takes a building's new record from a reply; the place redraws itself.
void take(const data::Value& record);

// The light over a building that has just been finished.
void playDone(int place);

// Leads to the building that an upgrade still needs, or to where it can be built.
void leadTo(int configId);

// Gathers what resource buildings of one kind (m_BuildOriginType) have brought in; it flies to its counter.
void harvest(int kind, const std::vector<int>& places);

}  // namespace homeBuilding
