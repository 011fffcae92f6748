#pragma once
#include <memory>

#include "kit/DropItemView.h"
#include "state/map/mapGrid.h"

// What several of the map's windows do alike.
namespace windowParts {

// Puts an icon into the middle of a place, as high as that is, instead of whatever was in it.
void putIcon(Node& place, const NodePtr& icon);
// The icon of a general by his original id; nothing, and a line in the log, for one whom the table doesn't know.
std::shared_ptr<DropItemView> generalIcon(int generalId);
// How much of the time between two moments has passed, in percent.
double percentPassed(long long begin, long long end);
// Clears the map of its menus and lets the view glide to that tile.
void goToTile(Tile tile);

}  // namespace windowParts
