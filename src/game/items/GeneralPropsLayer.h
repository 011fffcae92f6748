#pragma once
#include <functional>

// Speeds up the job of a building with items from the bag.
namespace GeneralPropsLayer {

// `itemType` is the job: Build, Soldier, Trap, Study or Health of Consts::UseItemType. `callback` runs after items were
// used. With `ispddj` the player is told when he has none that fit; else nothing opens then.
void open(int place, int itemType, std::function<void()> callback = {}, bool ispddj = false);

}  // namespace GeneralPropsLayer
