#pragma once
#include "stage/node.h"

// The world map. Nothing happens while it isn't shown.
namespace worldMapLayer_bigMap {

stage::NodePtr create(int x, int y);  // for the map root, with that tile in the middle
void playGoHome();                    // the player leaves for his city: the map sinks away
void playFromHomeComeBack();          // and comes back: it draws near

void closeSmallMenu();  // the menu of a tile
void closeInputMenu();  // that of something to be placed

void changeBigTileIndex_Manual(int x, int y, bool isAnimation);  // scrolls there
void changeBigTileIndexAndOpenInterface_Manual(int x, int y,
                                               bool isAnimation);  // and opens the menu of what stands there

}  // namespace worldMapLayer_bigMap
