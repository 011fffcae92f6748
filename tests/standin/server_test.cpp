/*
 * Plays the part of the game's client against a World in the same process and checks the replies
 * as well as what the player's blocks hold afterwards. GoogleTest builds the fixture anew for each
 * test, so players, mails and alliances made in one test don't reach the next. Time is an argument
 * of the requests and ticks, which lets a test cross days by naming a later second. Where a state
 * would take long to reach by playing, a test writes it straight into the player's blocks before
 * it asks. Some tests call the rules directly instead, others reopen a World over a folder to see
 * what was saved, and the last ones send signed requests to the account platform.
 */
#include "standin/server.h"

#include <gtest/gtest.h>

#include <filesystem>

#include "core/versionConfig.h"
#include "data/activities.h"
#include "data/tables.h"
#include "host/cipher.h"
#include "host/digest.h"
#include "host/files.h"
#include "programs/checkout.h"
#include "standin/alliances.h"
#include "standin/battles.h"
#include "standin/encounters.h"
#include "standin/marches.h"
#include "standin/post.h"
#include "standin/rules.h"
#include "tests/play/complaints.h"
#include "tests/standin/plain_client.h"

namespace server_test {

using standin::Json;
using standin::Ledger;
using standin::numberIn;
using standin::World;

using Client = PlainClient;

// Counted in seconds. Tests add to it to reach a later moment, and nothing here waits for a real
// clock.
constexpr std::int64_t now = PlainClient::start;

// The constructor runs once per test, so the search path is appended and the tables are loaded
// again each time. The path has to come first, since the tables are looked for under it.
class Standin : public testing::Test {
protected:
    Standin() {
        host::files::appendSearchPath(checkout::res());
        data::loadTables();
    }
    // Members are built before the constructor's body runs, so this World exists before the body
    // loads the tables. Its default constructor therefore can't count on what that load brings.
    World world;
};

// Places in the city, as build/lvUp takes them, and not building ids: the hall at place 1015 has
// the build_id "1002" once it reaches level 2.
constexpr int hall = 1015, wall = 1016;

// Checks the price, the single queue and the exact second of completion. The stocks are far above
// the price, so the refusal for the wall comes from the busy queue and not from a lack of means.
TEST_F(Standin, RaisesABuildingForItsPriceAndInItsTime) {
    Client client(world);
    client.player()["Player"].update({{"gold", 1'000'000}, {"food", 1'000'000}, {"wood", 1'000'000}});
    client.player()["PlayerBuff"]["vip_active"]["v"] = 0;  // VIPs build faster
    // Type 1 at level 2, the hall's next step. The pointer is followed unchecked, so the table
    // must have this row; its cost[0] is taken to be the gold part.
    const data::Build& next = *data::buildAt(1, 2);

    const Json reply = client.ask("build/lvUp", {{"position", hall}});
    ASSERT_EQ(reply["code"], 0);
    EXPECT_EQ(reply["data"]["status"], 2);
    EXPECT_EQ(reply["basic"]["Player"]["gold"], 1'000'000 - next.cost[0].value);
    EXPECT_NE(client.ask("build/lvUp", {{"position", wall}})["code"], 0) << "one queue, one building";

    // The two checks lie one second apart: the level is still 1 in the last second of the
    // construction time and 2 as soon as that time has passed in full.
    EXPECT_EQ(client.building(hall, now + next.construction_time - 1)["build_level"], 1);
    const Json raised = client.building(hall, now + next.construction_time);
    EXPECT_EQ(raised["build_level"], 2);
    // Compared with text, since the block holds this id as a string while build_level and status
    // are numbers.
    EXPECT_EQ(raised["build_id"], "1002");
    EXPECT_EQ(raised["status"], 1);
}

// The refund is half of what was really paid, not half of the listed price. With a listed price of
// 2000, the buff brings it to 1000 and 999'000 gold is left; cancelling returns 500, which makes
// 999'500.
TEST_F(Standin, GivesBackHalfThePriceOfACancelledUpgrade) {
    Client client(world);
    client.player()["Player"].update({{"gold", 1'000'000}, {"food", 1'000'000}});
    // The value counts ten-thousandths, so 5000 takes half off the price.
    client.player()["PlayerBuff"]["build_cost_reduce"] = {{"v", 5000}};
    client.ask("build/lvUp", {{"position", hall}});
    const long long left = numberIn(client.player()["Player"], "gold");
    EXPECT_EQ(left, 1'000'000 - data::buildAt(1, 2)->cost[0].value / 2);
    EXPECT_EQ(client.ask("build/cancel", {{"position", hall}})["data"]["status"], 1);
    EXPECT_EQ(numberIn(client.player()["Player"], "gold"), left + (1'000'000 - left) / 2);
    // With the upgrade gone there is nothing to cancel, so the refund can't be collected twice.
    EXPECT_NE(client.ask("build/cancel", {{"position", hall}})["code"], 0);
}

// Gold is plentiful while the other stocks are empty. A handler that took the gold first and
// noticed the missing food or wood afterwards would leave a difference in the blocks. The last
// request covers a method that doesn't exist.
TEST_F(Standin, TakesNothingForARefusedRequest) {
    Client client(world);
    client.player()["Player"].update({{"gold", 1'000'000}, {"food", 0}, {"wood", 0}, {"stone", 0}, {"iron", 0}});
    client.ask("common/ntpdate", {});  // the first request of all brings its own changes
    const Ledger before = client.player().blocks;
    EXPECT_NE(client.ask("build/lvUp", {{"position", wall}})["code"], 0);
    EXPECT_NE(client.ask("Soldier/recruit", {{"position", 1003}, {"soldierId", 10001}, {"num", 50}})["code"], 0);
    EXPECT_NE(client.ask("no/such", {})["code"], 0);
    EXPECT_EQ(client.player().blocks, before);
}

// The code tells how far a request came: noItem means that the handler ran and missed its item,
// notOpenYet that no method goes by this spelling. The second case must also leave a complaint,
// the first must not.
TEST_F(Standin, TakesAMethodInItsOwnSpellingAlone) {
    Client client(world);
    Complaints complaints;
    const auto code = [&](const char* method) { return client.ask(method)["code"]; };
    EXPECT_EQ(code("Item/use"), standin::noItem);
    EXPECT_EQ(code("item/use"), standin::noItem) << "this one has two";
    EXPECT_EQ(complaints.take(), "");
    EXPECT_EQ(code("Item/Use"), standin::notOpenYet);
    EXPECT_NE(complaints.take(), "");
}

TEST_F(Standin, TrainsSoldiersThatAreFetchedWhenDone) {
    Client client(world);
    // With this buff 50 such soldiers take less than a second, as the next test shows, and there
    // would be no moment between the order and its end at which fetching could be refused.
    client.player()["PlayerBuff"].erase("train_troops_speed");
    const auto held = [&] {
        // findBy returns a pointer into this local value, so it has to live until the number is
        // read. A player without such soldiers has no record and counts as 0.
        Json soldiers = client.block("PlayerSoldier");
        const Json* record = standin::findBy(soldiers, "soldier_id", 10001);
        return record ? numberIn(*record, "num") : 0;
    };
    const long long before = held();
    const Json camp = client.ask("Soldier/recruit", {{"position", 1003}, {"soldierId", 10001}, {"num", 50}})["data"];
    const std::int64_t end = numberIn(camp, "work_finish_time");
    EXPECT_GT(end, now);
    // The early attempt is refused and must leave the soldiers in the camp, or the fetch one
    // second later would have nothing to add.
    EXPECT_NE(client.ask("soldier/finishRecruit", {{"position", 1003}}, end - 1)["code"], 0);
    EXPECT_EQ(client.ask("soldier/finishRecruit", {{"position", 1003}}, end)["code"], 0);
    EXPECT_EQ(held(), before + 50);
}

// The promise is worked out as a fraction: the shortened time of one soldier, times 50, and cut to
// whole seconds at the very end. If one took 0.01 seconds, 50 would take 0.5, which is cut to 0,
// so the camp is finished at `now` itself. Rounding up per soldier would give 50 seconds instead.
TEST_F(Standin, DrillsTheFirstSoldiersAtOnceAsTheirCampPromises) {
    Client client(world);
    constexpr int num = 50;
    const data::BuffValue speed = standin::buff(client.player(), "train_troops_speed");
    const double promised = speed.shortened(g_data->soldier.find(10001)->train_time) * num;
    const Json order = {{"position", 1003}, {"soldierId", 10001}, {"num", num}, {"steps", {{"step_set", 100301}}}};
    const Json camp = client.ask("Soldier/recruit", order)["data"];
    EXPECT_EQ(numberIn(camp, "work_finish_time") - now, std::int64_t(promised));
    EXPECT_LT(promised, 1) << "nobody is to spend an hourglass on seconds";
}

// Raises a building so that the first target is reached, leaves its reward untaken and looks for
// it among the letters, first after a minute and then after the week.
TEST_F(Standin, SendsTheUntakenRewardsOfTheFirstWeeksTargets) {
    constexpr int week = 7 * 86'400;
    Client client(world);
    client.player()["PlayerBuild"]["101"]["build_level"] = 9;
    const Json reached = client.block("PlayerTarget");
    const data::Target& first = *g_data->target.find(numberIn(reached[0], "target_id"));
    // Without a reached target the missing letter after a minute would prove nothing, so the test
    // stops here if the level wasn't enough.
    ASSERT_GE(numberIn(reached[0], "current_value"), first.target_value);
    const Json earned = standin::triples({data::targetDrop(first, 1)}, 9);
    const auto comes = [&](std::int64_t at) {
        // Asked for the sake of its time alone; the reply is dropped and the mails are read from
        // the player. The time is rounded down to an even second, which the 60 seconds of margin
        // in both calls absorb.
        client.block("Player", at - at % 2);
        return std::ranges::any_of(standin::mailsOf(client.player()), [&](const Json& letter) {
            const Json& items = letter["mail"]["item"];
            return std::ranges::find(items, earned[0]) != items.end();
        });
    };
    EXPECT_FALSE(comes(now + 60));
    EXPECT_TRUE(comes(now + week + 60));
}

// The first product goes to work, the second waits behind it and the third finds the queue full.
// The cast gives the list one element type, which the braces need.
TEST_F(Standin, LetsAProductWaitForFreeInANewMill) {
    Client client(world);
    const Json order = {{"itemId", g_data->mill.begin()->item}};
    for (const int code : {0, 0, int(standin::queueFull)}) EXPECT_EQ(client.ask("mill/addItem", order)["code"], code);
}

// Rank rises by one step a day, however much was given: 30 donations at once make the member 2 on
// the second day, 3 on the third and 4 on the fourth. There it stays.
TEST_F(Standin, PromotesGenerousMembersUpToOfficer) {
    constexpr int anAlliance = 201, officer = 4;
    constexpr std::int64_t day = 86'400;
    Client client(world);
    ASSERT_EQ(client.ask("guild/applyForGuild", {{"guild_id", anAlliance}})["code"], 0);
    const auto rankAfter = [&](int days) { return numberIn(client.block("PlayerGuild", now + days * day), "rank"); };
    EXPECT_EQ(rankAfter(1), 1);
    // Added after the check of the first day, which shows that a member without donations keeps
    // rank 1. The records go straight into the hidden ledger, under the player's id as text.
    for (int i = 0; i < 30; ++i)
        client.player().hidden["donations"][std::to_string(client.player().id)].push_back({now, 60, 300});
    EXPECT_EQ(rankAfter(2), 2);
    EXPECT_EQ(rankAfter(3), 3);
    EXPECT_EQ(rankAfter(4), officer);
    EXPECT_EQ(rankAfter(5), officer) << "the head remains";
}

// The row that a request names must be for the level of hall which the asking ally shows in its
// own record. A request from someone who isn't among the allies would make findBy return null
// here.
TEST_F(Standin, LetsAlliesAskForHelpWithTheHallThatTheyHave) {
    Client client(world);
    ASSERT_EQ(client.ask("guild/applyForGuild", {{"guild_id", 201}})["code"], 0);
    const Json requests = client.block("PlayerHelp");
    EXPECT_EQ(requests.size(), 2u);
    // `asker` below refers into this value, so it must outlive the loop.
    Json allies = standin::alliesOf(client.player());
    for (const Json& request : requests) {
        const Json& asker = (*standin::findBy(allies, "player_id", request["player_id"]))["Player"];
        EXPECT_EQ(g_data->build.find(numberIn(request, "help_resource_id"))->build_level, asker["fuya_build_level"]);
    }
}

TEST_F(Standin, GivesAGiftToTheNewMemberOfAFirstAlliance) {
    constexpr int first = 201, second = 203, wayToTheAllies = 21400;
    Client client(world);
    const auto greetings = [&] {
        return std::ranges::count_if(standin::mailsOf(client.player()), [](const Json& kept) {
            const Json& mail = kept["mail"];
            // The type is tested first, so that item[0][1] is read just for letters that are known
            // to carry a gift. Letters with an empty item list would have no such entry.
            return mail["type"] == MailType::FirstJointGuild && mail["item"][0][1] == wayToTheAllies;
        });
    };
    EXPECT_EQ(client.ask("guild/applyForGuild", {{"guild_id", first}})["code"], 0);
    EXPECT_EQ(greetings(), 1);
    // The player puts itself out of the alliance, so that the second application is a real
    // joining. The count must still be 1 then: the greeting belongs to the player's first
    // alliance, not to each one.
    client.ask("guild/expelPlayer", {{"targetPlayerId", client.player().id}});
    EXPECT_EQ(client.ask("guild/applyForGuild", {{"guild_id", second}})["code"], 0);
    EXPECT_EQ(greetings(), 1);
}

// Sign-ins follow calendar days, not spans of 24 hours. One at 20:00 blocks another at 23:00, yet
// the next is granted at midnight, four hours after the first.
TEST_F(Standin, OffersTheNextSignInFromMidnightOn) {
    constexpr std::int64_t hour = 3600, day = 24 * hour;
    const std::int64_t midnight = standin::lastMidnight(now);
    Client client(world);
    const auto signs = [&](std::int64_t at) {
        return client.ask("award/doGetSignAward", Json::object(), at)["code"] == 0;
    };
    ASSERT_TRUE(signs(midnight + 20 * hour));
    EXPECT_FALSE(signs(midnight + 23 * hour));
    // The stored date has to be midnight at the latest. Were it 20:00, a button that waits 24
    // hours would stay shut until 20:00 of the next day, though the server would grant the award
    // from midnight on.
    EXPECT_LE(numberIn(client.player()["Player"], "sign_date"), midnight) << "the button waits 24 hours from then";
    EXPECT_TRUE(signs(midnight + day));
}

// Asks for the block once a day for 30 days instead of leaping to the end, then opens each chest
// of the table at that last moment, now + 30 days.
TEST_F(Standin, FillsTheChestsOfTheGrowthFundWithinAMonth) {
    constexpr std::int64_t day = 86'400;
    Client client(world);
    client.player()["Player"]["gift_gem"] = 100'000;
    ASSERT_EQ(client.ask("activity/growthBuy")["code"], 0);
    std::int64_t at = now;
    for (int night = 0; night < 30; ++night) client.block("PlayerGrowth", at += day);
    for (const data::Growth_Number_reward& chest : g_data->growth_number_reward)
        EXPECT_EQ(client.ask("activity/growthGain", {{"type", 2}, {"id", chest.id}}, at)["code"], 0) << chest.number;
}

// Follows a newcomer through 20 evenings. On a day with a ladder exactly one rung can be taken, on
// a day without one none can.
TEST_F(Standin, PromisesANewcomerOnlyGiftsThatCanBeTaken) {
    // The prefix picks the server. The requests below reach this same player, because a default
    // Client plays 88001_qirv and their method starts with s9/ too.
    const std::string uuid = "s9/88001_qirv";
    standin::Player& player = world.playerOf(uuid, now);
    world.tick(now);
    EXPECT_EQ(standin::mailsOf(player).size(), 1) << "no letter leads to a button that isn't there yet";
    // The level would now allow a further letter, but the first one still holds its gift, so the
    // count has to stay at 1.
    player["Player"]["level"] = static_cast<int>(data::setting(data::Setting::act_server_open_lv));
    world.tick(now + 2);
    EXPECT_EQ(standin::mailsOf(player).size(), 1) << "it would hide the gift of the first letter";
    // Clears the way for later letters, which wait while this gift is untaken.
    standin::mailsOf(player)[0]["mail"]["read_flag"] = ReadFlag::taken;
    for (int day = 0; day < 20; ++day) {
        const std::int64_t evening = now + day * 86400 + 4 * 3600;
        world.tick(evening);
        const auto ladder = data::rechargeSteps(day + 1);
        // A predicate that acts: it really sends the request, so count_if tries to take each rung
        // once, in the ladder's order, and a reward granted early on can affect the later ones.
        const auto takes = [&](const data::Act_newbie_recharge* rung) {
            const Json order = {{"id", rung->id}};
            return Client(world).ask("s9/activity/newbieChargeReward", order, evening)["code"] == 0;
        };
        EXPECT_EQ(std::ranges::count_if(ladder, takes), ladder.empty() ? 0 : 1) << "a rung on day " << day + 1;
    }
    EXPECT_EQ(player["PlayerInfo"]["newbie_login"].size(), g_data->act_newbie_sign.size());
}

// The zone is a global that outlives the test, so it is put back at the end. The check is an
// EXPECT for that reason: a failed ASSERT would return before the last line and leave zone 0 to
// the tests that follow.
TEST_F(Standin, EndsAllGiftsOfANewServerTogetherInAnyZone) {
    const std::int64_t zone = std::exchange(standin::zoneSeconds, 0);
    const long long created = numberIn(Client(world).player()["Player"], "create_time");
    EXPECT_EQ(data::signEnd(created), data::costEnd(created));
    standin::zoneSeconds = zone;
}

// A player without a hospital isn't asked to heal. The hospital is written in after the first
// check, and the second one looks at the tasks of the following day.
TEST_F(Standin, OffersOnlyDailyTasksThatCanBeDone) {
    Client client(world);
    const auto isAskedToHeal = [&](std::int64_t at) {
        Json tasks = client.block("PlayerMission", at);
        return standin::findBy(tasks, "mission_type", standin::deed::heal) != nullptr;
    };
    EXPECT_FALSE(isAskedToHeal(now));
    client.player()["PlayerBuild"]["200"] = standin::buildingRecord(200, m_BuildOriginType::hospital, 1, 1007);
    EXPECT_TRUE(isAskedToHeal(now + 86'400));
}

// Spending gems counts towards total_rmb, and five of these items are enough to cross the lords'
// limit. The reference is read again after the purchase and so shows the new sum.
TEST_F(Standin, RanksABigSpenderAmongTheLords) {
    constexpr int lordsOrder = 2091;  // with this item a lord signs up for a battle; other players can't use it
    Client client(world);
    Json& lord = client.player()["Player"];
    lord["gift_gem"] = 10'000;
    const auto isLord = [&] { return data::isLord(double(numberIn(lord, "total_rmb"))); };
    EXPECT_FALSE(isLord());
    ASSERT_EQ(client.ask("Player/shopBuy", {{"shopId", lordsOrder}, {"itemNum", 5}})["code"], 0);
    EXPECT_TRUE(isLord());
}

// Takes the plain figures of marching, gathering and fighting first, then doubles the buffs and
// compares. The order matters, since the buffs stay in the player's blocks once they are set.
TEST_F(Standin, LetsBuffsServeTheArmies) {
    // The Client is gone after this line, but the player belongs to the World, so the reference
    // stays good.
    standin::Player& player = Client(world).player();
    // 10000 ten-thousandths add 100 percent, which doubles the figure.
    const auto twice = [&](std::string name) { player["PlayerBuff"][name] = {{"v", 10000}, {"tmp", Json::array()}}; };
    const auto send = [&](int type) { return standin::sendOut(player, 1, type, 100, 100, 0, now); };
    const auto way = [&](int type) { return numberIn(send(type), "end_time") - now; };
    // Sends the army out, lets it start gathering at `now` and pack up some seconds later. One
    // second shows the speed; an hour stands for a full load, which a faster hand alone wouldn't
    // enlarge.
    const auto gathered = [&](std::int64_t seconds) {
        Json march = send(101);
        standin::unpack(player, march, now);
        standin::packUp(player, march, now + seconds);
        return march["carried"].front().get<long long>();
    };
    // 100 soldiers against 150 of the same kind and no buffs on the other side: plainly a defeat,
    // and a victory once attack, defence and life are doubled.
    const auto beatsMore = [&] {
        const standin::Party foe{{{.nick = "foe", .troops = {standin::troopOf(0, 10001, 150)}}}};
        return standin::fight(standin::partyOf(player, {standin::troopOf(0, 10001, 100)}), foe).won;
    };
    player["PlayerArmyUnit"] = Json::array({{{"army_id", 1}, {"soldier_id", 10001}, {"soldier_num", 20}}});
    const long long plainWay = way(101), inASecond = gathered(1), load = gathered(3600);
    EXPECT_FALSE(beatsMore());

    for (const char* name : {"march_speed", "move_to_npc_speed", "weight_plus"}) twice(name);
    for (const std::string resource : {"gold", "food", "wood", "stone", "iron"})
        twice("collect_" + resource + "_speed");
    for (const std::string figure : {"atk", "def", "life"}) twice("infantry_" + figure + "_plus");
    EXPECT_EQ(way(101), plainWay / 2);
    // Two buffs apply to this type of march and they multiply: 2 times 2 makes a quarter of the
    // way. Adding them up would give a third.
    EXPECT_EQ(way(201), plainWay / 4);
    EXPECT_EQ(gathered(1), 2 * inASecond);
    EXPECT_EQ(gathered(3600), 2 * load);
    EXPECT_TRUE(beatsMore());
}

// The player makes no request that would start the research. That gifts are accepted again after
// the hour shows that it began and ended by itself.
TEST_F(Standin, ResearchesWhatMembersHaveGivenForThoughNoOfficerPlays) {
    constexpr int anAlliance = 201, ready = 1, lasts = 3600;
    const Json gift = {{"scienceType", 11}, {"btn", 1}};
    Client client(world);
    ASSERT_EQ(client.ask("guild/applyForGuild", {{"guild_id", anAlliance}})["code"], 0);
    ASSERT_EQ(client.ask("Guild/getDonate", gift)["code"], 0);
    // Stands for the many donations that would fill the science. While it is ready or in research
    // it refuses further gifts, which the check at now + 2 relies on.
    client.player()["GuildScience"][0].update({{"science_level", 3}, {"status", ready}});
    const auto takesMore = [&](std::int64_t at) { return client.ask("Guild/scienceDonate", gift, at)["code"] == 0; };
    EXPECT_FALSE(takesMore(now + 2));
    EXPECT_TRUE(takesMore(now + 4 + lasts));
}

// Pays through the rules directly, without a request. Paying first credits what has come back
// since, up to the limit: a week restores far more than is missing, yet 5 points leave full - 5.
TEST_F(Standin, GivesSpentStaminaBackWithTime) {
    Client client(world);
    const auto spend = [&](long long points, std::int64_t at) {
        const Json fields;
        standin::Call call{world, client.player(), fields, at};
        standin::pay(call, Consts::AllCurrencyType::Move, points);
        return numberIn(client.player()["Player"], "move");
    };
    const long long full = numberIn(client.player()["Player"], "move_max");
    EXPECT_EQ(spend(full, now), 0);
    EXPECT_THROW(spend(5, now), standin::Refused);
    EXPECT_EQ(spend(5, now + 7 * 24 * 3600), full - 5) << "and never beyond the limit";
}

// Payments at 0, 60 and 120 seconds take 15 points. The first point is due one interval after the
// first payment, so the result is full - 15 + 1. If each payment restarted the count, the point
// would still be 120 seconds away.
TEST_F(Standin, TakesTheWholePriceInStamina) {
    Client client(world);
    const Json fields;
    standin::Call call{world, client.player(), fields, now};
    const long long full = standin::mostStamina(call.player);
    for (int march = 1; march <= 3; ++march, call.now += 60) {
        standin::pay(call, Consts::AllCurrencyType::Move, 5);
        EXPECT_EQ(standin::restoreStamina(call), full - 5 * march);
    }
    // The cast cuts off a fraction of the setting, and the extra second makes up for it.
    call.now = now + static_cast<int>(data::setting(data::Setting::move_in_time)) + 1;
    EXPECT_EQ(standin::restoreStamina(call), full - 14) << "payments don't delay the next point";
}

// From full, 20 are paid and 100 given, which makes full + 80. The hour that follows must neither
// add points nor trim the surplus, so paying 5 leaves full + 75.
TEST_F(Standin, KeepsStaminaThatWasGivenBeyondTheLimit) {
    Client client(world);
    const Json fields;
    standin::Call call{world, client.player(), fields, now};
    const long long full = standin::mostStamina(call.player);
    standin::pay(call, Consts::AllCurrencyType::Move, 20);
    standin::give(call, {Consts::DropType::Resource, Consts::AllCurrencyType::Move, 100});
    call.now += 3600;
    standin::pay(call, Consts::AllCurrencyType::Move, 5);
    EXPECT_EQ(standin::restoreStamina(call), full + 75);
}

// Letters of advice hold back until the first gift is taken, then come one by one. After the long
// absence several are due, and still one arrives in the first minute and one in the second.
TEST_F(Standin, AdvisesANewPlayerByLettersOneAtATime) {
    Client client(world);
    const auto letters = [&] {
        return std::ranges::count_if(mailsOf(client.player()), [](const Json& letter) {
            return letter["mail"]["type"] == MailType::PlayerCreateAcountTip;
        });
    };
    // Lives through the span second by second, with a sign of life from the client every half
    // minute. Both ends are included, so the next stay starts one second later and no second is
    // ticked twice.
    const auto stay = [&](std::int64_t from, std::int64_t until) {
        for (std::int64_t at = from; at <= until; ++at) {
            if (at % 30 == 0) client.ask("common/setOnlineTimestamp", Json::object(), at);
            world.tick(at);
        }
    };
    stay(now, now + 40);
    EXPECT_EQ(letters(), 0) << "they would hide the gift of the first letter";
    const Json gift = standin::mailsOf(client.player())[0]["mail"]["id"];
    ASSERT_EQ(client.ask("Mail/fetchItem", {{"mailIds", {gift}}}, now + 40)["code"], 0);
    stay(now + 41, now + 119);
    EXPECT_EQ(letters(), 1);
    stay(now + 120, now + 130);
    EXPECT_EQ(letters(), 2);
    const std::int64_t back = now + 20000;  // by then all are due
    stay(back, back + 59);
    EXPECT_EQ(letters(), 3);
    stay(back + 60, back + 119);
    EXPECT_EQ(letters(), 4);
}

// Files twice as many letters as may stay. Those without a gift make room from the oldest on,
// while the welcome letter keeps its place at the front because its gift is untaken.
TEST_F(Standin, LetsOldMailGoButForItsGifts) {
    Client client(world);
    // A value and not a reference, since filing and dropping letters changes the list it comes
    // from.
    const Json welcome = standin::mailsOf(client.player())[0];
    ASSERT_FALSE(welcome["mail"]["item"].empty());
    long long newest = 0;
    for (int i = 0; i < 2000; ++i)
        newest = numberIn(
            standin::fileMail(client.player(), {.box = standin::Box::hunting, .type = MailType::System}, now), "id");
    const Json& kept = standin::mailsOf(client.player());
    EXPECT_LE(kept.size(), 1000u);
    EXPECT_EQ(kept.front(), welcome);
    EXPECT_EQ(kept.back()["mail"]["id"], newest);
}

// Both clients play the same account. Entering on the second ends the session of the first, which
// is answered with 9999 from then on.
TEST_F(Standin, LetsOneDeviceInAtATime) {
    Client first(world), second(world);
    first.enter();
    EXPECT_EQ(first.ask("data/index")["code"], 0);
    second.enter();
    EXPECT_EQ(first.ask("data/index")["code"], 9999);
    EXPECT_EQ(second.ask("data/index")["code"], 0);
}

TEST_F(Standin, FindsEveryPlayerAgain) {
    // The process id keeps test runs at the same time out of each other's folder, and removing it
    // first clears what a broken run may have left.
    const auto folder = std::filesystem::temp_directory_path() / ("standin-" + std::to_string(getpid()));
    std::filesystem::remove_all(folder);
    Ledger before;
    Json mails;
    {
        // This World ends with the inner block, before the next one opens the same folder, so
        // whatever it saves on its way out is there to be found.
        World kept(folder.string());
        Client client(kept), elsewhere(kept, "88002_qirv");
        client.enter();
        elsewhere.enter();
        kept.tick(now);
        standin::sendMail(kept, elsewhere.player(), {.box = standin::Box::chat, .type = MailType::System}, now);
        kept.tick(now);
        mails = standin::mailsOf(elsewhere.player());
        // Comes after the last tick, so the tag is found again only if saving doesn't depend on a
        // further one.
        client.ask("player/updatePushTag", {{"pushTag", {4}}});
        before = client.player().blocks;
    }
    World found(folder.string());
    Client client(found);
    EXPECT_EQ(client.player().blocks, before);
    EXPECT_EQ(client.block("Player")["push_tag"], Json::array({4}));
    EXPECT_EQ(standin::mailsOf(Client(found, "88002_qirv").player()), mails) << "also letters from others";
    // A reopened World must go on with fresh ids; starting its count anew could hand out the id of
    // a saved player.
    Client newcomer(found, "88003_qirv");
    EXPECT_NE(newcomer.player().id, Client(found, "88002_qirv").player().id);
    std::filesystem::remove_all(folder);
}

TEST_F(Standin, WritesNothingWhileNothingChanges) {
    const auto folder = std::filesystem::temp_directory_path() / ("standin-still-" + std::to_string(getpid()));
    std::filesystem::remove_all(folder);
    World kept(folder.string());
    Client(kept).ask("Guild/getMissionRank");
    std::int64_t time = now;
    while (time < now + 4) kept.tick(++time);
    // Shows that the first four ticks did write. Otherwise an empty folder at the end could just
    // mean that nothing is ever saved.
    ASSERT_FALSE(std::filesystem::is_empty(folder));
    std::filesystem::remove_all(folder);
    // Starts from an empty folder, so that any file found after six more ticks was written without
    // a change.
    std::filesystem::create_directory(folder);
    while (time < now + 10) kept.tick(++time);
    EXPECT_TRUE(std::filesystem::is_empty(folder));
    std::filesystem::remove_all(folder);
}

// The player is created at `now` and comes back three days later. The march is measured from that
// later moment, so the prey has to be close to the city then, not just on the first day.
TEST_F(Standin, LeadsToTheFirstPreyInSecondsAlsoDaysLater) {
    constexpr int seconds = 6;
    constexpr std::int64_t later = now + 3 * 86'400;
    Client client(world);
    client.block("Player");
    client.ask("player/tutorialCheck", {{"type", 1}}, later);
    const Json prey = client.ask("map/getNpcPosition", Json::object(), later)["data"];
    const Json order = {{"armyId", 501}, {"x", prey["x"]}, {"y", prey["y"]}};
    ASSERT_EQ(client.ask("map/gotoAttackNpc", order, later)["code"], 0);
    EXPECT_LE(numberIn(standin::marchesOf(client.player())[0], "end_time"), later + seconds);
}

// The prefix s2/ leads the same account to a second server, where it gets a player with an id of
// its own. The list of servers then names both.
TEST_F(Standin, KeepsTheServersApart) {
    World apart;
    Client client(apart);
    const long long id = client.block("Player")["id"];
    const Json there = client.ask("s2/data/index", {{"name", {"Player"}}})["data"]["Player"];
    EXPECT_EQ(there["server_id"], 2);
    EXPECT_NE(there["id"], id);
    const Json played =
        Json::parse(apart.serve({"/login_server/getPlayerServerList", "", "uuid=88001_qirv"}, double(now)).text);
    EXPECT_EQ(played["list"].size(), 2);
}

// ---- the account platform

class Platform {
public:
    explicit Platform(World& world) : world_(world) {}

    // `fields` are the signed ones, in order.
    Json ask(const std::string& path, const std::vector<std::pair<std::string, std::string>>& fields,
             std::int64_t at = now, const std::string& key = versionConfig().userPlatformSignKey) {
        // The query gets the encoded values, the signature the raw ones strung together without
        // their names. That is why the order of the fields counts: another order gives another
        // hash.
        std::string query, text;
        for (const auto& [name, value] : fields) {
            query += name + "=" + host::percentEncode(value) + "&";
            text += value;
        }
        const std::string source = versionConfig().userPlatformSource, time = std::to_string(at);
        query += "source=" + source + "&timestamp=" + time + "&skey=" + host::sha1(text + source + time + key);
        // The World's clock stays at `now` whatever `at` says, so a caller can send a stale
        // timestamp by passing an earlier `at`.
        return Json::parse(world_.serve({"/account" + path, query, ""}, double(now)).text);
    }
    // Passwords travel encrypted, and the signature covers the encrypted text.
    static std::string secret(const std::string& password) {
        return host::encrypt(password, versionConfig().userPlatformPasswordKey);
    }

private:
    World& world_;
};

// Each refusal has its own code: 1003 for a name that is taken, 1002 for a wrong password, 1012
// for a signature made with another key and 1013 for a timestamp an hour old. The ampersand in the
// name would split the query if it weren't encoded.
TEST_F(Standin, RegistersAnAccountAndKnowsItAgain) {
    Platform platform(world);
    const auto account = [&](const char* password) {
        return std::vector<std::pair<std::string, std::string>>{{"user_account", "lord & lady"},
                                                                {"password", Platform::secret(password)}};
    };
    ASSERT_EQ(platform.ask("/auth/register/", account("secret1"))["status"], "success");
    EXPECT_EQ(platform.ask("/auth/register/", account("secret1"))["message"], "1003");
    EXPECT_EQ(platform.ask("/auth/login.php", account("secret2"))["message"], "1002");
    EXPECT_EQ(platform.ask("/auth/login.php", account("secret1"), now, "WRONG")["message"], "1012");
    EXPECT_EQ(platform.ask("/auth/login.php", account("secret1"), now - 3600)["message"], "1013");
    EXPECT_EQ(world.shared.dump().find("secret1"), std::string::npos) << "no password is kept";

    // The token from the platform serves as the session id at the login server, which answers with
    // the account's uid as text. The same number opens the uuid 88001_qirv of the tests above.
    const Json in = platform.ask("/auth/login.php", account("secret1"));
    const std::string body = "json=" + Json{{"sessionId", in["user_token"]}, {"channel", "qirv"}}.dump();
    const Json verified = Json::parse(world.serve({"/login_server/login", "", body}, double(now)).text)["returnMsg"];
    EXPECT_EQ(verified["status"], "success");
    EXPECT_EQ(verified["uid"], "88001");
}

// The same binding is tried twice, and only the verified code in between turns 1007 into success.
// Afterwards the phone number and the new password open the account.
TEST_F(Standin, BindsAQuickAccountToAPhoneThatAnsweredItsCode) {
    Platform platform(world);
    const Json quick = platform.ask("/auth/registerQuick.php", {});
    const std::string guest = quick["user_account"], phone = "13800138000";
    const auto bind = [&] {
        return platform.ask("/mobileauth/bindMobile/", {{"user_account", guest},
                                                        {"country_code", "86"},
                                                        {"password", Platform::secret(quick["password"])},
                                                        {"user_account_new", phone},
                                                        {"password_new", Platform::secret("another1")}});
    };
    EXPECT_EQ(bind()["message"], "1007");
    platform.ask("/mobileauth/getVerification/", {{"user_account", phone}, {"country_code", "86"}});
    // Read from the World's shared state, since no message reaches a phone here.
    const std::string code = world.shared["phoneCodes"][phone]["code"];
    const auto verify = [&](const std::string& code) {
        return platform.ask("/mobileauth/verify/",
                            {{"user_account", phone}, {"country_code", "86"}, {"password_code", code}});
    };
    // A wrong try is refused but doesn't use up the code: the right one is still accepted after
    // it.
    EXPECT_EQ(verify("0")["message"], "1007");
    EXPECT_EQ(verify(code)["status"], "success");
    EXPECT_EQ(bind()["status"], "success");
    EXPECT_EQ(platform.ask("/auth/login.php",
                           {{"user_account", phone}, {"password", Platform::secret("another1")}})["status"],
              "success");
}

}  // namespace server_test
