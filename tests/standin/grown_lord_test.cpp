// The daily counts, offers and letters of a lord who has played for some weeks.
#include <gtest/gtest.h>

#include <map>
#include <set>

#include "data/prices.h"
#include "data/tables.h"
#include "host/files.h"
#include "programs/checkout.h"
#include "standin/encounters.h"
#include "standin/land.h"
#include "standin/marches.h"
#include "standin/rules.h"
#include "state/mailTypes.h"
#include "tests/play/complaints.h"
#include "tests/standin/plain_client.h"

namespace grown_lord_test {

using standin::Json;
using standin::numberIn;
using standin::World;

// A constant start keeps the results independent of the real clock. Tests add seconds to it, and
// one relies on its place in the week: Monday begins 56 hours later.
constexpr std::int64_t now = PlainClient::start;

// A rich mid-game lord with a single task.
class Grown : public testing::Test {
protected:
    // Puts all buildings into the same status and drops the research, so that work begun in the
    // ready-made account can't get in the way of an order. Half of the 100 pieces of item 20701
    // are spent by the test that speeds up research.
    Grown() {
        for (Json& building : player["PlayerBuild"]) building["status"] = 1;
        player["PlayerScience"] = Json::array();
        player["PlayerItem"]["20701"] = {{"id", 20701}, {"item_id", 20701}, {"num", 100}};
    }
    // The lord must own a building of this kind, since findBy gives a null pointer when nothing
    // matches.
    const Json& buildingOf(int kind) { return *standin::findBy(player["PlayerBuild"], "origin_build_id", kind); }
    // Replaces the whole list, so the task is found at PlayerMission[0] in the record and in the
    // answers. An ordinary task gets a maximum of 1000, far above the 20 soldiers or traps that a
    // test makes, and so its count can be read before it ends. The id of 1 is what a test names
    // when it has the task replaced.
    void begin(const data::Mission& task) {
        player["PlayerMission"] = {{{"id", 1},
                                    {"mission_id", task.id},
                                    {"mission_type", task.mission_type},
                                    {"current_mission_number", 0},
                                    {"max_mission_number", data::isMainTask(task.mission_type) ? 0 : 1000},
                                    {"status", 0}}};
    }
    // Sends army 501 to the nearest stronghold, whose place it returns.
    Json occupyStronghold(std::int64_t at) {
        // The search starts from the area in which the lord's castle stands.
        const int area = standin::areaAt(numberIn(player["Player"], "x"), numberIn(player["Player"], "y"));
        const Json found =
            client.ask("map/findItem", {{"blockId", area}, {"elementId", data::kStrongholdElement}}, at)["data"]["npc"];
        if (found.empty()) return nullptr;
        const Json place{{"x", found[0]["x"]}, {"y", found[0]["y"]}};
        const Json order{{"x", place["x"]}, {"y", place["y"]}, {"armyId", 501}};
        // A refused order gives null, as does a search without a result, so callers ask is_object
        // before they use the place.
        return client.ask("map/gotoCollection", order, at)["code"] == 0 ? place : Json();
    }
    // Sends army 501 to the nearest robbers whom no other lord has just beaten.
    std::optional<bool> beatRobbers() {
        // Every unit is filled up to 20,000 soldiers, so that the strength of the account's own
        // army doesn't decide the fight.
        for (Json& unit : player["PlayerArmyUnit"]) unit.update({{"soldier_id", 10001}, {"soldier_num", 20'000}});
        const Json noFields = Json::object();
        standin::Call call{world, player, noFields, now};
        std::optional<bool> won;
        // won stays empty as long as hunt has no outcome to give, and then the next lair is tried.
        // The test is for a value, not for a victory: a defeat also ends the search, and callers
        // see it as false.
        for (const standin::Landmark& lair : standin::landmarksAround(618, 602, 3))
            if (!won && lair.kind == data::m_MapOriginType::monster_small)
                won = standin::hunt(call, standin::sendOut(player, 501, 201, lair.x, lair.y, lair.id, now));
        return won;
    }

    // Runs as the initializer of player. The search path and the flag have to be set before
    // client.player() is called, because that call brings the account into being.
    standin::Player& grownPlayer() {
        host::files::appendSearchPath(checkout::res());
        world.accountsBeginGrown = true;
        return client.player();
    }

    // The order of these three members matters, since they are initialized from top to bottom: the
    // client needs the world, and grownPlayer needs both. The constructor's body runs after them
    // and can already change the player.
    World world;
    PlainClient client{world};
    // A reference to the record that the server works on, so a test can arrange a state directly
    // and read the outcome without asking for it.
    standin::Player& player = grownPlayer();
};

TEST_F(Grown, CountsForTheTasksWhatIsFinishedAtOnceForGems) {
    using namespace m_BuildOriginType;
    // Starts from no traps at all, so that the 20 new ones don't depend on what the account
    // already has.
    player["PlayerTrap"] = Json::array();
    player["PlayerSoldierInjured"] = {{{"id", 1}, {"soldier_id", 10001}, {"num", 20}}};
    struct Case {
        int deed;
        const char* method;
        Json fields;
    };
    // The first entry names its type, from which the type of the whole list is deduced; the others
    // can then do with bare braces.
    for (const auto& [deed, method, fields] :
         {Case{standin::deed::train, "Soldier/recruit", {{"position", 1003}, {"soldierId", 10001}, {"useGem", 1}}},
          {standin::deed::makeTraps,
           "trap/produce",
           {{"position", buildingOf(workshop)["position"]}, {"trapId", g_data->trap.begin()->id}, {"useGem", 1}}},
          {standin::deed::heal,
           "soldier/cureInjuredSoldier",
           {{"gem_flag", 1}, {"soldier_injured", {{{"id", 1}, {"soldier_id", 10001}, {"num", 20}}}}}}}) {
        SCOPED_TRACE(method);
        // Takes the first task in the table that counts this deed. begin sets its count to 0, so
        // 20 pieces must give exactly 20.
        begin(*std::ranges::find(g_data->mission, deed, &data::Mission::mission_type));
        Json order = fields;
        // Added to all three orders, though the cure also states its number for each kind of
        // wounded soldier.
        order["num"] = 20;
        const Json reply = client.ask(method, order);
        EXPECT_EQ(reply["basic"]["PlayerMission"][0]["current_mission_number"], 20) << reply["code"];
    }
}

TEST_F(Grown, CountsForTheTargetsWhatIsDoneWhereTheyLead) {
    constexpr int advanceTwice = 14, buyInTheStore = 22, armour = 2000100, iron = 90100;
    player["PlayerInfo"]["sub_day"] = 7;
    Json taken = Json::array();
    // Marks all targets but the two under test as taken, so that neither waits behind others for
    // its turn to be offered.
    for (const data::Target& row : g_data->target)
        if (row.id != advanceTwice && row.id != buyInTheStore) taken.push_back(row.id);
    player.hidden["targetsTaken"] = taken;
    // Gives -1 for a target that isn't on offer, which keeps that case apart from a target at 0.
    // The offer is copied into a variable because entry points into it.
    const auto reached = [this](int target) {
        Json offered = client.block("PlayerTarget");
        const Json* entry = standin::findBy(offered, "id", target);
        return entry ? numberIn(*entry, "current_value") : -1;
    };
    EXPECT_EQ(reached(advanceTwice), 0);
    EXPECT_EQ(reached(buyInTheStore), 0);

    Json& wearer = player["PlayerGeneral"][0];
    // The general must wear the armour that is to be improved, and the iron and ores put in the
    // bag below are what the smithy uses up for it.
    wearer["armor_id"] = armour;
    standin::addCount(player["PlayerEquipment"], "item_id", iron, 1);
    for (const int ore : {30301, 30401})
        player["PlayerItem"][std::to_string(ore)] = {{"id", ore}, {"item_id", ore}, {"num", 4}};
    // The answer isn't looked at, since the target's count only rises to 1 if the step succeeded.
    client.ask("Smithy/levelUp", {{"itemId", armour}, {"generalId", wearer["general_id"]}});
    EXPECT_EQ(reached(advanceTwice), 1);
    client.ask("Guild/shopBuy", {{"itemId", player["GuildShop"][0]["item_id"]}, {"itemNum", 1}});
    EXPECT_EQ(reached(buyInTheStore), 1);
}

TEST_F(Grown, HearsOnceOfEachStepOfTheLadders) {
    constexpr int day = 86'400;
    // Counts the letters received so far, not those of this visit. An unchanged number therefore
    // means that nothing was sent again.
    const auto letters = [this](std::int64_t time) {
        client.block("Player", time - time % 2);
        return std::ranges::count_if(player.hidden["mails"], [](const Json& letter) {
            return letter["mail"].value("msg", "").find("在左侧便能找到") != std::string::npos;
        });
    };
    EXPECT_EQ(letters(now), 0) << "the player may look there first";
    EXPECT_EQ(letters(now + 300), 1);
    // Ten seconds later the step is still the same one and must not be announced a second time. A
    // day after the start the next step has its turn.
    EXPECT_EQ(letters(now + 310), 1);
    EXPECT_EQ(letters(now + day), 2);
}

TEST_F(Grown, ReachesTheLadderOfPurchasesThoughNobodyCanPay) {
    constexpr std::int64_t day = 86'400;
    player["Player"]["rmb_gem"] = 0;
    client.ask("activity/charge");
    std::int64_t at = now;
    // The visit moves the clock in its own argument, so after the loop at stands three days after
    // the start, and the rewards are asked for at that time.
    for (int night = 0; night < 3; ++night) client.block("Player", at += day);
    // All five steps must be open by then, although rmb_gem was set to 0 and nothing was bought.
    for (const int step : {60, 300, 1000, 3000, 6000})
        EXPECT_EQ(client.ask("activity/chargeReward", {{"gem", step}}, at)["code"], 0) << step;
}

TEST_F(Grown, GetsUntakenRewardsOfTheLastRoundOfActivitiesByMail) {
    constexpr int day = 86'400, ticket = 52003;
    // The reward of the first day is taken here and so must not come by mail. The ten turns of the
    // wheel reach a chest that is left closed on purpose.
    ASSERT_EQ(client.ask("activity/loginReward", {{"days", 1}})["code"], 0);
    ASSERT_EQ(client.ask("activity/wheelPlay", {{"num", 10}})["code"], 0);
    // Adds up the tickets in all letters about the last round. A gift is a triple with the item at
    // index 1 and the number at index 2.
    const auto ticketsSent = [this](std::int64_t time) {
        client.block("Player", time);
        int sent = 0;
        for (const Json& letter : player.hidden["mails"])
            if (letter["mail"].value("msg", "").starts_with("上一轮活动"))
                for (const Json& gift : letter["mail"]["item"]) sent += gift[1] == ticket ? gift[2].get<int>() : 0;
        return sent;
    };
    EXPECT_EQ(ticketsSent(now + 60), 0);
    EXPECT_EQ(ticketsSent(now + 10 * day), 4) << "for the second login, and from the wheel's first chest";
    // The sum runs over old letters too, so 4 again means that the later visit sent nothing more.
    EXPECT_EQ(ticketsSent(now + 10 * day + 60), 4);
}

TEST_F(Grown, GetsOffersAtActivitiesThatDontUndercutTheShops) {
    // Both lookups are dereferenced at once, so the numbers used below must be rows of the shop
    // and the market.
    const auto inShop = [](int good) -> long long { return data::shopPrice(*g_data->shop.find(good), {})->now; };
    const auto inMarket = [](int good) -> long long { return g_data->market.find(good)->show_price * data::priceUnit; };
    const long long sacrifice = data::priceOfRow(10023).num, tenSacrifices = data::priceOfRow(10024).num;
    const auto para = [this](const char* page) { return client.ask(page)["data"]["activity"]["activity_para"]; };
    // Gems for one piece of each item.
    const std::map<int, long long> prices = {{10700, 1},
                                             {20202, inShop(1045)},
                                             {20701, inShop(1101)},
                                             {20702, inShop(1102)},
                                             {20801, inShop(1103) / 6},
                                             {20901, inShop(1106) / 6},
                                             {21804, inShop(2007)},
                                             {22501, inShop(1121)},
                                             {22502, inShop(1122)},
                                             {40105, inMarket(16) / 10},
                                             {51021, inMarket(14) / 10},
                                             {52002, inMarket(18)},
                                             {52003, numberIn(para("activity/wheel"), "gem")},
                                             {52005, sacrifice}};
    const auto worth = [&](const Json& things) {
        long long gems = 0;
        for (const Json& thing : things) gems += prices.at(thing[1]) * thing[2].get<long long>();
        return gems;
    };
    // An offer must cost between half and nine tenths of what the same things cost elsewhere. With
    // 100 gems elsewhere, 50 and 90 pass, while 49 fails with 98 < 100 and 91 with 910 > 900.
    // Multiplying both sides avoids rounding.
    const auto expectOffer = [](long long price, long long elsewhere, const std::string& what) {
        EXPECT_GE(price * 2, elsewhere) << what;
        EXPECT_LE(price * 10, elsewhere * 9) << what;
    };
    const Json sale = para("activity/panicShow")["reward"][0]["ar"][0]["items"], trades = para("activity/exchangeShow");
    for (const Json& good : sale) expectOffer(good["price"], worth(good["drop"]), good.dump());
    const Json altar = client.ask("player/getSacrificeGM")["data"];
    expectOffer(altar["gem"], sacrifice, "one sacrifice");
    expectOffer(altar["gemMulti"], tenSacrifices, "ten sacrifices");
    // Trades are held to the lower bound alone: what is given away must be worth at least half of
    // what comes back.
    for (const Json& trade : trades["reward"]) EXPECT_GE(worth(trade["consume"]) * 2, worth(trade["drop"])) << trade;
}

TEST_F(Grown, ScoresMoreForBetterSoldiersInTheMatch) {
    const auto score = [this] {
        return numberIn(client.ask("limit_match/showLimitMatch")["data"]["player_today_match"], "score");
    };
    ASSERT_EQ(score(), 0);
    // Returns how much the score has grown, so the second kind of soldier isn't credited with the
    // points of the first. Both orders are for 100 soldiers, which leaves their kind as the one
    // difference.
    const auto train = [&](int soldier) {
        const long long before = score();
        client.ask("Soldier/recruit", {{"position", 1003}, {"soldierId", soldier}, {"useGem", 1}, {"num", 100}});
        return score() - before;
    };
    const long long simple = train(10001);
    EXPECT_GT(simple, 0);
    EXPECT_GT(train(10005), 2 * simple) << "they have more than twice the power";
}

TEST_F(Grown, FightsTheFirstStageOfTheMatchWhenTheClockWasSetBack) {
    const auto stage = [this](std::int64_t time) {
        return client.ask("limit_match/showLimitMatch", Json::object(), time)["data"]["today_match"];
    };
    // The later time has to be asked first. Only then does the second question, 1000 seconds
    // earlier, come from a clock that runs behind what the server has already seen.
    const Json first = stage(now);
    EXPECT_EQ(stage(now - 1000), first);
}

TEST_F(Grown, GetsByMailTheGiftsOfANewServersLastPeriod) {
    constexpr int day = 86'400;
    // Makes the lord one day old on server 9, so that the first period is still running at the
    // first visit.
    player["Player"].update({{"server_id", 9}, {"create_time", now - day}});
    const auto letters = [this](std::int64_t time) {
        client.block("Player", time);
        return std::ranges::count_if(player.hidden["mails"], [](const Json& letter) {
            // A letter without items wouldn't hand over anything, so it doesn't count as a gift.
            return letter["mail"].value("msg", "").starts_with("上一期开服充值") && !letter["mail"]["item"].empty();
        });
    };
    EXPECT_EQ(letters(now), 0);
    // Five days later the period is over and its letter is there. The visit of the day after must
    // not send it again.
    EXPECT_EQ(letters(now + 5 * day), 1);
    EXPECT_EQ(letters(now + 6 * day), 1);
}

TEST_F(Grown, GoesOnWithATaskThatHasTakenThePlaceOfAnother) {
    const data::Mission& task =
        *std::ranges::find(g_data->mission, data::trainInfantry, &data::Mission::mission_target2);
    begin(task);  // as if it had been saved while the task didn't count up to a number
    // Trains exactly the number in the task's row. The saved maximum is the 0 or 1000 from begin,
    // so the task can't be judged by that alone and must still show status 1 in this answer.
    const Json order = {{"position", 1003}, {"soldierId", 10001}, {"useGem", 1}, {"num", task.mission_number}};
    EXPECT_EQ(client.ask("Soldier/recruit", order)["basic"]["PlayerMission"][0]["status"], 1);
}

TEST_F(Grown, GoesOnWithMainTasksThatWereAddedLater) {
    constexpr int allFinished = 3;
    const data::Mission& task =
        *std::ranges::find(g_data->mission, data::trainInfantry, &data::Mission::mission_target2);
    begin(task);
    // Saved like this, the lord had come to the end of the main tasks. Since the row names a next
    // task, the following order must bring that one into the list.
    player["PlayerMission"][0]["status"] = allFinished;
    const Json order = {{"position", 1003}, {"soldierId", 10001}, {"useGem", 1}, {"num", 20}};
    EXPECT_EQ(client.ask("Soldier/recruit", order)["basic"]["PlayerMission"][0]["mission_id"], task.next_mission_id);
}

TEST_F(Grown, GetsTheRewardOfAReplacedTaskByMail) {
    const data::Mission& task = *std::ranges::find(g_data->mission, standin::deed::train, &data::Mission::mission_type);
    // Worked out before the task is replaced, with the lord's level at this moment, because the
    // gifts depend on both.
    const Json earned = standin::triples(task.drop, standin::levelOf(player, 1));
    begin(task);
    // Complete but not yet collected: that is the state in which replacing the task could lose its
    // reward.
    player["PlayerMission"][0]["status"] = int(standin::taskStatus::complete);
    ASSERT_EQ(client.ask("mission/refreshDailyMission", {{"current_id", 1}})["code"], 0);
    EXPECT_NE(player["PlayerMission"][0]["mission_id"], task.id);
    // The whole list of items must match, so a letter with other or additional gifts isn't
    // accepted.
    EXPECT_TRUE(std::ranges::any_of(player.hidden["mails"],
                                    [&](const Json& letter) { return letter["mail"]["item"] == earned; }));
}

TEST_F(Grown, GetsUntakenRewardsOfYesterdaysTasksByMail) {
    constexpr int day = 86'400, complete = 1;
    const data::Mission& task = *std::ranges::find(g_data->mission, standin::deed::train, &data::Mission::mission_type);
    const Json earned = standin::triples(task.drop, standin::levelOf(player, 1));
    // Counts the letters with exactly this reward. The comparison with before leaves out those
    // that the account may hold from earlier.
    const auto letters = [&](std::int64_t time) {
        client.block("Player", time);
        return std::ranges::count(player.hidden["mails"], earned,
                                  [](const Json& letter) { return letter["mail"]["item"]; });
    };
    begin(task);
    player["PlayerMission"][0]["status"] = complete;
    const auto before = letters(now);
    EXPECT_EQ(letters(now + day), before + 1);
    // The new day has also set the task back to its beginning.
    EXPECT_EQ(player["PlayerMission"][0]["status"], 0);
    // The turn of the day has changed the list, so the same task is put in again. This time the
    // count is full while the status still says 0, and the reward must be sent all the same.
    begin(task);
    player["PlayerMission"][0]["current_mission_number"] = player["PlayerMission"][0]["max_mission_number"];
    EXPECT_EQ(letters(now + 2 * day), before + 2) << "it ended after the player had left";
}

TEST_F(Grown, FindsEachThingOnceInALetterAboutSeveralTasks) {
    constexpr int day = 86'400;
    // The first visit fills the list with the tasks of the day; all of them are then marked
    // complete, so that the next day has several rewards to send at once.
    client.block("Player");
    for (Json& mission : player["PlayerMission"]) mission["status"] = int(standin::taskStatus::complete);
    client.block("Player", now + day);
    for (const Json& letter : player.hidden["mails"]) {
        // A fresh set for each letter: the same thing may come in two letters, but within one its
        // amounts must be added up in a single entry. Type and number together name a thing.
        std::set<std::string> named;
        for (const Json& gift : letter["mail"]["item"])
            EXPECT_TRUE(named.insert(gift[0].dump() + " " + gift[1].dump()).second) << letter;
    }
}

TEST_F(Grown, GetsThePrizesForArcheryAlsoWhileAway) {
    constexpr int day = 86'400, unrivalled = 1000;
    // One count covers the prizes of both rankings, the local and the global one, which is why a
    // finished round adds 2.
    const auto prizes = [this](std::int64_t time) {
        client.block("Player", time);
        return std::ranges::count_if(player.hidden["mails"], [](const Json& letter) {
            const Json& type = letter["mail"]["type"];
            return type == MailType::ArcheryLocalRankAward || type == MailType::ArcheryGlobalRakAward;
        });
    };
    ASSERT_EQ(client.ask("Arrow/main")["code"], 0);
    // Written straight into the round's record, which stands for having shot. It has to be there
    // before the round ends, since the prizes are settled from it.
    player.hidden["round"]["archer"]["best"] = unrivalled;
    const auto before = prizes(now);
    EXPECT_EQ(prizes(now + 10 * day), before + 2) << "the next round has begun";
    EXPECT_EQ(prizes(now + 11 * day), before + 2);
}

TEST_F(Grown, KeepsAnItemThatWouldDoNothing) {
    const data::Master& top = g_data->master.back();
    // Leaves nothing for the three items to add: the level and experience of the last row, a high
    // vip_level, and a shield that lasts another day.
    player["Player"].update({{"level", top.level},
                             {"current_exp", top.exp},
                             {"vip_level", 12},
                             {"avoid_battle_time", now + 24 * 3600},
                             {"fresh_avoid_battle_time", 0}});
    for (const int item : {23201, 23101, 21802}) {
        const std::string id = std::to_string(item);
        player["PlayerItem"][id] = {{"id", item}, {"item_id", item}, {"num", 1}};
        // A refusal alone isn't enough. The single piece must also still be in the bag afterwards.
        EXPECT_NE(client.ask("item/use", {{"itemId", item}})["code"], 0) << item;
        EXPECT_TRUE(player["PlayerItem"].contains(id)) << item;
    }
}

TEST_F(Grown, FindsAnAttackOfYesterdayAsOldAsItIs) {
    constexpr int hour = 3600, day = 24 * hour;
    // The player and the server leave an hour before the enemy comes.
    const auto fireAfterADay = [&](std::int64_t left, std::int64_t shieldEnds) {
        player["Player"].update(
            {{"avoid_battle_time", shieldEnds}, {"fresh_avoid_battle_time", 0}, {"fire_end_time", 0}});
        // An army of 400,000 leaves no doubt about who wins once the shield is down.
        const Json units = {{{"soldier_id", 10005}, {"soldier_num", 400'000}}};
        player.hidden["attackers"] = Json::array(
            {Json::array({{{"player_nick", "foe"}, {"end_time", left + hour}, {"army", Json::array({units})}}})});
        return numberIn(client.block("Player", left + day), "fire_end_time");
    };
    EXPECT_EQ(fireAfterADay(now, now + 8 * hour), 0) << "the shield was still up";
    // Begins a day later because the first call has already moved the clock that far. The enemy
    // comes at now + day + hour, and the visit is at now + 2 * day. The end has to lie between the
    // two, so the fire is counted from the attack and not from the return.
    const long long end = fireAfterADay(now + day, 0);
    EXPECT_GT(end, now + day + hour);
    EXPECT_LT(end, now + 2 * day) << "it has burnt out";
    EXPECT_TRUE(std::ranges::any_of(player.hidden["mails"], [](const Json& letter) {
        const Json& mail = letter["mail"];
        return numberIn(mail, "create_time") > now + day && mail["type"] == MailType::PowerLostCompensation;
    })) << "a defeated player gets something to begin anew with";
}

TEST_F(Grown, FacesNoRevengeUnderTheProtectionOfNewcomers) {
    const auto visitorsAfterADefeat = [this](std::int64_t protectedUntil) {
        player["Player"]["fresh_avoid_battle_time"] = protectedUntil;
        // Both lists are emptied at each call, so the sum at the end shows what this one defeat
        // has brought.
        player.hidden["scouts"] = player.hidden["attackers"] = Json::array();
        // Without soldiers the attack is bound to fail, and it is the defeat that provokes a
        // visit.
        for (Json& unit : player["PlayerArmyUnit"]) unit["soldier_num"] = 0;
        const auto castles = standin::landmarksAround(618, 602, 3);
        // The target must be another lord's castle without a shield. One has to lie in this
        // neighbourhood, since the result is used directly.
        const auto castle = std::ranges::find_if(castles, [](const standin::Landmark& mark) {
            return mark.kind == data::m_MapOriginType::player_home && !standin::isShielded(mark);
        });
        const Json noFields = Json::object();
        standin::Call call{world, player, noFields, now};
        Json& march = standin::sendOut(player, 501, 301, castle->x, castle->y, castle->id, now);
        EXPECT_EQ(standin::storm(call, march), false);
        return player.hidden["scouts"].size() + player.hidden["attackers"].size();
    };
    EXPECT_EQ(visitorsAfterADefeat(now + 600), 0u);
    // Protection that ends at this very second no longer counts, and both a scout and an attacker
    // appear.
    EXPECT_EQ(visitorsAfterADefeat(now), 2u);
}

TEST_F(Grown, HasFreeGamesAgainFromMidnightOn) {
    constexpr int hour = 3600;
    const std::int64_t midnight = standin::lastMidnight(now) + 24 * hour;
    // Reads the two counts by different ways, the draw from its own page and the duel from the
    // player's block, so both have to notice the new day.
    const auto freeGames = [&](std::int64_t time) {
        const Json board = client.ask("Lottery/checkPlayerLotteryInfo", Json::object(), time)["data"];
        return std::pair(numberIn(board["PlayerLotteryInfo"], "free_times"),
                         numberIn(client.block("PkPlayerInfo", time), "free_search_times_per_day"));
    };
    freeGames(midnight - 3 * hour);  // begins the count of the day before
    player["PlayerLotteryInfo"]["free_times"] = player["PkPlayerInfo"]["free_search_times_per_day"] = 0;
    // One second before midnight the spent games must still be gone; at midnight itself both
    // counts are filled again.
    EXPECT_EQ(freeGames(midnight - 1), std::pair(0LL, 0LL));
    EXPECT_GT(freeGames(midnight).first, 0);
    EXPECT_GT(freeGames(midnight).second, 0);
}

TEST_F(Grown, GetsUntakenRewardsOfYesterdaysDuelsByMail) {
    constexpr int day = 86'400, duels = 5;
    client.block("Player");
    // Five duels fought and the first bonus already collected. The letter must then hold the gifts
    // of row 2 and nothing else, as the comparison is for the whole list.
    player["PkPlayerInfo"].update({{"current_day_match_times", duels}, {"current_day_gain_id", 1}});
    client.block("Player", now + day);
    const Json earned = standin::triples(g_data->duel_times_bonus.find(2)->drops, standin::levelOf(player, 1));
    EXPECT_TRUE(std::ranges::any_of(player.hidden["mails"],
                                    [&](const Json& letter) { return letter["mail"]["item"] == earned; }));
}

TEST_F(Grown, GetsTheRewardOfAnArenaSeasonByMail) {
    const auto gifts = [this](std::int64_t time) {
        client.block("Player", time);
        return std::ranges::count_if(player.hidden["mails"], [](const Json& letter) {
            constexpr int seasonGift = 66;
            return numberIn(letter["mail"], "type") == seasonGift && !letter["mail"]["item"].empty();
        });
    };
    player["PkPlayerInfo"]["round_info"]["end_time"] = now + 60;
    const auto before = gifts(now);
    // The season is over in the second that end_time names, not one later. The visit a minute
    // after that must not bring a second gift.
    EXPECT_EQ(gifts(now + 60), before + 1);
    EXPECT_EQ(gifts(now + 120), before + 1);
}

TEST_F(Grown, GetsBackTheArrowsOfATurnThatWasNeverShot) {
    const auto arrows = [this] {
        return numberIn(client.ask("Arrow/main")["data"]["player_arrow"]["playerArrowInfo"], "arrow");
    };
    const long long before = arrows();
    // The arrows are taken when the turn is announced, before any shot. Entering the game anew
    // ends the turn without a result, so they have to come back, and just once.
    ASSERT_EQ(client.ask("Arrow/preArchery", {{"arrow_count", 10}})["code"], 0);
    ASSERT_EQ(arrows(), before - 10);
    client.enter();
    EXPECT_EQ(arrows(), before);
    client.enter();
    EXPECT_EQ(arrows(), before) << "once";
}

TEST_F(Grown, GetsBackThePriceOfADuelThatNeverEnded) {
    const auto free = [this] { return numberIn(player["PkPlayerInfo"], "free_search_times_per_day"); };
    // Adds both kinds of gems, since the price may be drawn from either and the refund has to
    // restore the sum.
    const auto gems = [this] { return numberIn(player["Player"], "gift_gem") + numberIn(player["Player"], "rmb_gem"); };
    player["PkPlayerInfo"]["free_search_times_per_day"] = 1;
    const long long before = gems(), spent = numberIn(player.hidden, "gemsSpent");
    ASSERT_EQ(client.ask("pk/pkMatch")["code"], 0);
    client.enter();
    EXPECT_EQ(free(), 1);
    // The first duel cost a free search, which was given back. Without one, the second costs gems,
    // and then the gems must return while the count of free searches stays at 0.
    player["PkPlayerInfo"]["free_search_times_per_day"] = 0;
    ASSERT_EQ(client.ask("pk/pkMatch")["code"], 0);
    EXPECT_LT(gems(), before);
    // Entering twice shows that the refund isn't repeated.
    for (int entries = 0; entries < 2; ++entries) {
        client.enter();
        EXPECT_EQ(gems(), before);
        EXPECT_EQ(free(), 0);
    }
    // The tally of gems spent must go back too, or an unfinished duel would count as spending.
    EXPECT_EQ(numberIn(player.hidden, "gemsSpent"), spent);
}

TEST_F(Grown, MeetsADuellistAgainWithTheSameGenerals) {
    std::map<Json, Json> lineups;
    int again = 0;
    for (int match = 0; match < 30; ++match) {
        // Renewed for each match, so that thirty searches don't depend on the lord's gems.
        player["PkPlayerInfo"]["free_search_times_per_day"] = 1;
        const Json foe = client.ask("pk/pkMatch")["data"]["target"];
        const Json generals = {foe["general_1"]["general_id"], foe["general_2"]["general_id"],
                               foe["general_3"]["general_id"]};
        // emplace leaves a known name's entry alone and returns it, so known holds the generals of
        // the first meeting. For a new name the comparison below is true by itself.
        const auto [known, isNew] = lineups.emplace(foe["nick"], generals);
        again += !isNew;
        EXPECT_EQ(known->second, generals);
    }
    // More than 10 repeats in 30 matches means at most 19 different names, enough for the
    // comparison to have been put to the test.
    EXPECT_GT(again, 10);
    // Guards against a server that gives all duellists the same generals, which would pass the
    // check in the loop.
    EXPECT_NE(lineups.begin()->second, lineups.rbegin()->second);
}

TEST_F(Grown, CanShootForTheFirstTimeAfterAGeneralHasTurnedGod) {
    // The general becomes a god before the shooting page has ever been opened, and the lord enters
    // again in between. The first visit must still hand out arrows.
    ASSERT_EQ(client.ask("Pub/turnGod", {{"generalId", 20050}})["code"], 0);
    client.enter();
    Json shown = client.ask("Arrow/main");
    EXPECT_GT(numberIn(shown["data"]["player_arrow"]["playerArrowInfo"], "arrow"), 0) << shown;
}

TEST_F(Grown, IsSoldNoArrowsOnceTheShootingHasEnded) {
    const std::int64_t end = client.ask("Arrow/main")["data"]["activity"]["activity_para"]["arcEndTime"];
    EXPECT_EQ(client.ask("Arrow/buyArrow", {{"num", 1}}, end - 60)["code"], 0);
    // The end itself no longer belongs to the time of sale: a minute earlier works, this second is
    // refused.
    EXPECT_NE(client.ask("Arrow/buyArrow", {{"num", 1}}, end)["code"], 0);
}

TEST_F(Grown, CanHelpTheSameAlliesAgainLater) {
    // Returns how many helps this call has added to the lord's deeds. After one minute nobody
    // needs help again; after two hours two requests are waiting.
    const auto helps = [this](std::int64_t time) {
        const auto given = [this] {
            return numberIn(player.hidden["deeds"], std::to_string(standin::deed::helpAllies).c_str());
        };
        const long long before = given();
        client.ask("player_help/helpAll", Json::object(), time);
        return given() - before;
    };
    EXPECT_GT(helps(now), 0);
    EXPECT_EQ(helps(now + 60), 0);
    EXPECT_EQ(helps(now + 7200), 2);
}

TEST_F(Grown, IsHelpedByAlliesWhileTheServerIsOff) {
    constexpr int institute = 10;
    const Json place = buildingOf(institute)["position"];
    ASSERT_EQ(client.ask("build/lvUp", {{"position", place}})["code"], 0);
    // Drops what the building order has pushed, so that the single message counted next belongs to
    // the request for help.
    world.takePushes();
    ASSERT_EQ(client.ask("player_help/sendHelp", {{"position", place}})["code"], 0);
    const auto runsAcrossTheScreen = [](const World::Push& push) { return push.body["type"] == "round_message"; };
    EXPECT_EQ(std::ranges::count_if(world.takePushes(), runsAcrossTheScreen), 1)
        << "the player hears who has shortened the timer";
    // No request at this place counts as 0 helps. The block is copied into a variable because own
    // points into it.
    const auto helps = [&](std::int64_t time) {
        Json requests = client.block("PlayerHelp", time);
        const Json* own = standin::findBy(requests, "position", place);
        return own ? numberIn(*own, "help_num") : 0;
    };
    EXPECT_EQ(helps(now), 1);
    // Nothing was asked during the two minutes, so the helps are made up for at this visit: 120 /
    // 20 = 6.
    EXPECT_GE(helps(now + 120), 6) << "one every 20 seconds";
}

TEST_F(Grown, ShowsATaskAsDoneInTheAnswerThatEndsIt) {
    const data::Mission& task = *std::ranges::find(g_data->mission, data::doResearch, &data::Mission::mission_target2);
    // The kind of research is the number without its last two digits; 301 would give 3.
    const int kind = task.mission_number / 100;
    // Speeds up the work once with 50 pieces of an item and once by the other way, which needs no
    // items. Task and research are set back each time, so both rounds start alike.
    for (const Json& means : {Json{{"type", 3}, {"itemList", {{"20701", 50}}}}, Json{{"type", 2}}}) {
        begin(task);
        player["PlayerScience"] = Json::array();
        EXPECT_EQ(client.ask("Science/begin", {{"scienceTypeId", kind}, {"type", 1}})["code"], 0);
        Json order = means;
        order["scienceTypeId"] = kind;
        EXPECT_EQ(client.ask("Science/accelerate", order)["basic"]["PlayerMission"][0]["status"], 1) << means;
    }
}

TEST_F(Grown, EmptiesTheAlliancesMineWhileTheServerIsOff) {
    constexpr int day = 86'400, sound = 10'000;
    Json mine = {{"type", 3}, {"resource", 1}, {"y", numberIn(player["Player"], "y") + 5}};
    // Tries to build at this place and reports a refusal. A free place is therefore built on by
    // the question itself, and mine keeps its x for the march that follows.
    const auto isTaken = [&](long long x) {
        mine["x"] = x;
        return client.ask("guild/createGuildBuild", mine)["code"] != 0;
    };
    const long long home = numberIn(player["Player"], "x");
    for (int away = 4; away < 20 && isTaken(home + away);) ++away;
    ASSERT_TRUE(player.hidden.contains("territory"));
    // Skips the time of building: the mine counts as finished and whole, so an army can be sent
    // there at once.
    player.hidden["territory"]["3"][0].update({{"status", 1}, {"durability", sound}});
    mine["army_id"] = 501;
    ASSERT_EQ(client.ask("Guild/gotoGuildBuild", mine)["code"], 0);
    for (int second = 0; second < 2; ++second) client.block("Player", now + day + second);
    EXPECT_EQ(player["PlayerArmy"]["501"]["status"], 0) << "the army is home again";
    EXPECT_TRUE(std::ranges::any_of(player.hidden["mails"], [](const Json& letter) {
        const Json& mail = letter["mail"];
        return numberIn(mail, "create_time") > now && mail["type"] == MailType::CollectionReport &&
               !mail["data"]["drop"].empty();
    })) << "and has found something beside the gold";
}

TEST_F(Grown, BeatsRobbersForTheTaskOfTheWeek) {
    const auto beaten = [this] {
        return numberIn(client.ask("Guild_Mission/showGuildMission")["data"]["guildMission"], "count");
    };
    // The task stands at 12 before the lord has done anything. With 12 victories of his own it
    // comes to 24.
    ASSERT_EQ(beaten(), 12);
    player.hidden["deeds"][std::to_string(standin::deed::beatMonsters)] = 12;
    EXPECT_EQ(beaten(), 24);
    player.hidden["deeds"][std::to_string(standin::deed::beatMonsters)] = 30;  // from before the alliance

    EXPECT_EQ(beatRobbers(), true);
    // The total of deeds has leapt to 30, yet only the fight itself may add to the task: 24
    // becomes 25.
    EXPECT_EQ(beaten(), 25);
    constexpr int award = 107;
    EXPECT_TRUE(std::ranges::any_of(player.hidden["mails"],
                                    [](const Json& letter) { return numberIn(letter["mail"], "type") == award; }));
    const auto beatenOn = [&](std::int64_t time) {
        return numberIn(client.ask("Guild_Mission/showGuildMission", Json::object(), time)["data"]["guildMission"],
                        "count");
    };
    constexpr std::int64_t monday = now + 56 * 3600;
    // The last second of the old week still shows the old count, and the new one starts with
    // Monday's first.
    EXPECT_EQ(beatenOn(monday - 1), 25);
    EXPECT_EQ(beatenOn(monday), 12) << "a new week has a new task";
}

TEST_F(Grown, LeadsCommonGeneralsToTheirNextLevelByVictories) {
    constexpr int army = 501, secondLevel = 1;
    const long long leader = numberIn(*standin::findBy(player["PlayerArmyUnit"], "army_id", army), "general_id");
    // Looks the general up anew at each use, since a reference kept across the fight might no
    // longer be valid if the list has changed.
    const auto general = [&]() -> Json& { return *standin::findBy(player["PlayerGeneral"], "general_id", leader); };
    // One point short of the next level, so that whatever experience the victory brings is enough.
    // The table is counted from 0, which is why the second level has index 1.
    general().update({{"lv", 1}, {"exp", g_data->general_exp.begin()[secondLevel].general_exp - 1}});
    ASSERT_EQ(beatRobbers(), true);
    EXPECT_GT(numberIn(general(), "lv"), 1);
}

TEST_F(Grown, FindsRobbersOfEveryLevelThatMayBeFought) {
    static constexpr long long lastOffered = 26, monsters = 1400;  // the client's window offers no higher level
    const auto finds = [this](long long level) {
        const Json& lord = player["Player"];
        const int area = standin::areaAt(numberIn(lord, "x"), numberIn(lord, "y"));
        // Asks for no more than level 26, as the client does, but looks for the level wanted. For
        // 28 the question says 26, and the answer must still contain element 1428.
        const Json reply = client.ask("Map/findNpc", {{"blockId", area}, {"level", std::min(level, lastOffered)}});
        return std::ranges::any_of(
            reply["data"]["npc"], [level](const Json& npc) { return numberIn(npc, "element_id") == monsters + level; });
    };
    for (const long long level : {19, 25, 26, 27, 28, 40, 50}) {
        // The lord has beaten the level below, which makes this one the next that may be fought.
        // The values lie on both sides of the highest level on offer.
        player["Player"]["monster_lv"] = level - 1;
        EXPECT_TRUE(finds(level)) << level;
    }
    const standin::Place away = standin::dryPlace(data::kFirstCastleElement, 300, 300);
    player["Player"].update({{"x", away.x}, {"y", away.y}});
    EXPECT_TRUE(finds(50)) << "also after the castle has moved";
}

TEST_F(Grown, HoldsAStrongholdWhileTheServerIsOff) {
    constexpr int roundLasts = 1500, pointsASecond = 250, wayThere = 60;
    // Opens the page of the alliance's missions before the army leaves; the march and the scores
    // below belong to that round.
    client.ask("Guild/getMissionRank");
    const Json place = occupyStronghold(now);
    ASSERT_TRUE(place.is_object());
    client.block("Player", now + wayThere);
    const int area = standin::areaAt(numberIn(player["Player"], "x"), numberIn(player["Player"], "y"));
    const Json seenFromHome =
        client.ask("map/showBlockNQueue", {{"blockList", {area}}, {"queueList", {area}}}, now + wayThere)["data"];
    EXPECT_TRUE(std::ranges::any_of(seenFromHome["queue"]["MapElement"], [](const Json& end) {
        return end["map_element_id"] == data::kStrongholdElement;
    })) << "the map knows what the army holds, though it is far away";
    const long long stratagems = numberIn(player["Player"], "point");
    // The next visit comes 200 seconds after the end of the round, so the whole time of holding is
    // settled at once.
    client.block("Player", now + roundLasts + 200);
    // Held from arrival to the end: 250 * (1500 - 60) = 360,000 points at the least.
    EXPECT_GE(player.hidden["missions"]["scores"][4], pointsASecond * (roundLasts - wayThere));
    // The report is known by the place it names. Letters whose data isn't an object are passed
    // over, because value() throws on them.
    const auto report = std::ranges::find_if(player.hidden["mails"], [&](const Json& letter) {
        const Json& facts = letter["mail"]["data"];
        return facts.is_object() && facts.value("x", Json()) == place["x"] && facts.value("y", Json()) == place["y"];
    });
    ASSERT_TRUE(report != player.hidden["mails"].end());
    const long long brought = (*report)["mail"]["data"]["drop"][0][2];
    constexpr int forAToken = 80;
    EXPECT_GT(brought, forAToken) << "it was worth the way";
    // The lord must have received just what the report says, neither nothing nor the same amount
    // twice.
    EXPECT_EQ(numberIn(player["Player"], "point"), stratagems + brought);
}

TEST_F(Grown, ComesHomeFromAStrongholdThatIsReachedTooLate) {
    constexpr int roundLasts = 1500;
    client.ask("Guild/getMissionRank");
    // Leaves five seconds before the round ends, so the army can't get there in time.
    ASSERT_TRUE(occupyStronghold(now + roundLasts - 5).is_object());
    // Several visits after the end let the march go through its stages one by one, as for a player
    // who stays in the game.
    for (const int later : {5, 60, 65, 300}) client.block("Player", now + roundLasts + later);
    EXPECT_EQ(standin::findBy(player["PlayerArmy"], "id", 501)->at("status"), 0);
}

TEST_F(Grown, HearsWhatTheMillHasMadeWithoutGoingThere) {
    // Finds the item in status 2, or returns 0 if the mill stands still.
    const auto inWork = [this](std::int64_t time) {
        const Json mill = client.block("PlayerMill", time);
        for (const Json& product : mill["item_ids"])
            if (product["status"] == 2) return product["item_id"].get<int>();
        return 0;
    };
    constexpr int hour = 3600;
    // The two are worked out from left to right, so the clock moves forward. An hour later another
    // item must be in work, though the mill's own page was never opened.
    const int first = inWork(now), next = inWork(now + hour);
    EXPECT_TRUE(first && next);
    EXPECT_NE(first, next);
}

TEST_F(Grown, BringsTheAllianceTheHonourOfABeatenWave) {
    const Json noFields = Json::object();
    standin::Call call{world, player, noFields, now};
    const auto honour = [this] { return numberIn(player["Guild"], "coin"); };
    const long long before = honour();
    // Hands over the gifts of the first wave directly, without a fight. The 60 is the honour in
    // that row of the table.
    giveDrops(call, {g_data->huangjin_attack_mob.begin()->drop});
    EXPECT_EQ(honour(), before + 60);
}

TEST_F(Grown, SaysWhyABuildingThatWorksRefuses) {
    player["PlayerSoldierInjured"] = {{{"id", 1}, {"soldier_id", 10001}, {"num", 20}}};
    // Heals 10 of the 20 wounded without gems, so the work takes time. The second call still has
    // wounded to heal and can be refused only because the place is busy.
    const auto heal = [&] {
        const Json some = {{{"id", 1}, {"soldier_id", 10001}, {"num", 10}}};
        return client.ask("soldier/cureInjuredSoldier", {{"gem_flag", 0}, {"soldier_injured", some}})["code"];
    };
    EXPECT_EQ(heal(), 0);
    EXPECT_EQ(heal(), standin::atWork);
    EXPECT_EQ(client.ask("build/lvUp", {{"position", buildingOf(42)["position"]}})["code"], standin::tooBusyToRaise);

    constexpr int institute = 10, armies = 1;
    ASSERT_EQ(client.ask("build/lvUp", {{"position", buildingOf(institute)["position"]}})["code"], 0);
    // Here it is the building that is being raised and the research that must wait, the reverse of
    // the case above, with a code of its own.
    EXPECT_EQ(client.ask("Science/begin", {{"scienceTypeId", armies}, {"type", 1}})["code"], standin::alreadyRaising);
}

TEST_F(Grown, GetsTheJadeThatArrivesWhileTheServerIsOff) {
    constexpr int hour = 3600;
    client.ask("Guild/getMissionRank");
    // A reference, so the last line reads the new value through it, while before keeps the old
    // number.
    const Json& lord = player["Player"];
    const int area = standin::areaAt(numberIn(lord, "x"), numberIn(lord, "y"));
    const long long before = numberIn(lord, "hsb");
    const Json found =
        client.ask("map/findItem", {{"blockId", area}, {"elementId", data::kJadeElement}})["data"]["npc"];
    ASSERT_FALSE(found.empty());
    ASSERT_EQ(client.ask("map/gotoFetchItem", {{"x", found[0]["x"]}, {"y", found[0]["y"]}})["code"], 0);
    client.block("Player", now + hour);
    EXPECT_EQ(numberIn(lord, "hsb"), before + 1);
}

TEST_F(Grown, HandsOverAllThatTheShopSells) {
    Complaints complaints;
    // Emptied so that its size at the end can be compared with the number of treasures bought.
    player["PlayerEquipMaster"] = Json::array();
    int treasures = 0;
    for (const data::Shop& good : g_data->shop) {
        if (!data::isOnSale(good, standin::levelOf(player, 1))) continue;
        // The purses are filled before each purchase, so no price and no earlier purchase can be
        // the cause of a refusal.
        for (const char* purse : {"gift_gem", "point", "feats", "junzi"}) player["Player"][purse] = 1'000'000;
        ASSERT_EQ(client.ask("Player/shopBuy", {{"shopId", good.id}})["code"], 0) << good.id;
        // Counts the goods whose first gift is a treasure; each must have put one piece into the
        // list.
        treasures +=
            g_data->drop.find(good.commodity_data)->drop_data.front().type == Consts::DropType::MasterEquipment;
    }
    EXPECT_EQ(complaints.take(), "");
    EXPECT_GT(treasures, 0);
    EXPECT_EQ(player["PlayerEquipMaster"].size(), treasures);
    // The bonuses are rolled when the treasure is made. Each is stored as text under the number of
    // its skill and must lie within that skill's range, both ends included.
    for (const Json& treasure : player["PlayerEquipMaster"])
        for (const auto& bonus : treasure["equip_skill"].items()) {
            const data::Equip_skill& range = *g_data->equip_skill.find(std::stoi(bonus.key()));
            const int rolled = std::stoi(bonus.value().get<std::string>());
            EXPECT_TRUE(range.min <= rolled && rolled <= range.max) << treasure;
        }
}

TEST_F(Grown, BringsEachSkillThatIsUsedInWarsToItsGodInAFewWashes) {
    constexpr int level = 10, openingTheFirstPlace = 5, few = 10, hour = 3600;
    player["Player"]["xuantie"] = 1'000'000;
    for (const data::Battle_skill& skill : g_data->battle_skill) {
        if (!skill.if_active) continue;
        // The first general who may carry the skill is added to the lord's list with just enough
        // to have one place open.
        const int god = skill.general_limit.front();
        player["PlayerGeneral"].push_back(standin::generalRecord(god, god, level, openingTheFirstPlace));
        const auto held = [&] {
            return numberIn(*standin::findBy(player["PlayerGeneral"], "general_id", god), "cross_skill_id_1");
        };
        // Washes the first place until the skill turns up, ten times at most, each an hour after
        // the one before. The count goes up within the call, so the first wash is at now + hour.
        for (int washes = 0; washes < few && held() != skill.id;)
            client.ask("Pub/washBattleSkill", {{"generalId", god}, {"id", 1}}, now + ++washes * hour);
        EXPECT_EQ(held(), skill.id);
    }
}

TEST_F(Grown, MarksWhatIsNewInTheBagUntilItIsLookedAt) {
    // Takes all waiting pushes away while it counts those about the bag, so each call reports only
    // what is new since the last.
    const auto toldOfTheBag = [&] {
        const auto pushes = world.takePushes();
        return std::ranges::count_if(pushes, [](const World::Push& push) { return push.body["type"] == "item"; });
    };
    const auto isNew = [&](const char* block) { return standin::findBy(player[block], "is_new", 1) != nullptr; };
    // Removes the marks and pushes that the account starts with, so that what follows comes from
    // the three gifts.
    client.ask("Item/setNew");
    toldOfTheBag();

    // Adds a method for this test alone to the server. One gift of each kind lands in a different
    // block, and each block keeps its own marks.
    world.answers["test/find"] = [](standin::Call& call) {
        standin::give(call, {Consts::DropType::Props, 20701, 1});
        standin::give(call, {Consts::DropType::Equipment, g_data->equipment.begin()->id, 1});
        standin::give(call, {Consts::DropType::MasterEquipment, g_data->equip_master.begin()->id, 1});
    };
    const auto toldAgain = [&] {
        long long line = player.id;
        // A heartbeat is enough to repeat the hint while something is still marked as new.
        world.answerPush(line, Consts::NetMsg::HeartBeatReq, Json::object(), now);
        return toldOfTheBag();
    };
    client.ask("test/find");
    // Three gifts in one answer make one hint, not three.
    EXPECT_EQ(toldOfTheBag(), 1);
    EXPECT_EQ(toldAgain(), 1) << "the player may have been away";
    for (const char* block : {"PlayerItem", "PlayerEquipment", "PlayerEquipMaster"}) EXPECT_TRUE(isNew(block)) << block;

    // The answer must carry all three blocks, since the client learns from them that the marks are
    // gone.
    const Json seen = client.ask("Item/setNew")["basic"];
    for (const char* block : {"PlayerItem", "PlayerEquipment", "PlayerEquipMaster"}) {
        EXPECT_TRUE(seen.contains(block)) << block;
        EXPECT_FALSE(isNew(block)) << block;
    }
    EXPECT_EQ(toldOfTheBag(), 0);
    // With nothing new left, the heartbeat stays silent as well.
    EXPECT_EQ(toldAgain(), 0);
}

}  // namespace grown_lord_test
