/*
 * Converts between amounts of the five resources and warehouse units through one table of weights.
 * Types count from 1, so the arrays hold type n at index n - 1.
 */
#pragma once
#include <algorithm>
#include <array>

#include "state/PlayerGuildData.h"

// Units of the warehouse, in which rare resources weigh more.
namespace AllianceManorHelper {

inline constexpr int resourceCount = 5;  // Consts::AllCurrencyType, Gold to Iron
using Amounts = std::array<long long, resourceCount>;

constexpr long long convertToWarehouseSize(int type, long long count) {
    constexpr Amounts weights{1, 1, 4, 12, 32};
    return type >= 1 && type <= resourceCount ? count * weights[type - 1] : 0;
}

// Rounds down: 100 units hold 3 of type 5, which weighs 32. A negative count gives 0, and so does
// an unknown type, whose weight of 0 must not become a divisor.
constexpr long long convertToResourceSize(int type, long long count) {
    const long long weight = convertToWarehouseSize(type, 1);
    return weight ? std::max(count, 0LL) / weight : 0;
}

constexpr long long unitsOf(const Amounts& amounts) {
    long long units = 0;
    for (int type = 1; type <= resourceCount; ++type) units += convertToWarehouseSize(type, amounts[type - 1]);
    return units;
}

// The order must follow the type numbers, because unitsOf weighs by position.
inline Amounts depositsOf(const PlayerGuild& own) {
    return {own.store_gold, own.store_food, own.store_wood, own.store_stone, own.store_iron};
}

}  // namespace AllianceManorHelper
