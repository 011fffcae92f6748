#pragma once
#include "duel/stepLog.h"

namespace FightResult {
// Shows a duel's final score. That of a match is handed to the server, again and again if need be, and what it brought
// is shown.
void show(const duel::PkInfo& info, const duel::StepLog& log);
}  // namespace FightResult
