// The grown account's mails, one of every type.
#include "data/tables.h"
#include "standin/accounts/grown.h"
#include "standin/alliances.h"
#include "standin/encounters.h"
#include "standin/land.h"
#include "standin/post.h"

namespace standin::grown {
namespace {

using enum MailType;

// Stores mails half an hour apart, beginning two days ago.
struct Postman {
    Player& player;
    // The time of the letter stored last. put() moves it on before filing, so the first letter is
    // dated half an hour after the starting time.
    std::int64_t time;

    // Files the letter and gives back the stored mail, so that a caller can still change it, as
    // the gifts do with read_flag.
    Json& put(Letter letter, bool read = true) {
        Json& mail = fileMail(player, std::move(letter), time += hour / 2);
        mail["read_flag"] = read ? 1 : 0;
        return mail;
    }
};

// The player's side in all battles of these mails, with the same two troops each time.
Party ownParty(Player& player) { return partyOf(player, {troopOf(20050, 10009, 900), troopOf(10106, 20007, 800)}); }

// The other side. Name, place and alliance come from raider(), so reports agree with the lord on
// the map. The hall sets how strong the made-up troops are.
Party raiders(int hall) {
    const Json& lord = raider();
    return {{{lord["id"], lord["nick"], lord["avatar_id"], madeUpTroops(hall, 7)}},
            lord["x"],
            lord["y"],
            lord["guild_name"],
            alliancesOnMap[0]};
}

// Makes a report of a battle in which the player attacks or defends. The wished result is not
// written in: `win` chooses a weak or a strong opponent, hall 14 or 24, and fight() works out the
// rest.
Json battleWithRaiders(Player& player, int kind, bool attack, bool win) {
    const Party own = ownParty(player), other = raiders(win ? 14 : 24);
    // fight() takes the attacker first, so the sides swap when the player defends.
    Json report = battleReport(attack ? fight(own, other) : fight(other, own), kind, attack);
    // Goods change hands when the attacker wins. A won attack brings 12,400 gold, a lost defence
    // costs 8,300, and in the other two cases the report has no resources.
    if (attack == win) report["resource"] = {{"gold", win ? 12'400 : -8'300}, {"food", win ? 20'100 : -14'000}};
    return report;
}

// Entries differ in the owner and the general alone. The owner must be the id of a fighter on that
// side.
Json skill(long long owner, int general) {
    return {{"pid", owner}, {"gid", general}, {"star", 6}, {"para", 0.125}, {"num", 2}};
}

// A rally of three armies against a city with a tower, traps and an ally in it.
Json greatBattle(Player& player) {
    Party own = ownParty(player), other = raiders(20);
    // The allies join the player's side before the fight, so that their troops count in the result
    // and appear in the report.
    own.fighters.push_back({1'002'101, "渭水老翁", 5, madeUpTroops(18, 1)});
    own.fighters.push_back({1'002'102, "邯郸少年", 3, madeUpTroops(16, 2)});
    other.fighters.push_back({1'000'991, "桑间客", 7, madeUpTroops(15, 3)});
    Json report = battleReport(fight(own, other), 1);
    report["resource"] = {{"gold", 31'000}, {"food", 42'500}, {"wood", 9'000}};
    report["item"] = {{2, 20801, 2}, {2, 30102, 1}};
    report["player1"]["godGeneralSkillArr"] = {skill(player.id, 10105), skill(player.id, 10110),
                                               skill(1'002'101, 10089)};
    report["player1"]["buff"] = {
        {"infantry_atk_plus", 0.25}, {"cavalry_atk_plus", 0.15}, {"citybattle_infantry_def_plus", 0.1}};
    // The first player on this side is the raider, whose city it is. The ally was added behind.
    report["player2"]["players"][0]["unit"].update(
        {{"tower", {{"live_num", 1}, {"kill_num", 24}}},
         {"trap", {{{"soldier_id", 10001}, {"kill_num", 31}, {"killed_num", 40}}}}});
    // Has to match the killed_num of the traps above.
    report["player2"]["trap_lost"] = 40;
    return report;
}

// Writes the battle letters from a few rules rather than one by one, then adds the great battle.
void addBattles(Postman& post) {
    // Each family of types begins with four results for a city: taken, not taken, held, lost. The same four follow for
    // an army.
    struct Family {
        Box box;
        // `first` is the number of the family's first mail type, and the types that follow must be
        // consecutive. The other two are the report kinds for a city and for an army.
        int first, city, army;
    };
    constexpr int door = 13, base = 14;
    for (const Family& family :
         {Family{Box::crossFight, 70, 11, 12}, {Box::cityBattle, 90, 11, 12}, {Box::battle, 20, 1, 2}}) {
        // Battles on the two battle maps have ten types, the last two for a door and a base. Those
        // on the world map have eight.
        const bool onBattleMap = family.box != Box::battle;
        for (int i = 0; i < (onBattleMap ? 10 : 8); ++i) {
            const int kind = i < 4 ? family.city : i < 8 ? family.army : i == 8 ? door : base;
            // In each group of four the first two are attacks, and even places are won: 0 is a won
            // attack, 1 a lost one, 2 a won defence, 3 a lost one. Places 8 and 9 count as attacks
            // by the same rule, and 9 is made a win although it is odd.
            const bool attack = i % 4 < 2, win = i % 2 == 0 || i == 9;
            Json report = battleWithRaiders(post.player, kind, attack, win);
            // Durability belongs to the defender, which is player2 when the player attacks and
            // player1 when the player defends.
            if (onBattleMap)
                report[attack ? "player2" : "player1"].update(
                    {{"oldDurability", 8000}, {"newDurability", 6200}, {"durabilityMax", 10'000}});
            // Doors and bases show a picture of their own in place of the raider's.
            if (kind >= door) report["player2"]["avatar"] = kind == door ? 30201 : 30601;
            // Type 24 is place 4 of the world map family, a won attack on an army. It shows a god
            // general's skill, and type 25, the lost attack, shows an army that is wholly dead.
            if (family.first + i == 24)
                report["player1"]["godGeneralSkillArr"] = Json::array({skill(post.player.id, 10110)});
            if (family.first + i == 25) report["all_dead"] = true;
            post.put({family.box, MailType(family.first + i), std::move(report)});
        }
    }
    // The great battle is the one battle letter left unread.
    post.put({Box::battle, AtkCityWin, greatBattle(post.player)}, false);
}

// Hunts, gathering and scouting. The order within matters at the end, where one letter uses parts
// of the next.
void addOutings(Postman& post) {
    struct Hunt {
        MailType type;
        int element, kind;
        long long horde;
    };
    // The size of the horde decides the result: 20,000 is meant to beat the player's two troops,
    // 900 or 1,200 to lose to them.
    for (const Hunt& hunt : {Hunt{AtkBossLost, 1712, 8, 20'000},
                             {AtkBossWin, 1701, 8, 900},
                             {AtkNpcLost, 1428, 7, 20'000},
                             {AtkNpcWin, 1412, 7, 1200}}) {
        // The horde is a party of one fighter with id 0 and the element's number in place of an
        // avatar.
        const Battle battle =
            fight(ownParty(post.player), {{{0, "", hunt.element, {{.num = hunt.horde, .power = 30'000}}}}, 633, 598});
        Json report = battleReport(battle, hunt.kind);
        // Bosses alone have these values. After a lost hunt 86,000 + 914,000 make a full
        // 1,000,000. After a won one the same blow leaves 0.
        if (hunt.kind == 8) report.update({{"boss_lost_hp", 86'000}, {"boss_left_hp", battle.won ? 0 : 914'000}});
        // Spoils follow the real result of the fight, not the type of the letter.
        if (battle.won) report["item"] = {{2, 20901, 1}, {1, 10200, 2400}, {2, 30102, 1}};
        post.put({Box::hunting, hunt.type, std::move(report)}, hunt.type != AtkNpcWin);
    }
    post.put({Box::gathering, OccupyReport, {{"element_id", 2001}, {"x", 602}, {"y", 640}}});
    post.put({Box::gathering,
              CollectionReport,
              {{"element_id", 901},
               {"x", 629},
               {"y", 611},
               {"resource", {{"gold", 18'600}}},
               {"drop", Json::array({{2, 30301, 1}})}}},
             false);

    Json seen = scoutReport(raiders(20), 20, 50);
    // A copy, taken because the same armies are put into this report again below, as those of the
    // helping ally. That is also why both totals are equal.
    const Json armies = seen["troop"]["army"]["player_army"];
    seen["troop"].update({{"wall_general_id", 10017}, {"remain_army", {{{"soldier_id", 10007}, {"num", 1200}}}}});
    seen["trap"] = {{"total_num", 300}, {"detail", {{{"trap_id", 10001}, {"num", 300}}}}};
    seen["help_army"] = {{"total_num", seen["troop"]["total_num"]},
                         {"detail", {{{"nick", "桑间客"}, {"level", 27}, {"avatar_id", 7}, {"army", armies}}}}};
    seen["buff"] = {{"infantry_atk_plus", 0.2}, {"archer_def_plus", 0.15}};
    // Counted from the letter stored last. This report is the third to follow, an hour and a half
    // later, so the skill then has another hour and a half to wait.
    seen["master_skill"] = {{{"talent_id", 100401}, {"enable", 1}, {"next_time", post.time + 3 * hour}}};
    post.put({Box::scouting,
              Detect,
              {{"type", 2},
               {"x", 650},
               {"y", 590},
               {"map_element_id", 101},
               {"guild_short_name", "河西"},
               {"durability", 48'000}}});
    // Must come before the next letter, which moves the report away.
    post.put({Box::scouting, Detected, {{"type", 1}, {"target_player", seen["target_player"]}}});
    post.put({Box::scouting, Detect, std::move(seen)}, false);
}

// Letters from the player's own alliance, from a strange one, and warnings about the raider.
void addAllianceMails(Postman& post, std::int64_t now) {
    constexpr long long daliang = 202;
    // findAlliance() works on a Call, so one is built here around a new World and empty fields.
    // The alliance is thus seen as it is at the beginning.
    World asItBegins;
    const Json noFields = Json::object();
    Call call{asItBegins, post.player, noFields, now};
    // The copy must outlive the two references into it. Members are kept under their id as text,
    // hence dump(), which turns the number 5 into "5".
    const Json alliance = findAlliance(call, daliang), &other = alliance["Guild"],
               &stranger = alliance["members"][other["leader_player_id"].dump()]["Player"];
    const Json leader = {{"nick", "渭水老翁"}, {"avatar_id", 5}, {"guild_short_name", "函谷"}};
    // The stranger leads the other alliance, so the same record serves as sender and as leader.
    const Json fromStranger = {{"from_player", stranger}, {"from_guild", other}, {"guild_leader", stranger}};
    const Json raid = {{"playerNick", raider()["nick"]},
                       {"playerAvatar", raider()["avatar_id"]},
                       {"guildName", raider()["guild_name"]},
                       {"guildShort", alliancesOnMap[0]},
                       {"x", 612},
                       {"y", 596}};
    // The invitation names a place that openPlace() finds for a castle, starting from 590, 630,
    // rather than fixed numbers.
    const Place offered = openPlace(data::kFirstCastleElement, 590, 630);
    for (const MailType type : {AllianceApply, AllianceApproval, AllianceQuit})
        post.put({Box::alliance, type, fromStranger});
    for (const MailType type : {DetectedWarning, AtkWarning}) post.put({Box::alliance, type, raid});
    post.put({Box::alliance, GuildLeaderImpeach, {{"from_nick", "大梁夜"}}});
    post.put({Box::alliance, AllianceChangeCamp, {{"new_camp_id", 1}}});
    post.put({Box::alliance,
              AllianceRankChange,
              {{"from_player", leader}, {"from_guild", {{"name", "函谷关"}}}, {"from_rank", 3}, {"to_rank", 4}}});
    post.put({Box::alliance, AllianceMoveInvite, {{"from_player", leader}, {"x", offered.x}, {"y", offered.y}}});
    post.put({Box::alliance, AllianceInvite, fromStranger});
    // The rally's target is where the raider lives on the map, so the letter and the map agree.
    const Json target = {{"type", "attackPlayer"},
                         {"nick", raider()["nick"]},
                         {"guild_name", raider()["guild_name"]},
                         {"to_x", raider()["x"]},
                         {"to_y", raider()["y"]}};
    // The end is counted from now, not from the letter's date, so the rally still has 25 minutes
    // to run although the letter is hours old.
    post.put({Box::alliance,
              AllianceGather,
              {{"from_player_name", "渭水老翁"},
               {"from_player_avatar", 5},
               {"target_info", target},
               {"end_time", now + 1500},
               {"leader_general_id", 20050},
               {"general_num", 3},
               {"power", 86'400},
               {"soldier", {{"1", 2400}, {"2", 1800}, {"3", 900}}},
               {"weight", 52'000}}},
             false);
}

// Notices, gifts and a greeting. One set of facts serves nearly all of them, so a new fact has to
// be free of clashes with the names already used.
void addSystemMails(Postman& post) {
    // Facts for all types of letters. Each type reads those that it needs.
    Json facts = Json::parse(R"({"rank": 3, "score": 4800, "step_point": 12000,
        "wave": 9, "target_player_job": 1, "target_player_nick": "青梅", "mail_tips_id": 1, "activity_id": 1002,
        "activity_sub_id": 1, "guildName": "函谷关", "LeaderName": "渭水老翁", "duel_rank_id": 4, "is_win": 1, "round": 6,
        "camp_id": 1, "city_id": 2001, "is_attacker": 1})");
    // The raider is king here and also leads the top three, with the player in third place.
    facts.update({{"kingName", raider()["nick"]},
                  {"king_nick", raider()["nick"]},
                  {"top3",
                   {{{"nick", raider()["nick"]}, {"guild_short", alliancesOnMap[0]}},
                    {{"nick", "执戈"}, {"guild_short", "函谷"}},
                    {{"nick", post.player["Player"]["nick"]}, {"guild_short", "函谷"}}}}});
    // The number of letters is taken from the table, so it stays right when tips are added.
    post.player.hidden["advice"] = {{"letters", g_data->email_tips.size()}, {"at", 0}};  // all read weeks ago
    for (const MailType type : {KingAppoint, BecomeKing, PlayerCreateAcountTip, ActivityWillOpen, CrossUnselected,
                                CrossLeaderJoinNotice, CityBattleSignFail})
        post.put({Box::system, type, facts});
    // put() marks these as read with 1, and the mail it gives back is then set to 2. The two
    // letters with gifts below stay unread.
    for (const MailType type :
         {KingWarGift,           LimitTotalRankGift,   PowerLostCompensation,   GuildMissionRankGift,
          GuildMissionScoreGift, LimitScoreGift,       FirstJointGuild,         HuangJinGift,
          LimitRankKingFight,    GodGeneralExpItem,    GuildMissionGift,        WuDouRoundGift,
          CrossRewardJoined,     CrossRewardNotJoined, CityBattleAwardYuLinJun, CityBattleAward,
          CityBattleTaskAward,   CityBattleTokenAward, CityBattleCampWiner,     ArcheryLocalRankAward,
          ArcheryGlobalRakAward})
        post.put({Box::system, type, facts, {{1, 10100, 2000}, {2, 20801, 1}}})["read_flag"] = 2;
    post.put({Box::system, LimitRankGift, facts, Json::array({{2, 52401, 1}})}, false);
    post.put(
        {Box::system, System, Json::object(), {{1, 10700, 100}, {2, 20701, 5}}, {{"msg", "贺新区开放，奉上薄礼。"}}},
        false);
}

// One talk in a group and one with a single ally. Each line of a talk is a letter of its own, the
// player's lines too.
void addConversations(Postman& post) {
    constexpr int group = 7001;
    const auto person = [](long long id, const Json& nick, const Json& avatar) {
        return Json{{"player_id", id}, {"nick", nick}, {"avatar_id", avatar}};
    };
    // Cuts the id down to its million, so player 1,000,001 gets 1,000,000 and the elder 1,002,101.
    // For such a player these are the same allies as in the great battle.
    const long long allies = post.player.id / 1'000'000 * 1'000'000;
    const Json me = person(post.player.id, post.player["Player"]["nick"], post.player["Player"]["avatar_id"]);
    const Json elder = person(allies + 2101, "渭水老翁", 5), youth = person(allies + 2102, "邯郸少年", 3);
    const auto say = [&](MailType type, const Json& writer, const char* text, bool read) {
        // The partner, not the writer, sets the connection. The player's own answer to the youth
        // therefore carries the youth's id and stays in the same talk.
        const Json& with = type == ChatSingle ? youth : elder;
        post.put({.box = Box::chat,
                  .type = type,
                  .more = {{"connect_id", type == ChatSingle ? with["player_id"] : Json(group)},
                           {"connect_nick", with["nick"]},
                           {"from_player_id", writer["player_id"]},
                           {"from_player_name", writer["nick"]},
                           {"from_player_avatar", writer["avatar_id"]},
                           {"msg", text}}},
                 read);
    };
    // Notes the members under the group's number as text. The letters below carry that number as
    // their connect_id, so both must stay the same.
    post.player.hidden["mailGroups"][std::to_string(group)] = {elder, youth, me};
    say(ChatGroup, elder,
        "河西盟近日屡屡犯境。今晚戌时在要塞集结，各位备足兵马，伤兵先行医治，切勿单独出击，以免被各个击破。", true);
    say(ChatGroup, youth, "得令。", true);
    say(ChatSingle, youth, "多谢昨日援军。", true);
    say(ChatSingle, me, "同盟之间，何须言谢。", true);
    // The newest letter of the box, and the one line of talk that is unread.
    say(ChatSingle, youth, "明日同去河西采铁？", false);
}

}  // namespace

// The order of the calls is the order of the dates, with the talks as the newest. The 84 letters
// take 42 hours from a start 48 hours back, so the last is six hours old. More than 96 would be
// dated after now.
void addMails(Player& player, std::int64_t now) {
    mailsOf(player).clear();  // removes the letter that newcomers get
    Postman post{player, now - 2 * day};
    addBattles(post);
    addSystemMails(post);
    addOutings(post);
    addAllianceMails(post, now);
    addConversations(post);
}

}  // namespace standin::grown
