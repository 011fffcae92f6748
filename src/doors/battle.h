#pragma once
#include <functional>

#include "data/wars.h"
#include "stage/node.h"

// What covers the screen while a battle map is entered.
namespace enterEffect {

// For the caller to add. It shows the two sides and takes every touch; `covered` comes once, when the map may be built
// behind it, and a moment later it goes by itself.
stage::NodePtr create(data::War war, std::function<void()> covered);

}  // namespace enterEffect

// The panels over the two battle maps, part of every game scene and shown with their map.
namespace battlePanel {
void viewChangeShow();           // of both
void showBeacon(bool attacked);  // of the guild war's
}  // namespace battlePanel
