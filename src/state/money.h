#pragma once
#include <cstdint>

// What things cost, and what the player has to pay with.
namespace gameTools {

long long getPlayerCurrencyCount(int currency);       // Consts::AllCurrencyType
long long getGemCostBySeconds(std::int64_t seconds);  // to finish at once: every begun six seconds cost one

}  // namespace gameTools
