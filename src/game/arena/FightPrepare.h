#pragma once

// The arena of duels.
namespace FightPrepare {
void show();
}
