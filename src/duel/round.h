#pragma once
#include "data/contests.h"
#include "duel/stepLog.h"

namespace duel {

constexpr int TELEPORT_SKILL_1 = 10093, TELEPORT_SKILL_2 = 10065;
constexpr bool teleports(int skill) { return skill == TELEPORT_SKILL_1 || skill == TELEPORT_SKILL_2; }

// Resolves the bout's last round, in which both have chosen, and decides the bout when that ends it. The choices are
// trusted: whoever makes them keeps them within the move range.
void operateForce(Season& bout, const data::Duel_map_para& floor, const data::Draw& draw);

}  // namespace duel
