#pragma once
#include <functional>

#include "duel/stepLog.h"

// The two ways onto the duel's stage. It covers everything until it leaves by itself.
namespace tournament {
// The player fights. `ended` gets the log as the stage leaves.
void show(duel::PkInfo pkInfo, std::function<void(const duel::StepLog&)> ended);
}  // namespace tournament

namespace tournament_backplay {
// He watches a stored duel, with the names of sides A and B.
void show(duel::StepLog log, const std::array<std::string, 2>& names);
}  // namespace tournament_backplay
