#pragma once

// The watchtower: who marches at the player's city.
namespace TowerView {

void open();

}  // namespace TowerView
