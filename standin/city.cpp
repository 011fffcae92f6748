/*
 * Computes what buildings give from their table row, the player's buffs and the general stationed
 * there. `attributeOf` feeds `stationedBuffs`, which `buffAt` adds to the player's own buff;
 * `capacity` and `harvestOf` then apply the result to a building's plain output. Nothing is
 * stored, so a change of general or equipment counts at the next call.
 */
#include "standin/city.h"

#include <cmath>

#include "data/tables.h"
#include "standin/bonuses.h"
#include "standin/rules.h"

namespace standin {

// Adds the base value, the growth for each level after the first, the equipment and the player's
// buff. A base of 80 with a rate of 1.5 gives 95 at level 11. An unknown general or a `which` out
// of range gives 0.
double attributeOf(const Player& player, const Json& general, int which) {
    constexpr const char* names[] = {"force", "intelligence", "governing", "charm", "political"};
    const data::General* row = data::generalByOriginalId(static_cast<int>(numberIn(general, "general_id")));
    if (!row || which < 1 || which > std::ssize(names)) return 0;
    // From here on `which` counts from 0, and both arrays below must keep the order of `names`.
    const std::string name = names[--which];
    double value = std::array{row->general_force, row->general_intelligence, row->general_governing, row->general_charm,
                              row->general_political}[which];
    value += general.value(name + "_rate", 0.0) * static_cast<double>(numberIn(general, "lv") - 1);
    for (const data::Equipment* worn : wornBy(general))
        value += std::array{worn->force, worn->intelligence, worn->governing, worn->charm, worn->political}[which];
    return value + buff(player, ("general_" + name + "_inc").c_str()).value;
}

// The general's attribute times the building's `ratio` is in ten thousandths. A rate keeps that
// unit, while a plain amount is divided and rounded up: 9550 stays 9550 as a rate but becomes 1 as
// an amount.
std::map<std::string, int> stationedBuffs(Player& player, const Json& building) {
    constexpr int forGarrisons = 5;
    const data::Build* row = g_data->build.find(numberIn(building, "build_id"));
    const Json* general = findBy(player["PlayerGeneral"], "general_id", numberIn(building, "general_id_1"));
    if (!row || !general) return {};
    std::map<std::string, int> buffs = equipmentBuffs(*general, forGarrisons);
    if (const data::Buff* own = g_data->buff.find(row->output_buff_id)) {
        const double share = attributeOf(player, *general, row->need_general_attribute) * row->ratio;
        buffs[own->name] +=
            static_cast<int>(own->buff_type == data::BuffKind::rate ? std::round(share) : std::ceil(share / 10000));
    }
    return buffs;
}

data::BuffValue buffAt(Player& player, const Json& building, const char* name) {
    const data::Buff* row = data::buffNamed(name);
    if (!row) return {};
    return {row->buff_type, buff(player, name).value + stationedBuffs(player, building)[name]};
}

// The first building with this output decides; further ones aren't added. A bonus by share raises
// the plain output, any other is added to it, so 200 with a bonus of 5 gives 205. Without a
// building there is nothing to take a share of, hence 0.
int capacity(Player& player, Output output) {
    constexpr int byShare = 1;
    const data::Output_type& type = *g_data->output_type.find(static_cast<int>(output));
    const char* name = g_data->buff.find(type.buff_id)->name.c_str();
    for (const Json& building : player["PlayerBuild"]) {
        const data::Build* row = g_data->build.find(numberIn(building, "build_id"));
        if (!row || !std::ranges::count(row->output, type.id, &data::Pair::type)) continue;
        const data::BuffValue more = buffAt(player, building, name);
        const int plain = data::outputOf(*row, type.id);
        return type.plus_type == byShare ? more.raised(plain) : plain + more.value;
    }
    return type.plus_type == byShare ? 0 : buff(player, name).value;
}

// `resource_in` is the yield of an hour. Multiplying before dividing keeps short times from
// vanishing: 1000 an hour gives 25 after 90 seconds. The fraction is dropped before the buff is
// applied.
Harvest harvestOf(Player& player, const Json& building, std::int64_t seconds) {
    const data::Build* row = g_data->build.find(numberIn(building, "build_id"));
    if (!row || row->storage_max == 0) return {};
    const int resource = row->output.front().type;  // the first types of output have the numbers of the currencies
    const data::BuffValue income = buffAt(player, building, g_data->output_type.find(resource)->buff_name.c_str());
    return {resource, income.raised(static_cast<int>(numberIn(building, "resource_in") * seconds / 3600))};
}

long long countOf(const Json& list) {
    long long count = 0;
    for (const Json& record : list) count += numberIn(record, "num");
    return count;
}

}  // namespace standin
