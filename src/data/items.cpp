/*
 * Resolves drop ids into their contents, finds items by family and derives amounts and limits from
 * item rows. indexItems fills the family index that itemsOfFamilies and seriesOf read; before it
 * runs, both return empty lists. The index points into the tables, so it has to be rebuilt when
 * they are replaced. Functions that open drops throw for an id without a row, so missing data
 * doesn't pass as an empty reward.
 */
#include "data/items.h"

#include <algorithm>
#include <stdexcept>
#include <string>
#include <unordered_map>

#include "data/tables.h"

namespace data {
namespace {
using Family = std::unordered_map<int, std::vector<const Item*>>;

Family& families() {
    static Family byOriginalId;
    return byOriginalId;
}

const Drop& dropOf(int id) {
    if (const Drop* drop = g_data->drop.find(id)) return *drop;
    throw std::runtime_error("cannot found dropid:" + std::to_string(id));
}

void add(std::vector<DropTriple>& sum, const DropEntry& entry, int times) {
    // Type and id together identify a thing, as the same id may occur under two types. Sums keep
    // the order in which things first appear.
    const auto known =
        std::ranges::find_if(sum, [&](const DropTriple& it) { return it.type == entry.type && it.id == entry.id; });
    if (known != sum.end())
        known->num += entry.num * times;
    else
        sum.push_back({entry.type, entry.id, entry.num * times});
}
}  // namespace

std::vector<DropTriple> expandDrops(const Ints& dropIds, int level) {
    std::vector<DropTriple> triples;
    for (int id : dropIds) {
        const Drop& drop = dropOf(id);
        // Both limits are inclusive. The row is fetched before this check, so a missing drop
        // throws at any level.
        if (level < drop.min_level || level > drop.max_level) continue;
        for (const DropEntry& entry : drop.drop_data) triples.push_back({entry.type, entry.id, entry.num});
    }
    return triples;
}

int packedResource(const Item& item) {
    // The ids 201 to 205 map to the resources 1 to 5.
    return item.item_original_id >= 201 && item.item_original_id <= 205 ? item.item_original_id - 200 : 0;
}

int potionAmount(const Item& item) {
    int sum = 0;
    for (int id : item.drop)
        for (const DropEntry& entry : dropOf(id).drop_data) sum += entry.num;
    return sum;
}

int speedUpSeconds(const Item& item) {
    const Item_acceleration* effect = g_data->item_acceleration.find(item.item_acceleration);
    return effect ? effect->item_num : 0;
}

int boostGems(const Item& item) { return item.direct_price * 10; }

std::vector<const Item*> itemsOfFamilies(const Ints& wanted) {
    std::vector<const Item*> items;
    for (int family : wanted) {
        // find is used because the index operator would add an empty entry for an unknown family.
        const auto found = families().find(family);
        if (found != families().end()) items.insert(items.end(), found->second.begin(), found->second.end());
    }
    // Items of equal priority stay in the order of the wanted families.
    std::ranges::stable_sort(items, {}, &Item::priority);
    return items;
}

std::vector<const Item*> seriesOf(const Item& item) {
    const auto found = families().find(item.item_original_id);
    return found == families().end() ? std::vector<const Item*>{} : found->second;
}

int composeLimit(const Item_Combine& recipe, int owned) {
    // Rules out a recipe without ingredients and a division by zero.
    if (recipe.consume.empty() || recipe.consume.front().num <= 0) return 0;
    // Only the first ingredient counts: 17 owned at 5 each make 3, and the result is capped at
    // 100.
    return std::min(100, owned / recipe.consume.front().num);
}

std::vector<DropTriple> summedDrops(const std::vector<std::pair<int, int>>& drops) {
    std::vector<DropTriple> sum;
    for (auto [id, times] : drops) {
        // An id of zero or less means no drop here and is skipped, where dropOf would throw.
        if (id <= 0) continue;
        for (const DropEntry& entry : dropOf(id).drop_data) add(sum, entry, times);
    }
    return sum;
}

std::vector<const Chest*> cardsOf(int chestId) {
    std::vector<const Chest*> cards;
    for (const Chest& card : g_data->chest)
        if (card.chest_id == chestId) cards.push_back(&card);
    return cards;
}

void indexItems(const Tables& tables) {
    // Without clearing, a second run would list items twice and keep pointers to the earlier
    // tables.
    families().clear();
    for (const Item& item : tables.item) families()[item.item_original_id].push_back(&item);
}

}  // namespace data
