#pragma once
#include "stage/node.h"

// The map of the home city. Nothing happens and nothing is given while it isn't shown.
namespace homeMapLayer {

stage::Node* getBuildButtonWithPlace(int place);  // the building there, as what is tapped

void onPowerSaveOpen();  // waves and waterfalls rest
void onPowerSaveClose();

}  // namespace homeMapLayer
