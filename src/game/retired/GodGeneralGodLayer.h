#pragma once
#include <functional>

// The older shrine, with a window of its own for experience and one for skills.
namespace GodGeneralGodLayer {
// With the god of that original id chosen. `closed` follows its close button only.
void open(int generalId = 0, std::function<void()> closed = {});
}  // namespace GodGeneralGodLayer
