#pragma once

namespace gameTools {

// Whether the alliance's order to move a city may be used for that tile: it leads to the neighbourhood of the leader.
bool canUseUnionMoveCity(int x, int y);

}  // namespace gameTools
