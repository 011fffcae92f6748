/*
 * Applies buff values to numbers, formats them, and finds buffs by name and jade tiers by count.
 * indexBuffs fills the name index from the loaded tables and has to run before buffNamed can find
 * anything. The arithmetic in BuffValue needs no tables.
 */
#include "data/buffs.h"

#include <algorithm>
#include <cstdio>
#include <unordered_map>

#include "data/tables.h"

namespace data {
namespace {
std::unordered_map<std::string_view, const Buff*>& byName() {
    static std::unordered_map<std::string_view, const Buff*> index;
    return index;
}

double rate(int perTenThousand) { return perTenThousand / 10000.0; }
}  // namespace

// Adding 9999 before the integer division rounds up: 15 raised by a rate of 1000 is 16.5 and gives
// 17. The long long `more` keeps the product from overflowing an int.
int BuffValue::raised(int amount) const {
    const long long more = std::max(value, 0);
    if (type == BuffKind::rate) return static_cast<int>((amount * (10000 + more) + 9999) / 10000);
    return type == BuffKind::fixed ? static_cast<int>(amount + more) : amount;
}

double BuffValue::lowered(double amount) const {
    const int less = std::max(value, 0);
    if (type == BuffKind::rate) return amount * (10000 - less) / 10000;
    return type == BuffKind::fixed ? amount - less : amount;
}

// Divides by the increased speed instead of subtracting a share, so a rate never brings the time
// to zero: 100 seconds at 2500 become 80.
double BuffValue::shortened(double seconds) const {
    const int less = std::max(value, 0);
    if (type == BuffKind::rate) return seconds / (1 + rate(less));
    return type == BuffKind::fixed ? seconds - less : seconds;
}

std::string BuffValue::shown(BuffKind type, double value) {
    if (type != BuffKind::rate && type != BuffKind::fixed) return {};
    char text[32];
    std::snprintf(text, sizeof text, type == BuffKind::rate ? "%.10g%%" : "%.10g",
                  type == BuffKind::rate ? value / 100 : value);
    return text;
}

const Buff* buffNamed(std::string_view name) {
    const auto found = byName().find(name);
    return found == byName().end() ? nullptr : found->second;
}

// The last matching row wins, so the rows must ascend by count_min.
const Treasure_Buff* jadeTier(int jades) {
    const Treasure_Buff* reached = nullptr;
    for (const Treasure_Buff& tier : g_data->treasure_buff)
        if (tier.count_min <= jades) reached = &tier;
    return reached;
}

int jadesToNextTier(int jades) {
    const Treasure_Buff* reached = jadeTier(jades);
    // Relies on tier ids that count up from 1 without gaps.
    const Treasure_Buff* next = g_data->treasure_buff.find(reached ? reached->id + 1 : 1);
    return next ? next->count_min - jades : 0;
}

void indexBuffs(const Tables& tables) {
    byName().clear();
    // The keys are views of the names inside the rows, so the index must be rebuilt when the
    // tables are replaced. For a duplicate name the first row stays.
    for (const Buff& buff : tables.buff) byName().emplace(buff.name, &buff);
}

}  // namespace data
