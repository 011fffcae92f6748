#include "state/equipText.h"

#include <cstdio>

#include "core/localization.h"
#include "data/tables.h"

std::string equipSkillText(int skillId, std::optional<double> value) {
    const data::Equip_skill* skill = g_data->equip_skill.find(skillId);
    if (!skill) return {};
    const data::Buff* buff = skill->skill_buff_id.empty() ? nullptr : g_data->buff.find(skill->skill_buff_id.front());
    std::string shown;
    if (buff) {
        const bool rate = buff->buff_type == data::BuffKind::rate;
        const double amount = value.value_or(skill->num);
        char number[32];
        std::snprintf(number, sizeof number, "%.10g", rate ? amount / 100 : amount);
        shown = amount < 0 ? "?" : number;
        if (rate) shown += "%";
    }
    return g_tr(skill->skill_description, {{"num", shown}});
}
