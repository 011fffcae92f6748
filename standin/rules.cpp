/*
 * Keeps the books of a player: payments, rewards, counted deeds, and what time has finished.
 * Rewards enter through give, which sorts them by type; experience among them can raise the lord,
 * whose new levels hand out further drops through give again. Payments compare the price with what
 * is held and throw Refused when it falls short. Timed changes take effect when settle is called:
 * buildings first, then buffs, then tasks, because a task may ask for a building's new level.
 */
#include "standin/rules.h"

#include "core/Consts.h"
#include "data/prices.h"
#include "data/settings.h"
#include "data/tables.h"
#include "host/log.h"
#include "standin/alliances.h"
#include "standin/contests.h"
#include "standin/luck.h"

namespace standin {
namespace {

using namespace Consts::AllCurrencyType;

// The field of the Player block that holds a currency, or nothing if it is stored elsewhere.
const char* fieldOf(int currency) {
    // Alliance honour and the two currencies of the lottery are missing here because they lie in
    // other blocks; giveCurrency handles them itself.
    static const std::map<int, const char*> fields = {{Gold, "gold"},         {Food, "food"},
                                                      {Wood, "wood"},         {Stone, "stone"},
                                                      {Iron, "iron"},         {Silver, "silver"},
                                                      {Gem, "gift_gem"},      {PlayerHonor, "guild_coin"},
                                                      {Move, "move"},         {PlayerExp, "current_exp"},
                                                      {JinNang, "point"},     {VipExp, "vip_exp"},
                                                      {ZhanXun, "feats"},     {XuanTie, "xuantie"},
                                                      {JiangYin, "jiangyin"}, {JunZi, "junzi"}};
    const auto found = fields.find(currency);
    return found == fields.end() ? nullptr : found->second;
}

int refusalOf(int currency) {
    // The refusal codes follow the currencies in the same order from Gold to Gem, so the distance
    // from Gold picks the code. Reordering one of the two lists breaks this.
    if (currency <= Gem) return noCurrency + currency - Gold;
    return currency == Move ? noStamina : noHonour;
}

// Marks a thing as new until the player has looked into the bag.
void markNew(Call& call, Json& thing) {
    thing["is_new"] = 1;
    call.bagFills = true;
}

void payGems(Json& lord, long long amount) {
    // Gift gems go first: with 500 of them and 20 others, a price of 510 leaves 0 and 10. Together
    // they have to cover the price, which pay checks.
    const long long gifts = std::min(numberIn(lord, "gift_gem"), amount);
    lord["gift_gem"] = numberIn(lord, "gift_gem") - gifts;
    lord["rmb_gem"] = numberIn(lord, "rmb_gem") - (amount - gifts);
}

// A negative number takes things away, and an entry that falls to 0 disappears. Entries are keyed
// by the item's number as text, which give relies on when it marks one as new.
void giveItem(Json& bag, int item, long long num) {
    if (!bag.is_object()) bag = Json::object();
    const std::string key = std::to_string(item);
    if (!bag.contains(key)) bag[key] = {{"id", item}, {"item_id", item}, {"num", 0}};
    bag[key]["num"] = numberIn(bag[key], "num") + num;
    if (bag[key]["num"] <= 0) bag.erase(key);
}

// For each level that the lord's experience has reached, gives gifts, power and talent points.
void raiseLord(Call& call) {
    Json& lord = call.change("Player");
    const auto add = [&lord](const char* field, long long more) { lord[field] = numberIn(lord, field) + more; };
    // Climbs one level per round until the next row asks for more experience or the table ends.
    while (const data::Master* row = g_data->master.find(numberIn(lord, "level") + 1)) {
        if (row->exp > numberIn(lord, "current_exp")) return;
        const data::Master *before = g_data->master.find(row->level - 1), *next = g_data->master.find(row->level + 1);
        // Set before the gifts are handed out: a gift of experience runs raiseLord again from
        // within, and that run has to start from the new level.
        lord["level"] = row->level;
        if (next) lord["next_exp"] = next->exp;
        // Adds the step between two rows, since the lord's total also contains the power of
        // buildings. Rows of 100 and 160 add 60.
        add("power", row->power - (before ? before->power : 0));
        // talent_num is a total: with 5 given so far and 7 in the row, 2 more are free to spend.
        // The old total must be read before the next line replaces it.
        add("talent_num_remain", row->talent_num - numberIn(lord, "talent_num_total"));
        lord["talent_num_total"] = row->talent_num;
        giveDrops(call, {row->drop});
    }
}

// Gives the lord what a building's new level brings: power and a stronger wall. From a certain level of the main
// building on the protection of newcomers ends.
void growLord(Player& player, const Json& building, std::int64_t now) {
    const int kind = static_cast<int>(numberIn(building, "origin_build_id")),
              level = static_cast<int>(numberIn(building, "build_level"));
    const data::Build *row = data::buildAt(kind, level), *before = data::buildAt(kind, level - 1);
    Json& lord = player["Player"];
    if (row) {
        // Counts the difference to the level below; without such a row the whole power is added.
        const int gained = row->power - (before ? before->power : 0);
        lord["power"] = numberIn(lord, "power") + gained;
        scoreInMatch(player, "building_upgrade", gained);
    }
    if (constexpr int defence = 6; kind == m_BuildOriginType::rampart && row) {
        // Damage stays: a wall at 700 of 1000 that grows to 1500 stands at 1200 afterwards. The
        // old maximum is read here, before it is replaced.
        const long long most = data::outputOf(*row, defence), more = most - numberIn(lord, "wall_durability_max");
        // The added part of the wall is undamaged.
        lord["wall_durability"] = std::clamp(numberIn(lord, "wall_durability") + more, 0LL, most);
        lord["wall_durability_max"] = most;
    }
    // A protection that has already run out keeps its old end.
    if (kind == m_BuildOriginType::mainCity && level >= data::setting(data::Setting::avoid_battle_default_lv) &&
        numberIn(lord, "fresh_avoid_battle_time") > now)
        lord["fresh_avoid_battle_time"] = now;
}

void raiseVip(Json& lord) {
    // The order of the rows doesn't matter, as the highest id within reach wins; a level is never
    // lowered.
    for (const data::Vip& row : g_data->vip)
        if (row.vip_exp <= numberIn(lord, "vip_exp") && row.id > numberIn(lord, "vip_level"))
            lord["vip_level"] = row.id;
}

void sayUnknown(const data::DropTriple& reward) {
    host::warnOnce("the stand-in has no way to give " + std::to_string(reward.type) + ":" + std::to_string(reward.id));
}

double secondsPerPoint(Player& player) {
    return buff(player, "move_restore_speed").shortened(data::setting(data::Setting::move_in_time));
}

// `move_in_time` is the second at which the next point is due, because the client shows a point as soon as that second
// has passed. It is 0 while nothing comes back; the client then shows no limit.
void setStamina(Call& call, long long points) {
    Json& lord = call.change("Player");
    // A point that is already on its way keeps its second, so spending more doesn't delay it. From
    // a full bar the wait begins now: at second 1000 with 300 seconds per point, the next is due
    // at 1300.
    std::int64_t due = numberIn(lord, "move_in_time");
    if (due == 0) due = call.now + static_cast<std::int64_t>(secondsPerPoint(call.player));
    lord.update({{"move", points}, {"move_in_time", points < mostStamina(call.player) ? due : 0}});
}

void giveToAlliance(Call& call, long long honour) {
    if (guildOf(call.player) == 0) return;
    // This is a copy, so the new sum has to be published to count.
    Json alliance = ownAlliance(call);
    alliance["Guild"]["coin"] = numberIn(alliance["Guild"], "coin") + honour;
    publish(call, std::move(alliance));
}

// Id 10300 means currency 3, just as a plain 3 does. Experience may raise the lord and VIP
// experience the VIP level, so those checks follow after the sum is stored.
void giveCurrency(Call& call, const data::DropTriple& reward) {
    // A reward may name a currency by its item: 10000 + type * 100.
    const int currency = reward.id > 10000 ? (reward.id - 10000) / 100 : reward.id;
    // Points that came back meanwhile are added first. The gift itself isn't capped, so it may
    // lift the stamina above the maximum.
    if (currency == Move) return setStamina(call, restoreStamina(call) + reward.num);
    if (currency == AllianceHonor) return giveToAlliance(call, reward.num);
    const bool ofBoard = currency == Coin || currency == Gouyu;
    const char* field = ofBoard ? (currency == Coin ? "coin_num" : "jade_num") : fieldOf(currency);
    if (!field) return sayUnknown(reward);
    Json& owner = call.change(ofBoard ? "PlayerLotteryInfo" : "Player");
    owner[field] = numberIn(owner, field) + reward.num;
    if (currency == PlayerExp) raiseLord(call);
    if (currency == VipExp) raiseVip(owner);
}

// Each treasure gets bonuses of its own.
void giveTreasures(Call& call, const data::DropTriple& reward) {
    const data::Equip_master* row = g_data->equip_master.find(reward.id);
    if (!row) return sayUnknown(reward);
    Json& treasures = call.change("PlayerEquipMaster");
    // New ids continue after the highest one that the lord holds.
    long long id = 0;
    for (const Json& other : treasures) id = std::max(id, numberIn(other, "id"));
    for (int i = 0; i < reward.num; ++i) {
        constexpr std::size_t steps = 101;
        // The division by 100 turns a roll of 25 into luck 0.25 and a roll of 100 into luck 1, the
        // upper end of the range.
        treasures.push_back(treasureRecord(++id, *row, roll(call, steps) / double(steps - 1)));
        markNew(call, treasures.back());
    }
}

void finishUpgrade(Json& building) {
    // Read before the loop below sets the field to 0.
    const long long end = numberIn(building, "build_finish_time");
    const int kind = static_cast<int>(numberIn(building, "origin_build_id"));
    // The fresh record supplies the fields that depend on the level and the idle state. Others,
    // like the posted general and running work, stay as they are.
    const Json raised = buildingRecord(static_cast<int>(numberIn(building, "id")), kind,
                                       static_cast<int>(numberIn(building, "build_level")) + 1,
                                       static_cast<int>(numberIn(building, "position")));
    for (const char* field : {"build_id", "build_level", "resource_in", "status", "queue_index", "build_begin_time",
                              "build_finish_time", "need_help"})
        building[field] = raised[field];
    // A building that begins to yield starts from the end of its construction, not from the moment
    // of settling. One that already yields keeps its start.
    if (numberIn(building, "resource_in") > 0 && numberIn(building, "resource_start_time") == 0)
        building["resource_start_time"] = end;
}

bool settleBuildings(Player& player, std::int64_t now) {
    bool changed = false;
    constexpr int raising = 2;
    for (Json& building : player["PlayerBuild"]) {
        if (numberIn(building, "status") != raising || numberIn(building, "build_finish_time") > now) continue;
        finishUpgrade(building);
        // Reads the new build_level, so finishUpgrade has to come first.
        growLord(player, building, now);
        changed = true;
    }
    return changed;
}

// Ends the timed parts of buffs whose time is over.
bool settleBuffs(Json& buffs, std::int64_t now) {
    bool changed = false;
    if (!buffs.is_object()) return false;
    for (Json& buff : buffs) {
        Json& parts = buff["tmp"];
        // Goes backwards, so that erasing a part doesn't shift those still to be looked at.
        for (std::size_t i = parts.size(); i-- > 0;) {
            if (numberIn(parts[i], "expire_time") > now) continue;
            // `v` is the sum that buff reads, so the part has to leave it too: 30 with an expired
            // part of 10 becomes 20.
            buff["v"] = numberIn(buff, "v") - numberIn(parts[i], "v");
            parts.erase(i);
            changed = true;
        }
    }
    return changed;
}

// The soldiers in the armies from that position on.
long long soldiersInArmies(const Player& player, int first) {
    // Units are matched to their army by id; with `first` = 2 an army at position 1 is left out.
    const Json units = player.blocks.value("PlayerArmyUnit", Json::array());
    long long soldiers = 0;
    for (const Json& army : player.blocks.value("PlayerArmy", Json::object()))
        for (const Json& unit : units)
            if (numberIn(army, "position") >= first && unit["army_id"] == army["id"])
                soldiers += numberIn(unit, "soldier_num");
    return soldiers;
}

bool isGarrisoned(const Player& player, int kind) {
    return std::ranges::any_of(player.blocks.value("PlayerBuild", Json::object()), [kind](const Json& building) {
        return numberIn(building, "origin_build_id") == kind && numberIn(building, "general_id_1") != 0;
    });
}

// Whether a main task is done, for the tasks that don't count up to a number.
bool isMainDone(const Player& player, const data::Mission& row) {
    // Three kinds of task are told by mission_type, the others by mission_target2. The answer
    // comes from the player's present state, not from a count of deeds.
    if (row.mission_type == data::fillArmy) return soldiersInArmies(player, 1) >= row.mission_number;
    if (row.mission_type == data::raiseArmy) return soldiersInArmies(player, 2) >= row.mission_number;
    // Target 12003 asks for a general in a building of kind 12, whatever its level.
    if (row.mission_type == data::postGeneral) return isGarrisoned(player, row.mission_target / 1000);
    const Json& blocks = player.blocks;
    switch (row.mission_target2) {
        case 0:
            return row.mission_target > 0 &&
                   data::ownsBuild(row.mission_target, [&](int kind) { return levelOf(player, kind); });
        case data::huntMonsters:
            return numberIn(blocks["Player"], "monster_lv") >= row.mission_number;
        case data::doResearch:
            return std::ranges::any_of(blocks.value("PlayerScience", Json::array()), [&](const Json& record) {
                const long long learnt = numberIn(record, "science_id");
                // The part above the last two digits has to agree: for 1203 both 1203 and 1205
                // count, while 1202 and 1305 don't.
                return learnt / 100 == row.mission_number / 100 && learnt >= row.mission_number;
            });
        default:
            return false;
    }
}

// Replaces a rewarded main task by the next one, also when the next one was added to the game later.
bool beginNext(Json& mission) {
    const data::Mission* row = g_data->mission.find(numberIn(mission, "mission_id"));
    const data::Mission* next = row ? g_data->mission.find(row->next_mission_id) : nullptr;
    // The task then stays as it is and is tried again at the next settling.
    if (!next) return false;
    mission.update({{"mission_id", next->id},
                    {"mission_type", next->mission_type},
                    {"current_mission_number", 0},
                    {"max_mission_number", soldiersWanted(*next)},
                    {"status", int(taskStatus::started)}});
    return true;
}

bool settleMissions(Player& player) {
    bool changed = false;
    for (Json& mission : player["PlayerMission"]) {
        // The new task is examined in the same pass, so it is complete at once if the player
        // already meets it.
        if (numberIn(mission, "status") == taskStatus::allFinished && beginNext(mission)) changed = true;
        if (numberIn(mission, "status") != taskStatus::started) continue;
        const data::Mission* row = g_data->mission.find(numberIn(mission, "mission_id"));
        const bool main = row && data::isMainTask(row->mission_type);
        // The account may have been saved when another task stood under this number.
        if (main && numberIn(mission, "max_mission_number") != soldiersWanted(*row)) {
            mission["max_mission_number"] = soldiersWanted(*row);
            changed = true;
        }
        const bool done = main && isMainDone(player, *row);
        const long long goal = numberIn(mission, "max_mission_number");
        // A goal of 0 marks a task that isMainDone alone can end; without this check 0 of 0 would
        // count as reached.
        if (!done && (goal == 0 || numberIn(mission, "current_mission_number") < goal)) continue;
        mission["status"] = int(taskStatus::complete);
        changed = true;
    }
    // The window lists the tasks in this order. Below the main task those with a reward to take come first.
    if (Json& missions = player["PlayerMission"]; changed && !missions.empty())
        std::stable_partition(missions.begin() + 1, missions.end(),
                              [](const Json& mission) { return numberIn(mission, "status") == taskStatus::complete; });
    return changed;
}

}  // namespace

long long mostStamina(Player& player) {
    return numberIn(player["Player"], "move_max") + buff(player, "move_limit_plus_exact_value").value;
}

long long restoreStamina(Call& call) {
    Json& lord = call.change("Player");
    long long points = numberIn(lord, "move");
    if (const std::int64_t due = numberIn(lord, "move_in_time"); due > 0 && due < call.now) {
        // One point came at the due second and one after each full interval: due 1000, now 1700
        // and 300 seconds per point give 700 / 300, rounded up to 3, and the next is due at 1900.
        // At exactly 1600 it is 2, as that second has not passed yet.
        const double seconds = secondsPerPoint(call.player), gained = std::ceil((call.now - due) / seconds);
        points = std::min(points + static_cast<long long>(gained), mostStamina(call.player));
        lord["move_in_time"] = due + static_cast<std::int64_t>(gained * seconds);
    }
    // Runs also when nothing came back: it starts the clock if the maximum has risen, and stops it
    // when the bar is full.
    setStamina(call, points);
    return points;
}

void pay(Call& call, int currency, long long amount) {
    // A price of 0 is free, and a negative one must not add currency.
    if (amount <= 0) return;
    if (currency == AllianceHonor) {
        Json& guild = call.change("Guild");
        if (numberIn(guild, "coin") < amount) throw Refused{refusalOf(currency)};
        guild["coin"] = numberIn(guild, "coin") - amount;
        return;
    }
    const char* field = fieldOf(currency);
    if (!field) throw Refused{badRequest};
    // Brings the points up to date before they are compared, or the player would be refused points
    // that the client already shows.
    if (currency == Move) restoreStamina(call);
    Json& lord = call.change("Player");
    const long long held = numberIn(lord, field) + (currency == Gem ? numberIn(lord, "rmb_gem") : 0);
    if (held < amount) throw Refused{refusalOf(currency)};
    if (currency == Gem) {
        const long long spent = numberIn(call.player.hidden, "gemsSpent") + amount;
        call.player.hidden["gemsSpent"] = spent;
        // Nobody can buy gems here. Spent gems count as bought, so that the lord can rise in the ranking of buyers.
        lord["total_rmb"] = numberIn(lord, "total_rmb") + amount;
        return payGems(lord, amount);
    }
    // Goes through setStamina, so that the wait for the next point begins.
    if (currency == Move) return setStamina(call, held - amount);
    lord[field] = held - amount;
}

void refund(Call& call, int currency, long long amount) {
    // Gems come back as gift gems, whichever field they were paid from; the lines below take back
    // the tallies that pay raised.
    give(call, {Consts::DropType::Resource, currency, static_cast<int>(amount)});
    if (currency != Gem) return;
    call.player.hidden["gemsSpent"] = numberIn(call.player.hidden, "gemsSpent") - amount;
    Json& lord = call.change("Player");
    lord["total_rmb"] = numberIn(lord, "total_rmb") - amount;
}

void payAll(Call& call, const std::vector<data::Pair>& costs, data::BuffValue reduction) {
    // Each cost is rounded up after the reduction, so 99.2 becomes 100.
    for (const data::Pair& cost : costs)
        pay(call, cost.type, static_cast<long long>(std::ceil(reduction.lowered(cost.value))));
}

void payByCount(Call& call, int costId, int count) {
    const auto price = data::priceOf(costId, count);
    if (!price) throw Refused{badRequest};
    pay(call, price->currency, price->num);
}

void payGood(Call& call, int costId, long long count) {
    const auto price = data::goodsPrice(costId);
    if (!price) throw Refused{badRequest};
    pay(call, price->currency, price->num * count);
}

void takeItem(Call& call, int item, long long num) {
    Json& bag = call.change("PlayerItem");
    const Json* held = findBy(bag, "item_id", item);
    // A number of 0 or less is refused, because the line below negates it and would add things.
    if (num <= 0 || !held || numberIn(*held, "num") < num) throw Refused{noItem};
    giveItem(bag, item, -num);
}

void give(Call& call, const data::DropTriple& reward) {
    namespace Type = Consts::DropType;
    if (reward.num <= 0) return;
    switch (reward.type) {
        case Type::Resource:
            return giveCurrency(call, reward);
        case Type::Props:
            giveItem(call.change("PlayerItem"), reward.id, reward.num);
            return markNew(call, call.player["PlayerItem"][std::to_string(reward.id)]);
        case Type::General: {
            Json& generals = call.change("PlayerGeneral");
            const int general = data::generalOriginalId(reward.id);
            // A general whom the lord already has is not given again. A new one gets the next
            // number after the count of generals.
            if (!findBy(generals, "general_id", general))
                generals.push_back(generalRecord(static_cast<int>(generals.size()) + 1, general, 1, 0));
            return;
        }
        case Type::Equipment:
            addCount(call.change("PlayerEquipment"), "item_id", reward.id, reward.num);
            // addCount leaves a row behind for a positive number, so the search finds one.
            return markNew(call, *findBy(call.player["PlayerEquipment"], "item_id", reward.id));
        case Type::MasterEquipment:
            return giveTreasures(call, reward);
        case Type::Soldier:
            return addCount(call.change("PlayerSoldier"), "soldier_id", reward.id, reward.num);
        case Type::Trap:
            return addCount(call.change("PlayerTrap"), "trap_id", reward.id, reward.num);
        default:
            sayUnknown(reward);
    }
}

std::vector<data::DropTriple> giveDrops(Call& call, const std::vector<int>& drops) {
    // What the drops contain depends on the main building's level; before it stands, level 1 is
    // used.
    std::vector<data::DropTriple> rewards = data::expandDrops(drops, std::max(1, levelOf(call.player, 1)));
    for (const data::DropTriple& reward : rewards) give(call, reward);
    return rewards;
}

Json asRecords(const std::vector<data::DropTriple>& rewards) {
    Json list = Json::array();
    for (const data::DropTriple& reward : rewards)
        list.push_back({{"type", reward.type}, {"id", reward.id}, {"num", reward.num}});
    return list;
}

bool isClaimed(const Json& claimed, long long reward) {
    // The list may hold numbers or texts, so both forms are compared.
    return std::ranges::any_of(claimed,
                               [&](const Json& taken) { return taken == reward || taken == std::to_string(reward); });
}

void claimOnce(Json& claimed, long long reward) {
    if (isClaimed(claimed, reward)) throw Refused{alreadyTaken};
    claimed.push_back(reward);
}

void teach(Json& general, long long exp) {
    // The last row sets the cap, so the table has to end with the highest experience. What goes
    // beyond it is lost.
    const long long top = std::prev(g_data->general_exp.end())->general_exp;
    general["exp"] = std::min(top, numberIn(general, "exp") + exp);
    general["lv"] = data::generalLevel(numberIn(general, "exp"));
}

void addCount(Json& list, const char* field, long long value, long long num) {
    if (!list.is_array()) list = Json::array();
    Json* record = findBy(list, field, value);
    // A new row uses the value as its id. The pointer is taken after the append, which may move
    // the rows.
    if (!record) record = &list.emplace_back(Json{{"id", value}, {field, value}, {"num", 0}});
    (*record)["num"] = numberIn(*record, "num") + num;
    // A negative number can empty a row. Its distance from the first row is its index, which works
    // because the rows of a list lie side by side.
    if (numberIn(*record, "num") <= 0) list.erase(record - &list[0]);
}

data::BuffValue buff(const Player& player, const char* name) {
    const data::Buff* row = data::buffNamed(name);
    const auto block = player.blocks.find("PlayerBuff");
    // An unknown name, a missing block or a missing entry yields a default BuffValue. Expired
    // parts still count until settleBuffs has removed them.
    if (!row || block == player.blocks.end() || !block->contains(name)) return {};
    return {row->buff_type, static_cast<int>(numberIn((*block)[name], "v"))};
}

int levelOf(const Player& player, int kind) {
    // Of several buildings of a kind the highest counts; 0 means there is none.
    long long level = 0;
    if (const auto block = player.blocks.find("PlayerBuild"); block != player.blocks.end())
        for (const Json& building : *block)
            if (numberIn(building, "origin_build_id") == kind)
                level = std::max(level, numberIn(building, "build_level"));
    return static_cast<int>(level);
}

Json& buildingAt(Call& call, long long place) {
    Json* building = findBy(call.change("PlayerBuild"), "position", place);
    if (!building) throw Refused{noBuilding};
    return *building;
}

int soldiersWanted(const data::Mission& task) {
    const bool counts = task.mission_target2 == data::trainInfantry || task.mission_target2 == data::trainCavalry;
    // The 0 tells settleMissions to judge the task by isMainDone rather than by a count.
    return counts ? task.mission_number : 0;
}

void countDeed(Call& call, int deed, long long num) {
    // The total of a deed grows whether or not a task asks for it.
    const long long done = numberIn(call.player.hidden["deeds"], std::to_string(deed).c_str()) + num;
    call.player.hidden["deeds"][std::to_string(deed)] = done;
    bool counted = false;
    for (Json& mission : call.player["PlayerMission"]) {
        const data::Mission* row = g_data->mission.find(numberIn(mission, "mission_id"));
        if (!row || (row->mission_type != deed && row->mission_target2 != deed)) continue;
        // With 4 of 5 done, 3 more stop at 5. Marking the task as complete is left to
        // settleMissions.
        mission["current_mission_number"] =
            std::min(numberIn(mission, "current_mission_number") + num, numberIn(mission, "max_mission_number"));
        counted = true;
    }
    if (counted) call.change("PlayerMission");
}

// One gem covers 6 seconds, and a begun span costs a whole gem: 1 to 6 seconds cost 1, 7 cost 2,
// and time that has run out costs 0.
long long gemsFor(std::int64_t seconds) { return (std::max<std::int64_t>(seconds, 0) + 5) / 6; }

std::int64_t useSpeedUps(Call& call, int job) {
    std::int64_t seconds = 0;
    const Json wishes = call.fields.value("itemList", Json::object());
    for (const auto& [id, count] : wishes.items()) {
        const data::Item* item = g_data->item.find(std::atoi(id.c_str()));
        // Anything but a number becomes 0, which takeItem refuses.
        const long long num = count.is_number() ? count.get<long long>() : 0;
        const int family = item ? item->item_original_id : 0;
        // An item has to belong to this job or suit them all, and it has to save some time.
        if ((family != job && family != Consts::UseItemType::Common) || data::speedUpSeconds(*item) <= 0)
            throw Refused{noItem};
        takeItem(call, item->id, num);
        seconds += data::speedUpSeconds(*item) * num;
    }
    if (seconds == 0) throw Refused{noItem};
    return seconds;
}

std::vector<std::string> settle(Player& player, std::int64_t now) {
    std::vector<std::string> changed;
    const auto holds = [&](const char* block) { return player.blocks.contains(block); };
    // Finished buildings also raise the lord's power, hence Player is named too. This stands
    // before the tasks, which look at building levels.
    if (holds("PlayerBuild") && settleBuildings(player, now)) changed.insert(changed.end(), {"PlayerBuild", "Player"});
    if (holds("PlayerBuff") && settleBuffs(player["PlayerBuff"], now)) changed.emplace_back("PlayerBuff");
    if (holds("PlayerMission") && settleMissions(player)) changed.emplace_back("PlayerMission");
    return changed;
}

void settle(Call& call) { std::ranges::copy(settle(call.player, call.now), std::back_inserter(call.touched)); }

}  // namespace standin
