#pragma once

// The ways to the places where seven-day targets are worked on.
namespace targetWays {
// Leads the player to the place `jump` of the target's row. Returns false if that is locked; the player is told why.
bool go(int jump);
}  // namespace targetWays
