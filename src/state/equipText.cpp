/*
 * Writes the number of a skill's first buff into the skill's localized description, with the
 * buff's type deciding how it is written. A skill without a known buff gets an empty number.
 */
#include "state/equipText.h"

#include "core/localization.h"
#include "data/tables.h"

std::string equipSkillText(int skillId, std::optional<double> value) {
    const data::Equip_skill* skill = g_data->equip_skill.find(skillId);
    if (!skill) return {};
    const data::Buff* buff = skill->skill_buff_id.empty() ? nullptr : g_data->buff.find(skill->skill_buff_id.front());
    std::string shown;
    if (buff) {
        const double amount = value.value_or(skill->num);
        shown = data::BuffValue::shown(buff->buff_type, amount);
        if (amount < 0) shown = buff->buff_type == data::BuffKind::rate ? "?%" : "?";
    }
    return g_tr(skill->skill_description, {{"num", shown}});
}
