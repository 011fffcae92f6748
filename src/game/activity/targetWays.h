#pragma once

// Where a seven-day target is worked on.
namespace targetWays {
// Leads the player there, by `jump` of the target's row. False when he may not go, and has been told why.
bool go(int jump);
}  // namespace targetWays
