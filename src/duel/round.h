#pragma once
#include "data/contests.h"
#include "duel/stepLog.h"

namespace duel {

constexpr int TELEPORT_SKILL_1 = 10093, TELEPORT_SKILL_2 = 10065;
constexpr bool teleports(int skill) { return skill == TELEPORT_SKILL_1 || skill == TELEPORT_SKILL_2; }

// Computes the result of the bout's latest round, in which both sides have chosen. It also ends the bout if this round
// decides it. The caller must keep the choices within the move range.
void operateForce(Season& bout, const data::Duel_map_para& floor, const data::Draw& draw);

}  // namespace duel
