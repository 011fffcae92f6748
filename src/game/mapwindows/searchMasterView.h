#pragma once

// Finds monsters on the world map.
namespace searchMasterView {
void open();
}
