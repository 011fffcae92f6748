#pragma once
#include <functional>

#include "duel/stepLog.h"

// The two ways to open the duel's stage. The stage covers the screen until it closes itself.
namespace tournament {
// The player fights. `ended` gets the log when the stage closes.
void show(duel::PkInfo pkInfo, std::function<void(const duel::StepLog&)> ended);
}  // namespace tournament

namespace tournament_backplay {
// The player watches a stored duel. `names` are those of sides A and B.
void show(duel::StepLog log, const std::array<std::string, 2>& names);
}  // namespace tournament_backplay
