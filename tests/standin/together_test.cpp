// Two people on one server: what one does in the alliance, the other meets.
#include <gtest/gtest.h>

#include <set>

#include "data/tables.h"
#include "host/files.h"
#include "programs/checkout.h"
#include "standin/alliances.h"
#include "standin/controllers.h"
#include "standin/land.h"
#include "standin/marches.h"
#include "standin/post.h"
#include "standin/rallies.h"
#include "standin/rules.h"
#include "standin/siege/schedule.h"
#include "tests/standin/plain_client.h"

namespace {

using namespace standin;

constexpr int army = 501, hall = 1015;

struct Together : testing::Test {
    World world;
    std::int64_t now = PlainClient::start;
    PlainClient one{world, "88001_qirv"}, other{world, "88002_qirv"};

    explicit Together(bool grown = true) {
        host::files::appendSearchPath(checkout::res());
        world.accountsBeginGrown = grown;
        for (PlainClient* who : {&one, &other}) who->enter();
        wait(2);
    }

    void wait(int seconds) {
        for (; seconds > 0; --seconds) world.tick(++now);
    }
    Json ask(PlainClient& who, const char* method, const Json& fields = Json::object()) {
        const Json reply = who.ask(method, fields, now);
        EXPECT_EQ(reply["code"], 0) << method;
        return reply["data"];
    }
    // What has been pushed to him since anybody looked.
    std::vector<Json> heard(PlainClient& who, std::string_view type) {
        std::vector<Json> all;
        for (const World::Push& push : world.takePushes())
            if (push.player == who.player().id && push.body.value("type", "") == type) all.push_back(push.body);
        return all;
    }
    Json castleOf(PlainClient& owner, PlainClient& viewer) {
        const Json& lord = owner.player()["Player"];
        const int area = lord["y"].get<int>() / areaSide * areas + lord["x"].get<int>() / areaSide;
        const Json block = ask(viewer, "map/showBlockNQueue", {{"blockList", {area}}, {"queueList", {area}}})["block"];
        return block["Map"].value(std::to_string(owner.player().id), Json());
    }
    Json& armyOf(PlainClient& who) { return who.player()["PlayerArmy"][std::to_string(army)]; }
    Json startRally(PlainClient& leader) {
        for (const Landmark& mark : landmarksOf(50 * areas + 52))
            if (mark.kind == data::m_MapOriginType::player_home && !isShielded(mark)) {
                ask(leader, "map/startGather", {{"x", mark.x}, {"y", mark.y}, {"armyId", army}, {"time", 1}});
                break;
            }
        return ralliesOf(leader.player()).back()[0];
    }
    Json ralliesSeenBy(PlainClient& who) { return ask(who, "Army/warArmyInfo")["gatherArmy"]; }
    Json* letter(PlainClient& to, int type) {
        for (Json& kept : mailsOf(to.player()))
            if (kept["mail"]["type"] == type && numberIn(kept["mail"], "create_time") >= PlainClient::start)
                return &kept["mail"];
        return nullptr;
    }
};

struct Strangers : Together {
    Strangers() : Together(false) {}
};

std::set<std::pair<long long, long long>> tilesOf(const Json& castle) {
    std::set<std::pair<long long, long long>> tiles;
    for (const data::TileOffset offset : g_data->map_element.find(numberIn(castle, "map_element_id"))->x_y)
        tiles.emplace(numberIn(castle, "x") + offset.dx, numberIn(castle, "y") + offset.dy);
    return tiles;
}

TEST_F(Together, CastlesStandApartAndMoveOnEachOthersMap) {
    std::set<std::pair<long long, long long>> tiles = tilesOf(castleOf(one, other));
    const std::size_t ofOne = tiles.size();
    tiles.merge(tilesOf(castleOf(other, one)));
    EXPECT_EQ(tiles.size(), 2 * ofOne);
    constexpr int cityHeldOut = 22;
    for (PlainClient* lord : {&one, &other})
        for (const Json& entry : mailsOf(lord->player()))
            if (entry["mail"]["type"] == cityHeldOut) {
                EXPECT_EQ(entry["mail"]["data"]["x"], lord->player()["Player"]["x"]) << "an old report";
            }

    const Json before = castleOf(one, other);
    one.player()["PlayerItem"]["21200"] = {{"id", 21200}, {"item_id", 21200}, {"num", 1}};
    const Json place = ask(one, "map/changeCastleLocation", {{"type", 2}});
    const Json after = castleOf(one, other);
    EXPECT_EQ(after["x"], place["x"]);
    EXPECT_EQ(after["y"], place["y"]);
    EXPECT_GT(after["rowversion"], before["rowversion"]) << "or the other's map keeps the old one";
}

TEST_F(Strangers, SeeEachOthersCastlesUnderAShield) {
    EXPECT_EQ(guildOf(one.player()), 0);
    EXPECT_EQ(castleOf(one, other)["player_id"], one.player().id);
    Json block = {{"Map", Json::object()}};
    const Json& lord = one.player()["Player"];
    addArea(block, other.player(), lord["y"].get<int>() / areaSide * areas + lord["x"].get<int>() / areaSide, now,
            &world);
    EXPECT_EQ(block["Player"][std::to_string(one.player().id)]["avoid_battle"], 1);
}

TEST_F(Strangers, NoMadeUpArmyMarchesToWhatHadToMakeRoom) {
    const int area = 50 * areas + 52;
    const auto& marks = landmarksOf(area);
    for (const int kind : {data::m_MapOriginType::player_home, data::m_MapOriginType::monster_small}) {
        const auto mark = std::ranges::find(marks, kind, &Landmark::kind);
        ASSERT_NE(mark, marks.end());
        one.player()["Player"].update({{"x", mark->x}, {"y", mark->y}});
        for (int i = 0; i < 200; ++i, now += 30) {
            const Json map = ask(one, "map/showBlockNQueue", {{"blockList", {area}}, {"queueList", {area}}});
            for (const Json& march : map["queue"]["Queue"])
                ASSERT_FALSE(march["to_x"] == mark->x && march["to_y"] == mark->y) << march;
        }
    }
}

TEST_F(Together, KnowEachOtherAsTheyAreNow) {
    constexpr int justNow = 60;
    wait(600);
    ask(one, "common/setOnlineTimestamp");
    one.player()["Player"]["level"] = 77;
    const Json members = ask(other, "guild/viewAllMember")["PlayerGuild"];
    const Json& seen = members[std::to_string(one.player().id)]["Player"];
    EXPECT_GE(numberIn(seen, "last_online_time"), now - justNow);
    EXPECT_EQ(seen["level"], 77);

    std::set<std::string> names;
    for (const Json& member : members) EXPECT_TRUE(names.insert(member["Player"]["nick"]).second);
    EXPECT_NE(one.ask("player/alterPlayer", {{"type", 1}, {"nick", other.player()["Player"]["nick"]}}, now)["code"], 0);
}

TEST_F(Together, HaveNoAlliesOnAnotherServer) {
    PlainClient far{world, "s2/88003_qirv"};
    far.enter();
    ASSERT_EQ(guildOf(far.player()), guildOf(one.player())) << "each server has an alliance of that number";
    EXPECT_FALSE(areAllies(far.player(), one.player()));
    for (PlainClient* who : {&one, &far}) {
        const Json members = ask(*who, "guild/viewAllMember")["PlayerGuild"];
        EXPECT_EQ(members.contains(std::to_string(one.player().id)), who == &one);
        EXPECT_EQ(members.contains(std::to_string(far.player().id)), who == &far);
    }
    const Json noFields = Json::object();
    Call call{world, one.player(), noFields, now};
    world.takePushes();
    announce(call, guildOf(one.player()), {{"type", int(News::left)}, {"member_nick", "渭水老翁"}});
    EXPECT_TRUE(heard(far, "guild_chat").empty());
    const auto battles = [&] { return ask(far, "Army/getBattleLog")["log"].size(); };
    const std::size_t before = battles();
    logBattle(call, {.attacker = {{{.nick = "渭水老翁"}}}, .defender = {{{.nick = "乐毅"}}}}, {{"type", 1}});
    EXPECT_EQ(battles(), before);
}

TEST_F(Together, MadeUpNamesakesAreToldApart) {
    const Json noFields = Json::object();
    Call call{world, one.player(), noFields, now};
    Json alliance = ownAlliance(call);
    for (int i = 0; i < 3; ++i) {
        Json person = madeUpPerson(firstMadeUp + i, now);
        person["nick"] = "渭水老翁";
        welcome(alliance, person, now);
    }
    publish(call, std::move(alliance));
    std::set<std::string> names;
    for (const Json& ally : alliesOf(other.player())) EXPECT_TRUE(names.insert(ally["Player"]["nick"]).second);
}

TEST_F(Together, RideInOneRallyAndBothReadOfIt) {
    one.player().hidden.erase("war");
    other.player().hidden.erase("war");
    world.takePushes();
    const Json leader = startRally(one);
    const std::vector<Json> calls = heard(other, "gather");
    ASSERT_FALSE(calls.empty());
    EXPECT_EQ(calls[0]["Data"]["info"]["nick"], one.player()["Player"]["nick"]);
    EXPECT_FALSE(calls[0]["Data"]["info"]["target_player_nick"].get<std::string>().empty());
    wait(60);
    ASSERT_EQ(ralliesSeenBy(other).size(), 1);
    EXPECT_EQ(ralliesSeenBy(other)[0].size(), 3) << "the leader, and two made-up allies who come by themselves";

    ask(one, "Mail/sendGatherMail", {{"toPlayer", {other.player().id}}, {"queueId", leader["id"]}});
    constexpr int invitation = 44, cityTaken = 20, cityHeldOut = 21;
    EXPECT_TRUE(letter(other, invitation));
    ask(other, "Map/gotoGather", {{"queueId", leader["id"]}, {"armyId", army}});
    EXPECT_EQ(ralliesSeenBy(one)[0].size(), 4);

    wait(300);
    const Json* ride = findBy(marchesOf(other.player()), "type", ridesAlong);
    ASSERT_TRUE(ride);
    EXPECT_TRUE(findBy(marchesOf(one.player()), "id", numberIn(*ride, "parent_queue_id")));
    wait(1200);
    for (PlainClient* who : {&one, &other}) {
        Json* report = letter(*who, cityTaken) ? letter(*who, cityTaken) : letter(*who, cityHeldOut);
        ASSERT_TRUE(report);
        EXPECT_TRUE(findBy((*report)["data"]["player1"]["players"], "player_id", other.player().id));
        EXPECT_EQ(armyOf(*who)["status"], 0) << "home again";
        EXPECT_GT(numberIn(who->player()["Player"], "kill_soldier_num"), 0);
    }
}

TEST_F(Together, HearWhyTheirArmiesComeHomeWithoutAFight) {
    one.player().hidden.erase("war");
    std::optional<Landmark> boss;
    for (int area = 50 * areas + 50; !boss; ++area)
        for (const Landmark& mark : landmarksOf(area))
            if (mark.kind == data::m_MapOriginType::monster_boss) boss = mark;
    ask(one, "map/startGather", {{"x", boss->x}, {"y", boss->y}, {"armyId", army}, {"time", 1}});
    const Json leader = ralliesOf(one.player()).back()[0];
    ask(other, "Map/gotoGather", {{"queueId", leader["id"]}, {"armyId", army}});
    one.player().hidden["felled"][std::to_string(boss->id)] = now + 100'000;
    wait(3000);
    constexpr int plain = 1;
    for (PlainClient* who : {&one, &other}) {
        EXPECT_EQ(armyOf(*who)["status"], 0);
        EXPECT_TRUE(letter(*who, plain));
    }
}

TEST_F(Together, FindAPlaceInARallyHoweverManyAreCalled) {
    one.player().hidden.erase("war");
    const Json leader = startRally(one);
    Json everybody = Json::array();
    for (const Json& ally : leader["invite"]) everybody.push_back(ally["player_id"]);
    ask(one, "Mail/sendGatherMail", {{"toPlayer", everybody}, {"queueId", leader["id"]}});
    for (int i = 0; i < 2; ++i) {
        wait(60);
        ask(other, "Map/gotoGather", {{"queueId", leader["id"]}, {"armyId", army}});
        world.takePushes();
        ask(one, "Map/kickGather", {{"parentQueueId", leader["id"]}, {"targetPlayerId", other.player().id}});
        EXPECT_EQ(armyOf(other)["status"], 0);
        EXPECT_FALSE(heard(other, "round_message").empty()) << "he is told";
    }
}

TEST_F(Together, KeepNoPlaceInARallyForWhoIsAway) {
    one.player().hidden.erase("war");
    startRally(one);
    for (Json& ally : ralliesOf(one.player()).back()[0]["invite"])
        ally[ally["player_id"] == other.player().id ? "last_online_time" : "comes"] = 1;
    wait(1);
    EXPECT_EQ(ralliesOf(one.player()).back().size(), 6u);
}

TEST_F(Together, ARallyEndsForWhoLeavesTheAlliance) {
    one.player().hidden.erase("war");
    const Json leader = startRally(one);
    ask(other, "Map/gotoGather", {{"queueId", leader["id"]}, {"armyId", army}});
    ask(other, "guild/expelPlayer", {{"targetPlayerId", other.player().id}});
    EXPECT_EQ(armyOf(other)["status"], 0);
    EXPECT_TRUE(ralliesSeenBy(other).empty());
    constexpr int rallyOver = 10095;
    EXPECT_EQ(other.ask("Map/gotoGather", {{"queueId", leader["id"]}, {"armyId", army}}, now)["code"], rallyOver);
    EXPECT_FALSE(findBy(ralliesOf(one.player())[0], "player_id", other.player().id));

    ask(one, "guild/expelPlayer", {{"targetPlayerId", one.player().id}});
    EXPECT_EQ(armyOf(one)["status"], 0);
}

TEST_F(Together, ReadOfEachBattleOfTheirMadeUpAlliesOnce) {
    wait(3000);
    std::set<std::string> fights;
    const Json log = ask(one, "Army/getBattleLog")["log"];
    for (const Json& fight : log)
        EXPECT_TRUE(fights.insert(fight["attack_player_name"].dump() + fight["defend_player_name"].dump()).second)
            << fight;
    EXPECT_FALSE(fights.empty());
}

TEST_F(Together, ReadOfARallyToWhichOnlyOneOfThemWasCalled) {
    wait(3000);
    const Json noFields = Json::object();
    for (int i = 0; i < 100 && ralliesOf(other.player()).empty(); ++i) {
        Call call{world, other.player(), noFields, ++now};
        callToRally(call);
    }
    ASSERT_FALSE(ralliesOf(other.player()).empty());
    const std::string caller = ralliesOf(other.player())[0][0]["player_nick"];
    const auto fightsOfCaller = [&] {
        const Json log = ask(one, "Army/getBattleLog")["log"];
        return std::ranges::count_if(
            log, [&](const Json& fight) { return fight.value("attack_player_name", "") == caller; });
    };
    const auto before = fightsOfCaller();
    wait(900);
    EXPECT_EQ(fightsOfCaller(), before + 1);
}

TEST_F(Together, ReinforceEachOther) {
    const auto armiesThere = [&] { return ask(one, "player_help/viewHelpArmy"); };
    const Json before = armiesThere();
    EXPECT_EQ(before.dump().find(other.player()["Player"]["nick"]), std::string::npos) << "he sent none yet";
    ask(other, "player_help/sendArmy", {{"army_id", army}, {"to_player_id", one.player().id}});
    wait(600);
    const Json after = armiesThere();
    const long long armies = numberIn(after, "current_help_num");
    EXPECT_LE(armies, numberIn(after, "max_help_num")) << "a made-up ally has made room";
    const Json& sent = after[std::to_string(armies - 1)];
    EXPECT_EQ(sent["player_nick"], other.player()["Player"]["nick"]);

    // It fights when the city is attacked.
    one.player()["Player"].update({{"avoid_battle_time", 0}, {"fresh_avoid_battle_time", 0}});
    const Json units = {{{"soldier_id", 10005}, {"soldier_num", 20'000}},
                        {{"soldier_id", 20005}, {"soldier_num", 9'000}}};
    one.player().hidden["attackers"] =
        Json::array({Json::array({{{"player_nick", "foe"}, {"end_time", now}, {"army", Json::array({units})}}})});
    const Json standing = unitsOf(other.player(), army);
    wait(1);
    constexpr int armyHeldOut = 26, armyBeaten = 27;
    EXPECT_TRUE(letter(other, armyHeldOut) || letter(other, armyBeaten));
    EXPECT_NE(unitsOf(other.player(), army), standing);

    ask(one, "player_help/letHelpArmyBackHome", {{"ppq_id", sent["ppq_id"]}});
    wait(600);
    EXPECT_EQ(armyOf(other)["status"], 0);
}

TEST_F(Together, HelpEachOthersTimers) {
    Json& building = *findBy(one.player()["PlayerBuild"], "position", hall);
    building.update({{"status", 2}, {"need_help", 1}, {"build_begin_time", now}, {"build_finish_time", now + 90'000}});
    world.takePushes();
    ask(one, "player_help/sendHelp", {{"position", hall}});
    EXPECT_FALSE(heard(other, "guild_help_add").empty());

    Json requests = other.block("PlayerHelp", now);
    const Json* request = findBy(requests, "player_id", one.player().id);
    ASSERT_TRUE(request);
    const long long left = numberIn(building, "build_finish_time"), helped = numberIn(*request, "help_num");
    ask(other, "player_help/helpAll");
    EXPECT_LT(numberIn(building, "build_finish_time"), left);
    const std::vector<Json> news = heard(one, "guild_help");
    ASSERT_FALSE(news.empty());
    EXPECT_EQ(news.back()["from_player_nick"], other.player()["Player"]["nick"]);

    requests = other.block("PlayerHelp", now);
    EXPECT_EQ(numberIn(*findBy(requests, "player_id", one.player().id), "help_num"), helped + 1);
    ask(other, "player_help/helpAll");
    EXPECT_TRUE(heard(one, "guild_help").empty()) << "once for each request";
}

// Each of these is told in the channel of all members, by its kind.
TEST_F(Together, ReadInTheirChannelWhatHappensInTheAlliance) {
    const long long server = one.player().id / 1'000'000 * 1'000'000, recruit = firstMadeUp + 7, member = server + 2110;
    one.player()["PlayerGuild"]["rank"] = leader;
    one.player().hidden["members"][std::to_string(one.player().id)]["rank"] = leader;
    one.player().hidden["members"][std::to_string(server + 2101)]["rank"] = officer;
    one.player()["Player"].update({{"gift_gem", 1'000'000}, {"guild_coin", 1'000'000}});
    const Json good = one.player()["GuildShop"][0]["item_id"];
    const Json& lord = one.player()["Player"];
    const Json tower = {{"type", 2}, {"x", lord["x"].get<int>() + 3}, {"y", lord["y"].get<int>() + 3}};
    const struct {
        News kind;
        const char* method;
        Json fields;
    } deeds[] = {
        {News::joined, "guild/inviteGuild", {{"invite_player_id", recruit}}},
        {News::ranked, "guild/changePlayerRank", {{"targetPlayerId", member}, {"targetRank", 3}}},
        {News::expelled, "guild/expelPlayer", {{"targetPlayerId", member}}},
        {News::bought, "Guild/shopBuy", {{"itemId", good}, {"itemNum", 1}}},
        {News::siteChosen, "guild/createGuildBuild", tower},
        {News::siteGivenUp, "guild/dismissSingleGuildBuild", tower},
        {News::campChanged, "guild/changeCamp", {{"camp_id", 3}}},
    };
    for (const auto& [kind, method, fields] : deeds) {
        SCOPED_TRACE(method);
        ask(one, method, fields);
        const bool moves = kind == News::joined || kind == News::ranked || kind == News::expelled;
        EXPECT_EQ(!heard(other, "guild_accept").empty(), moves) << "his list of members is old";
        for (PlainClient* who : {&one, &other}) {
            const Json channel = ask(*who, "Common/viewAllGuildMsg");
            EXPECT_EQ(channel.back()["data"]["type"], int(kind));
        }
    }
    ask(other, "guild/expelPlayer", {{"targetPlayerId", other.player().id}});
    EXPECT_EQ(ask(one, "Common/viewAllGuildMsg").back()["data"]["type"], int(News::left));
}

TEST_F(Together, HearTheSameNeighboursAndAMadeUpAllyCalls) {
    one.player().hidden.erase("war");
    long long line = 0;
    world.answerPush(line, Consts::NetMsg::LoginReq,
                     {{"player_id", one.player().id}, {"hash_code", host::md5(std::to_string(one.player().id))}}, now);
    std::set<std::string> kinds;
    Json caller;
    for (int i = 0; i < 400; ++i) {
        wait(5);
        world.answerPush(line, Consts::NetMsg::HeartBeatReq, Json::object(), now);
        for (const World::Push& push : world.takePushes())
            if (push.player == one.player().id && kinds.insert(push.body.value("type", "")).second &&
                push.body["type"] == "gather")
                caller = ralliesSeenBy(one)[0][0]["player_nick"];
    }
    for (const char* kind : {"world_chat", "guild_chat", "round_message", "gather"})
        EXPECT_TRUE(kinds.contains(kind)) << kind;
    EXPECT_TRUE(caller.is_string());
    for (const char* channel : {"Common/viewAllWorldMsg", "Common/viewAllGuildMsg"})
        EXPECT_EQ(ask(one, channel).back(), ask(other, channel).back());
}

TEST_F(Together, ComradesWhoStandOnTheBattlefieldSpeakThere) {
    const Json noFields = Json::object();
    Call call{world, one.player(), noFields, now};
    siege::openBattle(call, War::guild);
    const std::vector<Json> comrades = siege::comradesOf(one.player(), War::guild);
    long long line = one.player().id;
    std::size_t spoken = 0;
    for (int i = 0; i < 300 && spoken < 5; ++i) {
        wait(5);
        world.answerPush(line, Consts::NetMsg::HeartBeatReq, Json::object(), now);
        for (const Json& said : heard(one, "battle_fight")) {
            ++spoken;
            EXPECT_TRUE(std::ranges::count(comrades, said["nick"], [](const Json& lord) { return lord["nick"]; }));
        }
    }
    EXPECT_GE(spoken, 5u);
}

TEST_F(Together, WhatOneDonatesIsAddedAndNoMore) {
    const auto exp = [&](const Json& answer) { return numberIn(answer["GuildScience"], "science_exp"); };
    const Json fields = {{"scienceType", 11}, {"btn", 1}};
    const long long before = exp(ask(one, "Guild/getDonate", fields));
    EXPECT_EQ(exp(ask(one, "Guild/scienceDonate", fields)), before + 60);
    wait(60);
    EXPECT_GT(exp(ask(other, "Guild/getDonate", fields)), before + 60) << "others give later";
}

TEST_F(Together, OnlyWhoIsFreeIsInvited) {
    constexpr int hasAnother = 10088;
    EXPECT_EQ(one.ask("guild/inviteGuild", {{"invite_player_id", other.player().id}}, now)["code"], hasAnother);
}

TEST_F(Together, HearOfWhatOthersLayIntoTheirBags) {
    const Json noFields = Json::object();
    Call call{world, one.player(), noFields, now};
    world.takePushes();
    atAccount(call, other.player(), [](Call& his) { give(his, {Consts::DropType::Props, 20701, 1}); });
    EXPECT_EQ(heard(other, "item").size(), 1);
}

TEST_F(Together, TheLeadersGiftComesByMail) {
    one.player()["PlayerGuild"]["rank"] = leader;
    one.player().hidden["members"][std::to_string(one.player().id)]["rank"] = leader;
    const std::string gift = ask(one, "guild/getGuildGiftInfo")["giftList"].begin().key();
    ask(one, "guild/distributeGift", {{"targetPlayerId", other.player().id}, {"giftId", gift}});
    constexpr int fromLeader = 65;
    ASSERT_TRUE(letter(other, fromLeader));
    EXPECT_EQ((*letter(other, fromLeader))["item"][0][1], std::stoi(gift));
}

TEST_F(Together, TheNewLeaderIsToldByMail) {
    ask(one, "guild/replaceGuildLeader");
    ask(one, "guild/transferLeader", {{"targetPlayerId", other.player().id}});
    constexpr int rankChange = 45;
    ASSERT_TRUE(letter(other, rankChange));
    EXPECT_EQ((*letter(other, rankChange))["data"]["to_rank"], int(leader));

    const Json castle = castleOf(other, one);
    other.player()["Player"]["nick"] = "新名";
    EXPECT_EQ(ask(one, "guild/viewGuildInfo")["leader_player_nick"], "新名");
    EXPECT_GT(castleOf(other, one)["rowversion"], castle["rowversion"]) << "or the old name stands on the map";
}

TEST_F(Together, SparWithEachOthersGenerals) {
    const Json bout = ask(one, "pk/getGuildPlayerGeneralInfo", {{"target_player_id", other.player().id}});
    EXPECT_EQ(bout["target"],
              ask(other, "pk/getGuildPlayerGeneralInfo", {{"target_player_id", one.player().id}})["me"]);
}

TEST_F(Together, ReadTheSameInAGroup) {
    const auto talk = [](PlainClient& reader) {
        std::vector<std::string> lines;
        for (const Json& entry : mailsOf(reader.player()))
            if (entry["kind"] == Box::chat && numberIn(entry["mail"], "create_time") >= PlainClient::start)
                lines.push_back(entry["mail"]["msg"]);
        return lines;
    };
    const Json madeUp = madeUpAllies(world, one.player()).front()["Player"]["nick"];
    constexpr int toGroup = 2;
    ask(one, "Mail/chat",
        {{"type", toGroup}, {"toPlayer", {other.player()["Player"]["nick"], madeUp}}, {"msg", "明日出兵？"}});
    wait(5);
    const Json group = mailsOf(other.player()).back()["mail"]["connect_id"];
    ask(other, "Mail/chat", {{"type", toGroup}, {"toPlayer", group}, {"msg", "好"}});
    wait(5);
    ask(other, "Mail/groupQuit", {{"groupId", group}});
    const std::vector<std::string> all = talk(one);
    ASSERT_EQ(all.size(), 5) << "two lines, an answer to each, and a word of who has gone";
    EXPECT_EQ(talk(other), std::vector(all.begin(), all.end() - 1));
}

TEST_F(Together, ArmiesGoHomeFromACastleThatMoves) {
    ask(other, "player_help/sendArmy", {{"army_id", army}, {"to_player_id", one.player().id}});
    wait(600);
    EXPECT_NE(armyOf(other)["status"], 0);
    const Json& lord = one.player()["Player"];
    const Json place = {
        {"target_player_id", one.player().id}, {"x", numberIn(lord, "x") + 12}, {"y", numberIn(lord, "y") + 12}};
    other.player()["PlayerGuild"]["rank"] = officer;
    ask(other, "Guild/inviteChangeCastleLocation", place);
    constexpr int askedToMove = 46;
    ASSERT_TRUE(letter(one, askedToMove));
    constexpr int onTheWay = 503;
    ask(other, "player_help/sendArmy", {{"army_id", onTheWay}, {"to_player_id", one.player().id}});
    ask(one, "guild/handleChangeCastleLocation", {{"mail_id", (*letter(one, askedToMove))["id"]}});
    wait(600);
    for (const int each : {army, onTheWay})
        EXPECT_EQ(other.player()["PlayerArmy"][std::to_string(each)]["status"], 0) << each;
}

TEST_F(Together, WhoLeavesTheAllianceIsAStrangerOnTheMap) {
    ask(one, "map/gotoCollection", {{"x", 600}, {"y", 600}, {"armyId", army}});
    const Json before = castleOf(one, other);
    ask(one, "guild/expelPlayer", {{"targetPlayerId", one.player().id}});
    const Json after = castleOf(one, other);
    EXPECT_EQ(after["guild_id"], 0);
    EXPECT_GT(after["rowversion"], before["rowversion"]) << "or the old flag flies on";
    EXPECT_EQ(marchesOf(one.player()).back()["guild_id"], 0);

    for (const char* attack : {"map/gotoAttackCity", "map/startGather"}) {
        const Json order = {{"x", after["x"]}, {"y", after["y"]}, {"armyId", army}, {"time", 1}};
        EXPECT_EQ(other.ask(attack, order, now)["code"], targetShielded) << attack;
    }
    EXPECT_EQ(armyOf(other)["status"], 0);
}

TEST_F(Together, TheirFlagChangesOverEverythingTheyHave) {
    const Json before = castleOf(one, other);
    one.player()["PlayerGuild"]["rank"] = leader;
    one.player().hidden["members"][std::to_string(one.player().id)]["rank"] = leader;
    ask(one, "guild/alterGuild", {{"type", 4}, {"icon_id", 1005}});
    EXPECT_GT(castleOf(one, other)["rowversion"], before["rowversion"]);
}

TEST_F(Together, ARallySetsOffFromItsLeadersCastle) {
    one.player().hidden.erase("war");
    const Json noFields = Json::object();
    Call call{world, one.player(), noFields, now};
    callToRally(call);
    const Json leader = ralliesOf(one.player()).at(0)[0];
    ask(one, "Map/gotoGather", {{"queueId", leader["id"]}, {"armyId", army}});
    wait(static_cast<int>(numberIn(leader, "end_time") - now) + 1);
    const Json* march = findBy(marchesOf(one.player()), "type", ralliesOut);
    ASSERT_TRUE(march);
    for (const char* axis : {"from_x", "from_y"}) EXPECT_EQ((*march)[axis], leader[axis]);
    EXPECT_EQ(numberIn(*march, "end_time") - numberIn(*march, "create_time"), secondsFor(one.player(), *march, false));
}

TEST_F(Together, NeighboursStayWhereSomebodyMovesOrBuildsBesideThem) {
    one.player()["PlayerItem"]["21300"] = {{"id", 21300}, {"item_id", 21300}, {"num", 1}};
    one.player()["PlayerGuild"]["rank"] = officer;
    const auto moveBeside = [&](const Landmark& mark) {
        const Json place = {{"type", 1}, {"x", mark.x + 2}, {"y", mark.y}};
        return mark.kind == data::m_MapOriginType::player_home &&
               one.ask("map/changeCastleLocation", place, now)["code"] == 0;
    };
    int area = 50 * areas + 53;
    auto neighbour = std::ranges::find_if(landmarksOf(area), moveBeside);
    while (neighbour == landmarksOf(area).end()) neighbour = std::ranges::find_if(landmarksOf(++area), moveBeside);
    const auto stands = [&] {
        const Json map = ask(other, "map/showBlockNQueue", {{"blockList", {area}}, {"queueList", {area}}});
        return map["block"]["Map"].contains(std::to_string(neighbour->id));
    };
    EXPECT_TRUE(stands());
    ask(one, "guild/createGuildBuild", {{"type", 1}, {"x", neighbour->x}, {"y", neighbour->y + 2}});
    EXPECT_TRUE(stands());
    const Json ally = madeUpAllies(world, one.player()).front()["player_id"];
    ask(one, "Guild/inviteChangeCastleLocation",
        {{"target_player_id", ally}, {"x", neighbour->x - 2}, {"y", neighbour->y}});
    EXPECT_TRUE(stands());
}

}  // namespace
