#pragma once
#include "game/duel/DuelStage.h"

namespace duel {

// Shows a round whose result is known: both fighters walk, bleed and strike in turn. `next` is called once at the end;
// the round must live until then. When `skipped` returns true, the second blow is left out.
void playAction(DuelStage& stage, const Round& round, Side first, Then next, std::function<bool()> skipped = {});

}  // namespace duel
