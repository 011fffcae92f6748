#pragma once
#include <cstdint>
#include <optional>
#include <vector>

#include "data/values.h"

// What things cost, what the player has to pay with, and what drops hand out. Prices by number stand in
// data/prices.h.
namespace gameTools {

long long getPlayerCurrencyCount(int currency);       // Consts::AllCurrencyType
long long getGemCostBySeconds(std::int64_t seconds);  // to finish at once: every begun six seconds cost one

// Everything that these drops can hand out at a level of the main building, by default the player's.
std::vector<data::DropTriple> getDropGroupByDropIdArray(const data::Ints& dropIds, std::optional<int> level = {});

}  // namespace gameTools
