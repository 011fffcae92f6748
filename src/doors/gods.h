#pragma once
#include <functional>

// The shrine, where generals turn into gods and gods grow. Its code is in game/gods/, its rules are in
// state/GodGeneralMode.h. The window follows the models, not the answers to its own orders.
//
// game/retired/ keeps the older shrine, the older tavern and a prototype. They work, but no button leads to them.
namespace GodGeneralEnhance {
// Opens with the god of that original id chosen. Replaces a shrine that is open. `closed` is called when it closes.
void open(int generalId = 0, std::function<void()> closed = {});
}  // namespace GodGeneralEnhance
