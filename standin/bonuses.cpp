/*
 * Keeps the buffs in the player's `PlayerBuff` block and the lord's power in step with their
 * sources. Lasting changes go through `raise`. What the player has only for now is compared with
 * what was granted before, which is kept in `player.hidden`, and only the difference is raised, so
 * settling twice adds nothing the second time. A buff's `v` is its whole value and already
 * contains the timed parts listed in `tmp`. Power works the same way: `settlePower` adds the
 * change in forces since the last count, because the lord's total also holds power from research
 * and talents.
 */
#include "standin/bonuses.h"

#include "data/power.h"
#include "data/tables.h"
#include "standin/contests.h"
#include "standin/land.h"
#include "standin/lessons.h"
#include "standin/rules.h"
#include "standin/throne.h"

namespace standin {
namespace {

using Buffs = std::map<std::string, int>;

// Creates what is missing, so callers can rely on an object with `v` and `tmp`. A buff that was
// never granted starts at 0 without timed parts.
Json& entryOf(Call& call, const std::string& name) {
    Json& buffs = call.change("PlayerBuff");
    if (!buffs.is_object()) buffs = Json::object();
    Json& entry = buffs[name];
    if (!entry.is_object()) entry = {{"v", 0}, {"tmp", Json::array()}};
    return entry;
}

// These parts are also contained in `v`, so the lasting part is `v` minus this sum.
long long timedPartOf(const Json& entry) {
    long long timed = 0;
    for (const Json& part : entry.value("tmp", Json::array())) timed += numberIn(part, "v");
    return timed;
}

// Changes the lasting part of a buff, which never falls below zero. Its timed parts stay as they are.
void raise(Call& call, const std::string& name, long long by) {
    // The floor is the timed part, not zero. With `v` 500, of which 200 are timed, lowering by 400
    // gives max(200, 100) = 200: the lasting 300 are gone and the timed 200 remain. The armies
    // store their weight with the buff applied, hence the recount for `weight_plus`.
    Json& raised = entryOf(call, name);
    raised["v"] = std::max(timedPartOf(raised), numberIn(raised, "v") + by);
    if (name == "weight_plus") recountArmies(call);
}

// Sums up when several sources give the same buff. An id without a row in the table is passed
// over.
void add(Buffs& buffs, int id, long long value) {
    if (const data::Buff* row = g_data->buff.find(id)) buffs[row->name] += static_cast<int>(value);
}

// `kind` is the index into `buffs`. A kind past the end of the list raises no buff, but its power
// still counts. `by` and `power` are changes, negative when something is taken back.
void addLearnt(Call& call, std::span<const int> buffs, int kind, int by, int power) {
    if (const data::Buff* row = kind < std::ssize(buffs) ? g_data->buff.find(buffs[kind]) : nullptr)
        raise(call, row->name, by);
    Json& lord = call.change("Player");
    lord["power"] = std::max(0LL, numberIn(lord, "power") + power);
}

// Maps the types of privilege to buffs; types not listed here are ignored. The free building time
// is given in minutes but its buff is in seconds, so 5 becomes 300.
Buffs vipBuffs(int level) {
    constexpr int freeMinutes = 1;
    static const std::map<int, std::vector<const char*>> buffs = {
        {freeMinutes, {"instant_building"}},
        {2, {"gold_income", "food_income", "wood_income", "stone_income", "iron_income"}},
        {3, {"build_speed"}},
        {4,
         {"collect_gold_speed", "collect_food_speed", "collect_wood_speed", "collect_stone_speed",
          "collect_iron_speed"}},
        {5, {"train_troops_speed"}},
        {6, {"science_research_speed"}},
        {7, {"cure_speed"}},
        {8, {"infantry_atk_plus", "cavalry_atk_plus", "archer_atk_plus", "siege_atk_plus"}},
        {9, {"infantry_def_plus", "cavalry_def_plus", "archer_def_plus", "siege_def_plus"}},
        {10, {"troop_max_plus_percent"}}};
    Buffs given;
    for (const data::Vip_Privilege& row : g_data->vip_privilege) {
        if (row.vip_lv != level || !buffs.contains(row.privilege_type)) continue;
        for (const char* name : buffs.at(row.privilege_type))
            given[name] = row.buff_num * (row.privilege_type == freeMinutes ? 60 : 1);
    }
    return given;
}

// When the VIP runs out, `level` becomes 0 and the buffs of the remembered level are taken back. A
// change from level 4 to 5 first takes back all of level 4 and then gives all of level 5, since
// each level's rows are complete in themselves. `vipGranted` must be read before it is
// overwritten.
void settleVip(Call& call) {
    Player& player = call.player;
    const int level =
        buff(player, "vip_active").value > 0 ? static_cast<int>(numberIn(player["Player"], "vip_level")) : 0;
    // Accounts are made with the buffs of their VIP level.
    const int granted = player.hidden.value("vipGranted", level);
    player.hidden["vipGranted"] = level;
    if (granted == level) return;
    for (const auto& [name, value] : vipBuffs(granted)) raise(call, name, -value);
    for (const auto& [name, value] : vipBuffs(level)) raise(call, name, value);
}

// Looks the block up without creating it. The static empty value lets the function return a
// reference either way, and looping over it does nothing.
const Json& technologiesOf(const Player& player) {
    static const Json none;
    const auto block = player.blocks.find("GuildScience");
    return block == player.blocks.end() ? none : *block;
}

// The last step of a level counts only once its research is over.
int stepsOf(const Json& technology) {
    // A level of 3 with research still running gives 2.
    return static_cast<int>(numberIn(technology, "science_level")) - (numberIn(technology, "status") != 0);
}

// A number that changes with everything that `lentBuffs` reads. It is computed each second.
long long standingOf(Player& player) {
    unsigned standing = mixed(static_cast<unsigned>(numberIn(player["Player"], "hsb") * 100 + postOf(player)));
    for (const Json& technology : technologiesOf(player)) standing = mixed(standing + 1 + stepsOf(technology));
    for (const Json& treasure : player["PlayerEquipMaster"])
        if (numberIn(treasure, "status") == 1) standing = mixed(standing + numberIn(treasure, "id"));
    return standing;
}

// Adds up four sources: technologies, the post at the court, the jade tier and the treasures with
// status 1. A post names drops, and the first entry of each drop names a row of `buff_temp`.
Buffs lentBuffs(Player& player) {
    Buffs buffs = technologyBuffs(technologiesOf(player));
    const auto lend = [&](int id) {
        if (const data::Buff_temp* row = g_data->buff_temp.find(id)) add(buffs, row->buff_id, row->buff_num);
    };
    if (const data::King_appoint* post = g_data->king_appoint.find(postOf(player)))
        for (const int drop : post->add_buff) lend(g_data->drop.find(drop)->drop_data.front().id);
    if (const data::Treasure_Buff* tier = data::jadeTier(static_cast<int>(numberIn(player["Player"], "hsb"))))
        std::ranges::for_each(tier->buff_temp_id, lend);
    for (const Json& treasure : player["PlayerEquipMaster"]) {
        if (numberIn(treasure, "status") != 1) continue;
        // A named copy, because `items()` refers to the object it is called on and a temporary
        // would be gone during the loop. Its keys are ids of skills as text, its values the
        // strength rolled for them.
        const Json rolled = treasure.value("equip_skill", Json::object());
        for (const auto& skill : rolled.items())
            if (const data::Equip_skill* row = g_data->equip_skill.find(std::atoi(skill.key().c_str())))
                for (const int id : row->skill_buff_id) add(buffs, id, numberIn(rolled, skill.key().c_str()));
    }
    return buffs;
}

// Skips a block that the player doesn't have, so it works on a const player without adding
// anything.
template <class Visit>
void each(const Player& player, const char* block, Visit visit) {
    if (const auto found = player.blocks.find(block); found != player.blocks.end())
        std::ranges::for_each(*found, visit);
}

}  // namespace

// The table holds each level's total power, so only the step from the level before is added: going
// from 200 to 300 adds 100. Without a level before, all of it counts. The same step scores in the
// match.
void grant(Call& call, const data::Science& level) {
    const data::Science* before = data::scienceAt(level.science_type_id, level.level_id - 1);
    const int power = level.power - (before ? before->power : 0);
    addLearnt(call, buffOfResearch, level.science_type_id, level.buff_num, power);
    scoreInMatch(call.player, "science_research", power);
}

// Levels of a talent have consecutive ids. The check of `level_id` keeps a first level from taking
// the row before it, which isn't a level of the same talent.
void grant(Call& call, const data::Talent& level) {
    const data::Talent* before = level.level_id > 1 ? g_data->talent.find(level.id - 1) : nullptr;
    addLearnt(call, buffOfTalent, level.talent_type_id, level.buff_num, level.power - (before ? before->power : 0));
}

// `max_buff_num` and `power` cover all levels up to this one. Powers of 10, 25 and 45 were granted
// as 10 + 15 + 20, so taking back 45 at once undoes them.
void revoke(Call& call, const data::Talent& reached) {
    addLearnt(call, buffOfTalent, reached.talent_type_id, -reached.max_buff_num, -reached.power);
}

// Compares what is due with the lasting part alone, so a timed buff can't hide a gap. With 500 due
// and 300 lasting, 200 are added; a buff that is already higher stays as it is.
void grantWhatIsDue(Call& call) {
    Player& player = call.player;
    Buffs due = lentBuffs(player);
    for (const auto& [name, value] : vipBuffs(static_cast<int>(numberIn(player["Player"], "vip_level"))))
        due[name] += value;
    for (const Json& research : player["PlayerScience"])
        if (const data::Science* row = g_data->science.find(numberIn(research, "science_id")))
            add(due, buffOfResearch[row->science_type_id], row->max_buff_num);
    for (const Json& talent : player["PlayerTalent"])
        if (const data::Talent* row = g_data->talent.find(numberIn(talent, "talent_id")))
            add(due, buffOfTalent[row->talent_type_id], row->max_buff_num);
    for (auto [name, lacking] : due) {
        const Json& entry = entryOf(call, name);
        lacking -= static_cast<int>(numberIn(entry, "v") - timedPartOf(entry));
        if (lacking > 0) raise(call, name, lacking);
    }
}

// A part is recognised by its value. Granting 2000 for an hour twice leaves one part that lasts
// two hours, and `v` rises by 2000 once. A different value becomes a part of its own, and both
// count in `v`. A new part starts out expiring now, so that the last line can extend old and new
// parts alike.
void grantFor(Call& call, const char* buff, int value, std::int64_t seconds) {
    Json& entry = entryOf(call, buff);
    Json* part = findBy(entry["tmp"], "v", value);
    if (!part) {
        entry["v"] = numberIn(entry, "v") + value;
        part = &entry["tmp"].emplace_back(Json{{"v", value}, {"begin_time", call.now}, {"expire_time", call.now}});
    }
    (*part)["expire_time"] = numberIn(*part, "expire_time") + seconds;
}

void settleBonuses(Call& call) {
    settleVip(call);
    settleLentBuffs(call);
}

// The cheap number from `standingOf` decides whether the tables need to be read at all. The new
// buffs are stored before the old ones are subtracted from `change`; the other way round the
// differences would be stored. A buff that went from 300 to 500 is raised by 200, and one that is
// no longer lent ends up at -300 and is taken back.
void settleLentBuffs(Call& call) {
    auto& hidden = call.player.hidden;
    const long long standing = standingOf(call.player);
    if (std::exchange(hidden["standing"], standing) == standing) return;
    Buffs change = lentBuffs(call.player);
    const Json before = std::exchange(hidden["lentBuffs"], change);
    for (const auto& had : before.items()) change[had.key()] -= had.value().get<int>();
    for (const auto& [name, by] : change)
        if (by != 0) raise(call, name, by);
}

// Only the row of the level reached is added, not those below it. A technology whose first step is
// still being researched gives nothing.
Buffs technologyBuffs(const Json& technologies) {
    Buffs buffs;
    for (const Json& technology : technologies) {
        const auto number = [&](const char* field) { return static_cast<int>(numberIn(technology, field)); };
        const int steps = stepsOf(technology);
        const auto* row = data::allianceScience(number("science_level_type"), number("science_type"), steps);
        if (!row || steps < 1) continue;
        for (const data::Pair& given : row->buff) add(buffs, given.type, given.value);
    }
    return buffs;
}

std::vector<const data::Equipment*> wornBy(const Json& general) {
    std::vector<const data::Equipment*> worn;
    for (const char* slot : {"weapon_id", "armor_id", "horse_id", "zuoji_id"})
        if (const data::Equipment* piece = g_data->equipment.find(numberIn(general, slot))) worn.push_back(piece);
    return worn;
}

// Pieces may share a buff; their values add up. Skills meant for another `use` are left out.
Buffs equipmentBuffs(const Json& general, int use) {
    Buffs buffs;
    for (const data::Equipment* piece : wornBy(general))
        for (const int id : piece->equip_skill_id)
            if (const data::Equip_skill* skill = g_data->equip_skill.find(id); skill && skill->equip_arm_type == use)
                for (const int raised : skill->skill_buff_id) add(buffs, raised, skill->num);
    return buffs;
}

// The buff is applied to the weights that the tally leaves, so the tally has to come first.
void recountArmies(Call& call) {
    Json& armies = call.change("PlayerArmy");
    tallyArmies(armies, call.change("PlayerArmyUnit"));
    for (Json& army : armies) army["weight"] = buff(call.player, "weight_plus").raised(army["weight"]);
}

// Counts soldiers at home and in armies, which name their count differently. The sum is divided
// once at the end: two groups of 15,000 ten thousandths give 3, while dividing each would give 2.
long long troopPower(const Player& player) {
    long long power = 0;
    for (const auto& [block, count] : {std::pair("PlayerSoldier", "num"), {"PlayerArmyUnit", "soldier_num"}})
        each(player, block, [&](const Json& troop) {
            const data::Soldier* row = g_data->soldier.find(numberIn(troop, "soldier_id"));
            power += row ? numberIn(troop, count) * row->power : 0;
        });
    return power / 10'000;
}

// The power of traps and generals is in whole points already, unlike that of soldiers.
long long forcesPower(const Player& player) {
    long long power = troopPower(player);
    each(player, "PlayerTrap", [&](const Json& some) {
        const data::Trap* row = g_data->trap.find(numberIn(some, "trap_id"));
        power += row ? numberIn(some, "num") * row->power : 0;
    });
    each(player, "PlayerGeneral", [&](const Json& general) {
        const auto number = [&](const char* field) { return static_cast<int>(numberIn(general, field)); };
        power += data::generalPower(number("general_id"), number("lv"),
                                    {number("weapon_id"), number("armor_id"), number("horse_id"), number("zuoji_id")});
    });
    return power;
}

// The first call only remembers the current power, as the default equals it. Later, a fall from
// 1000 to 900 takes 100 from the lord's power, which never goes below zero.
void settlePower(Call& call) {
    const long long power = forcesPower(call.player), counted = call.player.hidden.value("forcesPower", power);
    call.player.hidden["forcesPower"] = power;
    if (power == counted) return;
    Json& lord = call.change("Player");
    lord["power"] = std::max(0LL, numberIn(lord, "power") + power - counted);
}

int vipArmies(Player& player) {
    return data::vipPrivilege(static_cast<int>(numberIn(player["Player"], "vip_level")), data::moreArmies);
}

}  // namespace standin
