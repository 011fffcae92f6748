#pragma once
#include <functional>

// The older shrine. Experience and skills have a window each.
namespace GodGeneralGodLayer {
// Opens with the god of that original id chosen. `closed` is called only after a tap on the close button.
void open(int generalId = 0, std::function<void()> closed = {});
}  // namespace GodGeneralGodLayer
