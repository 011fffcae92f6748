#pragma once

// Speeds up a building's upgrade with items. The suggestion prefers one large item to many small ones.
namespace QuickPropsLayer {

void create(int place, bool isPD = false);  // with `isPD` nothing opens when the player has no fitting item

}  // namespace QuickPropsLayer
