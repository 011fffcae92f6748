#pragma once
#include <functional>

// Turns soldiers into the next better kind.
namespace SoldierUpgrade {

bool getUpSoldierIsLock(int soldierId);  // the kind can be raised now
// Opens the dialog for a kind; `closed` runs once when it leaves the screen.
void createLayer(int soldierId, std::function<void()> closed = {});

}  // namespace SoldierUpgrade
