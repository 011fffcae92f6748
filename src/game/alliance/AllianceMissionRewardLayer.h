#pragma once
#include <functional>

// The gifts that the leader hands out.
namespace AllianceMissionRewardLayer {
// Asks for them and opens the window when some are left; `told` hears which it is.
void show(std::function<void(bool someLeft)> told = {});
}  // namespace AllianceMissionRewardLayer
