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
#include "standin/battles.h"
#include "standin/encounters.h"
#include "standin/land.h"
#include "standin/marches.h"
#include "standin/post.h"
#include "standin/rules.h"
#include "tests/play/complaints.h"
#include "tests/standin/plain_client.h"

namespace {

using standin::Json;
using standin::Ledger;
using standin::numberIn;
using standin::World;

using Client = PlainClient;

constexpr std::int64_t now = PlainClient::start;

class Standin : public testing::Test {
protected:
    Standin() { host::files::appendSearchPath(checkout::res()); }
    World world;
};

constexpr int hall = 1015, wall = 1016;

TEST_F(Standin, RaisesABuildingForItsPriceAndInItsTime) {
    Client client(world);
    client.player()["Player"].update({{"gold", 1'000'000}, {"food", 1'000'000}, {"wood", 1'000'000}});
    client.player()["PlayerBuff"]["vip_active"]["v"] = 0;  // VIPs build faster
    const data::Build& next = *data::buildAt(1, 2);

    const Json reply = client.ask("build/lvUp", {{"position", hall}});
    ASSERT_EQ(reply["code"], 0);
    EXPECT_EQ(reply["data"]["status"], 2);
    EXPECT_EQ(reply["basic"]["Player"]["gold"], 1'000'000 - next.cost[0].value);
    EXPECT_NE(client.ask("build/lvUp", {{"position", wall}})["code"], 0) << "one queue, one building";

    EXPECT_EQ(client.building(hall, now + next.construction_time - 1)["build_level"], 1);
    const Json raised = client.building(hall, now + next.construction_time);
    EXPECT_EQ(raised["build_level"], 2);
    EXPECT_EQ(raised["build_id"], "1002");
    EXPECT_EQ(raised["status"], 1);
}

TEST_F(Standin, GivesBackHalfOfWhatACalledOffUpgradeCost) {
    Client client(world);
    client.player()["Player"].update({{"gold", 1'000'000}, {"food", 1'000'000}});
    client.player()["PlayerBuff"]["build_cost_reduce"] = {{"v", 5000}};
    client.ask("build/lvUp", {{"position", hall}});
    const long long left = numberIn(client.player()["Player"], "gold");
    EXPECT_EQ(left, 1'000'000 - data::buildAt(1, 2)->cost[0].value / 2);
    EXPECT_EQ(client.ask("build/cancel", {{"position", hall}})["data"]["status"], 1);
    EXPECT_EQ(numberIn(client.player()["Player"], "gold"), left + (1'000'000 - left) / 2);
    EXPECT_NE(client.ask("build/cancel", {{"position", hall}})["code"], 0);
}

TEST_F(Standin, TakesNothingForWhatItRefuses) {
    Client client(world);
    client.player()["Player"].update({{"gold", 1'000'000}, {"food", 0}, {"wood", 0}, {"stone", 0}, {"iron", 0}});
    client.ask("common/ntpdate", {});  // what a first request brings by itself
    const Ledger before = client.player().blocks;
    EXPECT_NE(client.ask("build/lvUp", {{"position", wall}})["code"], 0);
    EXPECT_NE(client.ask("Soldier/recruit", {{"position", 1003}, {"soldierId", 10001}, {"num", 50}})["code"], 0);
    EXPECT_NE(client.ask("no/such", {})["code"], 0);
    EXPECT_EQ(client.player().blocks, before);
}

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
    client.player()["PlayerBuff"].erase("train_troops_speed");
    const auto held = [&] {
        Json soldiers = client.block("PlayerSoldier");
        const Json* record = standin::findBy(soldiers, "soldier_id", 10001);
        return record ? numberIn(*record, "num") : 0;
    };
    const long long before = held();
    const Json camp = client.ask("Soldier/recruit", {{"position", 1003}, {"soldierId", 10001}, {"num", 50}})["data"];
    const std::int64_t end = numberIn(camp, "work_finish_time");
    EXPECT_GT(end, now);
    EXPECT_NE(client.ask("soldier/finishRecruit", {{"position", 1003}}, end - 1)["code"], 0);
    EXPECT_EQ(client.ask("soldier/finishRecruit", {{"position", 1003}}, end)["code"], 0);
    EXPECT_EQ(held(), before + 50);
}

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

TEST_F(Standin, SendsWhatTheTargetsOfTheFirstWeekHaveEarned) {
    constexpr int week = 7 * 86'400;
    Client client(world);
    client.player()["PlayerBuild"]["101"]["build_level"] = 9;
    const Json reached = client.block("PlayerTarget");
    const data::Target& first = *g_data->target.find(numberIn(reached[0], "target_id"));
    ASSERT_GE(numberIn(reached[0], "current_value"), first.target_value);
    const Json earned = standin::triples({data::targetDrop(first, 1)}, 9);
    const auto comes = [&](std::int64_t at) {
        client.block("Player", at - at % 2);
        return std::ranges::any_of(standin::mailsOf(client.player()), [&](const Json& letter) {
            const Json& items = letter["mail"]["item"];
            return std::ranges::find(items, earned[0]) != items.end();
        });
    };
    EXPECT_FALSE(comes(now + 60));
    EXPECT_TRUE(comes(now + week + 60));
}

TEST_F(Standin, OffersTheNextSignInFromMidnightOn) {
    constexpr std::int64_t hour = 3600, day = 24 * hour, midnight = now - (now + 8 * hour) % day;
    Client client(world);
    const auto signs = [&](std::int64_t at) {
        return client.ask("award/doGetSignAward", Json::object(), at)["code"] == 0;
    };
    ASSERT_TRUE(signs(midnight + 20 * hour));
    EXPECT_FALSE(signs(midnight + 23 * hour));
    EXPECT_LE(numberIn(client.player()["Player"], "sign_date"), midnight) << "the button waits 24 hours from then";
    EXPECT_TRUE(signs(midnight + day));
}

// A rich lord of some weeks, with nothing in hand but one task.
class Grown : public Standin {
protected:
    Grown() {
        for (Json& building : player["PlayerBuild"]) building["status"] = 1;
        player["PlayerScience"] = Json::array();
        player["PlayerItem"]["20701"] = {{"id", 20701}, {"item_id", 20701}, {"num", 100}};
    }
    const Json& buildingOf(int kind) { return *standin::findBy(player["PlayerBuild"], "origin_build_id", kind); }
    void begin(const data::Mission& task) {
        player["PlayerMission"] = {{{"id", 1},
                                    {"mission_id", task.id},
                                    {"mission_type", task.mission_type},
                                    {"current_mission_number", 0},
                                    {"max_mission_number", data::isMainTask(task.mission_type) ? 0 : 1000},
                                    {"status", 0}}};
    }

    standin::Player& grownPlayer() {
        world.accountsBeginGrown = true;
        return client.player();
    }

    Client client{world};
    standin::Player& player = grownPlayer();
};

TEST_F(Grown, CountsForTheTasksWhatIsFinishedAtOnceForGems) {
    using namespace m_BuildOriginType;
    player["PlayerTrap"] = Json::array();
    player["PlayerSoldierInjured"] = {{{"id", 1}, {"soldier_id", 10001}, {"num", 20}}};
    struct Case {
        int deed;
        const char* method;
        Json fields;
    };
    for (const auto& [deed, method, fields] :
         {Case{standin::deed::train, "Soldier/recruit", {{"position", 1003}, {"soldierId", 10001}, {"useGem", 1}}},
          {standin::deed::makeTraps,
           "trap/produce",
           {{"position", buildingOf(workshop)["position"]}, {"trapId", g_data->trap.begin()->id}, {"useGem", 1}}},
          {standin::deed::heal,
           "soldier/cureInjuredSoldier",
           {{"gem_flag", 1}, {"soldier_injured", {{{"id", 1}, {"soldier_id", 10001}, {"num", 20}}}}}}}) {
        SCOPED_TRACE(method);
        begin(*std::ranges::find(g_data->mission, deed, &data::Mission::mission_type));
        Json order = fields;
        order["num"] = 20;
        const Json reply = client.ask(method, order);
        EXPECT_EQ(reply["basic"]["PlayerMission"][0]["current_mission_number"], 20) << reply["code"];
    }
}

TEST_F(Grown, CountsForTheTargetsWhatIsDoneWhereTheyLead) {
    constexpr int advanceTwice = 14, buyInTheStore = 22, armour = 2000100, iron = 90100;
    player["PlayerInfo"]["sub_day"] = 7;
    Json taken = Json::array();
    for (const data::Target& row : g_data->target)
        if (row.id != advanceTwice && row.id != buyInTheStore) taken.push_back(row.id);
    player.hidden["targetsTaken"] = taken;
    const auto reached = [this](int target) {
        Json offered = client.block("PlayerTarget");
        const Json* entry = standin::findBy(offered, "id", target);
        return entry ? numberIn(*entry, "current_value") : -1;
    };
    EXPECT_EQ(reached(advanceTwice), 0);
    EXPECT_EQ(reached(buyInTheStore), 0);

    Json& wearer = player["PlayerGeneral"][0];
    wearer["armor_id"] = armour;
    standin::addCount(player["PlayerEquipment"], "item_id", iron, 1);
    for (const int ore : {30301, 30401})
        player["PlayerItem"][std::to_string(ore)] = {{"id", ore}, {"item_id", ore}, {"num", 4}};
    client.ask("Smithy/levelUp", {{"itemId", armour}, {"generalId", wearer["general_id"]}});
    EXPECT_EQ(reached(advanceTwice), 1);
    client.ask("Guild/shopBuy", {{"itemId", player["GuildShop"][0]["item_id"]}, {"itemNum", 1}});
    EXPECT_EQ(reached(buyInTheStore), 1);
}

TEST_F(Grown, HearsOnceOfEachStepOfTheLadders) {
    constexpr int day = 86'400;
    const auto letters = [this](std::int64_t time) {
        client.block("Player", time - time % 2);
        return std::ranges::count_if(player.hidden["mails"], [](const Json& letter) {
            return letter["mail"].value("msg", "").find("在左侧便能找到") != std::string::npos;
        });
    };
    EXPECT_EQ(letters(now), 0) << "he looks for himself first";
    EXPECT_EQ(letters(now + 300), 1);
    EXPECT_EQ(letters(now + 310), 1);
    EXPECT_EQ(letters(now + day), 2);
}

TEST_F(Grown, ScoresMoreForBetterSoldiersInTheMatch) {
    const auto score = [this] {
        return numberIn(client.ask("limit_match/showLimitMatch")["data"]["player_today_match"], "score");
    };
    ASSERT_EQ(score(), 0);
    const auto train = [&](int soldier) {
        const long long before = score();
        client.ask("Soldier/recruit", {{"position", 1003}, {"soldierId", soldier}, {"useGem", 1}, {"num", 100}});
        return score() - before;
    };
    const long long simple = train(10001);
    EXPECT_GT(simple, 0);
    EXPECT_GT(train(10005), 2 * simple) << "they have more than twice the power";
}

TEST_F(Grown, GoesOnWithATaskThatHasTakenThePlaceOfAnother) {
    const data::Mission& task =
        *std::ranges::find(g_data->mission, data::trainInfantry, &data::Mission::mission_target2);
    begin(task);  // saved while it was one that isn't counted
    const Json order = {{"position", 1003}, {"soldierId", 10001}, {"useGem", 1}, {"num", task.mission_number}};
    EXPECT_EQ(client.ask("Soldier/recruit", order)["basic"]["PlayerMission"][0]["status"], 1);
}

TEST_F(Grown, GoesOnWithAMainLineThatEndedSoonerWhenHeFinishedIt) {
    constexpr int allFinished = 3;
    const data::Mission& task =
        *std::ranges::find(g_data->mission, data::trainInfantry, &data::Mission::mission_target2);
    begin(task);
    player["PlayerMission"][0]["status"] = allFinished;
    const Json order = {{"position", 1003}, {"soldierId", 10001}, {"useGem", 1}, {"num", 20}};
    EXPECT_EQ(client.ask("Soldier/recruit", order)["basic"]["PlayerMission"][0]["mission_id"], task.next_mission_id);
}

TEST_F(Grown, GetsByMailWhatHeHasNotTakenForYesterdaysTasks) {
    constexpr int day = 86'400, complete = 1;
    const data::Mission& task = *std::ranges::find(g_data->mission, standin::deed::train, &data::Mission::mission_type);
    begin(task);
    player["PlayerMission"][0]["status"] = complete;
    client.block("Player");
    client.block("Player", now + day);
    EXPECT_EQ(player["PlayerMission"][0]["status"], 0);
    const Json earned = standin::triples(task.drop, standin::levelOf(player, 1));
    EXPECT_TRUE(std::ranges::any_of(player.hidden["mails"],
                                    [&](const Json& letter) { return letter["mail"]["item"] == earned; }));
}

TEST_F(Grown, FindsAnAttackOfYesterdayAsOldAsItIs) {
    constexpr int hour = 3600, day = 24 * hour;
    // He leaves an hour before the enemy comes, and the server with him.
    const auto fireAfterADay = [&](std::int64_t left, std::int64_t shieldEnds) {
        player["Player"].update(
            {{"avoid_battle_time", shieldEnds}, {"fresh_avoid_battle_time", 0}, {"fire_end_time", 0}});
        const Json units = {{{"soldier_id", 10005}, {"soldier_num", 400'000}}};
        player.hidden["attackers"] = Json::array(
            {Json::array({{{"player_nick", "foe"}, {"end_time", left + hour}, {"army", Json::array({units})}}})});
        return numberIn(client.block("Player", left + day), "fire_end_time");
    };
    EXPECT_EQ(fireAfterADay(now, now + 8 * hour), 0) << "he was under his shield";
    const long long end = fireAfterADay(now + day, 0);
    EXPECT_GT(end, now + day + hour);
    EXPECT_LT(end, now + 2 * day) << "it has burnt out";
}

TEST_F(Grown, HasFreeGamesAgainFromMidnightOn) {
    constexpr int hour = 3600;
    const std::int64_t midnight = standin::lastMidnight(now) + 24 * hour;
    const auto freeGames = [&](std::int64_t time) {
        const Json board = client.ask("Lottery/checkPlayerLotteryInfo", Json::object(), time)["data"];
        return std::pair(numberIn(board["PlayerLotteryInfo"], "free_times"),
                         numberIn(client.block("PkPlayerInfo", time), "free_search_times_per_day"));
    };
    const auto fresh = freeGames(midnight - 3 * hour);
    player["PlayerLotteryInfo"]["free_times"] = player["PkPlayerInfo"]["free_search_times_per_day"] = 0;
    EXPECT_EQ(freeGames(midnight - 1), std::pair(0LL, 0LL));
    EXPECT_GT(freeGames(midnight).first, 0);
    EXPECT_GT(freeGames(midnight).second, 0);
}

TEST_F(Grown, GetsByMailWhatASeasonOfTheArenaHasEarned) {
    const auto gifts = [this](std::int64_t time) {
        client.block("Player", time);
        return std::ranges::count_if(player.hidden["mails"], [](const Json& letter) {
            constexpr int seasonGift = 66;
            return numberIn(letter["mail"], "type") == seasonGift && !letter["mail"]["item"].empty();
        });
    };
    player["PkPlayerInfo"]["round_info"]["end_time"] = now + 60;
    const auto before = gifts(now);
    EXPECT_EQ(gifts(now + 60), before + 1);
    EXPECT_EQ(gifts(now + 120), before + 1);
}

TEST_F(Grown, CanHelpHisAlliesAgainLater) {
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

TEST_F(Grown, ShowsATaskAsDoneInTheAnswerThatEndsIt) {
    const data::Mission& task = *std::ranges::find(g_data->mission, data::doResearch, &data::Mission::mission_target2);
    const int kind = task.mission_number / 100;
    for (const Json& means : {Json{{"type", 3}, {"itemList", {{"20701", 50}}}}, Json{{"type", 2}}}) {
        begin(task);
        player["PlayerScience"] = Json::array();
        EXPECT_EQ(client.ask("Science/begin", {{"scienceTypeId", kind}, {"type", 1}})["code"], 0);
        Json order = means;
        order["scienceTypeId"] = kind;
        EXPECT_EQ(client.ask("Science/accelerate", order)["basic"]["PlayerMission"][0]["status"], 1) << means;
    }
}

TEST_F(Grown, BeatsRobbersForTheTaskOfTheWeek) {
    const auto beaten = [this] {
        return numberIn(client.ask("Guild_Mission/showGuildMission")["data"]["guildMission"], "count");
    };
    ASSERT_EQ(beaten(), 12);
    player.hidden["deeds"][std::to_string(standin::deed::beatMonsters)] = 12;
    EXPECT_EQ(beaten(), 24);
    player.hidden["deeds"][std::to_string(standin::deed::beatMonsters)] = 30;  // before he came into the alliance

    for (Json& unit : player["PlayerArmyUnit"]) unit.update({{"soldier_id", 10001}, {"soldier_num", 20'000}});
    const Json noFields = Json::object();
    standin::Call call{world, player, noFields, now};
    std::optional<bool> won;  // nothing where others have just been
    for (const standin::Landmark& lair : standin::landmarksAround(618, 602, 3))
        if (!won && lair.kind == data::m_MapOriginType::monster_small)
            won = standin::hunt(call, standin::sendOut(player, 501, 201, lair.x, lair.y, lair.id, now));
    EXPECT_EQ(won, true);
    EXPECT_EQ(beaten(), 25);
    constexpr int award = 107;
    EXPECT_TRUE(std::ranges::any_of(player.hidden["mails"],
                                    [](const Json& letter) { return numberIn(letter["mail"], "type") == award; }));
    const auto beatenOn = [&](std::int64_t time) {
        return numberIn(client.ask("Guild_Mission/showGuildMission", Json::object(), time)["data"]["guildMission"],
                        "count");
    };
    constexpr std::int64_t monday = now + 56 * 3600;
    EXPECT_EQ(beatenOn(monday - 1), 25);
    EXPECT_EQ(beatenOn(monday), 12) << "a new week has a new task";
}

TEST_F(Grown, SaysWhyABuildingThatWorksRefuses) {
    player["PlayerSoldierInjured"] = {{{"id", 1}, {"soldier_id", 10001}, {"num", 20}}};
    const auto heal = [&] {
        const Json some = {{{"id", 1}, {"soldier_id", 10001}, {"num", 10}}};
        return client.ask("soldier/cureInjuredSoldier", {{"gem_flag", 0}, {"soldier_injured", some}})["code"];
    };
    EXPECT_EQ(heal(), 0);
    EXPECT_EQ(heal(), standin::atWork);
    EXPECT_EQ(client.ask("build/lvUp", {{"position", buildingOf(42)["position"]}})["code"], standin::tooBusyToRaise);

    constexpr int institute = 10, armies = 1;
    ASSERT_EQ(client.ask("build/lvUp", {{"position", buildingOf(institute)["position"]}})["code"], 0);
    EXPECT_EQ(client.ask("Science/begin", {{"scienceTypeId", armies}, {"type", 1}})["code"], standin::alreadyRaising);
}

TEST_F(Grown, HandsOverAllThatTheShopSells) {
    Complaints complaints;
    player["PlayerEquipMaster"] = Json::array();
    int treasures = 0;
    for (const data::Shop& good : g_data->shop) {
        if (!data::isOnSale(good, standin::levelOf(player, 1))) continue;
        for (const char* purse : {"gift_gem", "point", "feats", "junzi"}) player["Player"][purse] = 1'000'000;
        ASSERT_EQ(client.ask("Player/shopBuy", {{"shopId", good.id}})["code"], 0) << good.id;
        treasures +=
            g_data->drop.find(good.commodity_data)->drop_data.front().type == Consts::DropType::MasterEquipment;
    }
    EXPECT_EQ(complaints.take(), "");
    EXPECT_GT(treasures, 0);
    EXPECT_EQ(player["PlayerEquipMaster"].size(), treasures);
    for (const Json& treasure : player["PlayerEquipMaster"])
        for (const auto& bonus : treasure["equip_skill"].items()) {
            const data::Equip_skill& range = *g_data->equip_skill.find(std::stoi(bonus.key()));
            const int rolled = std::stoi(bonus.value().get<std::string>());
            EXPECT_TRUE(range.min <= rolled && rolled <= range.max) << treasure;
        }
}

TEST_F(Grown, MarksWhatIsNewInTheBagUntilItIsLookedAt) {
    const auto toldOfTheBag = [&] {
        const auto pushes = world.takePushes();
        return std::ranges::count_if(pushes, [](const World::Push& push) { return push.body["type"] == "item"; });
    };
    const auto isNew = [&](const char* block) { return standin::findBy(player[block], "is_new", 1) != nullptr; };
    client.ask("Item/setNew");
    toldOfTheBag();

    world.answers["test/find"] = [](standin::Call& call) {
        standin::give(call, {Consts::DropType::Props, 20701, 1});
        standin::give(call, {Consts::DropType::Equipment, g_data->equipment.begin()->id, 1});
        standin::give(call, {Consts::DropType::MasterEquipment, g_data->equip_master.begin()->id, 1});
    };
    client.ask("test/find");
    EXPECT_EQ(toldOfTheBag(), 1);
    for (const char* block : {"PlayerItem", "PlayerEquipment", "PlayerEquipMaster"}) EXPECT_TRUE(isNew(block)) << block;

    const Json seen = client.ask("Item/setNew")["basic"];
    for (const char* block : {"PlayerItem", "PlayerEquipment", "PlayerEquipMaster"}) {
        EXPECT_TRUE(seen.contains(block)) << block;
        EXPECT_FALSE(isNew(block)) << block;
    }
    EXPECT_EQ(toldOfTheBag(), 0);
}

TEST_F(Standin, PromisesANewcomerOnlyWhatHeCanTake) {
    const std::string uuid = "s9/88001_qirv";
    standin::Player& player = world.playerOf(uuid, now);
    world.tick(now);
    EXPECT_EQ(standin::mailsOf(player).size(), 1) << "no letter leads to a button that he hasn't yet";
    player["Player"]["level"] = static_cast<int>(data::setting(data::Setting::act_server_open_lv));
    for (int day = 0; day < 20; ++day) {
        const std::int64_t noon = now + day * 86400 + 43200;
        world.tick(noon);
        const auto ladder = data::rechargeSteps(day + 1);
        const auto takes = [&](const data::Act_newbie_recharge* rung) {
            const Json order = {{"id", rung->id}};
            return Client(world).ask("s9/activity/newbieChargeReward", order, noon)["code"] == 0;
        };
        EXPECT_EQ(std::ranges::count_if(ladder, takes), ladder.empty() ? 0 : 1) << "a rung on day " << day + 1;
    }
    EXPECT_EQ(player["PlayerInfo"]["newbie_login"].size(), g_data->act_newbie_sign.size());
}

TEST_F(Standin, LetsBuffsServeTheArmies) {
    standin::Player& player = Client(world).player();
    const auto twice = [&](std::string name) { player["PlayerBuff"][name] = {{"v", 10000}, {"tmp", Json::array()}}; };
    const auto send = [&](int type) { return standin::sendOut(player, 1, type, 100, 100, 0, now); };
    const auto way = [&](int type) { return numberIn(send(type), "end_time") - now; };
    const auto gathered = [&](std::int64_t seconds) {
        Json march = send(101);
        standin::unpack(player, march, now);
        standin::packUp(player, march, now + seconds);
        return march["carried"].front().get<long long>();
    };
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
    EXPECT_EQ(way(201), plainWay / 4);
    EXPECT_EQ(gathered(1), 2 * inASecond);
    EXPECT_EQ(gathered(3600), 2 * load);
    EXPECT_TRUE(beatsMore());
}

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
    EXPECT_EQ(spend(5, now + 7 * 24 * 3600), full - 5) << "and never more than he can hold";
}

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

TEST_F(Standin, LetsOldMailGoButForItsGifts) {
    Client client(world);
    const Json welcome = standin::mailsOf(client.player())[0];
    ASSERT_FALSE(welcome["mail"]["item"].empty());
    long long newest = 0;
    for (int i = 0; i < 2000; ++i)
        newest = numberIn(standin::fileMail(client.player(), {.box = standin::Box::hunting, .type = 1}, now), "id");
    const Json& kept = standin::mailsOf(client.player());
    EXPECT_LE(kept.size(), 1000u);
    EXPECT_EQ(kept.front(), welcome);
    EXPECT_EQ(kept.back()["mail"]["id"], newest);
}

TEST_F(Standin, LetsOneDeviceInAtATime) {
    Client first(world), second(world);
    first.enter();
    EXPECT_EQ(first.ask("data/index")["code"], 0);
    second.enter();
    EXPECT_EQ(first.ask("data/index")["code"], 9999);
    EXPECT_EQ(second.ask("data/index")["code"], 0);
}

TEST_F(Standin, FindsEveryPlayerAgain) {
    const auto folder = std::filesystem::temp_directory_path() / ("standin-" + std::to_string(getpid()));
    std::filesystem::remove_all(folder);
    Ledger before;
    Json mails;
    {
        World kept(folder.string());
        Client client(kept), elsewhere(kept, "88002_qirv");
        client.enter();
        elsewhere.enter();
        kept.tick(now);
        standin::sendMail(kept, elsewhere.player(), {.box = standin::Box::chat, .type = 1}, now);
        kept.tick(now);
        mails = standin::mailsOf(elsewhere.player());
        client.ask("player/updatePushTag", {{"pushTag", {4}}});
        before = client.player().blocks;
    }
    World found(folder.string());
    Client client(found);
    EXPECT_EQ(client.player().blocks, before);
    EXPECT_EQ(client.block("Player")["push_tag"], Json::array({4}));
    EXPECT_EQ(standin::mailsOf(Client(found, "88002_qirv").player()), mails) << "what others sent him, too";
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
    ASSERT_FALSE(std::filesystem::is_empty(folder));
    std::filesystem::remove_all(folder);
    std::filesystem::create_directory(folder);
    while (time < now + 10) kept.tick(++time);
    EXPECT_TRUE(std::filesystem::is_empty(folder));
    std::filesystem::remove_all(folder);
}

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
        std::string query, text;
        for (const auto& [name, value] : fields) {
            query += name + "=" + host::percentEncode(value) + "&";
            text += value;
        }
        const std::string source = versionConfig().userPlatformSource, time = std::to_string(at);
        query += "source=" + source + "&timestamp=" + time + "&skey=" + host::sha1(text + source + time + key);
        return Json::parse(world_.serve({"/account" + path, query, ""}, double(now)).text);
    }
    static std::string secret(const std::string& password) {
        return host::encrypt(password, versionConfig().userPlatformPasswordKey);
    }

private:
    World& world_;
};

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

    const Json in = platform.ask("/auth/login.php", account("secret1"));
    const std::string body = "json=" + Json{{"sessionId", in["user_token"]}, {"channel", "qirv"}}.dump();
    const Json verified = Json::parse(world.serve({"/login_server/login", "", body}, double(now)).text)["returnMsg"];
    EXPECT_EQ(verified["status"], "success");
    EXPECT_EQ(verified["uid"], "88001");
}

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
    const std::string code = world.shared["phoneCodes"][phone]["code"];
    const auto verify = [&](const std::string& code) {
        return platform.ask("/mobileauth/verify/",
                            {{"user_account", phone}, {"country_code", "86"}, {"password_code", code}});
    };
    EXPECT_EQ(verify("0")["message"], "1007");
    EXPECT_EQ(verify(code)["status"], "success");
    EXPECT_EQ(bind()["status"], "success");
    EXPECT_EQ(platform.ask("/auth/login.php",
                           {{"user_account", phone}, {"password", Platform::secret("another1")}})["status"],
              "success");
}

}  // namespace
