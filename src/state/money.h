#pragma once
#include <cstdint>
#include <optional>
#include <vector>

#include "data/values.h"

// Prices of actions, the player's currencies, and the contents of drops. Prices from the cost table are in
// data/prices.h.
namespace gameTools {

long long getPlayerCurrencyCount(int currency);  // Consts::AllCurrencyType
// Price for finishing at once: one gem for every six seconds or part of them.
long long getGemCostBySeconds(std::int64_t seconds);

// Everything that these drops can contain at a level of the main building; by default the player's level.
std::vector<data::DropTriple> getDropGroupByDropIdArray(const data::Ints& dropIds, std::optional<int> level = {});

}  // namespace gameTools
