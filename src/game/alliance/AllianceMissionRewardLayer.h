#pragma once
#include <functional>

// The gifts that the leader hands out.
namespace AllianceMissionRewardLayer {
// Fetches the gifts and opens the window when some are left. `told` gets whether there are any.
void show(std::function<void(bool someLeft)> told = {});
}  // namespace AllianceMissionRewardLayer
