#pragma once

// The whole world on one page, with the player's alliance on it.
namespace smallMapLayer {
void open();
}
