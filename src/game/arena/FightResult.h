#pragma once
#include "duel/stepLog.h"

namespace FightResult {
// Shows a duel's final score. The score of a match is then sent to the server, repeatedly if need be, and its rewards
// are shown.
void show(const duel::PkInfo& info, const duel::StepLog& log);
}  // namespace FightResult
