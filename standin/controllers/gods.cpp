// The part of the controller "pub" that turns generals into gods and trains these.
#include "data/prices.h"
#include "data/tables.h"
#include "standin/bonuses.h"
#include "standin/controllers.h"
#include "standin/rules.h"

namespace standin {
namespace {

int intIn(const Json& record, const std::string& field) { return static_cast<int>(numberIn(record, field.c_str())); }

// Gives the player's own record of the god named by generalId, for the caller to alter in place. A
// general the player lacks, an id without a row and a general of another quality are refused
// alike.
Json& godOf(Call& call) {
    const data::General* row = data::generalByOriginalId(static_cast<int>(call.number("generalId")));
    Json* general = findBy(call.change("PlayerGeneral"), "general_id", call.number("generalId"));
    if (!general || !row || row->general_quality != data::godQuality) throw Refused{noGeneral};
    return *general;
}

void requireCity(Call& call, data::Setting level) {
    if (levelOf(call.player, m_BuildOriginType::mainCity) < data::setting(level)) throw Refused{requirementMissing};
}

// A general's growth depends on who it is and on its stars.
void renewRates(Json& general) {
    // A throwaway record of the same general with the same stars supplies the rates, and its other
    // fields are dropped. The caller must therefore have written general_id and star_lv before it
    // asks for new rates.
    const Json fresh = generalRecord(0, intIn(general, "general_id"), 1, intIn(general, "star_lv"));
    for (const char* rate : {"force_rate", "intelligence_rate", "governing_rate", "charm_rate", "political_rate"})
        general[rate] = fresh.value(rate, 0.0);
}

// Compares one kind of progress with the condition's goal. A type that is none of the three named
// ones is taken as a condition on science.
bool meets(Call& call, const data::General_condition_type& condition, const Json& common) {
    enum { weaponStars = 1, generals, building };
    const int goal = data::conditionGoal(condition);
    if (condition.type == weaponStars) {
        // A general whose weapon id has no row in the table fails the condition.
        const data::Equipment* weapon = g_data->equipment.find(numberIn(common, "weapon_id"));
        return weapon && weapon->star_level >= goal;
    }
    if (condition.type == generals) return std::ssize(call.player["PlayerGeneral"]) >= goal;
    // The building is what remains of para1 without its last three digits: 11005 asks for the
    // level of building 11.
    if (condition.type == building) return levelOf(call.player, condition.para1 / 1000) >= goal;
    return std::ranges::any_of(call.player["PlayerScience"], [&](const Json& science) {
        const int learnt = intIn(science, "science_id");
        // The last two digits of a science id are the step, the rest is the science. With para1 at
        // 1203, the ids 1203 and 1207 pass, while 1202 and 1305 fail.
        return learnt / 100 == condition.para1 / 100 && learnt >= condition.para1;
    });
}

// Walks arrays and objects to any depth and swaps each value equal to the old id. Keys are not
// looked at, so pass only trees whose numbers are general ids.
void replace(Json& chosen, long long general, long long by) {
    if (chosen.is_structured())
        for (Json& part : chosen) replace(part, general, by);
    else if (chosen == general)
        chosen = by;
}

// The arena, the archery and both wars store chosen generals by their ids alone, so these are replaced.
void fightOnAs(Call& call, long long general, long long god) {
    for (const char* slot : {"general_1", "general_2", "general_3"}) {
        // The block is read first and asked for through change only when one of its slots holds
        // the general. The archers and the formations are hidden state and are written directly.
        if (numberIn(call.player["PkPlayerInfo"], slot) == general) call.change("PkPlayerInfo")[slot] = god;
        Json& archer = call.player.hidden["round"]["archer"];
        if (numberIn(archer, slot) == general) archer[slot] = god;
    }
    for (Json& war : call.player.hidden["siege"]) replace(war["formation"], general, god);
}

// Turns a common general into the god, who keeps its equipment, its level and its post.
void turnGod(Call& call) {
    const long long id = call.number("generalId");
    const data::General* common = data::generalByOriginalId(static_cast<int>(id));
    // Both forms of a general share a root_id, which leads from the common one to its god.
    const data::General* god = common ? data::godGeneral(common->root_id) : nullptr;
    Json& generals = call.change("PlayerGeneral");
    Json* general = findBy(generals, "general_id", id);
    // A player who already has the god is refused, since records are looked up by general_id and
    // two with the same id could not be told apart.
    if (!general || !god || findBy(generals, "general_id", god->general_original_id)) throw Refused{noGeneral};
    const auto* condition = g_data->general_condition_type.find(god->condition);
    if (condition && !meets(call, *condition, *general)) throw Refused{requirementMissing};
    // The tokens are taken only once the general, the god and the condition have passed.
    for (const data::DropTriple& token : god->consume) takeItem(call, token.id, token.num);
    (*general)["general_id"] = god->general_original_id;
    // Must follow the change of general_id, from which the new rates are worked out.
    renewRates(*general);
    // The post and the army unit still name the common general, so they are searched by the old
    // id, kept in a local since the record itself already has the new one.
    if (Json* post = findBy(call.change("PlayerBuild"), "general_id_1", id))
        (*post)["general_id_1"] = god->general_original_id;
    if (Json* unit = findBy(call.change("PlayerArmyUnit"), "general_id", id)) {
        (*unit)["general_id"] = god->general_original_id;
        recountArmies(call);
    }
    fightOnAs(call, id, god->general_original_id);
    boast(call, Feat::turnedGod, god->general_original_id);
}

void generalAddExp(Call& call) {
    Json& general = godOf(call);
    const long long num = call.number("num");
    const data::Item* item = g_data->item.find(call.number("itemId"));
    if (!item || item->item_original_id != Consts::UseItemType::GodGenerralExp || num <= 0) throw Refused{badRequest};
    // The last row of the table gives the ceiling. It is compared with the exp held before this
    // call, not with the sum after it.
    const long long top = std::prev(g_data->general_exp.end())->general_exp;
    if (numberIn(general, "exp") >= top) throw Refused{topLevel};
    takeItem(call, item->id, num);
    // The first drop of the item tells what one piece is worth. The bonus raises that amount
    // before num multiplies it: if 1000 becomes 1100, three pieces teach 3300.
    const long long gain =
        num *
        buff(call.player, "general_exp_plus").raised(g_data->drop.find(item->drop.front())->drop_data.front().num);
    teach(general, gain);
}

void starLvUp(Call& call) {
    requireCity(call, data::Setting::starup_open_lv);
    Json& general = godOf(call);
    const int steps = intIn(general, "star_lv");
    // The price belongs to the step from the present stars to the next. No price means that there
    // is no further star.
    const auto price = data::starUpCost(intIn(general, "general_id"), steps).next;
    if (!price) throw Refused{topLevel};
    takeItem(call, price->id, price->num);
    general["star_lv"] = steps + 1;
    // The rates depend on the stars, so they are renewed after star_lv has risen.
    renewRates(general);
}

void upGodSkill(Call& call) {
    Json& general = godOf(call);
    const int level = intIn(general, "skill_lv");
    // No value means that the skill has no further level, while a value of 0 means that the step
    // is free.
    const auto books = data::godSkillPrice(level);
    if (!books) throw Refused{topLevel};
    // The skill may catch up with the general but not pass it: at lv 10 a skill of level 9 can
    // rise, one of level 10 can't.
    if (level >= intIn(general, "lv")) throw Refused{requirementMissing};
    if (*books > 0) takeItem(call, data::godSkillBook, *books);
    general["skill_lv"] = level + 1;
}

// The names of the two fields in a general's record that describe one battle skill slot.
struct SlotFields {
    std::string id, level;
};
// Checks that the slot is one of the three and open at the general's stars, then builds its field
// names: slot 2 gives cross_skill_id_2 and cross_skill_lv_2.
SlotFields slotOf(Call& call, const Json& general) {
    const long long slot = call.number("id");
    if (slot < 1 || slot > 3 || !data::battleSkillOpen(static_cast<int>(slot), intIn(general, "star_lv")))
        throw Refused{requirementMissing};
    return {"cross_skill_id_" + std::to_string(slot), "cross_skill_lv_" + std::to_string(slot)};
}

void upBattleSkill(Call& call) {
    Json& general = godOf(call);
    const SlotFields slot = slotOf(call, general);
    // An open slot may still be empty, and then there is no skill to raise.
    if (intIn(general, slot.id) <= 0) throw Refused{requirementMissing};
    const int level = intIn(general, slot.level);
    const auto price = data::battleSkillPrice(level);
    if (!price) throw Refused{topLevel};
    takeItem(call, price->id, price->num);
    general[slot.level] = level + 1;
    call.data = {{"addNum", 0}};
}

// A skill that none of the general's slots holds, chosen by the table's weights.
const data::Battle_skill& drawSkill(Call& call, const Json& general) {
    auto skills = data::rerollSkills(intIn(general, "general_id"));
    // The skill in the slot that is being washed is struck out too, so a wash can't bring the same
    // one back.
    for (const char* slot : {"cross_skill_id_1", "cross_skill_id_2", "cross_skill_id_3"})
        std::erase_if(skills, [&](const data::Battle_skill* skill) { return skill->id == numberIn(general, slot); });
    if (skills.empty()) throw Refused{nothingToTake};
    long long weights = 0;
    for (const data::Battle_skill* skill : skills) weights += skill->refresh_weight;
    // The lot lies between 0 and the sum of the weights less one. It depends on the time alone, so
    // equal times and equal lists draw the same skill.
    long long lot = call.now * 7919 % weights;
    // Takes the weights off the lot until it falls below 0. With weights 10, 30 and 60, a lot of
    // 35 drops to 25, then to -5, and the second skill is drawn. The result points to the table's
    // row, so it outlives the local list.
    return **std::ranges::find_if(skills, [&lot](const auto* skill) { return (lot -= skill->refresh_weight) < 0; });
}

void washBattleSkill(Call& call) {
    constexpr int washCost = 10026;
    requireCity(call, data::Setting::xilian_open_build_line);
    Json& general = godOf(call);
    const SlotFields slot = slotOf(call, general);
    // Drawn before the payment, so a general for whom no skill is left is refused without being
    // charged.
    const data::Battle_skill& skill = drawSkill(call, general);
    Json& washed = call.change("PlayerInfo")["skill_wash_date"];
    // The first wash of a day is free. Further ones on the same date cost XuanTie, which is why
    // the date is compared before it is overwritten.
    if (washed == dateText(call.now)) pay(call, Consts::AllCurrencyType::XuanTie, data::priceOfRow(washCost).num);
    washed = dateText(call.now);

    const data::Battle_skill* old = g_data->battle_skill.find(intIn(general, slot.id));
    // A skill trained beyond its default level gives back the price of its steps. At level 4 with
    // a default of 1, the prices of steps 1, 2 and 3 are returned.
    if (const int level = intIn(general, slot.level); old && level > old->battle_skill_defalut_level)
        for (int step = 1; step < level; ++step)
            if (const auto price = data::battleSkillPrice(step)) give(call, *price);
    // Written after the refund, which reads the old skill and its level from these same fields.
    general[slot.id] = skill.id;
    general[slot.level] = skill.battle_skill_defalut_level;
    call.data = {{"addNum", 0}};
}

}  // namespace

void addGods(Methods& methods) {
    methods["Pub/turnGod"] = turnGod;
    methods["Pub/generalAddExp"] = generalAddExp;
    methods["Pub/starLvUp"] = starLvUp;
    methods["Pub/upGodSkill"] = upGodSkill;
    methods["Pub/upBattleSkill"] = upBattleSkill;
    methods["Pub/washBattleSkill"] = washBattleSkill;
}

}  // namespace standin
