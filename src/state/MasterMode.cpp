/*
 * Turns the lord's treasures, active skills and talents into look-up tables. Each rebuild()
 * derives its index from a list of records, and the getters call GetData() before they read that
 * index. The treasure and talent indexes hold raw pointers into the list, so they are valid only
 * as long as that list lives. The skill map holds copied end times instead, which is why
 * SetSkillOver() can change them in place.
 */
#include "state/MasterMode.h"

#include <cstdio>

#include "core/clock.h"
#include "core/localization.h"
#include "data/tables.h"

// ---- treasures

namespace {

std::string percent(double value) {
    char text[32];
    std::snprintf(text, sizeof text, "%.2f%%", value);
    return text;
}

// Drops trailing zeros: 150.0 gives "150" and 0.5 gives "0.5".
std::string plain(double value) {
    char text[32];
    std::snprintf(text, sizeof text, "%.14g", value);
    return text;
}

// Rates are stored in hundredths of a percent: a roll of 1250 becomes 12.5 and prints as "12.50%",
// and limits of 1000 and 2500 give "(10%-25%)". Other bonuses stay unscaled. The first buff id
// decides the kind; without a buff it is the default one.
MasterEquipMode::Skill describe(const data::Equip_skill& row, double rolled) {
    const data::Buff* buff = row.skill_buff_id.empty() ? nullptr : g_data->buff.find(row.skill_buff_id.front());
    MasterEquipMode::Skill skill{.str = row.skill_description, .buff_type = buff ? buff->buff_type : data::BuffKind()};
    const bool isRate = skill.buff_type == data::BuffKind::rate;
    const std::string unit = isRate ? "%" : "";
    skill.value = isRate ? rolled / 100 : rolled;
    skill.min = isRate ? row.min / 100 : row.min;
    skill.max = isRate ? row.max / 100 : row.max;
    skill.range = "(" + std::to_string(skill.min) + unit + "-" + std::to_string(skill.max) + unit + ")";
    skill.text = g_tr(skill.str, {{"num", isRate ? percent(skill.value) : plain(skill.value)}}) + skill.range;
    return skill;
}

}  // namespace

void MasterEquipMode::rebuild(const std::vector<PlayerEquipMaster>& treasures) {
    byId_.clear();
    for (const PlayerEquipMaster& treasure : treasures) byId_[treasure.id] = &treasure;
}

std::shared_ptr<const PlayerEquipMaster> MasterEquipMode::find(long long id) {
    GetData();
    const auto found = byId_.find(id);
    return found == byId_.end() ? nullptr : part(found->second);
}

// A skill without a table row is skipped with a warning, so the result can be shorter than
// `equip_skill`.
std::vector<MasterEquipMode::Skill> MasterEquipMode::GetEquipSkillListById(long long id) {
    std::vector<Skill> skills;
    const auto treasure = id > 0 ? find(id) : nullptr;
    if (!treasure) return skills;
    for (const auto& [skillId, rolled] : treasure->equip_skill) {
        if (const data::Equip_skill* row = g_data->equip_skill.find(skillId))
            skills.push_back(describe(*row, rolled));
        else
            host::warnOnce("no Equip_skill " + std::to_string(skillId));
    }
    return skills;
}

// ---- active skills

void MasterSkillMode::rebuild(const std::vector<PlayerMasterSkill>& skills) {
    // Seeds the map with the skills whose duration is 1; the loop below ignores ids that are not
    // in it.
    if (ends_.empty())
        for (const data::Master_skill& row : g_data->master_skill)
            if (row.duration == 1) ends_[row.id] = 0;
    for (const PlayerMasterSkill& skill : skills)
        if (const auto end = ends_.find(skill.talent_id); end != ends_.end())
            end->second = skill.effect_time > g_clock->getCurServerTime() ? skill.effect_time : 0;
}

std::map<int, long long> MasterSkillMode::GetSkillVec() {
    GetData();
    return ends_;
}

void MasterSkillMode::SetSkillOver(int skillId) {
    if (const auto end = ends_.find(skillId); end != ends_.end()) end->second = 0;
}

// Without the clearing, old end times would stay for skills that the next list lacks.
void MasterSkillMode::forget() {
    ends_.clear();
    Model::forget();
}

// ---- talents

void MasterTalentMode::rebuild(const std::vector<PlayerTalent>& talents) {
    byKind_.clear();
    for (const PlayerTalent& talent : talents)
        if (const data::Talent* row = g_data->talent.find(talent.talent_id))
            byKind_.try_emplace(row->talent_type_id, &talent);
}

std::shared_ptr<const PlayerTalent> MasterTalentMode::GetTalentByOriginID(int kind) {
    GetData();
    const auto found = byKind_.find(kind);
    return found == byKind_.end() ? nullptr : part(found->second);
}
