#pragma once

// The observatory.
namespace CornucopiaView {
void open(int tab);  // 1 astrology, 2 meteors, 3 god armour, 4 sacrifice, 5 melting
}
