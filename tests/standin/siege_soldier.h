#pragma once
#include "host/clock.h"
#include "standin/post.h"
#include "standin/records.h"
#include "standin/siege/schedule.h"
#include "tests/play/play.h"
#include "tests/play/worlds.h"

namespace standin {

// A player who talks to the server directly, with a clock of its own.
struct Soldier {
    explicit Soldier(War war) : mode(warMode(war)) {}

    // The data of the reply. A refusal gives its code under "refused".
    Json ask(const std::string& method, const Json& fields = Json::object()) {
        Call call{play.server, play.player(), fields, now};
        // Only Refused becomes data. Any other exception passes through and fails the test.
        try {
            return play.server.run(method, fields, call);
        } catch (const Refused& refused) {
            return {{"refused", refused.code}};
        }
    }
    Json order(const char* name, const Json& fields) { return ask(controller() + name, fields); }
    std::string controller() const { return mode.isCity() ? "city_battle/" : "cross/"; }

    void wait(int seconds) {
        // A long wait is still a single tick, so the server has to catch up on the whole span at
        // once.
        play.server.tick(now += seconds);
        for (const World::Push& push : play.server.takePushes()) {
            // Some pushes wrap their content in "Data" and others don't, so the body itself is the
            // fallback. A push without a type leaves an empty string in the set.
            heard.insert(push.body.value("Data", push.body).value("type", ""));
            if (push.body["type"] == "round_message") cried += push.body["data"].value("gm_notice", "");
        }
    }

    Json& round() { return siege::roundOf(play.player(), mode.war); }
    siege::Battle battle() { return siege::restored(round()["battle"]); }

    void signUpAndEnter(int city = 2001) {
        ask(mode.isCity() ? "city_battle/signCityBattle" : "cross/joinBattle", {{"cityId", city}, {"signType", 3}});
        wait(mode.isCity() ? 60 : 130);
        EXPECT_FALSE(ask(mode.methods.enterBattlefield).contains("refused"));
    }

    void change(const std::function<void(siege::Battle&)>& edit) {
        const Json none = Json::object();
        Call call{play.server, play.player(), none, now};
        siege::withBattle(call, mode.war, edit);
    }

    // The count of kills that maps and windows show.
    long long kills() { return numberIn(play.player()["Player"], "kill_soldier_num"); }
    long reports() {
        const Box box = mode.isCity() ? Box::cityBattle : Box::crossFight;
        return std::ranges::count(mailsOf(play.player()), Json(box), [](const Json& kept) { return kept["kind"]; });
    }

    void standIn(int zone) {
        const auto& how =
            battle().isSecondRound() ? mode.methods.meleeChangeLocation : mode.methods.siegeChangeLocation;
        ask(how.method, {{how.field, zone}});
    }

    // Sends both armies to whatever bars the way, or else to the nearest foe.
    void attack(siege::Battle& now) {
        const siege::Fighter& own = now.player();
        std::optional<std::pair<int, int>> tile;
        double nearest = 1000;
        for (const siege::Fighter& foe : now.fighters)
            if (foe.stands() && foe.side != own.side && distance(foe, own) < nearest)
                nearest = distance(foe, own), tile = {foe.x, foe.y};
        // Later finds replace earlier ones, so an open base goes before a gate, a gate before a
        // ladder, and each of them before the nearest foe.
        for (const SiegeRole role : {SiegeRole::ladder, SiegeRole::gate, SiegeRole::base})
            for (const siege::Building& way : now.buildings)
                if (way.role == role && isOpenTo(now, way, own)) tile = {way.x, way.y};
        for (int position = 0; const siege::Army& army : own.armies) {
            // Counted before the skip below, so that the position still fits the army when an
            // earlier one is busy.
            ++position;
            if (!tile || now.marchOf(army)) continue;
            // A full army refuses this. ask() turns the refusal into data, and the march follows
            // regardless.
            order("fullfillSoldier", {{"armyPosition", position}});
            order("gogogo", {{"x", tile->first}, {"y", tile->second}, {"armyId", army.id}});
        }
    }

    // Acts every few seconds until the battle is over. An idle player only comes back to life.
    siege::Battle fight(bool active) {
        // At most 600 rounds of 5 seconds, so a battle that never ends can't hang the test. The
        // caller has to check the status of the battle returned.
        for (int seconds = 0; seconds < 3000; seconds += 5, wait(5)) {
            siege::Battle now = battle();
            const siege::Fighter& own = now.player();
            if (now.status == StatusType::STATUS_FINISH) break;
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
    std::string cried;  // lines that ran across the player's screen
};

}  // namespace standin
