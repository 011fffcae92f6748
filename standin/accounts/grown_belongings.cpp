// Things that the grown account owns, and its research, talents and buffs.
#include <map>

#include "data/tables.h"
#include "standin/accounts/grown.h"

namespace standin::grown {
namespace {

// Fills what the account owns and has learnt: the bag, the equipment, the research, the talents
// and the buffs. Amounts come from ids and fixed formulas, so the same tables give the same
// account, while running work and buffs get their times from now. addBelongings() calls the
// helpers in turn, and each writes its result into the player's record. The research also marks
// the institute as busy, so the buildings must be there before it runs. Research and talents climb
// through their tables one level at a time until a pass adds nothing more.
Json bag() {
    enum { resource = 1, usable, material, token, soul, fragment };
    Json items = Json::object();
    // The id as text is the key, so a second put() for the same id replaces the first number and
    // does not add to it.
    const auto put = [&](int id, int num) { items[std::to_string(id)] = {{"id", id}, {"item_id", id}, {"num", num}}; };
    for (const data::Item& item : g_data->item) {
        const int n = item.id % 100;
        const bool rewardBox = item.item_original_id == 523 || item.item_original_id == 524;
        // The number depends on the id alone and lies between 2 and 39: an id of 20801 gives 2 +
        // 145607 % 38 = 31. Reward boxes are thinned out to those whose last two digits leave 1
        // when divided by 8.
        if (item.item_type == usable && (!rewardBox || n % 8 == 1)) put(item.id, 2 + item.id * 7 % 38);
        if (item.item_type == material || item.item_type == fragment) put(item.id, 3 + item.id * 5 % 60);
        // Tokens of many generals, for some of them enough to recruit, and souls of the first generals.
        if (item.item_original_id == 400 && n % 3 == 0) put(item.id, 8 + item.id * 11 % 70);
        // Passes ids that end in 01, 07, 13 and so on, with 5, 11 and 17 souls.
        if (item.item_type == soul && n % 6 == 1) put(item.id, 4 + n);
    }
    // From here on ids are stored without a look at the item table.
    put(40034, 200);
    put(41031, 1);
    // Two of the player's generals can turn god, and the gods have souls for another star.
    for (const int token : {41050, 41106}) put(token, 1);
    // The rule for souls above passes over these ids, as none of 06, 17, 23 and 50 leaves 1 when
    // divided by 6.
    for (const int souls : {61006, 61017, 61023, 61050, 61106}) put(souls, 400);
    return items;
}

// Fills two lists: idle equipment, with one entry for each id and its number, and treasures, which
// are single pieces with running ids of their own.
void addEquipment(Player& player) {
    Json& idle = player["PlayerEquipment"] = Json::array();
    const auto put = [&](int id, int num) {
        // The ids below are built by a pattern, so one that has no row in the table is dropped
        // here. Entries are not merged, which is why the calls below must give different ids.
        if (g_data->equipment.find(id)) idle.push_back({{"id", id}, {"item_id", id}, {"num", num}});
    };
    // Gives 51 of id 90100, then 42, 33, 24 and at last 15 of id 90500.
    for (int quality = 1; quality <= 5; ++quality) put(90000 + quality * 100, 60 - quality * 9);
    for (int n = 1; n <= 10; ++n) {
        // For n = 7 this gives two of 2000701, and the next line two of 3000703.
        put((20000 + n) * 100 + n % 6, 1 + n % 3);
        put((30000 + n) * 100 + n % 4, 1 + n % 2);
        if (n <= 6) put((40000 + n) * 100 + n % 3, 1);
    }
    for (const int general : {34, 38, 55, 94}) put((10000 + general) * 100, 1);

    Json& treasures = player["PlayerEquipMaster"] = Json::array();
    int id = 0;
    for (const data::Equip_master& row : g_data->equip_master) {
        // Rows above the lord's level are passed over before the id is raised, so the ids have no
        // gaps.
        if (row.min_master_level > lordLevel) continue;
        Json& treasure = treasures.emplace_back(treasureRecord(++id, row, 0.5));
        // Treasures 5, 10, 15 and 20 are worn, at positions 1 to 4. From 25 on the position would
        // be 5 or more, hence the limit.
        if (id % 5 == 0 && id <= 20) treasure.update({{"status", 1}, {"position", id / 5}});
    }
}

// Finishes everything that is open in the institute, up to its highest open level, and begins the next research.
void addScience(Player& player, std::int64_t now) {
    // The result is used without a test, so PlayerBuild must already hold a building with this
    // origin id. addCity() runs earlier for that reason.
    Json& institute = *findBy(player["PlayerBuild"], "origin_build_id", 10);
    // An institute of level 20 opens rows that need a building level of 14 or less.
    const int openTo = static_cast<int>(numberIn(institute, "build_level")) - 6;
    std::map<int, int> learnt;
    // A kind that is not learnt counts as level 0, so its first row to open is level 1. The test
    // with contains() keeps a mere question from adding the kind to the map.
    const auto levelOf = [&](int kind) { return learnt.contains(kind) ? learnt[kind] : 0; };
    // A row is open when it is exactly one level above what is learnt and its conditions are met,
    // so no level is skipped and none is learnt twice.
    const auto isOpen = [&](const data::Science& row) {
        return row.level_id == levelOf(row.science_type_id) + 1 &&
               std::ranges::all_of(data::conditionsOf(row), [&](int id) { return data::isLearnt(id, levelOf); });
    };
    // A row can open others that stand earlier in the table, so passes repeat until one learns
    // nothing. This ends because each step raises a level and the table is finite.
    for (bool more = true; more;) {
        more = false;
        for (const data::Science& row : g_data->science)
            if (row.build_level <= openTo && isOpen(row)) learnt[row.science_type_id] = row.level_id, more = true;
    }
    Json& list = player["PlayerScience"] = Json::array();
    const data::Science* running = nullptr;
    for (const auto& [kind, level] : learnt) {
        // This row exists, since the learnt levels were taken from the table. The next one is
        // missing at the highest level, and next_id is then 0.
        const data::Science* row = data::scienceAt(kind, level);
        const data::Science* next = data::scienceAt(kind, level + 1);
        // One research runs at a time: the first kind above 20, in rising order, that has a
        // further level.
        const bool begins = !running && next && kind > 20;
        if (begins) running = next;
        list.push_back({{"id", kind},
                        {"science_id", row->id},
                        {"next_id", next ? next->id : 0},
                        {"status", begins ? 1 : 0},
                        {"start_time", begins ? now - hour : 0},
                        {"end_time", begins ? now + 4 * hour : 0}});
    }
    // Without a running research the institute keeps the state it had.
    if (!running) return;
    institute["status"] = 3;
    // These times must equal those in the research entry above. The work is the level being
    // learnt, while the entry's science_id stays at the level already finished.
    institute["work_begin_time"] = now - hour;
    institute["work_finish_time"] = now + 4 * hour;
    institute["work_content"] = running->id;
    institute["need_help"] = 3;
}

// Spends nearly all of the lord's talent points, tree by tree.
void addTalents(Player& player, std::int64_t now) {
    // If the table has no row for this level, the total is 0, the loop does not start and the
    // lists stay empty.
    const data::Master* lord = g_data->master.find(lordLevel);
    const int total = lord ? lord->talent_num : 0;
    int left = total;
    std::map<int, const data::Talent*> learnt;
    // Purchases must leave at least 4 points. With 6 left a talent of cost 2 is still taken, one
    // of cost 3 is not.
    for (bool more = true; more && left > 4;) {
        more = false;
        for (const data::Talent& row : g_data->talent) {
            const auto found = learnt.find(row.talent_type_id);
            // A talent not yet learnt begins at level 1, a learnt one goes on with the next level.
            if (row.level_id != (found == learnt.end() ? 1 : found->second->level_id + 1)) continue;
            // Gathered anew for each candidate, because an earlier row of the same pass may have
            // changed what is learnt.
            data::Ints ids;
            for (const auto& [kind, talent] : learnt) ids.push_back(talent->id);
            if (row.master_level > lordLevel || left - row.cost < 4 || !data::isTalentOpen(row, ids)) continue;
            // Replaces the lower level, so a talent is listed once, with its highest id, though
            // the cost of each level has been paid.
            learnt[row.talent_type_id] = &row;
            left -= row.cost;
            more = true;
        }
    }
    player["Player"]["talent_num_total"] = total;
    player["Player"]["talent_num_remain"] = left;
    player["PlayerTalent"] = Json::array();
    player["PlayerMasterSkill"] = Json::array();
    for (const auto& [kind, talent] : learnt) {
        player["PlayerTalent"].push_back({{"id", kind}, {"talent_id", talent->id}});
        // Talents with a row in the skill table also become skills of the lord. The first of them
        // is in effect for 2 more hours and can be used again in 7, the others are ready.
        if (!g_data->master_skill.find(talent->id)) continue;
        const bool running = player["PlayerMasterSkill"].empty();
        player["PlayerMasterSkill"].push_back({{"id", kind},
                                               {"talent_id", talent->id},
                                               {"enable", 1},
                                               {"effect_time", running ? now + 2 * hour : 0},
                                               {"next_time", running ? now + 7 * hour : 0}});
    }
}

struct Buff {
    const char* name;
    int value, temporary = 0;  // `temporary` is the part of `value` that ends in some hours
};
// Entries without a third number have no temporary part. The march speed of 1500 includes 500 that
// will end, so 1000 remains.
constexpr Buff buffs[] = {
    {"corps_in_control", 1},
    {"deputy_per_corp", 2},
    {"troop_max_plus", 120},
    {"troop_max_plus_percent", 500},
    {"build_speed", 1800},
    {"science_research_speed", 1500},
    {"train_troops_speed", 1200},
    {"cure_speed", 800},
    {"march_speed", 1500, 500},
    {"gold_income", 3000, 2500},
    {"food_income", 1500},
    {"wood_income", 1000},
    {"stone_income", 500},
    {"iron_income", 500},
    {"infantry_atk_plus", 1200},
    {"infantry_def_plus", 1000},
    {"cavalry_atk_plus", 1500, 500},
    {"cavalry_life_plus", 700},
    {"archer_atk_plus", 900},
    {"siege_atk_plus", 600},
    {"pitfall_amount_plus", 200},
    {"hospital_amount_plus", 1000},
    {"protect_plus", 1000},
    {"move_limit_plus_exact_value", 20},
    {"move_restore_speed", 1000},
    {"instant_building", 480},
    {"vip_active", 1, 1},
    {"build_queue", 1, 1},
    {"general_force_inc", 5},
    {"recruit_general_limit_plus", 4},
};

Json buffBlock(std::int64_t now) {
    Json block = Json::object();
    int n = 0;
    for (const Buff& buff : buffs) {
        block[buff.name] = {{"v", buff.value}, {"tmp", Json::array()}};
        // The counter rises for temporary buffs alone, so the five of them end 4, 8, 12, 16 and 20
        // hours from now, in the order of the table.
        if (buff.temporary) block[buff.name]["tmp"] = {{{"v", buff.temporary}, {"expire_time", now + ++n * 4 * hour}}};
    }
    return block;
}

}  // namespace

// Each list is replaced as a whole, so nothing from an earlier filling remains in it.
void addBelongings(Player& player, std::int64_t now) {
    player["PlayerItem"] = bag();
    addEquipment(player);
    addScience(player, now);
    addTalents(player, now);
    player["PlayerBuff"] = buffBlock(now);
}

}  // namespace standin::grown
