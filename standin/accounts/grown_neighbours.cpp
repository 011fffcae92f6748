// The people around the grown account: allies, writers of letters, talkers in the chat, armies on the way.
#include "data/tables.h"
#include "standin/accounts/grown.h"
#include "standin/alliances.h"
#include "standin/land.h"

namespace standin::grown {
namespace {

// Fills the alliance and chat side of the account: members, applicants, alliance research, the
// board, help requests, chat lines, bookmarks and scouts. The table of people feeds most of it,
// and idOf turns a row's short id into a player id in the account's own range. addNeighbours runs
// the steps, and addAlliance must come first, because addChat passes the authors of guild lines to
// wasOnline, which looks them up in the hidden member list. Part of the result goes into the
// player's blocks and part into player.hidden. The table of people is also read by index, so its
// order carries meaning.
constexpr int allianceId = 88;

// The id is short and becomes a player id only through idOf; its last two digits also choose where
// the castle stands. Rank 5 is the leader, and rank 0 is used for applicants.
struct Person {
    int id;
    const char* nick;
    int avatar, level, rank, hall;
};
// The first row must stay the leader, since the alliance record and the board read people[0]. Help
// requests and chat pick their people by index too, so a new row belongs at the end. Ids must
// differ: members are keyed by them, so a repeated id would overwrite a member while num still
// counted both.
constexpr Person people[] = {
    {2101, "渭水老翁", 5, 41, 5, 24}, {2102, "邯郸少年", 3, 38, 4, 22},   {2103, "执戈", 8, 36, 4, 21},
    {2104, "稷下客", 11, 35, 3, 21},  {2105, "青梅", 14, 33, 3, 20},      {2106, "易水寒", 7, 31, 3, 19},
    {2107, "大梁夜", 9, 30, 2, 18},   {2108, "南山伐木", 2, 28, 2, 18},   {2109, "云中君", 16, 27, 2, 17},
    {2110, "小满", 12, 25, 1, 16},    {2111, "骑牛入函谷", 6, 22, 1, 14}, {2112, "桑下", 10, 18, 1, 12},
};

// Integer division drops the last six digits and leaves the start of the account's range. Player
// 3000042 and person 2101 give 3000000 + 2101 = 3002101.
long long idOf(const Player& player, const Person& person) { return player.id / 1'000'000 * 1'000'000 + person.id; }

// Shared by members, applicants and the lord. The id field keeps only the digits below a million,
// while player_id has the full number.
Json memberRecord(long long id, int rank, Json person, std::int64_t now) {
    return {{"id", id % 1'000'000},          {"player_id", id},          {"guild_id", allianceId},     {"rank", rank},
            {"create_time", now - 60 * day}, {"update_time", now - day}, {"Player", std::move(person)}};
}

Json personRecord(const Player& player, const Person& person, std::int64_t now) {
    // The leader has been away for long enough to be deposed, and the two weakest for long enough to be expelled.
    const bool away = person.rank == 5 || (person.rank == 1 && person.hall < 15);
    // They live in rows north of the player, with room between them.
    const int seat = person.id % 100;
    // Seats fill a grid five wide, seven fields apart. Person 2107 has seat 7, so x is 604 + 2 * 7
    // = 618 and y is 596 - 1 * 7 = 589. The pattern repeats after 25 seats, so ids whose last two
    // digits differ by 25 would ask for the same spot.
    const Place home = openPlace(data::kFirstCastleElement, 604 + seat % 5 * 7, 596 - seat / 5 % 5 * 7);
    return {{"id", idOf(player, person)},
            {"nick", person.nick},
            {"avatar_id", person.avatar},
            {"level", person.level},
            {"power", person.level * 38'000},
            {"fuya_build_level", person.hall},
            {"x", home.x},
            {"y", home.y},
            {"last_online_time", now - (away ? 4 * day : person.id % 9 * hour)},
            {"is_online", person.id % 3 == 0 ? 1 : 0}};
}

// The lord's block must be filled before this runs, because the lord's own member record copies
// nick, level, power and position from it.
void addAlliance(Player& player, std::int64_t now) {
    // The count in num is one more than the table, for the lord, who is a member but has no row in
    // it.
    player["Guild"] = {
        {"id", allianceId},
        {"name", "函谷关"},
        {"short_name", "函谷"},
        {"icon_id", 1003},
        {"leader_player_id", idOf(player, people[0])},
        {"leader_player_nick", people[0].nick},
        {"founder", idOf(player, people[0])},
        {"num", std::size(people) + 1},
        {"max_num", 35},
        {"need_check", 1},
        {"condition_fuya_level", 10},
        {"condition_player_power", 3000},
        {"notice", "今晚八点集结攻打虎牢，请各位留好兵马。"},
        {"desc", "活跃互助，欢迎每天上线的朋友。"},
        {"coin", 482'000},
        {"camp_id", 1},
        {"change_camp_time", now - 40 * day},
        {"current_season_start_date", now - 12 * day},
        {"science_type", 11},
        {"donate_counter", 6},
        {"donate_date", now - hour},
        {"invite_end_time", 0},
        {"GuildRankName", {"", "", "什长", "", "盟主"}},
        {"create_time", now - 80 * day},
        {"update_time", now - hour},
    };
    const Json& lord = player["Player"];
    // The key is the full player id as text, the same form that wasOnline gets by dumping a
    // numeric id.
    Json& members = player.hidden["members"] = Json::object();
    for (const Person& person : people)
        members[std::to_string(idOf(player, person))] =
            memberRecord(idOf(player, person), person.rank, personRecord(player, person, now), now);
    // The lord has rank 4, one below the leader, and the same Player fields as personRecord makes
    // for the others.
    Json own = memberRecord(player.id, 4,
                            {{"id", player.id},
                             {"nick", lord["nick"]},
                             {"avatar_id", lord["avatar_id"]},
                             {"level", lord["level"]},
                             {"power", lord["power"]},
                             {"fuya_build_level", mainLevel},
                             {"x", lord["x"]},
                             {"y", lord["y"]},
                             {"last_online_time", now},
                             {"is_online", 1}},
                            now);
    // Copied, not moved, because the record is extended below for PlayerGuild. The store fields
    // therefore stay out of the member list.
    members[std::to_string(player.id)] = own;
    long long power = 0;
    // Summed only after the lord has joined the list. The twelve others have 364 levels together,
    // so 364 * 38000 = 13832000, and the lord's 1286400 brings it to 15118400.
    for (const Json& member : members) power += numberIn(member["Player"], "power");
    player["Guild"]["guild_power"] = power;
    own.update({{"store_gold", 20000},
                {"store_food", 35000},
                {"store_wood", 12000},
                {"store_stone", 0},
                {"store_iron", 500},
                {"last_day_store", 5000},
                {"last_store_time", now - day}});
    player["PlayerGuild"] = std::move(own);

    // Their ids go on from the last member's, which gives them seats 13 and 14, free in the grid.
    // With rank 0 they never count as away.
    constexpr Person applicants[] = {{2113, "长平旧卒", 4, 21, 0, 13}, {2114, "采薇", 13, 17, 0, 11}};
    // Applicants have a list of their own, so they add nothing to num or to the alliance's power.
    Json& requests = player.hidden["requests"] = Json::object();
    for (const Person& person : applicants)
        requests[std::to_string(idOf(player, person))] =
            memberRecord(idOf(player, person), 0, personRecord(player, person, now), now);
}

void addAllianceWorks(Player& player, std::int64_t now) {
    Json& science = player["GuildScience"] = Json::array();
    int id = 0;
    for (const data::Alliance_science& row : g_data->alliance_science) {
        // Only first-level rows of level types 1 and 2 pass. The id is counted after this test, so
        // skipped rows leave no gaps in the numbering.
        if (row.level != 1 || row.level_type > 2) continue;
        ++id;
        const int status = id == 2 ? 1 : id == 3 ? 2 : 0;  // only the last star of a level needs research
        // Rows 2 and 3 have a status and therefore all their stars. Otherwise the remainder
        // spreads the levels and keeps those of type 1 below max_level: row 8 with a max_level of
        // 10 gets 8 % 6 = 2. For type 1, max_level must not be 0, since it can be the divisor.
        const int level = status ? row.max_star : row.level_type == 1 ? id % std::min(6, row.max_level) : id % 2;
        science.push_back({{"id", id},
                           {"science_level_type", row.level_type},
                           {"science_type", row.science_type},
                           {"science_level", level},
                           {"science_exp", row.levelup_exp / 3},
                           {"status", status},
                           {"finish_time", status == 2 ? now + 2 * hour : 0}});
    }
    player["GuildShop"] = goodsInStock();

    const Person& author = people[0];  // the leader, who alone may write on the board
    // The first entry has no author, only player 0 and an empty nick, and is as old as the
    // alliance itself, 80 days.
    player["GuildBoard"] = {{{"id", 1},
                             {"guild_id", allianceId},
                             {"order_id", 1},
                             {"player_id", 0},
                             {"nick", ""},
                             {"avatar_id", 0},
                             {"title", "default"},
                             {"content", "default"},
                             {"update_time", now - 80 * day}},
                            {{"id", 2},
                             {"guild_id", allianceId},
                             {"order_id", "2"},
                             {"player_id", idOf(player, author)},
                             {"nick", author.nick},
                             {"avatar_id", author.avatar},
                             {"title", "集结须知"},
                             {"content", "集结前先看敌方城墙与援军，骑兵不要单独出城。"},
                             {"update_time", now - hour}}};

    // Two requests that the lord can help with, one of the lord's own, and one that the lord has already helped.
    const auto help = [&](const Person& who, int type, int row, int num, Json helpers) -> Json {
        return {{"id", who.id},
                {"player_id", idOf(player, who)},
                {"player_nick", who.nick},
                {"player_avatar_id", who.avatar},
                {"guild_id", allianceId},
                {"help_type", type},
                {"help_resource_id", row},
                {"help_num", num},
                {"help_num_max", 12},
                {"helper_ids", std::move(helpers)},
                {"create_time", now - 600}};
    };
    player["PlayerHelp"] = {help(people[3], 1, 1021, 4, Json::array()), help(people[5], 2, 8402, 0, Json::array()),
                            help(people[6], 3, 0, 7, {player.id})};
    // Built from the leader's row only to get an id that the other three requests don't use. The
    // three lines below replace the player, nick and avatar with the lord's.
    Json own = help(people[0], 1, 2019, 5, {idOf(player, people[4])});
    own["player_id"] = player.id;
    own["player_nick"] = player["Player"]["nick"];
    own["player_avatar_id"] = player["Player"]["avatar_id"];
    player["PlayerHelp"].push_back(std::move(own));
}

// Scouts of a stranger are on their way to the city.
Json scout(std::int64_t now) {
    // The second general rides without soldiers, so total_soldier_num below equals the first one's
    // 420.
    const Json riders = {{{"general_id", 20050}, {"soldier_id", 20005}, {"soldier_num", 420}},
                         {{"general_id", 10017}, {"soldier_id", 0}, {"soldier_num", 0}}};
    // The army field is a list of armies and each army a list of units, so riders is wrapped once
    // more.
    return {{"ppq_id", 990'001},
            {"player_nick", "洛水夜行"},
            {"avatar_id", 6},
            {"level", 29},
            {"x", 655},
            {"y", 571},
            {"end_time", now + 2 * hour},
            {"total_soldier_num", 420},
            {"total_power", 5'600},
            {"army", Json::array({riders})},
            {"buff", {{{"id", 306}, {"value", 0.1}}, {{"id", 307}, {"value", 0.05}}}}};
}

Json chatLine(const Player& player, const char* channel, const Person& who, const char* text, std::int64_t time) {
    return {{"type", channel},
            {"player_id", idOf(player, who)},
            {"nick", who.nick},
            {"avatar_id", who.avatar},
            {"guild_short_name", "函谷"},
            {"server_id", serverOf(player.id)},
            {"content", text},
            {"time", time}};
}

void addChat(Player& player, std::int64_t now) {
    // The who field is an index into people, not an id, and ago is in seconds before now.
    struct Line {
        const char* channel;
        int who;
        const char* text;
        int ago;
    };
    // Lines are appended in this order, so each channel's rows run from oldest to newest. The
    // leader and the last two people must not speak in guild_chat here, because wasOnline would
    // then end their long absence.
    constexpr Line lines[] = {
        {"world_chat", 1, "有人一起打十八级山贼吗？", 4000},
        {"world_chat", 8, "收三级石料，价钱好说。", 2600},
        {"world_chat", 10, "新人求一个活跃的联盟。", 900},
        {"world_chat", 5, "风萧萧兮易水寒。", 120},
        {"guild_chat", 1, "今晚八点准时集结。", 7200},
        {"guild_chat", 2, "收到，骑兵已备好。", 7000},
        {"guild_chat", 4, "粮草不够的找我拿。", 1500},
        {"camp_chat", 6, "晋国的诸位，今日守住河西。", 5000},
        {"camp_chat", 7, "我在东门。", 800},
    };
    Json& chat = player.hidden["chat"] = {
        {"world_chat", Json::array()}, {"guild_chat", Json::array()}, {"camp_chat", Json::array()}};
    for (const Line& line : lines)
        chat[line.channel].push_back(chatLine(player, line.channel, people[line.who], line.text, now - line.ago));
    const std::string camp = "敌营:x=" + raider()["x"].dump() + ",y=" + raider()["y"].dump();
    chat["guild_chat"].push_back(chatLine(player, "guild_chat", people[3], camp.c_str(), now - 300));
    // Whoever wrote to the alliance must have been online then. people[1] would otherwise be last
    // seen 2102 % 9 = 5 hours ago, but the line from 7200 seconds ago moves that to two hours.
    for (const Json& line : chat["guild_chat"]) wasOnline(player, line["player_id"], line["time"]);
    // Added after the loop above on purpose: people[11] is one of those away for four days, and
    // passing this line to wasOnline would make it one hour.
    Json joined = chatLine(player, "guild_chat", people[11], "", now - 3600);
    joined["data"] = {{"type", 6}, {"nick", people[11].nick}};
    chat["guild_chat"].push_back(std::move(joined));
    player["ChatBlackList"] = {
        {{"black_player_id", player.id + 990}, {"black_nick", "叫卖郎"}, {"black_level", 9}, {"black_avatar_id", 15}}};
}

}  // namespace

// Moves the time only forward, so calls may come in any order. The id must be a number and already
// a member: an unknown one would create an empty entry, and reading a time from it throws.
void wasOnline(Player& player, const Json& ally, std::int64_t when) {
    Json& seen = player.hidden["members"][ally.dump()]["Player"]["last_online_time"];
    seen = std::max(seen.get<std::int64_t>(), when);
}

void addNeighbours(Player& player, std::int64_t now) {
    addAlliance(player, now);
    addAllianceWorks(player, now);
    addChat(player, now);
    // The second bookmark repeats by hand the spot that personRecord asks for on behalf of the
    // leader, 604 + 1 * 7 = 611 and 596. A change to that grid has to be made here too.
    player["PlayerCoordinate"] = {
        {{"id", 1}, {"name", "河西铁矿"}, {"x", 655}, {"y", 610}, {"type", 0}},
        {{"id", 2}, {"name", "渭水老翁"}, {"x", 611}, {"y", 596}, {"type", 1}},
        {{"id", 3}, {"name", raider()["nick"]}, {"x", raider()["x"]}, {"y", raider()["y"]}, {"type", 2}}};
    player.hidden["scouts"] = Json::array({scout(now)});
}

}  // namespace standin::grown
