#include "state/SmithyData.h"

#include "core/localization.h"
#include "data/tables.h"
#include "state/BuffMode.h"
#include "state/GeneralMode.h"
#include "state/PlayerBuildMode.h"

namespace SmithyData {

std::string getRedEquipNewSkillDesc(int equipId) {
    constexpr int red = 6;
    const data::Equipment* row = g_data->equipment.find(equipId);
    if (!row || row->quality_id < red) return {};
    int name = 0;
    if (const data::Combat_skill* skill = g_data->combat_skill.find(row->combat_skill_id)) name = skill->skill_name;
    if (const data::Battle_skill* skill = g_data->battle_skill.find(row->battle_skill_id)) name = skill->skill_name;
    return name ? g_tr("skillLvIncrease", {{"name", g_tr(name)}, {"num", row->skill_level}}) : "";
}

bool isEquipCanTupo(int equipId) {
    const data::Equipment* row = g_data->equipment.find(equipId);
    return row && row->quality_id == 5 && row->star_level == 5 && row->target_equip > 0 && row->target_unlock > 0;
}

void updateGenBuff(int generalId) {
    const auto general = g_GeneralMode->getGeneralById(generalId);
    if (!general || general->build_id <= 0) return;
    if (const auto build = g_PlayerBuildMode->FindBuild_ID(general->build_id))
        g_BuffMode->RequestGeneralBuffAsync(build->position);
}

}  // namespace SmithyData
