/*
 * Answers what a shop offers and what it costs by filtering the shop, draw and cost tables in
 * g_data. The lists hold pointers to table rows instead of copies, so they must not be kept across
 * a reload. Level ranges include both their ends. Where several rows fit, the order by id decides,
 * and the functions differ in whether the first or the last one wins.
 */
#include "data/shops.h"

#include "data/tables.h"

namespace data {
namespace {
constexpr int cityGood = 3;      // shop_type of the goods in the city shops
constexpr int meteorGroup = 12;  // the draw group with the gods' tokens

// Peace shields cost three times the amount in their rows. Purchases with a row of their own for the day are the
// exception.
int factor(int costId) { return costId >= 2005 && costId <= 2007 ? 3 : 1; }
}  // namespace

std::optional<Price> shopPrice(const Shop& good, std::optional<int> bought) {
    const auto rows = costRows(good.cost_id);
    // The iterators below are dereferenced, which needs at least one row.
    if (rows.empty()) return {};
    const auto [least, most] = std::ranges::minmax_element(rows, {}, &Cost::cost_num);
    // A cost_num of 20 becomes 200, or 600 for the cost ids 2005 to 2007.
    const int unit = priceUnit * factor(good.cost_id);
    Price price{(*least)->cost_num * unit, (*most)->cost_num * unit, (*most)->cost_type};
    if (!bought) return price;
    // Cost rows count purchases from 1, so after 2 purchases the row for the third is asked for.
    // It replaces price and currency without the factor, while `full` keeps the highest price.
    // Without such a row the lowest price stands.
    if (const Cost* next = costFor(good.cost_id, *bought + 1)) {
        price.now = next->cost_num * priceUnit;
        price.currency = next->cost_type;
    }
    return price;
}

bool isOnSale(const Shop& good, int mainCityLevel) {
    return good.if_onsale > 0 && good.min_level <= mainCityLevel && mainCityLevel <= good.max_level;
}

std::vector<const Shop*> cityShop(int city) {
    std::vector<const Shop*> goods;
    for (const Shop& good : g_data->shop)
        if (good.shop_type == cityGood && good.city_id == city) goods.push_back(&good);
    return goods;
}

const Quick_bug* quickBuy(int currency, int mainCityLevel) {
    for (const Quick_bug& list : g_data->quick_bug)
        if (list.type == currency && list.min_level <= mainCityLevel && mainCityLevel <= list.max_level) return &list;
    return nullptr;
}

// Ignores the level ranges, and the list with the highest id wins, whereas quickBuy() takes the
// first that fits.
const Quick_bug* marchGoods(int type) {
    const Quick_bug* last = nullptr;
    for (const Quick_bug& list : g_data->quick_bug)
        if (list.type == type) last = &list;
    return last;
}

std::vector<const Wheel*> wheelBoard(int lordLevel) {
    // Cells without a fitting row stay null, so callers must check each one.
    std::vector<const Wheel*> cells(16);
    for (const Wheel& cell : g_data->wheel) {
        // A grid_id of 0 wraps round to a huge place, which the range check below rejects together
        // with those above 16.
        const std::size_t place = cell.grid_id - 1;
        if (place < cells.size() && cell.lv_min <= lordLevel && lordLevel <= cell.lv_max) cells[place] = &cell;
    }
    return cells;
}

int meteorHint(int counter) {
    int hint = 0;
    for (const Astrology& row : g_data->astrology) {
        if (row.drop_group != meteorGroup || counter < row.min_count || counter > row.max_count) continue;
        // The bounds are 10, 100, 1000 and 10000 for the hints 1 to 4, so a chance of 250 gives 3.
        // A chance above 10000 leaves the hint as it was, and a later fitting row overrides an
        // earlier one.
        int bound = 10;
        for (int text = 1; text <= 4; ++text, bound *= 10)
            if (row.chance <= bound) {
                hint = text;
                break;
            }
    }
    return hint;
}

}  // namespace data
