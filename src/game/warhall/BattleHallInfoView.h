#pragma once
#include "game/warhall/rallies.h"

// The details of a gathering rally, and the window that invites members to it.
namespace BattleHallInfoView {
void open(const Rally& rally, const RallyActions& actions);
}
namespace BattleInviteView {
void open(const RallyEntry& leader);
}
