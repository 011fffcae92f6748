#pragma once

namespace gameTools {

// Whether the item that moves a city to the alliance can be used for this tile. It moves the city near the leader's.
bool canUseUnionMoveCity(int x, int y);

}  // namespace gameTools
