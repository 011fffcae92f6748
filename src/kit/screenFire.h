#pragma once
#include "kit/ui.h"

// Flames along the edges of the screen while the city is under attack. Each game scene has its own. show and hide act
// on the newest, and do nothing without one.
namespace screenFire {

NodePtr create();  // hidden at first; the caller adds it
void show();
void hide();

}  // namespace screenFire
