// The generals' skills in the wars: four that are used, and the gifts, which always work.
#include "core/formula.h"
#include "data/tables.h"
#include "standin/bonuses.h"
#include "standin/city.h"
#include "standin/rules.h"
#include "standin/siege/battle.h"

namespace standin::siege {
namespace {

enum { fire = 10098, water = 10105, blockade = 10110, persuasion = 10111 };

// The zone at which a skill is aimed from the fighter's zone.
int aimOf(const Battle& battle, const Fighter& fighter, int skill) {
    const int scene = battle.mode().skillScene(battle.isInCity() ? 2 : 1);
    const auto* aim = data::skillTarget(scene, skill, battle.attacks(fighter.side) ? 1 : 2, fighter.zone);
    if (!aim || aim->client_target_area == 0) throw Refused{targetGone};
    return aim->client_target_area;
}

// Fighters of the other sides in that zone, or in all zones for 0, the nearest first.
std::vector<Fighter*> foesOf(Battle& battle, const Fighter& fighter, int zone = 0) {
    std::vector<Fighter*> foes;
    for (Fighter& one : battle.fighters)
        if (battle.mayStrike(one) && one.side != fighter.side && (zone == 0 || one.zone == zone)) foes.push_back(&one);
    std::ranges::stable_sort(foes, {}, [&](const Fighter* foe) { return distance(*foe, fighter); });
    return foes;
}

// The zone at which the flood is aimed, or that of the nearest foe while nobody stands there.
int floodedZone(Battle& battle, const Fighter& fighter) {
    constexpr int lastSection = 5;  // the camps outside a city stay dry
    const int aim = aimOf(battle, fighter, water);
    if (!foesOf(battle, fighter, aim).empty()) return aim;
    for (const Fighter* foe : foesOf(battle, fighter))
        if (foe->zone <= lastSection) return foe->zone;
    throw Refused{nobodyThere};
}

Json idsOf(const std::vector<Fighter*>& fighters) {
    Json ids = Json::array();
    for (const Fighter* one : fighters) ids.push_back(one->id);
    return ids;
}

// Burns the nearest foe, if possible in the zone at which the skill is aimed. A gate or base there is burnt instead if
// this would break it, or if no foe stands anywhere: to a whole gate the fire does next to no harm.
Json setFire(Battle& battle, Fighter& fighter, const Skill& skill) {
    const int zone = aimOf(battle, fighter, fire);
    const auto burnt = [&](const auto& target, const std::string& nick, long long damage, long long rest) {
        const Json blow = {{"fromNick", fighter.nick}, {"toNick", nick},   {"to_x", target.x},
                           {"to_y", target.y},         {"reduce", damage}, {"rest", rest}};
        battle.tell("skill_10098", blow);
        return Json{{"target", Json::array({blow})}};
    };
    auto foes = foesOf(battle, fighter, zone);
    if (foes.empty()) foes = foesOf(battle, fighter);
    for (Building& wall : battle.buildings) {
        const bool breaks = wall.role == SiegeRole::gate || wall.role == SiegeRole::base;
        const bool first = foes.empty() || wall.durability <= skill.value;
        if (!breaks || !first || wall.zone != zone || !isOpenTo(battle, wall, fighter)) continue;
        const long long damage = damageBuilding(battle, fighter, wall, skill.value);
        return burnt(wall, "", damage, wall.durability);
    }
    if (foes.empty()) throw Refused{nobodyThere};
    Fighter& foe = *foes.front();
    strikeHome(battle, fighter, foe, skill.value);
    return burnt(foe, foe.nick, skill.value, foe.wall);
}

// Strikes every foe in the zone.
Json flood(Battle& battle, Fighter& fighter, const Skill& skill) {
    const int zone = floodedZone(battle, fighter);
    const auto foes = foesOf(battle, fighter, zone);
    const Json blow = {{"fromNick", fighter.nick}, {"toArea", zone}, {"toPlayerIds", idsOf(foes)}};
    battle.tell("skill_10105", blow);
    for (Fighter* foe : foes) strikeHome(battle, fighter, *foe, skill.value);
    return {{"target", Json::array({blow})}};
}

// The nearest foes can't send out armies for a while.
Json shutIn(Battle& battle, Fighter& fighter, const Skill& skill) {
    auto foes = foesOf(battle, fighter);
    if (foes.empty()) throw Refused{nobodyThere};
    foes.resize(std::min<std::size_t>(foes.size(), skill.value));
    for (Fighter* foe : foes) foe->besiegedUntil = battle.now + skill.seconds;
    const Json blow = {{"fromNick", fighter.nick}, {"second", skill.seconds}, {"toPlayerIds", idsOf(foes)}};
    battle.tell("skill_10110", blow);
    return blow;
}

// The nearest foe has to move back.
Json persuade(Battle& battle, Fighter& fighter, const Skill& skill) {
    const auto foes = foesOf(battle, fighter);
    if (foes.empty()) throw Refused{nobodyThere};
    const Json blow = {{"fromNick", fighter.nick}, {"toNick", foes.front()->nick}};
    battle.tell("skill_10111", blow);
    strikeHome(battle, fighter, *foes.front(), skill.value);
    sendBack(battle, *foes.front());
    foes.front()->sentBackBy = fighter.nick;
    return blow;
}

}  // namespace

Skill skillOf(Player& player, const Json& general, int skill) {
    constexpr int encore = 1, masterOfEncores = 10110;  // a skill that adds a use, and the general to whom it adds two
    Skill known{skill, static_cast<int>(numberIn(general, "general_id")), 1};
    formula::Record v1 = {{"lv", numberIn(general, "lv")}, {"skill_lv", 0}};
    for (const data::Equipment* worn : wornBy(general))
        if (worn->battle_skill_id == skill) v1["skill_lv"] += worn->skill_level;
    for (const std::string place : {"1", "2", "3"}) {
        const long long held = numberIn(general, ("cross_skill_id_" + place).c_str());
        if (held == skill) v1["skill_lv"] += numberIn(general, ("cross_skill_lv_" + place).c_str());
        if (held == encore) known.left = known.general == masterOfEncores ? 3 : 2;
    }
    for (int which = 0; const char* name : {"force", "intelligence", "governing", "charm", "political"})
        v1[name] = attributeOf(player, general, ++which);
    const data::Battle_skill* row = g_data->battle_skill.find(skill);
    const auto worth = [&](const std::string& text) {
        return std::llround(formula::value(text, {{"v1", v1}}).value_or(0));
    };
    if (row) known.value = worth(row->client_formula), known.seconds = worth(row->client_formula_2);
    return known;
}

Skill skillOfABot(int skill) {
    constexpr int uses = 1;  // as many as a player has
    switch (skill) {
        case fire:
            return {skill, 0, uses, 1500};
        case water:
            return {skill, 0, uses, 600};
        case blockade:
            return {skill, 0, uses, 2, 12};
        default:
            return {skill, 0, uses, 1000};
    }
}

// Adds the gifts of one general. The same gifts of several generals add up.
void addGifts(Player& player, const Json& general, Fighter& fighter) {
    for (const char* place : {"cross_skill_id_1", "cross_skill_id_2", "cross_skill_id_3"})
        if (const data::Battle_skill* row = g_data->battle_skill.find(numberIn(general, place)); row && !row->if_active)
            fighter.gifts[row->id] += static_cast<double>(skillOf(player, general, row->id).value);
}

Json useSkill(Battle& battle, Fighter& fighter, int id) {
    needFight(battle, fighter);
    const auto skill =
        std::ranges::find_if(fighter.skills, [&](const Skill& one) { return one.id == id && one.left > 0; });
    if (skill == fighter.skills.end()) throw Refused{usedUp};
    Json notice = (id == fire       ? setFire
                   : id == water    ? flood
                   : id == blockade ? shutIn
                                    : persuade)(battle, fighter, *skill);
    --skill->left;
    return notice;
}

}  // namespace standin::siege
