// Both wars as the stand-in plays them, asked as the client asks.
#include "host/clock.h"
#include "standin/rules.h"
#include "standin/siege/schedule.h"
#include "tests/play/play.h"
#include "tests/play/worlds.h"

namespace standin {
namespace {

using S = StatusType;

// The player at the server's door, on a clock of his own.
struct Soldier {
    explicit Soldier(War war) : mode(warMode(war)) {}

    // The reply's data; a refusal's code under "refused".
    Json ask(const std::string& method, const Json& fields = Json::object()) {
        Call call{play.server, play.player(), fields, now};
        try {
            return play.server.run(method, fields, call);
        } catch (const Refused& refused) {
            return {{"refused", refused.code}};
        }
    }
    Json order(const char* name, const Json& fields) { return ask(controller() + name, fields); }
    std::string controller() const { return mode.isCity() ? "city_battle/" : "cross/"; }

    void wait(int seconds) {
        play.server.tick(now += seconds);
        for (const World::Push& push : play.server.takePushes())
            heard.insert(push.body.contains("Data") ? push.body["Data"]["type"] : push.body["type"]);
    }

    Json& round() { return siege::roundOf(play.player(), mode.war); }
    siege::Battle battle() { return siege::restored(round()["battle"]); }

    void signUpAndEnter(int city = 2001) {
        ask(mode.isCity() ? "city_battle/signCityBattle" : "cross/joinBattle", {{"cityId", city}, {"signType", 3}});
        wait(mode.isCity() ? 60 : 130);
        EXPECT_FALSE(ask(mode.methods.enterBattlefield).contains("refused"));
    }

    void standIn(int zone) {
        const auto& how =
            battle().isSecondRound() ? mode.methods.meleeChangeLocation : mode.methods.siegeChangeLocation;
        ask(how.method, {{how.field, zone}});
    }

    // Both armies against what bars the way, or else against the nearest foe.
    void attack(siege::Battle& now) {
        const siege::Fighter& own = now.player();
        std::optional<std::pair<int, int>> tile;
        double nearest = 1000;
        for (const siege::Fighter& foe : now.fighters)
            if (foe.stands() && foe.side != own.side && distance(foe, own) < nearest)
                nearest = distance(foe, own), tile = {foe.x, foe.y};
        for (const SiegeRole role : {SiegeRole::ladder, SiegeRole::gate, SiegeRole::base})
            for (const siege::Building& way : now.buildings)
                if (way.role == role && isOpenTo(now, way, own)) tile = {way.x, way.y};
        for (int position = 0; const siege::Army& army : own.armies) {
            ++position;
            if (!tile || now.marchOf(army)) continue;
            order("fullfillSoldier", {{"armyPosition", position}});
            order("gogogo", {{"x", tile->first}, {"y", tile->second}, {"armyId", army.id}});
        }
    }

    // Looks up every few seconds until the battle is over. An idle player only stands there and comes back to life.
    siege::Battle fight(bool active) {
        for (int seconds = 0; seconds < 3000; seconds += 5, wait(5)) {
            siege::Battle now = battle();
            const siege::Fighter& own = now.player();
            if (now.status == S::STATUS_FINISH) break;
            const std::vector<int> zones = zonesOpenTo(now, own);
            if (own.zone == 0 && !zones.empty()) standIn(now.isInCity() && !active ? zones.back() : zones.front());
            if (own.dead && now.now >= reviveTime(now, own)) ask(mode.methods.siegeRevive);
            if (active && now.isFighting()) attack(now);
        }
        return battle();
    }

    const WarMode& mode;
    Play play{aGrownPlayer()};
    std::int64_t now = host::clock::seconds();
    std::set<std::string> heard;
};

TEST(Siege, AnIdlePlayerLosesAndAnActiveOneWins) {
    constexpr int held = 2001, nobodys = 2003;
    std::set<std::string> heard;
    for (const auto& [war, city] : {std::pair{War::guild, 0}, {War::city, held}, {War::city, nobodys}})
        for (const bool active : {false, true}) {
            SCOPED_TRACE(testing::Message() << "city " << city << (active ? ", active" : ", idle"));
            Soldier soldier(war);
            soldier.signUpAndEnter(city);
            siege::Battle end = soldier.fight(active);
            ASSERT_EQ(end.status, S::STATUS_FINISH);
            EXPECT_EQ(end.winner == end.player().side, active);
            EXPECT_LT(end.now - end.startsAt, 16 * 60);
            EXPECT_TRUE(soldier.heard.contains("attacked"));
            if (war == War::city) {
                EXPECT_EQ(soldier.round()["owners"][std::to_string(city)], end.winner);
            }
            heard.merge(soldier.heard);
        }
    for (const char* event :
         {"firstblood",     "continuekill",     "hammerTaken",           "hammerBroken",  "crossbowAttackHammer",
          "ladderTaken",    "ladderBroken",     "crossbowAttackLadder",  "ladderDone",    "catapultTaken",
          "catapultBroken", "catapultAttack",   "catapultCounterAttack", "crossbowTaken", "playerDead",
          "doorBroken",     "hammerAttackDoor", "playerAttackDoor",      "baseBroken",    "baseAttack",
          "skill_10110",    "skill_10098",      "skill_10105",           "skill_10111"})
        EXPECT_TRUE(heard.contains(event)) << event;
}

TEST(Siege, TheGuildWarWaitsForThePlayerAndOpensAnew) {
    Soldier soldier(War::guild);
    const auto status = [&] { return soldier.ask("cross/basicInfo")["current_guild_info"]["round_status"]; };
    soldier.wait(3 * 86400);
    EXPECT_EQ(status(), 0);
    EXPECT_TRUE(soldier.ask("Cross/enterBattlefield").contains("refused"));
    soldier.ask("cross/joinBattle");
    soldier.wait(86400);
    EXPECT_EQ(status(), 3);
    EXPECT_EQ(soldier.ask("cross/basicInfo")["current_guild_info"]["cross_joined_flag"], 1) << "he picked nobody";
    EXPECT_EQ(soldier.play.player()["CrossPlayer"]["status"], 0);

    soldier.ask("Cross/enterBattlefield");
    soldier.wait(86400);
    EXPECT_EQ(status(), 0);
    EXPECT_EQ(soldier.round()["history"].size(), 1u);
    EXPECT_FALSE(soldier.heard.contains("doorBroken")) << "yesterday's news";
}

TEST(Siege, OrdersCostWhatTheyShouldAndAreRefusedOutOfTurn) {
    Soldier soldier(War::guild);
    soldier.signUpAndEnter();
    soldier.standIn(1);
    const SiegePlace& ram = *std::ranges::find(siegePlaces(War::guild), SiegeRole::ram, &SiegePlace::role);
    const Json toTheRam = {{"x", ram.x}, {"y", ram.y}, {"armyId", 801}};
    EXPECT_EQ(soldier.order("gogogo", toTheRam)["refused"], notOpenYet);
    EXPECT_EQ(soldier.order("changeLocation", {{"areaId", 5}})["refused"], siege::cannotMove);
    soldier.wait(32);
    soldier.order("gogogo", toTheRam);
    EXPECT_EQ(soldier.order("gogogo", toTheRam)["refused"], generalMarches);
    EXPECT_EQ(soldier.play.player()["CrossPlayerArmy"]["801"]["status"], 1);

    soldier.wait(12);
    Json map = soldier.ask("Cross/showBlockNQueue");
    EXPECT_EQ(map["block"]["Map"][std::to_string(ram.id)]["player_id"], soldier.play.player().id);
    const Json manning = *findBy(map["queue"]["Queue"], "army_id", 801);
    EXPECT_EQ(manning["type"], 302);
    soldier.order("callbackStayQueue", {{"queueId", manning["id"]}});
    map = soldier.ask("Cross/showBlockNQueue");
    const Json back = *findBy(map["queue"]["Queue"], "army_id", 801);
    EXPECT_EQ(back["type"], 303);
    soldier.ask("Player/shopBuy", {{"shopId", 2077}, {"itemNum", 1}});
    EXPECT_FALSE(soldier.order("acceQueue", {{"queueId", back["id"]}}).contains("refused"));

    const Json fields = Json::object();
    Call call{soldier.play.server, soldier.play.player(), fields, soldier.now};
    siege::withBattle(call, War::guild, [](siege::Battle& battle) {
        strikeHome(battle, battle.fighters.back(), battle.player(), siege::wallOfAHome);
    });
    const auto gems = [&] {
        return numberIn(call.player["Player"], "gift_gem") + numberIn(call.player["Player"], "rmb_gem");
    };
    const long long before = gems();
    soldier.ask("cross/revive");
    EXPECT_EQ(before - gems(), 10);
    EXPECT_EQ(soldier.play.player()["CrossPlayer"]["is_dead"], 0);
}

}  // namespace
}  // namespace standin
