// A mid-game account: the lord, the city, generals and troops. Tests and pictures of most screens begin with it.
#include "data/tables.h"
#include "standin/accounts/grown.h"
#include "standin/bonuses.h"
#include "standin/rules.h"
#include "standin/siege/battle.h"

namespace standin {
namespace grown {
namespace {

// Builds the account itself: the lord, buildings, generals, armies and troops, from constant
// tables and the current time. addCity fills the blocks in an order that matters, since generals
// looks up its posts in PlayerBuild and addArmies takes only generals without a post.
// makeGrownPlayer loads the data tables first, because later steps read g_data, then adds the
// city, belongings, errands, neighbours, mails and wars, and settles lent buffs at the end. In
// Place, a general of 0 means that nobody is posted there.
struct Place {
    int place, kind, level, general = 0;
};
// The wall and the tavern are being upgraded, and some places are empty.
constexpr Place city[] = {
    {1015, 1, mainLevel},  {1016, 2, 19, 20050}, {1009, 3, 16},         {1003, 4, 18, 20002},  {1001, 5, 17},
    {1002, 6, 17},         {1004, 7, 15},        {1014, 8, 17, 20007},  {1008, 9, 16},         {1011, 10, 18},
    {1017, 11, 12},        {1010, 12, 16},       {1006, 14, 16},        {1005, 41, 18, 20017}, {1013, 42, 18, 20018},
    {1018, 43, 14},        {1012, 44, 10},       {1019, 45, 1},         {1020, 46, 1},         {1021, 47, 1},
    {1022, 48, 1},         {1023, 49, 1},        {5001, 16, 17, 20003}, {5002, 16, 15},        {5003, 16, 12},
    {3001, 26, 18, 20009}, {3002, 26, 16},       {3003, 26, 14},        {3004, 26, 11},        {2001, 21, 16, 20010},
    {2002, 21, 14},        {2003, 21, 10},       {4001, 31, 14},        {4002, 31, 9},         {6001, 36, 12},
    {6002, 36, 8},
};

struct Hero {
    int general, level, star;
};
// The row number becomes the general's id, which decides equipment, skills and the place in the
// armies, so moving a row changes all of these. The four gods, numbered below 20000, stand first
// and get ids 1 to 4.
constexpr Hero heroes[] = {
    {10001, 50, 11}, {10006, 48, 7}, {10017, 45, 5}, {10023, 42, 5}, {20050, 46, 10}, {20106, 44, 9}, {20108, 43, 8},
    {20103, 40, 6},  {20002, 41, 8}, {20007, 40, 7}, {20009, 38, 6}, {20010, 38, 5},  {20018, 37, 5}, {20003, 36, 5},
    {20032, 36, 4},  {20033, 35, 5}, {20060, 34, 4}, {20061, 33, 3}, {20063, 32, 3},  {20069, 31, 2}, {20073, 30, 2},
    {20004, 30, 5},  {20005, 29, 3}, {20008, 28, 3}, {20011, 27, 2}, {20012, 26, 2},  {20024, 25, 1}, {20028, 24, 1},
    {20029, 23, 0},  {20035, 22, 0}, {20013, 21, 2}, {20014, 20, 1}, {20015, 18, 1},  {20016, 16, 0}, {20022, 15, 0},
    {20025, 12, 0},  {20030, 10, 0}, {20026, 8, 0},  {20027, 5, 0},  {20047, 1, 0},
};

// Friends who play together have different leaders: every second account has the `other` one of each pair.
struct Pair {
    int one, other;
};
// None of the other leaders appears among the heroes, so a swap can't give an account the same
// general twice. Both halves of a pair lie on the same side of 20000, so the test for gods holds
// after a swap. None of them is posted in the city table either.
constexpr Pair leaders[] = {{10001, 10105}, {10006, 10072}, {10017, 10089}, {10023, 10109},
                            {20106, 20110}, {20108, 20096}, {20103, 20104}};

struct Face {
    const char* nick;
    int avatar;
};
constexpr Face faces[] = {{"燕云骑", 2}, {"秦关月", 13}, {"楚江寒", 6}, {"越溪客", 15}, {"齐东野", 4}, {"韩山雪", 10}};

// The digits below a million; the rest of the id is the server.
long long numberOf(const Player& player) { return player.id % 1'000'000; }

// Generals outside the table are returned unchanged. For general 10006, account 1 keeps 10006 and
// account 2 gets 10072.
int leaderFor(const Player& player, int general) {
    const auto pair = std::ranges::find(leaders, general, &Pair::one);
    return pair != std::end(leaders) && numberOf(player) % 2 == 0 ? pair->other : general;
}

// Army ids run from 501 to 504. addWars sends out 502 by its number, so these values can't change
// alone.
constexpr int armies = 4, unitsInArmy = 4, firstArmy = 501;

Json lord(const Player& player, std::int64_t now) {
    // Raised to at least 1 before the subtraction, because the unsigned result would otherwise
    // wrap around for number 0. Account 7 becomes 6, takes face 6 % 6 = 0 again and gets the
    // suffix 7.
    const std::size_t number = static_cast<std::size_t>(std::max(numberOf(player), 1LL)) - 1;
    const Face& face = faces[number % std::size(faces)];
    // Letters are addressed by name, so no two players have the same.
    const std::string more = number < std::size(faces) ? "" : std::to_string(number + 1);
    // The two experience fields stay 0 only until experience fills them in. The x coordinate
    // depends on the last digit of the id: an id ending in 1 gets 618, one ending in 0 gets 636,
    // and the eleventh account is back at 618.
    return {
        {"id", player.id},
        {"server_id", player.id / 1'000'000},
        {"user_code", "C" + std::to_string(player.id)},
        {"nick", face.nick + more},
        {"avatar_id", face.avatar},
        {"camp_id", 1},
        {"create_time", now - 90 * day},
        {"levelup_time", now - 2 * day},
        {"push_tag", {1, 2, 3, 5}},
        {"level", lordLevel},
        {"current_exp", 0},
        {"next_exp", 0},
        {"power", 1'286'400},
        {"kill_soldier_num", 38'450},
        {"vip_level", 6},
        {"vip_exp", 62000},
        {"talent_num_total", 0},
        {"talent_num_remain", 0},
        {"monster_lv", 18},
        {"army_num", armies - 1},
        {"gold", 1'284'000},
        {"food", 2'150'600},
        {"wood", 986'300},
        {"stone", 312'500},
        {"iron", 96'400},
        {"silver", 2'480'000},
        {"rmb_gem", 1200},
        {"gift_gem", 3480},
        {"guild_coin", 26'500},
        {"point", 860},
        {"feats", 4300},
        {"xuantie", 320},
        {"jiangyin", 145},
        {"junzi", 75},
        {"hsb", 66},
        {"total_rmb", 5000},
        {"move", 62},
        {"move_max", 100},
        {"move_in_time", now - 3 * hour},
        {"avoid_battle", 0},
        {"avoid_battle_time", now + 5 * hour},
        {"fresh_avoid_battle_time", 0},
        {"wall_durability", 9800},
        {"wall_durability_max", 10200},
        {"durability_last_update_time", now - hour},
        {"last_repair_time", now - hour},
        {"fire_end_time", 0},
        {"x", 618 + 2 * ((player.id - 1) % 10)},  // beside the castles of earlier players
        {"y", 602},
        {"is_in_map", 1},
        {"attack_time", now - day},
        {"sign_date", now - day},
        {"sign_times", 3},
    };
}

// Puts the lord halfway between two levels: with 1000 for this level and 1600 for the next,
// current_exp is 1300 and next_exp 1600. If either row is missing from the table, both fields keep
// their 0.
void experience(Json& lord) {
    const data::Master* now = g_data->master.find(lordLevel);
    const data::Master* next = g_data->master.find(lordLevel + 1);
    if (!now || !next) return;
    lord["current_exp"] = (now->exp + next->exp) / 2;
    lord["next_exp"] = next->exp;
}

Json info(std::int64_t now) {
    return {
        {"sub_day", 4},
        {"target_end_time", now + 3 * day},
        {"skill_wash_date", dateText(now, -1)},
        {"first_nick", 1},
        {"first_create_guild", 1},
        {"skip_newbie", 1},
        {"newbie_login", {1, 2, 3, 4}},
        {"general_star_reward", {1, 2, 3}},
        {"secretary_status", 1},
        {"facebook_share_count", 0},
        {"bowl_type1_last_time", now - 2 * day},
        {"bowl_type2_last_time", now - day},
        {"bowl_type1_cnt_cur_day", 1},
        {"bowl_counter_drop_group_12", 7},
        {"sacrifice_flag", 0},
        {"sacrifice_free_flag", 1},
    };
}

// Takes a start and a length, so the end may already be past, which is how finished work is made.
// It sets the same status field as raise, so a building can be given only one of the two.
void work(Json& building, std::int64_t begin, std::int64_t seconds, Json content) {
    building["status"] = 3;
    building["work_begin_time"] = begin;
    building["work_finish_time"] = begin + seconds;
    building["work_content"] = std::move(content);
}

// Only the building in the first queue gets need_help.
void raise(Json& building, int queue, std::int64_t begin, std::int64_t seconds) {
    building["status"] = 2;
    building["queue_index"] = queue;
    building["build_begin_time"] = begin;
    building["build_finish_time"] = begin + seconds;
    building["need_help"] = queue == 1 ? 1 : 0;
}

Json buildings(std::int64_t now) {
    Json all = Json::object();
    int id = 100;
    // Finds a building by its position and dereferences the result unchecked, so a place named
    // below must have a row in the city table.
    const auto at = [&](int place) -> Json& { return *findBy(all, "position", place); };
    for (const Place& place : city) {
        // Ids start at 101 and follow the order of the city table. The same number is the key in
        // the block and the build_id of a posted general.
        ++id;
        Json& record = all[std::to_string(id)] = buildingRecord(id, place.kind, place.level, place.place);
        record["general_id_1"] = place.general;
        // Only buildings with a positive resource_in get a start time, three hours back.
        if (numberIn(record, "resource_in") > 0) record["resource_start_time"] = now - 3 * hour;
    }
    // Started two hours ago and takes nine, so seven hours remain.
    raise(at(1016), 1, now - 2 * hour, 9 * hour);
    raise(at(1006), 2, now - hour, hour + 240);  // soon enough to be finished for free
    work(at(1003), now - hour, 3 * hour, {{"soldierId", 10008}, {"num", 600}});
    work(at(1002), now - 3 * hour, 2 * hour, {{"soldierId", 20007}, {"num", 400}});  // done, waiting to be collected
    work(at(1009), now - 600, 2 * hour, {{"trapId", 10008}, {"num", 120}});
    // The entry with id 3 and soldier 30005 matches the third row of PlayerSoldierInjured in
    // addTroops. Keep the two in step.
    work(at(1013), now - 900, hour, {{"soldier", {{{"id", 3}, {"soldier_id", 30005}, {"num", 140}}}}});
    at(1013)["need_help"] = 2;
    at(5001)["ex_addition_end_time"] = now + 9 * hour;
    return all;
}

// Reads PlayerBuild, so the buildings must be stored before this is called.
Json generals(const Player& player, std::int64_t now) {
    Json all = Json::array();
    int id = 0;
    for (const Hero& hero : heroes) {
        Json record = generalRecord(++id, leaderFor(player, hero.general), hero.level, hero.star);
        const bool god = hero.general < 20000;
        record["skill_lv"] = 1 + hero.level / 10;
        // Gods have the red form of their own weapon. Other equipment goes to the first generals of the list.
        record["weapon_id"] = (numberIn(record, "weapon_id") / 100 + (god ? 1000 : 0)) * 100 + std::min(id % 7, 5);
        // The kind comes from id % 10 and the last digits from id % 6: id 26 gets (20001 + 6) *
        // 100 + 2 = 2000702. Horses and zuoji below are put together the same way.
        if (id <= 26) record["armor_id"] = (20001 + id % 10) * 100 + id % 6;
        if (id <= 18) record["horse_id"] = (30001 + id % 10) * 100 + (id + 2) % 6;
        // The god with id 4 is left without one, so the account shows both cases.
        if (god && id != 4) record["zuoji_id"] = (40001 + id) * 100 + id % 6;
        for (int place = 1; god && place <= 3; ++place) {
            // The stars decide which places are open, and closed ones keep what generalRecord gave
            // them. For id 1 an open place 2 gets skill 10000 + 1 + 6 = 10007 at level 3.
            if (!data::battleSkillOpen(place, hero.star)) continue;
            record["cross_skill_id_" + std::to_string(place)] = 10000 + id + place * 3;
            record["cross_skill_lv_" + std::to_string(place)] = place + 1;
        }
        // Has to follow the loop, which writes the same field for place 1. The size check stops
        // the index from running past the list of active skills.
        if (god && id <= std::ssize(siege::activeSkills)) record["cross_skill_id_1"] = siege::activeSkills[id - 1];
        for (const Json& building : player.blocks["PlayerBuild"]) {
            // Compares the number from the hero table, not the swapped one, because the city table
            // knows only the former.
            if (building["general_id_1"] != hero.general) continue;
            record["build_id"] = building["id"];
            record["stay_start_time"] = now - 2 * day;
        }
        all.push_back(std::move(record));
    }
    return all;
}

// Every army has all its generals but the last one, which has room for one more.
void addArmies(Player& player) {
    Json& list = player["PlayerArmy"] = Json::object();
    Json& units = player["PlayerArmyUnit"] = Json::array();
    // The second army, 502, is the one marked as out, and it is the one that addWars sends to a
    // field.
    for (int i = 0; i < armies; ++i)
        list[std::to_string(firstArmy + i)] = {
            {"id", firstArmy + i}, {"player_id", player.id}, {"position", i + 1}, {"status", i == 1 ? 1 : 0}};
    int next = 0;
    for (Json& general : player["PlayerGeneral"]) {
        // Generals with a post in the city stay there. After 15 placements the rest are passed
        // over, so the fourth place of army 504 remains free.
        if (general["build_id"] != 0 || next == armies * unitsInArmy - 1) continue;
        // Every four generals fill one army, one of each type: number 5 goes to army 501 + 5 / 4 =
        // 502 with type 1 + 5 % 4 = 2.
        const int army = firstArmy + next / unitsInArmy, type = 1 + next % 4;
        constexpr int camps[] = {4, 6, 5, 7};  // camps of infantry, cavalry, archers and vehicles
        general["army_id"] = army;
        // The parity of next follows from the type, so the first argument is 1, 4, 5 or 8 for
        // types 1 to 4. The second joins the camp's kind with 15, for example 6015 for cavalry.
        const data::Soldier* soldier = data::bestSoldier(type * 2 - 1 + next % 2, camps[type - 1] * 1000 + 15);
        // Number 13 is the second general of army 504, who has a place but no soldiers. A missing
        // soldier row gives the same zeros below.
        const bool empty = next == 13;
        units.push_back({{"id", next + 1},
                         {"army_id", army},
                         {"unit", next % unitsInArmy + 1},
                         {"general_id", general["general_id"]},
                         {"soldier_id", empty || !soldier ? 0 : soldier->id},
                         {"soldier_num", empty || !soldier ? 0 : 900 - next * 30}});
        ++next;
    }
    // Called once the loop has finished, since it takes the complete list of units.
    tallyArmies(list, units);
}

void addTroops(Player& player) {
    Json& idle = player["PlayerSoldier"] = Json::array();
    // Odd types step by two and have soldiers 1, 3, 5, 7 and 9; even types have all ten. Type 2
    // with n = 3 gives soldier 20003 and 180 * 3 + 75 * 2 = 690 of them.
    for (int type = 1; type <= 4; ++type)
        for (int n = 1; n <= 10; n += 1 + type % 2)
            idle.push_back({{"soldier_id", type * 10000 + n}, {"num", 180 * n + 75 * type}});
    player["PlayerTrap"] = Json::array();
    for (int id = 10001; id <= 10009; ++id) player["PlayerTrap"].push_back({{"trap_id", id}, {"num", (id % 10) * 40}});
    player["PlayerSoldierInjured"] = {
        {{"id", 1}, {"soldier_id", 10007}, {"num", 320}},
        {{"id", 2}, {"soldier_id", 20005}, {"num", 85}},
        {{"id", 3}, {"soldier_id", 30005}, {"num", 210}},
        {{"id", 4}, {"soldier_id", 40003}, {"num", 27}},
    };
}

}  // namespace

// Each step uses blocks stored by earlier ones: experience edits the lord in place, generals reads
// the buildings, and addArmies needs the posts that generals has noted.
void addCity(Player& player, std::int64_t now) {
    player["Player"] = lord(player, now);
    experience(player["Player"]);
    player["PlayerInfo"] = info(now);
    player["PlayerBuild"] = buildings(now);
    player["PlayerGeneral"] = generals(player, now);
    addArmies(player);
    addTroops(player);
}

}  // namespace grown

void makeGrownPlayer(Player& player, std::int64_t now) {
    data::loadTables();
    player.hidden.erase("vipGranted");  // the account's buffs already contain those of the VIP level
    player.hidden.erase("founded");     // the account is old
    grown::addCity(player, now);
    grown::addBelongings(player, now);
    grown::addErrands(player, now);
    // Must come before addWars, which marks allies as online in the member list made here.
    grown::addNeighbours(player, now);
    grown::addMails(player, now);
    grown::addWars(player, now);
    // A Call needs a world and request fields, but no request is behind this one, so it gets a
    // fresh local world and an empty object.
    World nobodyListens;
    const Json noFields = Json::object();
    Call call{nobodyListens, player, noFields, now};
    settleLentBuffs(call);
}

}  // namespace standin
