/*
 * Turns line-ups into the starting values of a duel. For each general, `entryOf` looks up the
 * table row and runs through `attributes`, adding level growth, then the side's buff, then the
 * equipment. `teamOf` collects three such entries, and `inputOf` pairs the two teams.
 */
#include "duel/lineup.h"

#include "data/tables.h"

namespace duel {
namespace {

// Each row ties one value of an `Entry` to its sources, so a single loop can compute all five.
constexpr struct {
    double Entry::*value;
    int data::General::*base;
    double PkGeneral::*growth;
    int data::Equipment::*worn;
    const char* buff;
} attributes[] = {
    {&Entry::hero_wu, &data::General::general_force, &PkGeneral::force_rate, &data::Equipment::force,
     "general_force_inc"},
    {&Entry::hero_zhi, &data::General::general_intelligence, &PkGeneral::intelligence_rate,
     &data::Equipment::intelligence, "general_intelligence_inc"},
    {&Entry::hero_tong, &data::General::general_governing, &PkGeneral::governing_rate, &data::Equipment::governing,
     "general_governing_inc"},
    {&Entry::hero_mei, &data::General::general_charm, &PkGeneral::charm_rate, &data::Equipment::charm,
     "general_charm_inc"},
    {&Entry::hero_zheng, &data::General::general_political, &PkGeneral::political_rate, &data::Equipment::political,
     "general_political_inc"},
};

double buffed(double base, const PkLineup& side, const char* key) {
    const auto held = side.buff.find(key);
    const double value = held == side.buff.end() ? 0 : held->second;
    const data::Buff* row = data::buffNamed(key);
    // Rates count in ten-thousandths and round up: 101 with a rate of 1500 gives 116.15, thus 117.
    // A rate row rounds up even if the side holds no such buff.
    if (row && row->buff_type == data::BuffKind::rate) return std::ceil(base * (10000 + value) / 10000);
    return row && row->buff_type == data::BuffKind::fixed ? base + value : base;
}

Entry entryOf(const PkGeneral& general, const PkLineup& side) {
    // The row is dereferenced unchecked, hence the demand for complete line-ups.
    const data::General& row = *g_data->general.find(generalRow(general.general_id));
    Entry entry{
        .hero_configId = row.id, .general_id = general.general_id, .hero_lv = general.lv, .skill_lv = general.skill_lv};
    if (const data::Equipment* weapon = g_data->equipment.find(general.weapon_id);
        weapon && weapon->combat_skill_id > 0)
        entry.skill_lv += weapon->skill_level;
    for (const auto& attribute : attributes) {
        double& value = entry.*attribute.value;
        // Growth starts after level 1: base 80 with a rate of 1.5 gives 95 at level 11. Equipment
        // is added after the buff, so the buff doesn't scale it.
        value = buffed(row.*attribute.base + general.*attribute.growth * (general.lv - 1), side, attribute.buff);
        for (const int id : {general.weapon_id, general.armor_id, general.horse_id, general.zuoji_id})
            if (const data::Equipment* piece = g_data->equipment.find(id)) value += piece->*attribute.worn;
        if (!std::isfinite(value)) value = 0;
    }
    return entry;
}

Team teamOf(const PkLineup& side) {
    return {side.shownName(),
            side.player_id,
            side.duel_rank_id,
            {entryOf(side.general_1, side), entryOf(side.general_2, side), entryOf(side.general_3, side)}};
}

}  // namespace

// Looks up the same row key as `entryOf`, for example 1201 for general 12.
bool PkLineup::complete() const {
    return std::ranges::all_of(generals(),
                               [](const PkGeneral& one) { return g_data->general.find(generalRow(one.general_id)); });
}

PkInfo inputOf(const PkLineup& self, const PkLineup& target, long long pkId) {
    // The order of the teams must match the values of `Side`: `self` takes index 0, which is A.
    return {pkId, A, {teamOf(self), teamOf(target)}};
}

}  // namespace duel
