#pragma once

// The allied armies that stand in the player's city.
namespace ArmyHelpView {

void open();

}  // namespace ArmyHelpView
