#pragma once
#include "stage/node.h"

// The map of the home city. Nothing happens and nothing is given while it isn't shown.
namespace homeMapLayer {

stage::NodePtr create();       // for the map root
void playGoWorld();            // the player leaves for the world map
void playFromWorldComeBack();  // and comes back: the city draws near

void moveToCenterForGuide(int place);                  // scrolls that building place to the middle
void moveToCenterAndOpenInterfaceForGuide(int place);  // and opens its menu

stage::Node* getBuildButtonWithPlace(int place);  // the building there, as what is tapped

void onPowerSaveOpen();  // no moving water while power is saved
void onPowerSaveClose();

}  // namespace homeMapLayer
