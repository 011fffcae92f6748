#pragma once
#include <functional>

// The observatory.
namespace CornucopiaView {
// Tabs: 1 astrology, 2 meteors, 3 god armour, 4 sacrifice, 5 melting. `closed` follows the close button only.
void open(int tab = 1, std::function<void()> closed = {});
}  // namespace CornucopiaView
