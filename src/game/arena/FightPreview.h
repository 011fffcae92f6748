#pragma once
#include "duel/lineup.h"
#include "duel/stepLog.h"

// The versus screen, behind which a duel or its replay begins. A line-up that the tables don't know ends in a toast.
namespace FightPreview {
void fight(const duel::PkLineup& self, const duel::PkLineup& target, long long pkId);
void replay(const duel::PkLineup& left, const duel::PkLineup& right, duel::StepLog log);
}  // namespace FightPreview
