#pragma once
#include <functional>

// Turns soldiers into the next better kind.
namespace SoldierUpgrade {

// Opens the dialog for a kind; `raised` runs after soldiers were raised, `closed` whenever the dialog has gone.
void createLayer(int soldierId, std::function<void()> raised = {}, std::function<void()> closed = {});

}  // namespace SoldierUpgrade
