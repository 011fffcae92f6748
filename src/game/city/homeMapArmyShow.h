#pragma once
#include "stage/node.h"

// The soldiers who stand on the drill ground of the home city, and those who walk there from their camps. Nothing
// happens while the city isn't shown.
namespace homeMapArmyShow {

stage::NodePtr create();
void reviewShowWithServerData();  // shows anew how many there are
void pushArmy(int kind);          // one of that kind (m_SoldierOriginType) walks to the ground

}  // namespace homeMapArmyShow
