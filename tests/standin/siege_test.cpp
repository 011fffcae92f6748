// Both wars as the stand-in plays them, asked as the client asks.
#include "host/clock.h"
#include "standin/land.h"
#include "standin/post.h"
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
        for (const World::Push& push : play.server.takePushes()) {
            heard.insert(push.body.contains("Data") ? push.body["Data"]["type"] : push.body["type"]);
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

    // What he wins, the record that the maps and the windows show.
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
    std::string cried;  // across his screen
};

TEST(Siege, AnIdlePlayerLosesAndAnActiveOneWins) {
    constexpr int held = 2001, nobodys = 2003;
    std::set<std::string> heard;
    for (const auto& [war, city] : {std::pair{War::guild, 0}, {War::city, held}, {War::city, nobodys}})
        for (const bool active : {false, true}) {
            SCOPED_TRACE(testing::Message() << "city " << city << (active ? ", active" : ", idle"));
            Soldier soldier(war);
            soldier.signUpAndEnter(city);
            const long long kills = soldier.kills();
            const long reports = soldier.reports();
            siege::Battle end = soldier.fight(active);
            ASSERT_EQ(end.status, S::STATUS_FINISH);
            EXPECT_EQ(end.winner == end.player().side, active);
            EXPECT_LT(end.now - end.startsAt, 20 * 60);
            const auto leader = std::ranges::max_element(end.fighters, {}, &siege::Fighter::kills);
            EXPECT_EQ(leader->id == end.player().id, active) << "nobody wins a name by being raided";
            EXPECT_EQ(soldier.kills() - kills, end.player().kills);
            EXPECT_GT(soldier.reports(), reports + (active ? 10 : 0));
            if (war == War::city) {
                EXPECT_EQ(soldier.round()["owners"][std::to_string(city)], end.winner);
                soldier.heard.erase("round_message");
                soldier.wait(6);
                EXPECT_TRUE(soldier.heard.contains("round_message")) << "the city's fate is cried out";
            }

            soldier.wait(20);
            const auto& letters = mailsOf(soldier.play.player()).get_ref<Json::array_t&>();
            const auto gifts = std::ranges::find_if(letters.rbegin(), letters.rend(),
                                                    [](const Json& kept) { return !kept["mail"]["item"].empty(); });
            EXPECT_TRUE(soldier.cried.find(listed((*gifts)["mail"]["item"])) != std::string::npos) << soldier.cried;
            if (war == War::guild) {
                EXPECT_TRUE(soldier.cried.find(active ? "我盟获胜" : "我盟落败") != std::string::npos);
            }
            heard.merge(soldier.heard);
        }
    for (const char* event :
         {"firstblood",       "continuekill",          "hammerTaken",          "hammerBroken",  "crossbowAttackHammer",
          "ladderTaken",      "ladderBroken",          "crossbowAttackLadder", "catapultTaken", "catapultBroken",
          "catapultAttack",   "catapultCounterAttack", "crossbowTaken",        "playerDead",    "doorBroken",
          "hammerAttackDoor", "playerAttackDoor",      "baseBroken",           "baseAttack",    "skill_10110",
          "skill_10098",      "skill_10105",           "skill_10111"})
        EXPECT_TRUE(heard.contains(event)) << event;
}

// Whoever is over the wall has nothing more to do in front of it.
TEST(Siege, TheFightMovesIntoACitySoonAfterThePlayersCampIsInside) {
    constexpr int nobodys = 2003;
    Soldier soldier(War::city);
    soldier.signUpAndEnter(nobodys);
    soldier.standIn(1);
    soldier.wait(55);
    siege::Battle start = soldier.battle();
    const auto ladder = std::ranges::find_if(start.buildings, [&](const siege::Building& one) {
        return one.role == SiegeRole::ladder && isOpenTo(start, one, start.player());
    });
    ASSERT_NE(ladder, start.buildings.end());
    soldier.change([&](siege::Battle& now) { now.building(ladder->id)->progress = 9900; });
    soldier.order("gogogo", {{"x", ladder->x}, {"y", ladder->y}, {"armyId", start.player().armies[0].id}});
    for (int seconds = 0; seconds < 60 && !soldier.heard.contains("ladderDone"); ++seconds) soldier.wait(1);
    EXPECT_EQ(soldier.battle().status, S::STATUS_ATTACK);
    soldier.wait(16);
    const siege::Battle inside = soldier.battle();
    EXPECT_GT(inside.status, S::STATUS_ATTACK);
    EXPECT_EQ(inside.attackCamp, inside.player().side);
    EXPECT_NE(inside.defendCamp, 0);
}

// Kills where the player's camp goes on to fight in the city, or else the score.
TEST(Siege, TheReportFromTheGatesRanksByTheFigureThatItShows) {
    Soldier soldier(War::city);
    soldier.signUpAndEnter();
    siege::Battle battle = soldier.battle();
    for (long long kills = 0; siege::Fighter & one : battle.fighters) {
        one.kills = ++kills;
        one.score = 1000 - kills;
    }
    battle.status = S::STATUS_ATTACK_CLAC;
    const int own = static_cast<int>(battle.player().side), second = own % 3 + 1;
    battle.defendCamp = second % 3 + 1;
    for (const bool goesOn : {true, false}) {
        battle.attackCamp = goesOn ? own : second;
        const char* shown = goesOn ? "kill_soldier" : "score";
        const Json ranked = siege::battleInfo(battle)["topPlayer"][std::to_string(own)];
        EXPECT_GT(ranked.size(), 1u);
        EXPECT_TRUE(std::ranges::is_sorted(ranked, std::greater(), [&](const Json& one) {
            return numberIn(one, shown);
        })) << shown;
    }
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
    EXPECT_EQ(soldier.order("gogogo", toTheRam)["refused"], siege::noFight);
    EXPECT_EQ(soldier.order("changeLocation", {{"areaId", 5}})["refused"], siege::cannotMove);
    soldier.wait(57);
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

TEST(Siege, AFullArmyIsNotFilledAndDoesntWaitForIt) {
    Soldier soldier(War::city);
    soldier.signUpAndEnter();
    const auto fill = [&] { return soldier.order("fullfillSoldier", {{"armyPosition", 1}}); };
    EXPECT_EQ(fill()["refused"], siege::armyFull);
    soldier.change([](siege::Battle& battle) { battle.player().armies[0].units[0].num = 1; });
    EXPECT_FALSE(fill().contains("refused"));
}

TEST(Siege, FireTakesFromAGateWhatItPromises) {
    constexpr int fire = 10098, promised = 1930;
    for (const War war : {War::guild, War::city}) {
        Soldier soldier(war);
        soldier.signUpAndEnter();
        soldier.change([&](siege::Battle& battle) {
            siege::leapTo(battle, S::STATUS_ATTACK);
            std::erase_if(battle.fighters, [](const siege::Fighter& one) { return one.bot; });
            siege::Fighter& own = battle.player();
            siege::moveHome(battle, own, zonesOpenTo(battle, own).front());
            own.skills = {{fire, 0, 1, promised}};
            const Json blow = siege::useSkill(battle, own, fire)["target"][0];
            EXPECT_EQ(blow["reduce"], promised);
            const auto gate = std::ranges::find_if(
                battle.buildings, [&](auto& one) { return one.x == blow["to_x"] && one.y == blow["to_y"]; });
            EXPECT_EQ(gate->durability, gate->most - promised);
        });
    }
}

TEST(Siege, FireFinishesAWallBeforeItBurnsACamp) {
    constexpr int fire = 10098, promised = 1930, outerZone = 1;
    for (const bool falls : {false, true}) {
        Soldier soldier(War::guild);
        soldier.signUpAndEnter();
        soldier.change([&](siege::Battle& battle) {
            siege::leapTo(battle, S::STATUS_ATTACK);
            siege::Fighter &own = battle.player(), &foe = battle.fighters.back();
            siege::moveHome(battle, own, outerZone);
            foe.movedAt = 0;
            siege::moveHome(battle, foe, outerZone);
            siege::Building& gate = *std::ranges::find(battle.buildings, SiegeRole::gate, &siege::Building::role);
            gate.durability = falls ? promised : promised + 1;
            own.skills = {{fire, 0, 1, promised}};
            EXPECT_EQ(siege::useSkill(battle, own, fire)["target"][0]["toNick"], falls ? "" : foe.nick);
            EXPECT_EQ(gate.durability == 0, falls);
        });
    }
}

TEST(Siege, AGateBelongsToWhoBrokeIt) {
    for (const War war : {War::guild, War::city}) {
        Soldier soldier(war);
        soldier.signUpAndEnter();
        soldier.change([](siege::Battle& battle) { siege::leapTo(battle, S::STATUS_ATTACK); });
        const char* side = war == War::guild ? "guild_id" : "camp_id";
        for (const bool broken : {false, true}) {
            long long gate = 0;
            soldier.change([&](siege::Battle& battle) {
                siege::Fighter& own = battle.player();
                siege::Building& way = *std::ranges::find_if(battle.buildings, [&](const siege::Building& one) {
                    return one.role == SiegeRole::gate && (war == War::guild || one.zone == own.side);
                });
                gate = way.id;
                if (broken) way.durability = 0;
            });
            const Json map = soldier.order("showBlockNQueue", {})["block"]["Map"];
            EXPECT_EQ(map[std::to_string(gate)][side] == soldier.battle().player().side, broken);
        }
    }
}

TEST(Siege, AFloodIsNotSpentOnAnEmptyZone) {
    constexpr int flood = 10105, outerZone = 1;
    Soldier soldier(War::guild);
    soldier.signUpAndEnter();
    soldier.change([](siege::Battle& battle) {
        siege::leapTo(battle, S::STATUS_ATTACK);
        siege::Fighter& own = battle.player();
        siege::moveHome(battle, own, outerZone);
        own.skills = {{flood, 0, 2, 600}};
        EXPECT_NO_THROW(siege::useSkill(battle, own, flood));
        std::erase_if(battle.fighters, [](const siege::Fighter& one) { return one.bot; });
        EXPECT_THROW(siege::useSkill(battle, own, flood), Refused);
        EXPECT_EQ(own.skills[0].left, 1);
    });
}

TEST(Siege, WhoIsRepelledLosesMoreThanWhomHeRaided) {
    Soldier soldier(War::guild);
    soldier.signUpAndEnter();
    soldier.change([](siege::Battle& battle) { siege::leapTo(battle, S::STATUS_ATTACK); });
    soldier.standIn(1);
    soldier.change([](siege::Battle& battle) {
        siege::Fighter &own = battle.player(), &foe = battle.fighters.back();
        std::erase_if(battle.marches, [&](auto& march) { return march.fighter == foe.id; });
        const auto soldiersOf = [](const siege::Fighter& fighter) {
            long long soldiers = 0;
            for (const siege::Army& army : fighter.armies) soldiers += army.soldiers();
            return soldiers;
        };
        const long long held = soldiersOf(own), came = soldiersOf(foe);
        siege::order(battle, foe, foe.armies[0], own.x, own.y);
        battle.marches.back().end = battle.now;
        siege::stepMarches(battle);
        EXPECT_LT(soldiersOf(own), held);
        EXPECT_GT(came - soldiersOf(foe), held - soldiersOf(own));
    });
}

TEST(Siege, NewsOfTheWorldWaitForWhoeverIsOnABattlefield) {
    Soldier soldier(War::guild);
    soldier.signUpAndEnter();
    soldier.ask("Cross/showBlockNQueue");
    soldier.heard.clear();
    const Json none = Json::object();
    Call call{soldier.play.server, soldier.play.player(), none, soldier.now};
    proclaim(call, "大梁易主");
    soldier.wait(17);
    EXPECT_FALSE(soldier.heard.contains("round_message"));
    soldier.wait(20);
    EXPECT_TRUE(soldier.heard.contains("round_message"));
}

TEST(Siege, WhoLeavesARunningBattleHearsOnceHowHeComesBack) {
    for (const War war : {War::guild, War::city}) {
        Soldier soldier(war);
        soldier.signUpAndEnter();
        soldier.ask(soldier.mode.methods.showBlockNQueue);
        const auto goHome = [&] {
            soldier.cried.clear();
            soldier.ask("Activity/getActivity");
            soldier.wait(1);
            return soldier.cried.find(war == War::guild ? "“联盟争霸”可重返" : "“城战”可重返") != std::string::npos;
        };
        EXPECT_TRUE(goHome());
        EXPECT_FALSE(goHome()) << "he was at home already";

        soldier.ask(soldier.mode.methods.showBlockNQueue);
        soldier.round()["status"] = numberIn(soldier.round(), "status") + 1;
        EXPECT_FALSE(goHome()) << "the battle is over";
    }
}

TEST(Siege, OnlyReportsOfWhatHeMissedAreMarkedAsNew) {
    Soldier soldier(War::guild);
    soldier.signUpAndEnter();
    for (const bool there : {true, false}) {
        soldier.change([&](siege::Battle& battle) {
            battle.watchedAt = there ? soldier.now : 0;
            battle.reports.push_back({Box::crossFight, 70});
        });
        EXPECT_EQ(mailsOf(soldier.play.player()).back()["mail"]["read_flag"], int(there));
    }
}

TEST(Siege, WhoComesBackToLifeIsSafeForAWhile) {
    for (const War war : {War::guild, War::city}) {
        Soldier soldier(war);
        soldier.signUpAndEnter();
        soldier.change([](siege::Battle& battle) { siege::leapTo(battle, S::STATUS_ATTACK); });
        soldier.standIn(1);
        const auto attack = [&] {
            int refused = 0;
            soldier.change([&](siege::Battle& battle) {
                siege::Fighter &own = battle.player(), &foe = battle.fighters.back();
                std::erase_if(battle.marches, [&](auto& march) { return march.fighter == foe.id; });
                try {
                    siege::order(battle, foe, foe.armies[0], own.x, own.y);
                } catch (const Refused& refusal) {
                    refused = refusal.code;
                }
            });
            return refused;
        };
        const auto shield = [&] {
            const Json map = soldier.ask(soldier.mode.methods.showBlockNQueue);
            const Json& lord = map["block"]["Player"][std::to_string(soldier.play.player().id)];
            EXPECT_EQ(lord["avoid_battle_time"], map[soldier.mode.playerKey]["avoid_battle_time"]);
            return lord["avoid_battle"];
        };
        EXPECT_EQ(shield(), 0);
        EXPECT_EQ(attack(), 0);
        soldier.change([](siege::Battle& battle) {
            strikeHome(battle, battle.fighters.back(), battle.player(), siege::wallOfAHome);
            revive(battle, battle.player());
        });
        EXPECT_EQ(shield(), 1);
        EXPECT_EQ(attack(), targetShielded);
        soldier.wait(16);
        EXPECT_EQ(shield(), 0);
        EXPECT_EQ(attack(), 0);
    }
}

TEST(Siege, TheLookoutCallsOnlyThoseOnTheField) {
    Soldier soldier(War::guild);
    soldier.signUpAndEnter();
    soldier.change([](siege::Battle& battle) { siege::leapTo(battle, S::STATUS_ATTACK); });
    soldier.standIn(1);
    const auto raid = [&] {
        soldier.heard.clear();
        soldier.change([&](siege::Battle& battle) {
            siege::Fighter &own = battle.player(), &foe = battle.fighters.back();
            std::erase_if(battle.marches, [&](auto& march) { return march.fighter == foe.id; });
            siege::order(battle, foe, foe.armies[0], own.x, own.y);
            battle.marches.back().end += 60;
        });
        soldier.wait(1);
    };
    soldier.ask("Cross/showBlockNQueue");
    raid();
    EXPECT_TRUE(soldier.heard.contains("attacked"));
    soldier.wait(21);
    EXPECT_TRUE(soldier.heard.contains("finishattacked")) << "he has left the game";
    raid();
    EXPECT_FALSE(soldier.heard.contains("attacked"));

    soldier.ask("Cross/showBlockNQueue");
    soldier.wait(1);
    EXPECT_TRUE(soldier.heard.contains("attacked"));
    soldier.heard.clear();
    soldier.ask("Activity/getActivity");
    soldier.wait(1);
    EXPECT_TRUE(soldier.heard.contains("finishattacked")) << "he looks at his city";
}

TEST(Siege, ThoseWhoWereChosenFightAndEmptyPlacesAreFilled) {
    constexpr std::size_t most = 10;
    for (const std::size_t wanted : {0, 2, 10}) {
        SCOPED_TRACE(wanted);
        Soldier soldier(War::guild);
        soldier.ask("cross/joinBattle");
        Json chosen = Json::array();
        const Json members = soldier.ask("cross/basicInfo")["members"];
        for (std::size_t i = members.size(); i-- > 0 && chosen.size() < wanted;)
            chosen.push_back(members[i]["player_id"]);
        if (wanted > 0) soldier.ask("cross/commitBattleMemberList", {{"List", chosen}});
        soldier.wait(121);
        std::set<long long> listed;
        const Json settled = soldier.ask("cross/basicInfo")["members"];
        for (const Json& member : settled)
            if (member["read2join_flag"] == 1) listed.insert(numberIn(member, "player_id"));
        soldier.wait(15);

        const siege::Battle battle = soldier.battle();
        std::set<long long> fighting;
        std::set<std::string> nicks;
        for (const siege::Fighter& one : battle.fighters) {
            if (one.side == battle.guilds[0].id && (one.bot || listed.contains(one.id))) fighting.insert(one.id);
            nicks.insert(one.nick);
        }
        EXPECT_EQ(fighting, listed);
        EXPECT_EQ(listed.size(), wanted == 0 ? most : std::max<std::size_t>(wanted, siege::perSide));
        for (const Json& id : chosen) EXPECT_TRUE(listed.contains(id));
        EXPECT_EQ(nicks.size(), battle.fighters.size());
    }
}

TEST(Siege, TheEndOfABattleIsForetold) {
    Soldier soldier(War::guild);
    soldier.signUpAndEnter();
    const auto foretold = [&] {
        return numberIn(soldier.ask("cross/basicInfo")["current_guild_info"], "wf_award_start_finish_time");
    };
    const long long end = foretold();
    soldier.wait(60);
    EXPECT_EQ(foretold(), end);

    // What the battlefield's own clock counts down to.
    const Json info = soldier.ask("Cross/battleInfo")["battleInfo"];
    const long long firstEnds = numberIn(info, "real_start_time") + soldier.mode.settings().siegeTime;
    EXPECT_LT(firstEnds, end);
    soldier.wait(static_cast<int>(firstEnds - soldier.now) - 1);
    EXPECT_EQ(soldier.battle().status, S::STATUS_ATTACK) << "nobody breaks through while he is idle";
    soldier.wait(1);
    EXPECT_EQ(soldier.battle().status, S::STATUS_ATTACK_CLAC);
    EXPECT_EQ(foretold(), end);
    soldier.wait(static_cast<int>(end - soldier.now));
    EXPECT_EQ(soldier.battle().status, S::STATUS_FINISH);
}

// In the alliance's own window, in the king war and on the battlefield.
TEST(Siege, TheRivalsAreOneAlliance) {
    Soldier soldier(War::guild);
    const Json guild = soldier.ask("guild/viewGuildInfo", {{"guild_id", archRivals}});
    const Json score = soldier.ask("king/getScore")["GuildKingPoint"][std::to_string(archRivals)];
    soldier.signUpAndEnter();
    const Json info = soldier.ask("Cross/battleInfo")["battleInfo"];
    const Json members = soldier.ask("guild/viewAllMemberKing", {{"guild_id", archRivals}})["PlayerGuild"];
    for (const auto& [name, flag] :
         {std::pair{score["guild_name"], score["guild_icon"]}, {info["guild_2_name"], info["guild_2_avatar"]}}) {
        EXPECT_EQ(name, guild["name"]);
        EXPECT_EQ(flag, guild["icon_id"]);
    }
    EXPECT_EQ(score["guild_power"], guild["guild_power"]);
    const siege::Battle battle = soldier.battle();
    for (const siege::Fighter& one : battle.fighters) {
        if (one.side != battle.guilds[1].id) continue;
        ASSERT_TRUE(members.contains(std::to_string(one.id)));
        EXPECT_EQ(members[std::to_string(one.id)]["nick"], one.nick);
        EXPECT_EQ(members[std::to_string(one.id)]["avatar_id"], one.avatar);
    }
}

TEST(Siege, TheSeasonsBestBearTheirTitlesOnEveryMap) {
    Soldier soldier(War::city);
    const std::string own = std::to_string(soldier.play.player().id);
    const auto title = [&] {
        const Json& lord = soldier.play.player()["Player"];
        const long long area = numberIn(lord, "y") / areaSide * areas + numberIn(lord, "x") / areaSide;
        const Json map = soldier.ask("map/showBlockNQueue", {{"blockList", {area}}, {"queueList", Json::array()}});
        return numberIn(map["block"]["Player"][own], "rank_title");
    };
    EXPECT_EQ(title(), 0);
    soldier.round()["history"].push_back({{"score", 500}, {"won", true}, {"battleInfo", Json::object()}});
    EXPECT_EQ(title(), 2);

    soldier.signUpAndEnter();
    std::multiset<long long> titles;
    const Json lords = soldier.ask("City_Battle/showBlockNQueue")["block"]["Player"];
    for (const Json& lord : lords) titles.insert(numberIn(lord, "rank_title"));
    EXPECT_GT(titles.count(2), 3u);
    EXPECT_GT(titles.count(1), 0u);
    EXPECT_GT(titles.count(0), 0u);
}

}  // namespace
}  // namespace standin
