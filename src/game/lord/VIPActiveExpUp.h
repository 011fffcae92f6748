#pragma once
#include <functional>

// Items that activate VIP or bring points for it, used from the bag or bought and used at once. `changed` runs when the
// window closes after something was used.
namespace VIPActiveExpUp {

void showActivePop(std::function<void()> changed = {});
void showAdvancePop(std::function<void()> changed = {});

}  // namespace VIPActiveExpUp
