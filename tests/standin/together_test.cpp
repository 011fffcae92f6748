// Encounters of two players of one alliance on the map: their castles, armies and rallies.
#include "tests/standin/together.h"

#include <set>

#include "data/tables.h"
#include "data/value.h"
#include "duel/Duel.h"
#include "duel/lineup.h"
#include "standin/alliances.h"
#include "standin/encounters.h"
#include "standin/marches.h"
#include "standin/rules.h"
#include "standin/throne.h"

namespace standin::together_test {

// Passes false to the fixture, so these tests begin with two players outside an alliance: guildOf
// is 0 for the first one. A test that needs membership has to call joinAlliance for both, as the
// one about the beast does.
struct Strangers : Together {
    Strangers() : Together(false) {}
};

// Adds each offset of the castle's map element to the castle's own x and y. For a castle at (600,
// 600), an offset of (-1, 0) gives the tile (599, 600). The castle must carry a map_element_id
// that the table knows, because the entry found is used at once.
std::set<std::pair<long long, long long>> tilesOf(const Json& castle) {
    std::set<std::pair<long long, long long>> tiles;
    for (const data::TileOffset offset : g_data->map_element.find(numberIn(castle, "map_element_id"))->x_y)
        tiles.emplace(numberIn(castle, "x") + offset.dx, numberIn(castle, "y") + offset.dy);
    return tiles;
}

TEST_F(Together, AreTwoPeopleWithNamesFacesAndLeadersOfTheirOwn) {
    const Json &first = one.player()["Player"], &second = other.player()["Player"];
    EXPECT_NE(first["nick"], second["nick"]);
    EXPECT_NE(first["avatar_id"], second["avatar_id"]);
    EXPECT_NE(armyOf(one)["leader_general_id"], armyOf(other)["leader_general_id"]);
}

TEST_F(Together, CastlesStandApartAndMoveOnEachOthersMap) {
    // castleOf(a, b) gives the castle of a as it stands on the map of b, so the two calls here
    // also check that each player sees the other.
    std::set<std::pair<long long, long long>> tiles = tilesOf(castleOf(one, other));
    const std::size_t ofOne = tiles.size();
    // A set keeps a shared tile only once, so the sum tells whether the castles overlap. With four
    // tiles each, eight remain if they stand apart and seven if they share one. This relies on
    // both castles covering equally many tiles.
    tiles.merge(tilesOf(castleOf(other, one)));
    EXPECT_EQ(tiles.size(), 2 * ofOne);
    constexpr int cityHeldOut = 22;
    // A report from before the castle got its present place would still carry the old x. A player
    // without such mails passes.
    for (PlainClient* lord : {&one, &other})
        for (const Json& entry : mailsOf(lord->player()))
            if (entry["mail"]["type"] == cityHeldOut) {
                EXPECT_EQ(entry["mail"]["data"]["x"], lord->player()["Player"]["x"]) << "an old report";
            }

    // This is a copy, so the move below cannot change it and the row versions can be compared
    // afterwards.
    const Json before = castleOf(one, other);
    one.player()["PlayerItem"]["21200"] = {{"id", 21200}, {"item_id", 21200}, {"num", 1}};
    // A move of type 2 is asked for without coordinates. The new place is therefore known only
    // from the answer, and the other player's map is compared with that.
    const Json place = ask(one, "map/changeCastleLocation", {{"type", 2}});
    const Json after = castleOf(one, other);
    EXPECT_EQ(after["x"], place["x"]);
    EXPECT_EQ(after["y"], place["y"]);
    EXPECT_GT(after["rowversion"], before["rowversion"]) << "or the other's map keeps the old one";
}

TEST_F(Strangers, SeeEachOthersCastlesUnderAShield) {
    EXPECT_EQ(guildOf(one.player()), 0);
    EXPECT_EQ(castleOf(one, other)["player_id"], one.player().id);
    const Json& lord = one.player()["Player"];
    // The block is built for the other player around the first one's castle, so the shield is
    // checked as a stranger sees it, not in the owner's own record.
    Json block = seenIn(areaAt(numberIn(lord, "x"), numberIn(lord, "y")), other.player(), now, &world);
    EXPECT_EQ(block["Player"][std::to_string(one.player().id)]["avoid_battle"], 1);
}

TEST_F(Strangers, NoMadeUpArmyMarchesToARemovedLandmark) {
    const int area = 50 * areas + 52;
    const auto& marks = landmarksOf(area);
    // Homes and small monsters are tried in turn, since both kinds of landmark can be the goal of
    // a march.
    for (const int kind : {data::m_MapOriginType::player_home, data::m_MapOriginType::monster_small}) {
        const auto mark = std::ranges::find(marks, kind, &Landmark::kind);
        ASSERT_NE(mark, marks.end());
        // Writing the coordinates directly puts the castle on the landmark's own tile, without a
        // move that might be refused there.
        one.player()["Player"].update({{"x", mark->x}, {"y", mark->y}});
        // The map is asked for 200 times at steps of 30 seconds, which covers 6000 seconds, so
        // that marches which show up only now and then are caught too. The clock is not set back,
        // so the second kind is tried after the first one's time.
        for (int i = 0; i < 200; ++i, now += 30) {
            const Json map = ask(one, "map/showBlockNQueue", {{"blockList", {area}}, {"queueList", {area}}});
            for (const Json& march : map["queue"]["Queue"])
                ASSERT_FALSE(march["to_x"] == mark->x && march["to_y"] == mark->y) << march;
        }
    }
}

TEST_F(Together, ALoginDuringARallyBringsItsCall) {
    // Dropping the war record clears the rallies a player begins with, so the one started next
    // stands at index 0. KeepTheCommonRallyOfAMadeUpAllyWhenOneLeaves keeps the record and finds a
    // made-up ally's rally already there.
    one.player().hidden.erase("war");
    other.player().hidden.erase("war");
    startRally(one);
    // Pushes that wait from earlier are thrown away first. What is heard afterwards can only come
    // from this one request, which is what lets the second look prove that the call is not
    // repeated.
    const auto look = [this] {
        world.takePushes();
        ask(other, "Army/warArmyInfo", {{"justCounter", 1}});
        return heard(other, "gather");
    };
    // The login is emptied so that enter makes a new one while the rally is already gathering. The
    // call must then reach a player who comes in after the start.
    other.login.clear();
    other.enter();
    const std::vector<Json> calls = look();
    ASSERT_EQ(calls.size(), 1u);
    EXPECT_EQ(calls[0]["Data"]["info"]["nick"], one.player()["Player"]["nick"]);
    EXPECT_TRUE(look().empty()) << "once";
}

TEST_F(Together, ARallyCallsEachAllyOnce) {
    for (PlainClient* who : {&one, &other}) who->player().hidden.erase("war");
    world.takePushes();
    const Json leader = startRally(one);
    wait(30);
    EXPECT_EQ(heard(other, "gather").size(), 1);
    ask(other, "Map/gotoGather", {{"queueId", leader["id"]}, {"armyId", army}});
    // This stops one second before the rally sets off. The member list still exists then, and the
    // army that joined must be marked as arrived in it. The two seconds waited further down lead
    // to one second past the start.
    wait(static_cast<int>(numberIn(leader, "end_time") - now) - 1);
    EXPECT_EQ(findBy(ralliesOf(one.player())[0], "player_id", other.player().id)->at("arrived"), 1);
    EXPECT_TRUE(heard(other, "gather").empty());
    wait(2);
    // The pushes of all players are looked through here, not just the other's, because a rally
    // that has left must call nobody.
    for (const World::Push& push : world.takePushes()) EXPECT_NE(push.body["type"], "gather") << "it has left";
}

TEST_F(Together, RideInOneRallyAndBothReadOfIt) {
    one.player().hidden.erase("war");
    other.player().hidden.erase("war");
    world.takePushes();
    // With the counters at zero, a value above zero at the end can only come from this rally's
    // battle.
    for (PlainClient* who : {&one, &other}) who->player()["Player"]["kill_soldier_num"] = 0;
    const Json leader = startRally(one);
    const std::vector<Json> calls = heard(other, "gather");
    ASSERT_FALSE(calls.empty());
    EXPECT_EQ(calls[0]["Data"]["info"]["nick"], one.player()["Player"]["nick"]);
    EXPECT_FALSE(calls[0]["Data"]["info"]["target_player_nick"].get<std::string>().empty());
    wait(60);
    // The result is a list of rallies, and each rally is a list of members with the leader first.
    // So [0] is the rally and [0][0] its leader, whose id the requests below pass as queueId.
    ASSERT_EQ(ralliesSeenBy(other).size(), 1);
    EXPECT_EQ(ralliesSeenBy(other)[0].size(), 3) << "the leader, and two made-up allies who come by themselves";

    ask(other, "common/setOnlineTimestamp");
    // The invitation list is read through the first player, to check that the other's fresh online
    // time reaches the list from which the leader picks guests.
    Json invite = ralliesSeenBy(one)[0][0]["invite"];
    EXPECT_EQ(numberIn(*findBy(invite, "player_id", other.player().id), "last_online_time"), now)
        << "the list would show this player as away";

    ask(one, "Mail/sendGatherMail", {{"toPlayer", {other.player().id}}, {"queueId", leader["id"]}});
    EXPECT_TRUE(letter(other, MailType::AllianceGather));
    ask(other, "Map/gotoGather", {{"queueId", leader["id"]}, {"armyId", army}});
    // Three members were there before, so the friend makes four. Although the friend came last,
    // the place right after the leader at index 1 is expected.
    EXPECT_EQ(ralliesSeenBy(one)[0].size(), 4);
    EXPECT_EQ(ralliesSeenBy(one)[0][1]["player_id"], other.player().id) << "the list shows a friend first";

    // The rally has set off by now. The friend's army then has a march of its own, which names the
    // leader's march in parent_queue_id, and that march must exist among the first player's.
    wait(300);
    const Json* ride = findBy(marchesOf(other.player()), "type", ridesAlong);
    ASSERT_TRUE(ride);
    EXPECT_TRUE(findBy(marchesOf(one.player()), "id", numberIn(*ride, "parent_queue_id")));
    wait(1200);
    for (PlainClient* who : {&one, &other}) {
        // The outcome of the battle is left open. Either letter will do, as long as both players
        // get one and it lists the friend on the attacking side.
        Json* report = letter(*who, MailType::AtkCityWin) ? letter(*who, MailType::AtkCityWin)
                                                          : letter(*who, MailType::AtkCityLost);
        ASSERT_TRUE(report);
        EXPECT_TRUE(findBy((*report)["data"]["player1"]["players"], "player_id", other.player().id));
        EXPECT_EQ(armyOf(*who)["status"], 0) << "home again";
        EXPECT_GT(numberIn(who->player()["Player"], "kill_soldier_num"), 0);
    }
}

TEST_F(Together, AnArmyThatTurnsHomeFromARallyIsMissingInItsBattle) {
    one.player().hidden.erase("war");
    const Json leader = startRally(one);
    ask(other, "Map/gotoGather", {{"queueId", leader["id"]}, {"armyId", army}});
    // One second past the end of the gathering the members are on the march, so the ride can be
    // found.
    wait(static_cast<int>(numberIn(leader, "end_time") - now) + 1);
    // The march is looked up anew at each use, since waiting and turning back may change the list
    // it stands in.
    const auto ride = [&] { return findBy(marchesOf(other.player()), "type", ridesAlong); };
    ASSERT_TRUE(ride());
    Json& led = *findBy(marchesOf(one.player()), "id", numberIn(*ride(), "parent_queue_id"));
    led["end_time"] = numberIn(led, "end_time") - 5;  // the leader speeds it up
    const long long before = numberIn(*ride(), "rowversion");
    // One tick must carry the leader's new arrival over to the companion's march. The row version
    // has to grow with it, or a client would not take up the change.
    wait(1);
    EXPECT_EQ((*ride())["end_time"], led["end_time"]);
    EXPECT_GT(numberIn(*ride(), "rowversion"), before) << "the map would show the old time";
    // The army turns back one second before arrival, the last moment at which it can still miss
    // the battle. The rally was not told of it, so the battle itself has to notice who is absent.
    wait(static_cast<int>(numberIn(*ride(), "end_time") - now) - 1);
    ASSERT_TRUE(turnBack(other.player(), *ride(), now));
    wait(2 * fightLasts);
    Json* report =
        letter(one, MailType::AtkCityWin) ? letter(one, MailType::AtkCityWin) : letter(one, MailType::AtkCityLost);
    ASSERT_TRUE(report);
    EXPECT_FALSE(findBy((*report)["data"]["player1"]["players"], "player_id", other.player().id));
}

TEST_F(Together, HearWhyTheirArmiesComeHomeWithoutAFight) {
    one.player().hidden.erase("war");
    std::optional<Landmark> boss;
    // Areas are searched upwards until one holds a boss. The inner loop does not stop at the
    // first, so the last boss of that area is taken. It is copied, so it does not depend on the
    // list of landmarks.
    for (int area = 50 * areas + 50; !boss; ++area)
        for (const Landmark& mark : landmarksOf(area))
            if (mark.kind == data::m_MapOriginType::monster_boss) boss = mark;
    ask(one, "map/startGather", {{"x", boss->x}, {"y", boss->y}, {"armyId", army}, {"time", 1}});
    const Json leader = ralliesOf(one.player()).back()[0];
    ask(other, "Map/gotoGather", {{"queueId", leader["id"]}, {"armyId", army}});
    // The boss counts as felled until 100,000 seconds from now, far beyond the 3000 waited below.
    // The rally therefore arrives at an empty place, and both armies have to come home with a
    // letter instead of a battle.
    one.player().hidden["felled"][std::to_string(boss->id)] = now + 100'000;
    wait(3000);
    for (PlainClient* who : {&one, &other}) {
        EXPECT_EQ(armyOf(*who)["status"], 0);
        EXPECT_TRUE(letter(*who, MailType::System));
    }
}

TEST_F(Together, HearThatTheirRallyWasDissolved) {
    one.player().hidden.erase("war");
    const Json leader = startRally(one);
    ask(other, "Map/gotoGather", {{"queueId", leader["id"]}, {"armyId", army}});
    // Pushes caused by starting and joining are dropped, so the message heard below must come from
    // the cancelling. The army is expected home at once, without any waiting.
    world.takePushes();
    ask(one, "Map/cancelGather", {{"queueId", leader["id"]}});
    EXPECT_EQ(armyOf(other)["status"], 0);
    EXPECT_FALSE(heard(other, "round_message").empty());
}

// Lets a war for the throne begin two minutes from now, and returns its record.
Json announceKingWar(Together& play) {
    // The wars are hastened and both players' own records erased before King/getInfo is asked, so
    // the record returned is a new one and not what a player held before.
    hastenKingWars(play.world);
    for (PlainClient* who : {&play.one, &play.other}) who->player().hidden.erase("kingWar");
    return play.ask(play.one, "King/getInfo")["King"];
}

TEST_F(Together, FightOneWarForTheThrone) {
    const Json war = announceKingWar(*this);
    // The other player asks a minute later than the first and must still get the same record, not
    // a war counted from the moment of asking.
    wait(60);
    EXPECT_EQ(ask(other, "King/getInfo")["King"], war);

    // Together with the minute before, 122 seconds have passed, two more than the war needs to
    // begin. Armies sent earlier would find no war.
    wait(62);
    const Landmark& town = thrones()[2];
    ask(one, "map/gotoTown", {{"x", town.x}, {"y", town.y}, {"armyId", army}});
    wait(230);
    const Json scores = ask(one, "King/getScore"), garrison = {{"x", town.x}, {"y", town.y}};
    const std::string guild = one.player()["Guild"]["id"].dump();
    EXPECT_GT(numberIn(scores["GuildKingPoint"][guild], "point"), 0);
    EXPECT_EQ(ask(other, "King/getScore"), scores);
    EXPECT_TRUE(holdsTown(other.player(), town.id));
    EXPECT_EQ(ask(other, "king/getTownArmy", garrison)["kingTownArmy"].size(), 1);

    // An ally's army helps to hold the town.
    ask(other, "map/gotoTown", {{"x", town.x}, {"y", town.y}, {"armyId", army}});
    wait(320);
    for (PlainClient* who : {&one, &other}) EXPECT_TRUE(holdsTown(who->player(), town.id));
    // The waits add up to 672 seconds here and to 732 after the next one. Clearing the pushes now
    // leaves only the news of that last minute, in which the war ends.
    world.takePushes();
    wait(60);
    const auto isResult = [](const Json& cry) {
        return cry["data"].value("gm_notice", "").find("夺得王城") != std::string::npos;
    };
    // Results are kept by player, so a size of two means that both have heard one and nobody else
    // has. The bodies must be equal, since the two took part in one war and not in two of their
    // own.
    std::map<long long, Json> results;
    for (const World::Push& push : world.takePushes())
        if (push.body.value("type", "") == "round_message" && isResult(push.body)) results[push.player] = push.body;
    EXPECT_EQ(results.size(), 2u);
    EXPECT_EQ(results[one.player().id], results[other.player().id]);
}

TEST_F(Together, DefendATownSideBySide) {
    announceKingWar(*this);
    wait(122);
    const Landmark& town = thrones()[2];
    for (PlainClient* who : {&one, &other}) ask(*who, "map/gotoTown", {{"x", town.x}, {"y", town.y}, {"armyId", army}});
    const auto log = [&] { return ask(one, "Army/getBattleLog", {{"type", int(BattleSubType::King_PVP)}})["log"]; };
    // Counted after both armies are sent, so that only the raid during the wait can add to it. Two
    // defenders must not turn one raid into two entries.
    const std::size_t before = log().size();
    wait(310);
    ASSERT_EQ(log().size(), before + 1) << "one raid is one battle";
    EXPECT_EQ(log()[0]["is_win"], 0) << "the attacker stands first";
    // The defenders won, which the log tells from the attacker's side as is_win 0. In the letters
    // they stand as player1, both in one list, and both players get the same data.
    const Json *report = letter(one, MailType::DefenceArmyWin), *same = letter(other, MailType::DefenceArmyWin);
    ASSERT_TRUE(report && same);
    EXPECT_EQ((*report)["data"], (*same)["data"]);
    EXPECT_EQ((*report)["data"]["player1"]["players"].size(), 2u);
}

TEST_F(Together, AnAllianceKeepsTheTownsOfAFormerMember) {
    announceKingWar(*this);
    wait(122);
    const Landmark& town = thrones()[2];
    ask(one, "map/gotoTown", {{"x", town.x}, {"y", town.y}, {"armyId", army}});
    wait(230);
    ASSERT_TRUE(findBy(marchesOf(one.player()), "type", guardsTown));
    // A player who names their own id leaves the alliance this way. The town must stay with the
    // alliance that the other still belongs to, while the army of the one who left has to go.
    ask(one, "guild/expelPlayer", {{"targetPlayerId", one.player().id}});
    wait(1);
    EXPECT_TRUE(holdsTown(other.player(), town.id));
    EXPECT_FALSE(holdsTown(one.player(), town.id));
    EXPECT_FALSE(findBy(marchesOf(one.player()), "type", guardsTown)) << "the army would fight for strangers";
}

TEST_F(Together, TheCompanionsOfAHuntAreNamed) {
    for (const Landmark& lair : landmarksAround(618, 602, 3)) {
        if (lair.kind != data::m_MapOriginType::monster_boss) continue;
        const Json noFields = Json::object();
        Call call{world, one.player(), noFields, now};
        // The march is made directly and given a single companion by hand, then hunt is called
        // without waiting for an arrival. So the name that the message ends with can only come
        // from this list.
        Json& march = sendOut(one.player(), army, 201, lair.x, lair.y, lair.id, now);
        march["allies"] = {{{"player_id", firstMadeUp}, {"player_nick", "易水寒"}, {"player_avatar", 7}}};
        world.takePushes();
        ASSERT_TRUE(hunt(call, march));
        const std::vector<Json> told = heard(one, "round_message");
        EXPECT_TRUE(std::ranges::any_of(
            told, [](const Json& push) { return push["data"].value("gm_notice", "").ends_with("易水寒"); }));
        // One beast is enough. The failure below is reached only if no landmark in range is a
        // boss.
        return;
    }
    FAIL() << "no beast nearby";
}

// News that run across the screen would be covered meanwhile.
TEST_F(Together, HearOfTheWorldAgainAfterADuel) {
    const auto told = [&] {
        std::string words;
        for (const Json& push : heard(one, "round_message")) words += push["data"].value("gm_notice", "");
        return words;
    };
    const Json match = ask(one, "pk/pkMatch");
    // This falls into the running duel and causes the message that must be held back until the
    // duel is over.
    ask(other, "pk/getGuildPlayerGeneralInfo", {{"target_player_id", one.player().id}});
    // Asking first makes sure that there is a war record, which is then moved so that the war
    // began two minutes ago and runs for another eight.
    ask(one, "King/getInfo");
    one.player().hidden["kingWar"].update({{"start", now - 120}, {"end", now + 480}});
    wait(120);
    EXPECT_EQ(told(), "");
    // The answer's Json is written out as text and parsed again as a data::Value, because only
    // that type converts to the lineup the duel works with.
    const auto lineup = [&](const char* side) { return data::Value::parse(match[side].dump())->as<duel::PkLineup>(); };
    // The duel is really fought, with a fixed seed, so that pkResult gets a log that belongs to
    // these lineups and is the same in every run. Sending it ends the duel and lets the news
    // through again.
    duel::Duel fought(duel::inputOf(lineup("me"), lineup("target"), match["pk_id"]), duel::seededDraw(1));
    fought.playToTheEnd();
    ask(one, "pk/pkResult", {{"pk_id", match["pk_id"]}, {"pk_result", duel::textOf(fought.log())}});
    wait(20);
    const std::string afterwards = told();
    EXPECT_NE(afterwards.find("切磋"), afterwards.npos);
    EXPECT_EQ(afterwards.find("攻占了"), afterwards.npos) << "that is long past";
}

TEST_F(Together, FindAPlaceInARallyHoweverManyAreCalled) {
    one.player().hidden.erase("war");
    const Json leader = startRally(one);
    Json everybody = Json::array();
    // Everybody on the invitation list gets a letter, so that more may come than there is room
    // for. The other player must find a place all the same.
    for (const Json& ally : leader["invite"]) everybody.push_back(ally["player_id"]);
    ask(one, "Mail/sendGatherMail", {{"toPlayer", everybody}, {"queueId", leader["id"]}});
    // The second round shows that a place freed by a kick is not given away during the next
    // minute, and that a player who was sent off may join again.
    for (int i = 0; i < 2; ++i) {
        wait(60);
        ask(other, "Map/gotoGather", {{"queueId", leader["id"]}, {"armyId", army}});
        world.takePushes();
        ask(one, "Map/kickGather", {{"parentQueueId", leader["id"]}, {"targetPlayerId", other.player().id}});
        EXPECT_EQ(armyOf(other)["status"], 0);
        EXPECT_FALSE(heard(other, "round_message").empty()) << "this player is told";
    }
}

TEST_F(Together, KeepNoPlaceInARallyForAnAbsentFriend) {
    one.player().hidden.erase("war");
    startRally(one);
    // The friend's last visit is set to the distant past, while the made-up allies are all due to
    // come at once. After one second the rally must hold six, the leader and five guests, with no
    // place held back for the friend.
    for (Json& ally : ralliesOf(one.player()).back()[0]["invite"])
        ally[ally["player_id"] == other.player().id ? "last_online_time" : "comes"] = 1;
    wait(1);
    EXPECT_EQ(ralliesOf(one.player()).back().size(), 6u);
}

TEST_F(Together, ARallyEndsForAFormerMember) {
    one.player().hidden.erase("war");
    const Json leader = startRally(one);
    ask(other, "Map/gotoGather", {{"queueId", leader["id"]}, {"armyId", army}});
    ask(other, "guild/expelPlayer", {{"targetPlayerId", other.player().id}});
    EXPECT_EQ(armyOf(other)["status"], 0);
    EXPECT_TRUE(ralliesSeenBy(other).empty());
    constexpr int rallyOver = 10095;
    // The player's own ask returns the whole answer, so that the code of a refusal can be
    // compared.
    EXPECT_EQ(other.ask("Map/gotoGather", {{"queueId", leader["id"]}, {"armyId", army}}, now)["code"], rallyOver);
    EXPECT_FALSE(findBy(ralliesOf(one.player())[0], "player_id", other.player().id));

    ask(one, "guild/expelPlayer", {{"targetPlayerId", one.player().id}});
    EXPECT_EQ(armyOf(one)["status"], 0);
}

TEST_F(Together, ArmiesOfAFormerMemberLeaveTheTerritory) {
    constexpr int buildsTower = 711, comesFromTower = 710;
    const Json& lord = one.player()["Player"];
    // The same fields serve both for founding the tower and for sending the army to it. The place
    // lies three tiles off on both axes, near enough to arrive within the minute waited.
    Json tower = {{"type", 2}, {"x", lord["x"].get<int>() + 3}, {"y", lord["y"].get<int>() + 3}, {"army_id", army}};
    ask(one, "guild/createGuildBuild", tower);
    ask(one, "Guild/gotoGuildBuild", tower);
    wait(60);
    // The march is found by its army and not by its type, since the type is what changes from 711
    // to 710 when the player leaves.
    const auto doing = [this] { return (*findBy(marchesOf(one.player()), "army_id", army))["type"]; };
    ASSERT_EQ(doing(), buildsTower);
    ask(one, "guild/expelPlayer", {{"targetPlayerId", one.player().id}});
    EXPECT_EQ(doing(), comesFromTower);
}

TEST_F(Together, ReadOfEachBattleOfTheirMadeUpAlliesOnce) {
    wait(3000);
    std::set<std::string> fights;
    const Json log = ask(one, "Army/getBattleLog")["log"];
    // The names are joined with their quotation marks, so that "ab" with "c" differs from "a" with
    // "bc". An insertion that fails means that the same pair of fighters stands in the log twice.
    for (const Json& fight : log)
        EXPECT_TRUE(fights.insert(fight["attack_player_name"].dump() + fight["defend_player_name"].dump()).second)
            << fight;
    EXPECT_FALSE(fights.empty());
}

TEST_F(Together, KeepTheCommonRallyOfAMadeUpAllyWhenOneLeaves) {
    for (PlainClient* who : {&one, &other}) {
        const Json rallies = ralliesSeenBy(*who);
        ASSERT_EQ(rallies.size(), 1u);
        // Both players join the same rally of a made-up leader. It had two members, so each of
        // them must then see four.
        ask(*who, "Map/gotoGather", {{"queueId", rallies[0][0]["id"]}, {"armyId", army}});
    }
    for (PlainClient* who : {&one, &other}) EXPECT_EQ(ralliesSeenBy(*who)[0].size(), 4u) << "both ride in it";

    ask(one, "guild/expelPlayer", {{"targetPlayerId", one.player().id}});
    EXPECT_EQ(armyOf(one)["status"], 0);
    const Json rally = ralliesSeenBy(other).at(0);
    EXPECT_EQ(rally.size(), 3u);
    // The rally goes on with three after one has left. In the rally of a made-up leader the
    // player's march is of type ralliesOut, whereas ridesAlong belongs to the rally of another
    // player.
    wait(static_cast<int>(numberIn(rally[0], "end_time") - now) + 1);
    EXPECT_TRUE(findBy(marchesOf(other.player()), "type", ralliesOut));
    wait(1200);
    EXPECT_EQ(armyOf(other)["status"], 0) << "home again";
}

TEST_F(Together, ReadOfAMadeUpAllysRallyOnce) {
    wait(3000);
    const Json noFields = Json::object();
    // The clock moves on by one second for each try, as a call does not always bring a rally. The
    // limit of 100 keeps the test from running forever, and the assertion below then reports it.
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
    // The rally is found through one player, but the log is read by the other. Exactly one more
    // entry shows that the battle was not written down once for each of the two.
    const auto before = fightsOfCaller();
    wait(900);
    EXPECT_EQ(fightsOfCaller(), before + 1);
}

TEST_F(Together, ReinforceEachOther) {
    const auto armiesThere = [&] { return ask(one, "player_help/viewHelpArmy"); };
    const Json before = armiesThere();
    EXPECT_EQ(before.dump().find(other.player()["Player"]["nick"]), std::string::npos)
        << "this player has sent none yet";
    ask(other, "player_help/sendArmy", {{"army_id", army}, {"to_player_id", one.player().id}});
    wait(600);
    const auto madeUp = one.player().hidden["allies"].size();
    const Json after = armiesThere();
    const long long armies = numberIn(after, "current_help_num");
    EXPECT_LE(madeUp + 1, numberIn(after, "max_help_num")) << "a made-up ally has made room as the army came";
    EXPECT_EQ(madeUp + 1, armies);
    // The armies are stored under their index as text, with the newest last: with three armies,
    // the one just sent is at "2".
    const Json& sent = after[std::to_string(armies - 1)];
    EXPECT_EQ(sent["player_nick"], other.player()["Player"]["nick"]);

    // The ally's army fights when the city is attacked.
    one.player()["Player"].update({{"avoid_battle_time", 0}, {"fresh_avoid_battle_time", 0}});
    const Json units = {{{"soldier_id", 10005}, {"soldier_num", 20'000}},
                        {{"soldier_id", 20005}, {"soldier_num", 9'000}}};
    // One wave with a single foe, due at this very moment, so the next second brings the battle.
    one.player().hidden["attackers"] =
        Json::array({Json::array({{{"player_nick", "foe"}, {"end_time", now}, {"army", Json::array({units})}}})});
    const Json standing = unitsOf(other.player(), army);
    wait(1);
    EXPECT_TRUE(letter(other, MailType::DefenceArmyWin) || letter(other, MailType::DefenceArmyLost));
    // Losses in the other player's own army prove that it really fought, whichever side won.
    EXPECT_NE(unitsOf(other.player(), army), standing);

    ask(one, "player_help/letHelpArmyBackHome", {{"ppq_id", sent["ppq_id"]}});
    wait(600);
    EXPECT_EQ(armyOf(other)["status"], 0);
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
    ASSERT_TRUE(letter(one, MailType::AllianceMoveInvite));
    constexpr int onTheWay = 503;
    // A second army starts just before the castle moves. So one army stands in the castle and one
    // is still on its way, and both must come home.
    ask(other, "player_help/sendArmy", {{"army_id", onTheWay}, {"to_player_id", one.player().id}});
    world.takePushes();
    ask(one, "guild/handleChangeCastleLocation", {{"mail_id", (*letter(one, MailType::AllianceMoveInvite))["id"]}});
    // A set of player and type is enough, because only the fact that each was told matters, not
    // how often.
    std::set<std::pair<long long, std::string>> told;
    for (const World::Push& push : world.takePushes()) told.emplace(push.player, push.body.value("type", ""));
    EXPECT_TRUE(told.contains({one.player().id, "send_army"})) << "the client counts the guards anew";
    for (PlainClient* lord : {&one, &other}) EXPECT_TRUE(told.contains({lord->player().id, "round_message"}));
    wait(600);
    for (const int each : {army, onTheWay})
        EXPECT_EQ(other.player()["PlayerArmy"][std::to_string(each)]["status"], 0) << each;
}

TEST_F(Together, AFormerMemberIsAStrangerOnTheMap) {
    // An army is sent out before the player leaves, so that there is a march whose guild_id must
    // drop to 0 together with the castle's.
    ask(one, "map/gotoCollection", {{"x", 600}, {"y", 600}, {"armyId", army}});
    const Json before = castleOf(one, other);
    ask(one, "guild/expelPlayer", {{"targetPlayerId", one.player().id}});
    const Json after = castleOf(one, other);
    EXPECT_EQ(after["guild_id"], 0);
    EXPECT_GT(after["rowversion"], before["rowversion"]) << "or the old flag flies on";
    EXPECT_EQ(marchesOf(one.player()).back()["guild_id"], 0);

    // Single attacks and rallies are both tried with one set of fields. A refusal must come before
    // the army is taken, so its status is still 0 at the end.
    for (const char* attack : {"map/gotoAttackCity", "map/startGather"}) {
        const Json order = {{"x", after["x"]}, {"y", after["y"]}, {"armyId", army}, {"time", 1}};
        EXPECT_EQ(other.ask(attack, order, now)["code"], targetShielded) << attack;
    }
    EXPECT_EQ(armyOf(other)["status"], 0);
}

TEST_F(Strangers, AreCalledToABeastThatTheirAlliesBeat) {
    const Json noFields = Json::object();
    for (PlainClient* lord : {&one, &other}) {
        Call call{world, lord->player(), noFields, now};
        joinAlliance(call, 201);
    }
    Call call{world, one.player(), noFields, now};
    callToRally(call);
    // The two join a minute apart, the other one first, so the rally must remain visible and open
    // to the second as well.
    for (PlainClient* lord : {&other, &one}) {
        wait(60);
        const Json leader = ralliesSeenBy(*lord).at(0)[0];
        ask(*lord, "Map/gotoGather", {{"queueId", leader["id"]}, {"armyId", army}});
    }
    constexpr int gathering = 600, thereAndBack = 120;
    wait(gathering + thereAndBack);
    std::set<long long> told;
    for (const World::Push& push : world.takePushes())
        if (push.body.dump().find("战利品") != std::string::npos) told.insert(push.player);
    for (PlainClient* lord : {&one, &other}) {
        EXPECT_TRUE(told.contains(lord->player().id)) << "the spoils run across the screen";
        const Json* report = letter(*lord, MailType::AtkBossWin);
        ASSERT_TRUE(report);
        EXPECT_FALSE((*report)["data"]["item"].empty());
        EXPECT_EQ(armyOf(*lord)["status"], 0) << "home again";
    }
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
    // The rally was called by a made-up ally, so its way begins at that leader's castle and not at
    // the player's own. The travel time must fit this start too.
    for (const char* axis : {"from_x", "from_y"}) EXPECT_EQ((*march)[axis], leader[axis]);
    EXPECT_EQ(numberIn(*march, "end_time") - numberIn(*march, "create_time"), secondsFor(one.player(), *march, false));
}

TEST_F(Together, OnlyALateArrivalAtARallyCostsTheWholeWay) {
    constexpr int usual = 5;
    one.player().hidden.erase("war");
    const Json leader = startRally(one);
    // The player is moved far away, so that the whole way costs more than the usual 5 and the two
    // prices can be told apart.
    other.player()["Player"].update({{"x", 400}, {"y", 400}});
    const auto price = [&] {
        const Json there = {{"x", leader["from_x"]}, {"y", leader["from_y"]}};
        return numberIn(ask(other, "map/getGotoTime", there), "needMove");
    };
    EXPECT_GT(price(), usual);
    wait(static_cast<int>(numberIn(leader, "end_time") - now) + 1);
    EXPECT_EQ(price(), usual) << "it has set off";
}

TEST_F(Together, NobodyMovesOntoGroundThatIsTakenForOthers) {
    other.player()["PlayerItem"]["21300"] = {{"id", 21300}, {"item_id", 21300}, {"num", 9}};
    one.player()["PlayerGuild"]["rank"] = officer;
    const auto moveTo = [&](const Json& place) {
        return other.ask("map/changeCastleLocation", {{"type", 1}, {"x", place["x"]}, {"y", place["y"]}}, now)["code"];
    };
    // moveOn goes on by five tiles until a move is accepted: it tries (645, 640) first, then (650,
    // 640). As x is kept between calls, the second place lies beyond the first.
    int x = 640;
    const auto moveOn = [&] {
        Json place;
        do place = {{"x", x += 5}, {"y", 640}};
        while (moveTo(place) != 0);
        return place;
    };
    // The castle moves to the first place and then on to the second. The first is thus known to
    // have room for a castle and is free again for the fortress.
    const Json left = moveOn(), home = moveOn();
    ask(one, "guild/createGuildBuild", {{"type", 1}, {"x", left["x"]}, {"y", left["y"]}});
    const Json fortress = one.player().hidden["territory"]["1"].back();
    const Json ally = madeUpAllies(world, one.player()).front();

    ask(other, "guild/expelPlayer", {{"targetPlayerId", other.player().id}});
    const int area = areaAt(numberIn(left, "x"), numberIn(left, "y"));
    const Json seen = ask(other, "map/showBlockNQueue", {{"blockList", {area}}, {"queueList", {area}}})["block"];
    const Json flag = fortress["guild_id"];
    // The defaults make a missing fortress compare as null, so the expectation fails instead of an
    // exception ending the test.
    EXPECT_EQ(seen["Map"].value(fortress["id"].dump(), Json::object()).value("guild_id", Json()), flag);
    EXPECT_TRUE(seen["Guild"].contains(flag.dump())) << "its plate names the alliance";
    EXPECT_EQ(other.ask("map/gotoAttackCity", {{"x", left["x"]}, {"y", left["y"]}, {"armyId", army}}, now)["code"],
              targetShielded);

    // Three kinds of taken ground are tried: the fortress's own tile, the one beside it, and the
    // castle of a made-up ally.
    for (const Json& taken : {left, {{"x", left["x"].get<int>() + 1}, {"y", left["y"]}}, ally["Player"]})
        EXPECT_EQ(moveTo(taken), noRoomForCastle) << taken;
    Json onHome = {{"type", 2}, {"x", home["x"]}, {"y", home["y"]}, {"target_player_id", ally["player_id"]}};
    EXPECT_EQ(one.ask("guild/createGuildBuild", onHome, now)["code"], wrongPlace);
    EXPECT_EQ(one.ask("Guild/inviteChangeCastleLocation", onHome, now)["code"], noRoomForCastle);
}

TEST_F(Together, NeighboursStayWhereSomebodyMovesOrBuildsBesideThem) {
    one.player()["PlayerItem"]["21300"] = {{"id", 21300}, {"item_id", 21300}, {"num", 1}};
    one.player()["PlayerGuild"]["rank"] = officer;
    // Besides testing a landmark, this moves the castle two tiles to its right. The kind is
    // checked first, so no move is asked for beside anything but a home, and the search stops at
    // the first success, which leaves the castle there.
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
    const Json noFields = Json::object();
    Call call{world, other.player(), noFields, ++now};
    settleAlliance(call);
    // Being drawn on the map is not enough: an army sent there must also meet fighters.
    EXPECT_FALSE(foeAt(call, {{"to_x", neighbour->x}, {"to_y", neighbour->y}}).fighters.empty())
        << "an army finds nobody there";
    ask(one, "guild/createGuildBuild", {{"type", 1}, {"x", neighbour->x}, {"y", neighbour->y + 2}});
    EXPECT_TRUE(stands());
    const Json ally = madeUpAllies(world, one.player()).front()["player_id"];
    // After the castle at x + 2 and the building at y + 2, the invitation uses the third side at x
    // - 2. The neighbour is checked again after each step.
    ask(one, "Guild/inviteChangeCastleLocation",
        {{"target_player_id", ally}, {"x", neighbour->x - 2}, {"y", neighbour->y}});
    EXPECT_TRUE(stands());
}

}  // namespace standin::together_test
