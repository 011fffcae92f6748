#pragma once
#include "game/warhall/rallies.h"

// The details of a rally that hasn't set off yet, and the window that invites members to it.
namespace BattleHallInfoView {
void open(const Rally& rally, const RallyActions& actions);
}
namespace BattleInviteView {
void open(const RallyEntry& leader);
}
