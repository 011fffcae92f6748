#pragma once

// Asks for the tile that the world map shall show.
namespace jumpMapLayer {
void open();
}
