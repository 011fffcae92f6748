/*
 * Turns rows of the cost table into amounts. priceOf and priceOfRow take the number as it stands,
 * while goodsPrice multiplies it by priceUnit, so the caller must choose by the kind of cost.
 */
#include "data/prices.h"

#include "data/tables.h"

namespace data {
namespace {
std::optional<Amount> amountOf(const Cost* row) {
    return row ? std::optional(Amount{row->cost_type, row->cost_num}) : std::nullopt;
}
const Cost* firstRow(int costId) {
    const auto rows = costRows(costId);
    return rows.empty() ? nullptr : rows.front();
}
}  // namespace

Amount priceOfRow(int id) { return amountOf(g_data->cost.find(id)).value_or(Amount{}); }
std::optional<Amount> priceOf(int costId) { return amountOf(firstRow(costId)); }
std::optional<Amount> priceOf(int costId, int nth) { return amountOf(costFor(costId, nth)); }

// The cast comes before the multiplication, so that it is done in 64 bits.
Amount goodsPrice(const Cost& row) { return {row.cost_type, static_cast<long long>(row.cost_num) * priceUnit}; }
std::optional<Amount> goodsPrice(int costId) {
    const Cost* row = firstRow(costId);
    return row ? std::optional(goodsPrice(*row)) : std::nullopt;
}

}  // namespace data
