#pragma once
#include "game/duel/DuelStage.h"

namespace duel {

// Shows a resolved round: both walk, bleed, and strike in turn. It decides nothing. The round must live until `next`,
// which comes once; when `skipped` says so, the second blow is left out.
void playAction(DuelStage& stage, const Round& round, Side first, Then next, std::function<bool()> skipped = {});

}  // namespace duel
