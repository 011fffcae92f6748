#pragma once
#include <vector>

#include "data/wars.h"

// The strategic map of either war: who holds what, and where the player's home shall stand. One is open at a time.
namespace GuildWarFuHuoDianLayer {

void show(data::War war, bool needPlayAnination = false);      // with the open zones lit, though he stands somewhere
void tipArea(data::War war, const std::vector<int>& areaIds);  // opens it and points at these zones

// He stands nowhere yet. With atOnce his side's own zone is chosen for him. Nothing between the rounds.
void demandChoice(data::War war, bool atOnce);

}  // namespace GuildWarFuHuoDianLayer
