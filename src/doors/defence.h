// The buildings that guard the city: the wall, the watchtower and the reinforcement station.
//
// - A burning wall loses durability without news from the server: the window computes it from the time.
// - The watchtower shows as much of an attack as its level allows. The server leaves out the rest.
#pragma once

// The city's wall: its repairs and its fires.
namespace WallView {

void open();

}  // namespace WallView

// The watchtower: the armies and scouts on their way to the city.
namespace TowerView {

void open();

}  // namespace TowerView

// The requests for help: those of the alliance, and the player's own.
namespace TunView {

void open();

}  // namespace TunView

// The allied armies in the player's city.
namespace ArmyHelpView {

void open();

}  // namespace ArmyHelpView
