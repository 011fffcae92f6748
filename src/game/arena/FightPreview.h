#pragma once
#include "duel/lineup.h"
#include "duel/stepLog.h"

// The versus screen, which leads to a duel or to its replay. It shows a toast instead when the tables lack a general.
namespace FightPreview {
void fight(const duel::PkLineup& self, const duel::PkLineup& target, long long pkId);
void replay(const duel::PkLineup& left, const duel::PkLineup& right, duel::StepLog log);
}  // namespace FightPreview
