#pragma once
#include "kit/ui.h"

// Flames along the edges of the screen while the city is under attack. Each game scene has its own; show and hide mean
// the newest, and do nothing without one.
namespace screenFire {

NodePtr create();  // hidden, for the caller to add
void show();
void hide();

}  // namespace screenFire
