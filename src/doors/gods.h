#pragma once
#include <functional>

// The shrine, where generals turn god and gods grow.
namespace GodGeneralEnhance {
// With the god of that original id chosen. It takes the place of a shrine that is open.
void open(int generalId = 0, std::function<void()> closed = {});
}  // namespace GodGeneralEnhance
