#pragma once
#include "doors/city.h"
#include "stage/node.h"

// The soldiers who stand on the drill ground of the home city, and those who walk there from their camps. Nothing
// happens while the city isn't shown.
namespace homeMapArmyShow {

stage::NodePtr create();

}  // namespace homeMapArmyShow
