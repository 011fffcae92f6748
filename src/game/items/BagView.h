#pragma once

// What the player owns.
namespace BagView {
void open();
}
