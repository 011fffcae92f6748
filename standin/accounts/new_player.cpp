// The first state of a new account: all blocks that a client loads.
#include "data/activities.h"
#include "data/tables.h"
#include "standin/activities.h"
#include "standin/bonuses.h"
#include "standin/land.h"
#include "standin/morning.h"
#include "standin/post.h"
#include "standin/rules.h"

namespace standin {
namespace {

// Which building stands where in the new city: `place` is the plot's number and `kind` the type of
// building, both as buildingRecord takes them.
struct Plot {
    int place, kind;
};
// The order matters, because addCity numbers the buildings by it: the first entry becomes building
// 101, the second 102.
constexpr Plot city[] = {{1015, 1}, {1016, 2},  {1003, 4},  {1006, 14}, {1005, 41},
                         {1014, 8}, {1023, 49}, {5001, 16}, {3001, 26}};

// Builds the "Player" block. The amounts that come from settings are read here, so the tables must
// be loaded first. The power of 100 is only a base, to which makeNewPlayer adds the power of the
// troops.
Json lord(const Player& player, std::int64_t now) {
    using data::Setting;
    const auto start = [](Setting setting) { return std::llround(data::setting(setting)); };
    const data::Master* next = g_data->master.find(2);
    // The search for a free place starts from a point that the id alone decides, with both
    // coordinates between 580 and 656. For id 1000001, x is 580 + 7000007 % 77 = 594 and y is 580
    // + 13000013 % 77 = 606. Ids that differ by 77 start from the same point.
    const Place home = dryPlace(data::castleElement(1)->id, static_cast<int>(580 + player.id * 7 % 77),
                                static_cast<int>(580 + player.id * 13 % 77));
    // The id carries the server in its millions and the lord's number in the rest: 9000003 is the
    // third lord of server 9. Without a row for level 2, next_exp is 0. The wall starts whole, as
    // both of its values come from one setting.
    return {
        {"id", player.id},
        {"server_id", player.id / 1'000'000},
        {"user_code", "C" + std::to_string(player.id)},
        {"nick", "主公" + std::to_string(player.id % 1'000'000)},
        {"avatar_id", 1 + (player.id % 1'000'000 + 15) % 16},  // the first player's is 1
        {"camp_id", 0},
        {"create_time", data::signEnd(now) - data::costEnd(0)},  // so that all gifts of a new server end together
        {"levelup_time", now},
        {"push_tag", Json::array()},
        {"level", 1},
        {"current_exp", 0},
        {"next_exp", next ? next->exp : 0},
        {"power", 100},
        {"vip_level", std::ranges::count(g_data->vip, 0, &data::Vip::vip_exp)},  // the first ranks need no experience
        {"vip_exp", 0},
        {"talent_num_total", start(Setting::talent_max_num)},
        {"talent_num_remain", start(Setting::talent_max_num)},
        {"monster_lv", 0},
        {"army_num", start(Setting::army_num)},
        {"gold", start(Setting::gold_starting)},
        {"food", start(Setting::food_starting)},
        {"wood", start(Setting::wood_starting)},
        {"stone", start(Setting::stone_starting)},
        {"iron", start(Setting::iron_starting)},
        {"silver", start(Setting::silver_starting)},
        {"rmb_gem", 0},
        {"gift_gem", 1000},  // enough to try what gems are good for
        {"guild_coin", 0},
        {"point", 0},
        {"feats", 0},
        {"xuantie", 0},
        {"jiangyin", 0},
        {"junzi", 0},
        {"hsb", 0},
        {"total_rmb", 0},
        {"move", start(Setting::move_starting)},
        {"move_max", start(Setting::move_max)},
        {"move_in_time", 0},
        {"avoid_battle", 0},
        {"avoid_battle_time", 0},
        {"fresh_avoid_battle_time", now + 3 * 86400},
        {"wall_durability", start(Setting::wall_hp)},
        {"wall_durability_max", start(Setting::wall_hp)},
        {"durability_last_update_time", now},
        {"last_repair_time", 0},
        {"fire_end_time", 0},
        {"x", home.x},
        {"y", home.y},
        {"is_in_map", 1},
        {"attack_time", 0},
        {"sign_date", 0},
        {"sign_times", 0},
    };
}

// Counters and marks of the account. The seven-day targets depend on two of them: settleTargets
// offers only rows that are open by `sub_day` and stops at `target_end_time`.
Json info(std::int64_t now) {
    return {{"sub_day", 1},
            {"target_end_time", now + 7 * 86400},
            {"skill_wash_date", ""},
            {"first_nick", 0},
            {"first_create_guild", 0},
            {"skip_newbie", 0},
            {"newbie_login", {1}},
            {"general_star_reward", Json::array()},
            {"secretary_status", 0},
            {"facebook_share_count", 0},
            {"bowl_type1_last_time", 0},
            {"bowl_type2_last_time", 0},
            {"bowl_type1_cnt_cur_day", 0},
            {"bowl_counter_drop_group_12", 0},
            {"sacrifice_flag", 0},
            {"sacrifice_free_flag", 0}};
}

// The numbers in a setting such as "2010601,2005001".
std::vector<int> numbers(int setting) {
    std::vector<int> result;
    // A missing row gives an empty text and so an empty list, which callers must expect.
    const data::Starting* row = g_data->starting.find(setting);
    std::string text = row ? row->data : "";
    // With both separators turned into blanks the stream can read the numbers one by one:
    // "1,5;2,7" becomes 1, 5, 2, 7. Reading ends at the first thing that isn't a number.
    std::ranges::replace_if(
        text, [](char c) { return c == ',' || c == ';'; }, ' ');
    std::istringstream in(text);
    for (int number; in >> number;) result.push_back(number);
    return result;
}

void addCity(Player& player, std::int64_t now) {
    Json& buildings = player["PlayerBuild"] = Json::object();
    // Raised before each use, so the first building gets 101. The same id is the record's key, as
    // text.
    int id = 100;
    for (const Plot& place : city) {
        Json record = buildingRecord(++id, place.kind, 1, place.place);
        // Only a building that yields something needs a time from which its yield is counted.
        if (numberIn(record, "resource_in") > 0) record["resource_start_time"] = now;
        buildings[std::to_string(id)] = std::move(record);
    }
}

// One general leads an army. The others wait in the tavern's hall.
void addTroops(Player& player) {
    Json& generals = player["PlayerGeneral"] = Json::array();
    // The general who is the prize of the first week, and the one who calls at the tavern, are replaced by others.
    const std::map<int, int> substitutes = {{20106, 20102}, {20108, 20026}};
    for (const int config : numbers(47)) {
        // The setting's numbers are converted first, because the substitutes are listed by general
        // id.
        const int general = data::generalOriginalId(config);
        const auto other = substitutes.find(general);
        // The list's size before the insertion gives the running id, so the generals are numbered
        // from 1 without gaps.
        generals.push_back(generalRecord(static_cast<int>(generals.size()) + 1,
                                         other == substitutes.end() ? general : other->second, 1, 0));
    }
    const std::vector<int> leader = numbers(61), troops = numbers(62), idle = numbers(48);
    // The army itself is created in any case. Whether it has a unit depends on the settings below.
    player["PlayerArmy"] = {{"501", {{"id", 501}, {"player_id", player.id}, {"position", 1}, {"status", 0}}}};
    player["PlayerArmyUnit"] = Json::array();
    // The leader must be among the generals just added, after the substitution. Otherwise the
    // pointer is null and the army stays empty.
    Json* general = leader.empty() ? nullptr : findBy(generals, "general_id", leader[0]);
    // The troops must be exactly one pair of soldier type and number. General and unit are tied
    // together in the same step, so that neither points to an army the other doesn't know.
    if (general && troops.size() == 2) {
        (*general)["army_id"] = 501;
        player["PlayerArmyUnit"].push_back({{"id", 501001},
                                            {"army_id", 501},
                                            {"unit", 1},
                                            {"general_id", leader[0]},
                                            {"soldier_id", troops[0]},
                                            {"soldier_num", troops[1]}});
    }
    // Comes after the unit is added, because the tally is made from the units.
    tallyArmies(player["PlayerArmy"], player["PlayerArmyUnit"]);
    player["PlayerSoldier"] = Json::array();
    // The list holds pairs of soldier type and number. The bound `i + 1` leaves out a last number
    // without a partner.
    for (std::size_t i = 0; i + 1 < idle.size(); i += 2)
        addCount(player["PlayerSoldier"], "soldier_id", idle[i], idle[i + 1]);
}

void addRewards(Player& player, std::int64_t now) {
    // Missions begin with the table's first row, so the table must not be empty.
    player["PlayerMission"] = {taskRecord(player, *g_data->mission.begin(), "")};
    addDailyTasks(player, now);
    player["PlayerTarget"] = Json::array();
    // Only the first seven days go into the calendar. Status 0 marks a gift as not yet taken, and
    // renewGifts starts the calendar again once no such entry is left.
    for (const data::Sign_Award& row : g_data->sign_award)
        if (row.get_day <= 7)
            player["PlayerSignAward"].push_back(
                {{"id", row.id}, {"award_item", triples(row.drop, 1)}, {"status", 0}, {"get_award_time", 0}});
    for (const data::Online_Award& row : g_data->online_award)
        player["PlayerOnlineAward"].push_back({{"id", row.id},
                                               {"status", 0},
                                               {"time_start", now},
                                               {"online_award_duration", row.get_time},
                                               {"award_item", triples(row.drop, 1)}});
}

}  // namespace

// Fills the account block by block. The order counts: tables before all else, the lord before his
// power is raised, and the targets last, because they measure what the other steps have put in
// place.
void makeNewPlayer(Player& player, std::int64_t now) {
    data::loadTables();
    player.hidden["founded"] = now;  // `create_time` only tells the day
    player["Player"] = lord(player, now);
    player["PlayerInfo"] = info(now);
    addCity(player, now);
    addTroops(player);
    // Needs the troops of addTroops. Called earlier, it would leave the lord with little more than
    // the base of 100.
    player["Player"]["power"] = numberIn(player["Player"], "power") + forcesPower(player);
    addRewards(player, now);

    Json& bag = player["PlayerItem"] = Json::object();
    std::vector<int> items = numbers(53);
    // The pair goes to the end of the setting's list, which must therefore consist of whole pairs,
    // or item and number would be read out of step.
    items.insert(items.end(), {40108, 150});  // tokens for a second general, whom the tutorial recruits at the tavern
    // Records are keyed by item id. An item that is listed twice keeps only the later number; they
    // aren't added up.
    for (std::size_t i = 0; i + 1 < items.size(); i += 2)
        bag[std::to_string(items[i])] = {{"id", items[i]}, {"item_id", items[i]}, {"num", items[i + 1]}};

    for (const char* list :
         {"PlayerHelp", "PlayerMasterSkill", "PlayerTalent", "PlayerEquipMaster", "PlayerTrap", "PlayerSoldierInjured",
          "PlayerScience", "PlayerEquipment", "PlayerShop", "PlayerCoordinate", "PlayerNewbieActivityCharge",
          "PlayerNewbieActivityConsume", "ChatBlackList"})
        player[list] = Json::array();
    // In the first half hour soldiers are trained at once and reach monsters in seconds, so that the lessons need no
    // waiting. For the rest of the first day both are still faster than usual, and the lord has the rights of a VIP.
    constexpr int lesson = 1800, day = 86400, atOnce = 10'000'000, fast = 400'000, faster = 40'000;
    // Adds a buff that ends by itself: "v" is the sum of all loans and "tmp" keeps each with its
    // own end. The two loans of training speed make 10,000,000 + 40,000 = 10,040,000 while both
    // run.
    const auto lend = [&](const char* buff, int value, int lasts) {
        Json& entry = player["PlayerBuff"][buff];
        entry["v"] = numberIn(entry, "v") + value;
        entry["tmp"].push_back({{"v", value}, {"begin_time", now}, {"expire_time", now + lasts}});
    };
    lend("train_troops_speed", atOnce, lesson);
    lend("train_troops_speed", faster, day);
    lend("move_to_npc_speed", fast, lesson);
    lend("move_to_npc_speed", faster, day);
    lend("vip_active", 1, day);
    player.hidden["vipGranted"] = 0;
    // The assignment yields the stored block itself, so the market is stocked in place and not in
    // a copy.
    stockMarket(player["PlayerMarket"] = {{"counter", 0}}, now);
    // The furnace counts as a place, too.
    const int places = 1 + static_cast<int>(data::setting(data::Setting::free_mill_num));
    player["PlayerMill"] = {{"begin_time", 0}, {"num", places}, {"item_ids", Json::array()}};
    // The fund starts with 12 buyers, and renewGifts adds 100 each day, so it shows 112 after the
    // first.
    player["PlayerGrowth"] = {
        {"buy", 0}, {"total_num", 12}, {"num_reward", Json::array()}, {"level_reward", Json::array()}};
    player["PlayerNewbieActivityLogin"] = {{"flag", Json::array()}};
    player["PlayerPub"] = {{"generals", Json::array()}, {"next_free_time", 0}, {"pay_day_counter", 0}};
    // Id 0 means no alliance, which is how guildOf reads it.
    player["Guild"] = {{"id", 0}};
    player.hidden["chat"] = Json::object();
    // Each gift is a triple of type, id and count.
    const Json gifts = {{1, 10100, 2000}, {1, 10200, 2000}};
    fileMail(player,
             {Box::system,
              MailType::System,
              Json::object(),
              gifts,
              {{"msg",
                "主公初掌一城，些许钱粮，聊表心意。开城两刻钟内，练兵即成，讨伐神速；此后首日之内，仍比平时快上数倍，切"
                "莫错过。"}}},
             now);
    // Must stay last: progress is read from buildings, generals and the lord, and the end of the
    // week from "PlayerInfo".
    settleTargets(player, now);
}

}  // namespace standin
