#pragma once

// The city's wall: repairs, fires and what makes it stronger.
namespace WallView {

void open();

}  // namespace WallView

// The watchtower: who marches at the player's city.
namespace TowerView {

void open();

}  // namespace TowerView

// Who of the alliance asks for help, and what the player himself has asked for.
namespace TunView {

void open();

}  // namespace TunView

// The allied armies that stand in the player's city.
namespace ArmyHelpView {

void open();

}  // namespace ArmyHelpView
