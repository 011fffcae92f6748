#pragma once
#include <vector>

#include "data/wars.h"

// The strategic map of either war. It shows who holds what, and the player chooses the zone of the home there. Only one
// is open at a time.
namespace GuildWarFuHuoDianLayer {

// With `needPlayAnination` the open zones are highlighted even after the first choice.
void show(data::War war, bool needPlayAnination = false);
void tipArea(data::War war, const std::vector<int>& areaIds);  // opens the map and points at these zones

// Asks a player without a home on the map to choose a zone. With `atOnce` the side's default zone is chosen without
// asking. Does nothing between the rounds.
void demandChoice(data::War war, bool atOnce);

}  // namespace GuildWarFuHuoDianLayer
