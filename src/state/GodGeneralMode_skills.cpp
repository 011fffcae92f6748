// Texts of god generals' skills: the results of the tables' formulas, put into the descriptions.
#include <cmath>

#include "core/formula.h"
#include "core/localization.h"
#include "core/resManager.h"
#include "data/tables.h"
#include "state/GeneralMode.h"
#include "state/GodGeneralMode.h"
#include "state/format.h"

namespace GodGeneralMode {
namespace {

using Number = std::optional<double>;  // empty for an empty formula, which is not the same as 0

// The results of a formula at a skill's level and at the next one.
struct Step {
    Number now, next;
};

// An empty value gives empty text, so a description shows nothing in that place instead of a zero.
std::string plain(Number value) { return value ? localization::fill("%{n}", {{"n", *value}}) : ""; }
// A number with separators, such as 1,930.5.
std::string grouped(Number value) {
    const std::string text = plain(value);
    if (!value || std::abs(*value) < 1000) return text;
    // Without a point, find returns npos, on which substr would throw; the limit makes the
    // fraction empty instead. For 1930.5 the point is at 4, so "1,930" and ".5" are joined.
    const auto fraction = std::min(text.find('.'), text.size());
    return gameTools::groupedCount(static_cast<std::int64_t>(*value)) + text.substr(fraction);
}
std::string twoDecimals(Number value) { return value ? localization::fill("%.2f", {*value}) : ""; }

// Needs both results, since an empty formula has no gain. The difference is rounded to hundredths:
// 10.5 and 12.126 give "(+1.63)". A loss brings its own minus sign, as in "(-2)", and no change
// counts as a gain of zero.
std::string gainText(const Step& step) {
    if (!step.now || !step.next) return "";
    const double gain = std::floor((*step.next - *step.now) * 100 + 0.5) / 100;
    return (gain >= 0 ? "(+" : "(") + plain(gain) + ")";
}

// All four placeholders are filled on each call, with empty text where there is no gain or no
// buff. An empty Step can therefore be passed for a skill without a buff.
std::string describe(int text, const Step& value, const Step& buff, bool withGains) {
    return g_tr(text, {{"num", grouped(value.now)},
                       {"numnext", withGains ? gainText(value) : ""},
                       {"buff", twoDecimals(buff.now)},
                       {"buffnext", withGains ? gainText(buff) : ""}});
}

// The keys are the names by which formulas read the attributes, so they have to agree with the
// formulas in the tables.
formula::Record totalsOf(const Attributes& a) {
    return {{"force", a.force.total()},
            {"intelligence", a.intelligence.total()},
            {"political", a.political.total()},
            {"governing", a.governing.total()},
            {"charm", a.charm.total()}};
}

formula::Record fighterOf(const PlayerGeneral& general) {
    formula::Record fighter = totalsOf(initEquiptSx(general.general_id));
    fighter["lv"] = std::max(general.lv, 0);
    return fighter;
}

// Duel formulas get the same five totals as totalsOf, but under names of their own, and the
// general's level beside them.
formula::Record duellistOf(const Attributes& a, int level) {
    return {{"hero_wu", a.force.total()},        {"hero_zhi", a.intelligence.total()},
            {"hero_zheng", a.political.total()}, {"hero_tong", a.governing.total()},
            {"hero_mei", a.charm.total()},       {"hero_lv", level}};
}

// The record is taken by value because the skill's level is written into it before each
// evaluation. The braces guarantee that the current level is evaluated before the next one.
Step stepOf(const std::string& text, formula::Record v1, int skillLevel) {
    const auto at = [&](int level) {
        v1["skill_lv"] = level;
        return formula::value(text, {{"v1", v1}});
    };
    return {at(skillLevel), at(skillLevel + 1)};
}

// Reads skill.level, which must be set before the call. These formulas get the level and the
// attributes as two separate variables, not as one record "v1", so stepOf can't be used.
void addMarchEffect(GodSkill& skill, const data::Combat_skill& row, const Attributes& attributes, bool grows) {
    constexpr int percentage = 1;  // the description holds the sign
    const auto at = [&](double level) {
        return formula::value(row.client_formula, {{"lv", level}, {"allSxVar", totalsOf(attributes)}});
    };
    const Step value{at(skill.level), at(skill.level + 1)};
    // Percentages keep two decimals, and an empty result stays empty. Other values lose their
    // fraction, 1930.7 becoming "1,930", and an empty result counts as 0.
    const std::string next =
        row.num_type == percentage ? twoDecimals(value.next) : grouped(std::trunc(value.next.value_or(0)));
    skill.title = g_tr(row.skill_name);
    skill.rdsc1 = describe(row.skill_description, value, {}, grows);
    skill.rdsc1_org = describe(row.skill_description, value, {}, false);
    skill.rdsc2 = g_tr(row.skill_description, {{"num", "|<#79,138,107#>" + next + "|"}, {"numnext", ""}});
    skill.odesc = g_tr(row.skill_description2);
}

void addDuelEffect(GodSkill& skill, const data::Duel_skill& row, const formula::Record& duellist, bool grows) {
    Step value = stepOf(row.client_formula, duellist, skill.level);
    // Both values are rounded up before the gain is taken, so that the gain fits the numbers
    // shown: 10.2 and 11.7 become 11 and 12 with "(+1)", not "(+1.5)". The buff isn't rounded up.
    for (Number* number : {&value.now, &value.next})
        if (*number) *number = std::ceil(**number);
    const Step buff = stepOf(row.client_buff_formula, duellist, skill.level);
    skill.rddsc1 = describe(row.skill_description, value, buff, grows);
    skill.rddsc1_org = describe(row.skill_description, value, buff, false);
    // The results of the next level take the place of the current ones; with nothing after them,
    // no gain can appear.
    skill.rddsc2 = describe(row.skill_description, {value.next, {}}, {buff.next, {}}, false);
    skill.odesc1 = g_tr(row.skill_description_preview);
    skill.v1 = value.now.value_or(0);
    skill.v2 = buff.now;
}

}  // namespace

GodSkill getLevelFormula(const data::General& cdata, const PlayerGeneral* ndata) {
    // A common general is described by its god form, as if that weren't owned: ndata is dropped,
    // so the level is 0. Without a god form the result is empty.
    if (cdata.general_quality < data::godQuality) {
        const data::General* god = data::godGeneral(cdata.root_id);
        return god ? getLevelFormula(*god, nullptr) : GodSkill{};
    }
    GodSkill skill;
    // Set before the effects are added, since both helpers calculate from it. A skill whose row
    // isn't found below leaves its texts empty.
    skill.level = ndata ? GeneralMode::getGenSkillLv(*ndata) : 0;
    // The top level goes by the learnt level, without the weapon's bonus.
    const bool grows = data::godSkillPrice(ndata ? std::max(ndata->skill_lv, 0) : 0).has_value();
    const Attributes attributes = initEquiptSx(cdata.general_original_id);
    if (const auto* march = g_data->combat_skill.find(cdata.general_combat_skill))
        addMarchEffect(skill, *march, attributes, grows);
    if (const auto* duel = g_data->duel_skill.find(cdata.general_duel_skill))
        addDuelEffect(skill, *duel, duellistOf(attributes, ndata ? std::max(ndata->lv, 0) : 0), grows);
    return skill;
}

std::optional<BattleSkill> getBattleSkillFormula(const data::General& cdata, const PlayerGeneral& ndata, int slot) {
    const Slot held = slotOf(ndata, slot);
    const data::Battle_skill* row = g_data->battle_skill.find(held.id);
    // An id without a row, as in an empty slot, ends here before the row is used.
    if (!row || cdata.general_quality < data::godQuality) return {};
    const int level = GeneralMode::getGenBattleSkillLv(ndata, slot);
    const formula::Record fighter = fighterOf(ndata);
    const Step value = stepOf(row->client_formula, fighter, level),
               buff = stepOf(row->client_formula_2, fighter, level);
    // Growth goes by the learnt level, the effects by the level with its bonus. With 9 learnt and
    // a bonus of 2, the texts compare levels 11 and 12, while the row of level 10 decides whether
    // gains are shown.
    const bool grows = g_data->battle_skill_levelup.find(std::max(held.level, 0) + 1) != nullptr;
    return BattleSkill{g_tr(row->skill_name),
                       describe(row->skill_description, value, buff, grows),
                       describe(row->skill_description, value, buff, false),
                       level,
                       value.now.value_or(0),
                       buff.now};
}

// Uses the attributes and level of the given general, but the starting level from the skill's row.
// The general needn't hold the skill, and no gains are shown.
std::string describeFreshSkill(const data::Battle_skill& skill, const PlayerGeneral& general) {
    const formula::Record fighter = fighterOf(general);
    const auto value = [&](const std::string& text) {
        return grouped(stepOf(text, fighter, skill.battle_skill_defalut_level).now);
    };
    return g_tr(skill.skill_description, {{"num", value(skill.client_formula)},
                                          {"numnext", ""},
                                          {"buff", value(skill.client_formula_2)},
                                          {"buffnext", ""}});
}

// Ten levels share a frame: 0 to 9 give 1010013, 10 to 19 give 1010014. Level 50 would be the
// sixth frame and is held at the fifth, 1010017, which starts at 40.
std::string getSkillBorderRes(int skillLv) {
    constexpr int lowestFrame = 1010013, frames = 5, topLevel = 50;
    return skillLv > topLevel ? "" : resManager::getResPath(lowestFrame + std::clamp(skillLv / 10, 0, frames - 1));
}

}  // namespace GodGeneralMode
