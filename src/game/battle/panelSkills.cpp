// The skills on the battle panel: the passive ones, and the two that the player can use.
#include <cmath>

#include "core/resManager.h"
#include "data/tables.h"
#include "game/battle/PanelPiece.h"
#include "game/battle/battleDialogs.h"
#include "game/battle/battleNews.h"
#include "game/battle/battleOrders.h"
#include "kit/itemTips.h"
#include "state/GodGeneralMode.h"
#include "state/format.h"

namespace {

// Compared with the numbers in the table, so the order matters. The generals' sums take only
// byGenerals, while the side's buffs leave out only `never`.
enum Shown { byGenerals, bySide, never };  // Battle_skill::buff_type_exclude

struct Sums {
    double num = 0, buff = 0;
};

// The sums of the values of the generals' passive skills, by skill.
std::map<int, Sums> passiveSums(const std::vector<PlayerGeneral>& generals) {
    // Ordered by skill id, so the icons keep their order whatever the order of the generals.
    std::map<int, Sums> sums;
    for (const PlayerGeneral& general : generals) {
        const data::General* row = GeneralMode::GetBasicInfo(general.general_id, 1);
        int slot = 0;
        for (const int id : {general.cross_skill_id_1, general.cross_skill_id_2, general.cross_skill_id_3}) {
            // Counted before any skill is skipped, so the number stays that of the field: if the
            // first skill is left out, the second is still slot 2.
            ++slot;
            const data::Battle_skill* skill = g_data->battle_skill.find(id);
            if (!skill || skill->if_active != 0 || skill->buff_type_exclude != byGenerals) continue;
            // Creates the entry before the values are known, so a skill without values still gets
            // an icon, with sums of 0. Two generals whose values for a skill are 3 and 4 give a
            // num of 7.
            Sums& sum = sums[id];
            const auto values = row ? GodGeneralMode::getBattleSkillFormula(*row, general, slot) : std::nullopt;
            if (!values) continue;
            sum.num += values->v1;
            sum.buff += values->v2.value_or(0);
        }
    }
    return sums;
}

// The icon is a square as high as the row. The parameters for a next level are filled with empty
// text, as this tip shows the present values only.
void addIcon(ListView& row, const data::Battle_skill& skill, int text, const localization::Param& num,
             const localization::Param& buff) {
    const auto icon = std::make_shared<Image>(resManager::getResPath(skill.skill_res));
    icon->setName("passive_" + std::to_string(skill.id));
    icon->setSize({row.height(), row.height()});
    g_itemTips->tipStr(*icon, g_tr(skill.skill_name), g_tr(text, {num, buff, {"numnext", ""}, {"buffnext", ""}}));
    row.append(icon);
}

// Null if there is no list, no such place, no use left or no table row, so callers may use the
// table row without a test. The result points into the held record and must not be kept beyond the
// call.
const BattleMasterSkill* skillAt(const WarState& war, std::size_t place) {
    const auto& skills = war.masterSkills.held();
    if (!skills || place >= skills->size()) return nullptr;
    const BattleMasterSkill& skill = (*skills)[place];
    return skill.rest_times > 0 && g_data->battle_skill.find(skill.skill_id) ? &skill : nullptr;
}

// Both pointers are null for a skill that can be used and needs no target.
struct Use {
    const char* refusal = nullptr;  // text that says why the skill can't be used; null if it can
    const data::Active_skill_target* target = nullptr;
};

const data::Active_skill_target* targetFrom(const WarState& war, int skill, int zone) {
    const auto* target =
        data::skillTarget(war.mode.skillScene(war.GetCurrentMapType()), skill, war.IsAttacker() ? 1 : 2, zone);
    // A row without a positive target area counts as no target.
    return target && target->client_target_area > 0 ? target : nullptr;
}

// Names the zones from which the skill has a target, for a player in a zone without one.
std::string whereItCanBeUsed(const WarState& war, int skill) {
    std::string zones;
    for (const int zone : war.GetCurrentArea())
        if (targetFrom(war, skill, zone))
            zones += (zones.empty() ? "" : "、") + g_tr("guild_war_use_skill_target_area", {{"num", zone}});
    return zones.empty() ? "" : g_tr("guild_war_use_skill_elsewhere", {{"areas", zones}});
}

// The order of the tests decides which reason the player reads: presence on the map comes first,
// then the begin of the fight, then the zone. Only the fire attack and the zone attack need a
// target from the table; other skills pass once the player is in a zone.
Use checkActiveSkillCanUse(const WarState& war, int skill) {
    const auto me = war.player.held();
    const int status = war.getRealStatus();
    if (!me || me->is_in_map != 1 || battleOrders::isDead(war)) return {"guild_war_use_skill_not_in_map"};
    if (isPreparation(status)) return {"guild_war_use_skill_no_start"};
    if (war.zone() == 0) return {"guild_war_use_skill_no_target"};
    if (skill != battleNews::fireAttack && skill != battleNews::zoneAttack) return {};

    const auto* target = targetFrom(war, skill, war.zone());
    return target ? Use{nullptr, target} : Use{"guild_war_use_skill_no_target"};
}

}  // namespace

void panelPieces::showPassiveSkillIcon(const WarState& war, ListView& row) {
    row.clear();
    if (const auto generals = war.generals.held())
        for (const auto& [id, sums] : passiveSums(*generals)) {
            // The row can be used without a test, because passiveSums keeps only ids that the
            // table has.
            const data::Battle_skill& skill = *g_data->battle_skill.find(id);
            addIcon(row, skill, skill.skill_description, {"num", sums.num}, {"buff", sums.buff});
        }

    const auto side = war.side.held();
    if (!side) return;
    for (const auto* buffs : {&side->buff_move_ids, &side->buff_cityattack_ids, &side->buff_buildattack_ids,
                              &side->buff_relocation_ids, &side->buff_enemyreturn_ids})
        for (const auto& [id, value] : *buffs) {
            const data::Battle_skill* skill = g_data->battle_skill.find(id);
            // Skips active skills here too, but unlike passiveSums lets both byGenerals and bySide
            // through.
            if (!skill || skill->if_active != 0 || skill->buff_type_exclude == never) continue;
            // Type 1 is a fraction shown as a percentage with two decimals, so 0.125 becomes
            // 12.50; other values are cut to whole numbers, 37.9 to 37.
            const std::string num = skill->num_type == 1 ? localization::fill("%.2f", {value * 100})
                                                         : gameTools::groupedCount(std::llround(std::floor(value)));
            const int text =
                skill->buff_type_exclude == bySide ? skill->active_skill_area_desc : skill->skill_description;
            addIcon(row, *skill, text, {"num", num}, {"buff", ""});
        }
}

void panelPieces::showActiveSkillIcon(const WarState& war, Node& slot, std::size_t place) {
    const BattleMasterSkill* skill = skillAt(war, place);
    slot.setVisible(skill);
    if (!skill) return;
    auto& icon = slot.get<Image>("icon");
    icon.setPath(resManager::getResPath(g_data->battle_skill.find(skill->skill_id)->skill_res));
    // A refusal text makes the icon grey, by the same check that useActiveSkill makes, so the look
    // and the effect of a tap agree.
    icon.setGrey(checkActiveSkillCanUse(war, skill->skill_id).refusal);
    slot.get<Label>("uses").setText(std::to_string(skill->rest_times));
}

void panelPieces::useActiveSkill(const WarState& war, std::size_t place) {
    const BattleMasterSkill* skill = skillAt(war, place);
    if (!skill) return;
    // Checked again at the tap, because the state may have changed since the icon was drawn. The
    // refusal gets the list of other zones as a parameter, which is empty if there are none.
    const Use use = checkActiveSkillCanUse(war, skill->skill_id);
    if (use.refusal)
        return battleNews::tipMsg(g_tr(use.refusal, {{"elsewhere", whereItCanBeUsed(war, skill->skill_id)}}));
    GuildWarUseSkillLayer::open(war.mode.war, *skill, use.target);
}
