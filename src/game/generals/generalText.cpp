/*
 * Builds two texts about a general from the data tables: his arms and his talent.
 */
#include "game/generals/generalText.h"

#include <set>

#include "core/formula.h"
#include "core/localization.h"
#include "data/tables.h"

std::string generalText::arms(const data::General& general) {
    constexpr const char* names[] = {"infantry", "cavalry", "archer", "vehicles"};
    const data::Equipment* own = g_data->equipment.find(general.general_item_id * 100);
    // The set sorts the kinds and drops repeats, so 3, 1, 3 gives infantry, archer.
    std::set<int> kinds;
    if (own)
        for (const int id : own->equip_skill_id)
            if (const data::Equip_skill* skill = g_data->equip_skill.find(id)) kinds.insert(skill->equip_arm_type);
    std::string text;
    for (const int kind : kinds)
        if (kind >= 1 && kind <= 4) text += g_tr(names[kind - 1]) + " ";
    return text;
}

std::string generalText::talent(const data::General& general, int starLevel) {
    // The star level feeds the formula; a fraction is cut off, and a missing result counts as 0.
    const auto value = formula::value(general.general_talent_value_client, {{"star", double(starLevel)}});
    return g_tr(general.general_talent_description, {{"num", static_cast<long long>(value.value_or(0))}});
}
