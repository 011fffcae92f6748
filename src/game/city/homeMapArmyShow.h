#pragma once
#include "doors/city.h"
#include "stage/node.h"

// The soldiers on the drill ground of the home city, and those who walk there from their camps. While the city isn't
// shown, these functions do nothing.
namespace homeMapArmyShow {

stage::NodePtr create();

}  // namespace homeMapArmyShow
