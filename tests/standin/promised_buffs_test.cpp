// Every buff that a table promises to the player must have an effect.
#include <gtest/gtest.h>

#include "data/tables.h"
#include "host/files.h"
#include "programs/checkout.h"
#include "standin/alliances.h"
#include "standin/bonuses.h"
#include "standin/controllers.h"
#include "standin/encounters.h"
#include "standin/land.h"
#include "standin/lessons.h"
#include "standin/marches.h"
#include "standin/rallies.h"
#include "standin/rules.h"

namespace standin::promised_buffs_test {

using namespace m_BuildOriginType;
using Fields = Json::object_t;

// Each lord begins at this second, so durations are measured as differences from it.
constexpr std::int64_t start = 1'800'000'000;
// The same army appears as the key "501" in PlayerArmy, so both must change together.
constexpr int army = 501;
constexpr const char* resources[] = {"gold", "food", "wood", "stone", "iron"};

// A rich mid-game lord without buffs, shield, stationed generals, visitors or work.
struct Lord {
    World world;
    // The order of these members matters: the player lives inside the world, and the call is built
    // from both. Assigning plain() copies it, so each lord can be changed without touching
    // another. A copied Lord would still refer to the player of the first one.
    Player& player = world.players["lord"] = plain();
    const Json noFields = Json::object();
    Call call{world, player, noFields, start};

    // The lambda runs on the first call only. Later calls return the same finished player, which
    // spares each new lord the work of building an account.
    static const Player& plain() {
        static const Player made = [] {
            host::files::appendSearchPath(checkout::res());
            Player player{.id = 1'000'001};
            makeNewPlayer(player, start);
            makeGrownPlayer(player, start);
            player["PlayerBuff"] = Json::object();
            player["PlayerTrap"] = player["PlayerStudy"] = Json::array();
            player["PlayerScience"] = {{{"id", 1}, {"science_id", 101}}};
            // Without these lists, no march or attack from the prepared account mixes with those
            // that a test adds and then looks up as the last entry.
            for (const char* list : {"marches", "attackers", "scouts", "war"}) player.hidden.erase(list);
            for (const char* name : resources) player["Player"][name] = 50'000'000;
            player["Player"].update({{"avoid_battle_time", 0}, {"fire_end_time", 0}, {"silver", 50'000'000}});
            for (Json& building : player["PlayerBuild"])
                building.update({{"status", 1}, {"queue_index", 0}, {"general_id_1", 0}});
            for (Json& general : player["PlayerGeneral"]) general["build_id"] = 0;
            return player;
        }();
        return made;
    }

    Json ask(const char* method, const Fields& fields = {}) { return world.run(method, fields, call); }
    // A refusal becomes false, while other exceptions still reach the test. As a measure this
    // gives 0 or 1, so a buff that lifts a limit counts as a rise.
    bool may(const char* method, const Fields& fields) try {
        return ask(method, fields), true;
    } catch (const Refused&) {
        return false;
    }
    // The clock moves first, because both calls after it work with the new time.
    void wait(int seconds) {
        call.now += seconds;
        settle(player, call.now);
        passTime(call);
    }
    long long has(const char* field) { return numberIn(player["Player"], field); }
    // The first building of that kind is taken. It must exist, since the result of the search is
    // used without a check.
    Json& building(int kind) { return *findBy(player["PlayerBuild"], "origin_build_id", kind); }
    Json place(int kind) { return building(kind)["position"]; }

    // ---- effects that can be measured

    long long left(int kind, const char* timer = "work_finish_time") { return numberIn(building(kind), timer) - start; }
    Lord& upgrade() { return ask("build/lvUp", {{"position", place(thePlace)}}), *this; }
    Lord& research() { return ask("science/begin", {{"scienceTypeId", 2}, {"type", 1}}), *this; }
    Lord& heal() {
        const Json wounded = {{{"soldier_id", 10007}, {"num", 100}}};
        return ask("soldier/cureInjuredSoldier", {{"soldier_injured", wounded}}), *this;
    }
    long long harvest(int kind) {
        return ask("build/gainResource", {{"position", {place(kind)}}})["PlayerBuild"][0]["getResource"];
    }
    // Time passes in steps of 20 seconds, so 50 would wait three times, 60 seconds in all. With 0
    // the loop is skipped, and what counts is the help that the request itself brings.
    long long helped(int seconds) {
        upgrade().ask("player_help/sendHelp", {{"position", place(thePlace)}});
        for (int i = 0; i < seconds; i += 20) wait(20);
        return left(thePlace, "build_finish_time");
    }
    // One soldier is placed first, so that the unit has a type to fill up with. The large reserve
    // leaves the limit of the unit, and not the stock, to decide the result.
    long long filled() {
        ask("army/setSoldier", {{"armyPosition", 1}, {"unitPosition", 1}, {"soldierId", 10001}, {"soldierNum", 1}});
        addCount(player["PlayerSoldier"], "soldier_id", 10001, 100'000);
        ask("army/fullfillSoldier", {{"armyPosition", 1}});
        return player["PlayerArmyUnit"][0]["soldier_num"];
    }

    // Sends an army to an element of that kind. A castle must have a strong garrison.
    Json& marchTo(int kind, int type) {
        // The search begins in row 50, column 40 and has no upper end, so the kind must occur
        // somewhere after that. Two lords scan in the same order, which keeps their ways
        // comparable. For the garrison, a chance of 1164 gives 12 and passes, while 970 gives 10
        // and does not.
        for (int area = 50 * areas + 40;; ++area)
            for (const Landmark& mark : landmarksOf(area))
                if (mark.kind == kind && !isShielded(mark) && mark.chance / 97 % 25 > 10)
                    return sendOut(player, army, type, mark.x, mark.y, mark.id, start);
    }
    long long way(int type) {
        return numberIn(marchTo(data::m_MapOriginType::monster_small, type), "end_time") - start;
    }
    // The army starts to gather at start and stops after the given seconds. A field yields one
    // resource, so the first entry of carried is the whole load.
    long long gathered(Json& march, int seconds) {
        unpack(player, march, start);
        packUp(player, march, start + seconds);
        return march["carried"].front();
    }
    // A building of the alliance beside the player's castle.
    Json& site(int page, int status) {
        // The page also shifts the site sideways, so sites of different pages do not get the same
        // tile.
        ask("guild/createGuildBuild", {{"type", page}, {"resource", 1}, {"x", has("x") + page}, {"y", has("y") + 3}});
        Json& made = player.hidden["territory"][std::to_string(page)].back();
        // Status must be 0 or 1 here, as it is also the factor for the durability: 1 gives a whole
        // building, 0 one that has yet to be built up.
        made.update({{"status", status}, {"durability", status * numberIn(made, "max_durability")}});
        return made;
    }
    // The site is taken by value, so its coordinates hold even if a request changes the list that
    // site() refers into.
    Json& workAt(const Json site) {
        ask("guild/gotoGuildBuild", {{"army_id", army}, {"x", site["x"]}, {"y", site["y"]}});
        // Waits exactly until the army arrives. This is right only while the clock still stands at
        // start, so call it before any other waiting.
        wait(static_cast<int>(numberIn(marchesOf(player).back(), "end_time") - start));
        return marchesOf(player).back();
    }

    // Counts the soldiers left in the army units. Losses lower it, so it serves as the outcome of
    // a battle.
    long long standing() {
        long long soldiers = 0;
        for (const Json& unit : player["PlayerArmyUnit"]) soldiers += numberIn(unit, "soldier_num");
        return soldiers;
    }
    long long wounded() {
        long long soldiers = 0;
        for (const Json& some : player["PlayerSoldierInjured"]) soldiers += numberIn(some, "num");
        return soldiers;
    }
    // Lets `each` soldiers of every type attack the city. The player beats a thousand of each, but not twenty thousand.
    Lord& beAttacked(int each) {
        // Type 3 becomes soldier 30005, for example. With 1500 of each, the attacker brings 6000
        // men.
        Json units;
        for (int type = 1; type <= 4; ++type)
            units.push_back({{"soldier_id", type * 10'000 + 5}, {"soldier_num", each}});
        // The march ends at start, so it has already arrived when the visitors are settled, and
        // nobody needs to wait. Both the army and the attackers are lists inside lists, hence the
        // explicit arrays.
        const Json march = {{"player_nick", "foe"}, {"end_time", start}, {"army", Json::array({units})}};
        player.hidden["attackers"].push_back(Json::array({march}));
        settleVisitors(call);
        return *this;
    }
    // The durability that is left after an attack with an army that wins.
    long long standingAfter(int kind, int men) {
        Json march = marchTo(kind, 301);
        // Both lords of a comparison fight with the same men, so a difference in the survivors
        // comes from the buff. The units are filled after the departure, so their number does not
        // influence the march.
        for (Json& unit : player["PlayerArmyUnit"]) unit.update({{"soldier_id", 10001}, {"soldier_num", men}});
        // Castles are stormed and other targets hunted. The comma makes sure that the survivors
        // are counted after the battle.
        if (kind == data::m_MapOriginType::player_home) return storm(call, march), standing();
        return hunt(call, march), standing();
    }
};

// A number that a buff raises. A number that the buff should lower is negated.
using Measure = std::function<long long(Lord&)>;

// Maps the name of a buff to a way of measuring it. A measure spends resources, starts work or
// fights a battle on the lord it gets, so take a fresh lord for each call. Results are compared
// with "greater than", which is why times are returned negated.
std::map<std::string, Measure> measures() {
    using Kind = data::m_MapOriginType;
    const Measure defence = [](Lord& l) { return l.beAttacked(1500).standing(); };
    const Measure filled = [](Lord& l) { return l.filled(); };
    const Measure helped = [](Lord& l) { return -l.helped(0); };
    // The inner function is called long after this one has returned, so it must hold the page by
    // value.
    const auto places = [](int page) {
        return [=](Lord& l) { return l.ask("guild/comboGuildBuild")["CanCreate"][page]["max"].get<int>(); };
    };
    const auto traps = [](int id) {
        return [=](Lord& l) {
            // The plain lord has no traps, and a buff on trap damage would then change nothing.
            addCount(l.player["PlayerTrap"], "trap_id", id, 2000);
            return l.beAttacked(1500).standing();
        };
    };
    std::map<std::string, Measure> all = {
        {"build_speed", [](Lord& l) { return -l.upgrade().left(thePlace, "build_finish_time"); }},
        {"build_cost_reduce", [](Lord& l) { return l.upgrade().has("food"); }},
        {"science_research_speed", [](Lord& l) { return -l.research().left(institute); }},
        {"research_cost_reduce", [](Lord& l) { return l.research().has("food"); }},
        {"cure_speed", [](Lord& l) { return -l.heal().left(hospital); }},
        {"cure_cost_reduce", [](Lord& l) { return l.heal().has("food"); }},
        {"train_troops_speed",
         [](Lord& l) {
             l.ask("soldier/recruit", {{"position", l.place(infantry)}, {"soldierId", 10001}, {"num", 100}});
             return -l.left(infantry);
         }},
        {"pitfall_train_speed",
         [](Lord& l) {
             l.ask("trap/produce", {{"position", l.place(workshop)}, {"trapId", 10001}, {"num", 100}});
             return -l.left(workshop);
         }},
        {"pitfall_amount_plus",
         [](Lord& l) {
             // The number must lie between the limit without the buff and the limit with it, so
             // that one lord is refused and the other is not.
             return l.may("trap/produce", {{"position", l.place(workshop)}, {"trapId", 10001}, {"num", 4000}});
         }},
        {"silver_reduce",
         [](Lord& l) {
             return l.ask("smithy/levelUp", {{"itemId", 2000101}}), l.has("silver");
         }},
        {"decomposition_equipment_silver_plus",
         [](Lord& l) {
             return l.ask("smithy/split", {{"itemId", {2000101}}}), l.has("silver");
         }},
        {"general_exp_plus",
         [](Lord& l) {
             // The general must sit at the place before the study begins there.
             l.ask("study/setGeneral", {{"position", 1}, {"generalId", 20047}});
             l.ask("study/begin", {{"position", 1}, {"type", 1}});
             return numberIn(l.player["PlayerStudy"][0], "gain_exp");
         }},
        {"move_restore_speed",
         [](Lord& l) {
             // The stamina is empty and was last counted 6000 seconds ago, so a faster recovery
             // shows at once, without waiting.
             l.player["Player"].update({{"move", 0}, {"move_in_time", start - 6000}});
             return restoreStamina(l.call);
         }},
        {"troop_max_plus", filled},
        {"troop_max_plus_percent", filled},
        {"corps_in_control",
         [](Lord& l) {
             // The ninth army is beyond what the plain lord controls, so the request is refused
             // without the buff.
             return l.may("army/setGeneral", {{"armyPosition", 9}, {"unitPosition", 1}, {"generalId", 20047}});
         }},
        {"deputy_per_corp",
         [](Lord& l) {
             return l.may("army/setGeneral", {{"armyPosition", 1}, {"unitPosition", 5}, {"generalId", 20047}});
         }},
        {"weight_plus",
         [](Lord& l) { return recountArmies(l.call), numberIn(l.player["PlayerArmy"]["501"], "weight"); }},
        {"march_speed", [](Lord& l) { return -l.way(101); }},
        {"move_to_npc_speed", [](Lord& l) { return -l.way(201); }},

        {"attack_npc_damage_plus", [](Lord& l) { return l.standingAfter(Kind::monster_boss, 2000); }},
        {"attack_city_damage_plus", [](Lord& l) { return l.standingAfter(Kind::player_home, 20'000); }},
        {"wall_defense_plus", defence},
        {"all_damage_reduce", defence},
        {"rolling_damage_addition", traps(10001)},
        {"fire_arrow_damage_addition", traps(10002)},
        {"rockfall_damage_addition", traps(10003)},
        {"hurt_rate_plus", [](Lord& l) { return l.beAttacked(1500).wounded(); }},
        {"hospital_amount_plus",
         [](Lord& l) {
             // More room shows only if the room is what limits the wounded. So the beds are
             // emptied and the attack is large.
             l.building(hospital)["build_id"] = hospital * 1000 + 5;
             l.player["PlayerSoldierInjured"].clear();
             return l.beAttacked(20'000).wounded();
         }},
        {"protect_plus",
         [](Lord& l) {
             // Protection decides what is left only if the attackers can carry off the rest, hence
             // the smaller stock and the huge army.
             l.player["Player"]["food"] = 3'500'000;
             return l.beAttacked(200'000).has("food");
         }},
        {"fire_time_reduce", [](Lord& l) { return -l.beAttacked(20'000).has("fire_end_time"); }},
        {"wall_repair_plus",
         [](Lord& l) {
             // A full wall could not show a difference, and a last repair at 0 lies far enough
             // back for a new one.
             l.player["Player"].update({{"wall_durability", 0}, {"last_repair_time", 0}});
             return l.ask("player/restoreWallDurability"), l.has("wall_durability");
         }},

        {"help_time_plus", helped},
        {"guild_help_time_plus", helped},
        {"help_num_plus", [](Lord& l) { return l.helped(0), numberIn(l.player["PlayerHelp"].back(), "help_num_max"); }},
        {"help_legion", [](Lord& l) { return numberIn(l.ask("player_help/viewHelpArmy"), "max_help_num"); }},
        {"aggregation_legion",
         [](Lord& l) {
             l.building(battleHall)["build_id"] = battleHall * 1000 + 1;
             // This march serves only to find a boss. Its coordinates are copied, because the list
             // of marches is cleared in the next step.
             const Json boss = l.marchTo(Kind::monster_boss, 201);
             marchesOf(l.player).clear();
             // Army 501 must be free again before it can start the rally.
             l.player["PlayerArmy"]["501"]["status"] = 0;
             l.ask("map/startGather", {{"x", boss["to_x"]}, {"y", boss["to_y"]}, {"armyId", army}, {"time", 1}});
             l.wait(300);
             // Entry 1 is the second fighter of the party. If nobody has joined, at() throws, and
             // the test reports it.
             return partyOn(l.call, marchesOf(l.player).back()).fighters.at(1).troops[0].num;
         }},
        {"guild_fort_plus", places(0)},
        {"guild_tower_plus", places(1)},
        {"guild_march_speed", [](Lord& l) { return l.site(1, 1), -l.way(101); }},
        {"guild_build_speed", [](Lord& l) { return -numberIn(l.workAt(l.site(1, 0)), "end_time"); }},
        {"guild_collect_speed", [](Lord& l) { return numberIn(l.workAt(l.site(3, 1))["target_info"], "speed"); }},
    };
    // The order must match that of resources, and also that of the fields on the map, which are
    // counted up from world_gold.
    constexpr int fields[] = {gold, food, wood, stone, iron};
    // The index is raised in the second capture, so the first must come before it. For food, i is
    // 1: the harvest takes fields[1], the march goes to world_gold + 1, and then i becomes 2.
    for (int i = 0; const std::string name : resources) {
        all[name + "_income"] = [kind = fields[i]](Lord& l) { return l.harvest(kind); };
        all["collect_" + name + "_speed"] = [kind = Kind::world_gold + i++](Lord& l) {
            return l.gathered(l.marchTo(kind, 101), 60);
        };
    }
    for (const std::string arm : {"infantry", "cavalry", "archer", "siege"})
        for (const char* figure : {"_atk_plus", "_def_plus", "_life_plus", "_restrain_plus"})
            all[arm + figure] = defence;
    return all;
}

// Collects the buffs from research, talents and alliance science, then compares a lord who has the
// buff with one who does not. A buff that several tables promise is tested once.
TEST(PromisedBuffs, EachChangesTheOutcome) {
    Lord::plain();  // loads the tables
    std::set<int> promised(std::begin(buffOfResearch), std::end(buffOfResearch));
    promised.insert(std::begin(buffOfTalent), std::end(buffOfTalent));
    for (const data::Alliance_science& row : g_data->alliance_science) promised.insert(row.buff.at(0).type);
    promised.erase(0);
    // The client itself applies the first two limits. The third belongs to the alliance, not to a lord.
    const std::set<std::string> elsewhere = {"food_out_debuff", "guild_day_storage_plus", "guild_member_plus"};

    const auto all = measures();
    for (const int id : promised) {
        const std::string& name = g_data->buff.find(id)->name;
        if (elsewhere.contains(name)) continue;
        SCOPED_TRACE(name);
        // A new buff in the tables stops the test here until measures() has an entry for it.
        ASSERT_TRUE(all.contains(name));
        Lord without, with;
        // The value is written straight into the block, so this test shows the effect alone.
        // Whether the sources really deliver their buffs is tested further down.
        with.player["PlayerBuff"][name] = {{"v", 5000}, {"tmp", Json::array()}};
        // An exception fails this buff only, and the loop goes on with the next.
        EXPECT_NO_THROW(EXPECT_GT(all.at(name)(with), all.at(name)(without)));
    }
}

TEST(PromisedWork, ABeastPaysForDamageAlsoWhenItSurvives) {
    bool paid = false;
    // The army doubles from 1 to 2, 4, 8 and so on, until a hunt brings gems. The beast must
    // survive each of these hunts, so the loop ends with a failure if the army wins before it was
    // ever paid.
    for (int men = 1; !paid; men *= 2) {
        Lord lord;
        // The other units are emptied, so that the men in the first one are the whole army.
        for (Json& unit : lord.player["PlayerArmyUnit"]) unit["soldier_num"] = 0;
        lord.player["PlayerArmyUnit"][0].update({{"soldier_id", 10001}, {"soldier_num", men}});
        Json march = lord.marchTo(data::m_MapOriginType::monster_boss, 201);
        const long long gems = lord.has("gift_gem");
        ASSERT_EQ(hunt(lord.call, march), false) << men;
        paid = lord.has("gift_gem") > gems;
    }
}

// Each source is given to one of two equal lords in the way the game gives it, and a measure must
// then come out higher for that lord.
TEST(PromisedBuffs, ComeFromEverythingThatSaysSo) {
    using Step = std::function<void(Lord&)>;
    const auto station = [](int kind) {
        return [=](Lord& l) { l.ask("build/setGeneral", {{"position", l.place(kind)}, {"generalId", 20047}}); };
    };
    const auto use = [](int skill) {
        return [=](Lord& l) {
            // The skill must be learned and enabled before it can be used.
            l.player["PlayerMasterSkill"] = {{{"talent_id", skill}, {"enable", 1}}};
            l.ask("player/talentUse", {{"talentId", skill}});
        };
    };
    const auto research = [](int type) {
        return [=](Lord& l) {
            // The alliance is published, read back as a copy, changed and published again. Without
            // the second publishing the new level would stay in the copy.
            publish(l.call, ownAlliance(l.call));
            Json alliance = ownAlliance(l.call);
            (*findBy(alliance["GuildScience"], "science_type", type)).update({{"science_level", 8}, {"status", 0}});
            publish(l.call, alliance);
        };
    };
    const auto all = measures();
    const Measure defence = all.at("wall_defense_plus");
    const std::tuple<const char*, Step, Measure> sources[] = {
        {"a general on a farm", station(food), all.at("food_income")},
        {"a general on the drill ground", station(spectacular), all.at("troop_max_plus")},
        {"a general in the warehouse", station(cache), all.at("protect_plus")},
        {"a technology", research(26), all.at("build_speed")},
        {"more members", research(11), [](Lord& l) { return numberIn(l.player["Guild"], "max_num"); }},
        {"a post at the court",
         [](Lord& l) {
             l.ask("king/getInfo");
             l.player.hidden["kingWar"]["Job"]["6"] = {{"id", l.player.id}, {"job", 6}};
         },
         all.at("build_speed")},
        {"a shield",
         [](Lord& l) {
             l.ask("item/use", {{"itemId", 21802}});
         },
         defence},
        {"traps", [](Lord& l) { addCount(l.player["PlayerTrap"], "trap_id", 10001, 2000); }, defence},
        {"a tower", [](Lord& l) { l.site(2, 1); }, defence},
        {"allies in the city", [](Lord& l) { l.ask("player_help/viewHelpArmy"); }, defence},
        {"haste", use(100401), all.at("march_speed")},
        {"traps at once", use(101601), defence},
        {"fury", use(102801), defence},
        {"a cure", use(203901), [](Lord& l) { return -l.wounded(); }},
        {"a bulwark", use(205001), defence},
        {"plenty", use(307001), all.at("iron_income")},
    };
    for (const auto& [name, give, measure] : sources) {
        SCOPED_TRACE(name);
        Lord without, with;
        EXPECT_NO_THROW(give(with));
        // The buffs are worked out anew from their sources here, since some steps change only the
        // data that a bonus comes from.
        settleBonuses(with.call);
        EXPECT_GT(measure(with), measure(without));
    }
}

TEST(PromisedWork, AGarrisonRepairsItsFortressAndAMineYields) {
    Lord guard;
    // This copy keeps the durability from before the damage, to compare with later.
    const Json fort = guard.site(1, 1);
    const auto durability = [&] { return guard.player.hidden["territory"]["1"].back()["durability"]; };
    const Json& march = guard.workAt(fort);
    damageFortress(guard.call, fort["x"], fort["y"]);
    // One second brings the march up to date but is too short for the whole repair.
    guard.wait(1);
    EXPECT_LT(durability(), fort["durability"]);
    // The march has type 703 while it repairs and 705 once the fortress is whole.
    EXPECT_EQ(march["type"], 703);
    guard.wait(100);
    EXPECT_EQ(durability(), fort["durability"]);
    EXPECT_EQ(march["type"], 705);
    guard.ask("guild/expelPlayer", {{"targetPlayerId", guard.player.id}});
    EXPECT_NE(march["type"], 705) << "the player has left the alliance";

    Lord miner;
    miner.workAt(miner.site(3, 1));
    const long long before = miner.has("gold");
    // The gold is read from the player's own stock, so what the army still carries does not count.
    miner.wait(4000);
    EXPECT_GT(miner.has("gold"), before);
}

TEST(PromisedWork, NobodyGathersInAnEmptyField) {
    Lord lord;
    // So many soldiers can carry more than the field holds, which leaves the field as the limit.
    for (Json& unit : lord.player["PlayerArmyUnit"]) unit.update({{"soldier_id", 10001}, {"soldier_num", 1'000'000}});
    Json& march = lord.marchTo(data::m_MapOriginType::world_iron, 101);
    march["target_info"]["speed"] = 1'000'000;  // a minute, far more than the field holds
    const std::int64_t lasts = unpack(lord.player, march, start);
    packUp(lord.player, march, start + lasts);
    // The speed is per minute. At 1,000,000 and a stay of 31 seconds, 500,000 are shown one second
    // before the end. The army must bring home at least that much, or the number would drop on its
    // return.
    const long long shown = numberIn(march["target_info"], "speed") * (lasts - 1) / 60;
    EXPECT_LE(shown, march["carried"]["iron"].get<long long>());
}

TEST(PromisedBuffs, AreAllThereInAGrownAccount) {
    Lord lord;
    // Set this before playerOf(), which creates the account on its first use.
    lord.world.accountsBeginGrown = true;
    const Player& grown = lord.world.playerOf("by hand", start);
    EXPECT_EQ(buff(grown, "instant_building").value, 15 * 60);
    EXPECT_GT(buff(grown, "infantry_life_plus").value, 0) << "from research";
}

TEST(PromisedWork, AMineKeepsAnArmyOnlyWhileItCanCarryMore) {
    Lord miner;
    // Ten men in each unit carry little, so here the load ends the stay and not the stock of the
    // mine.
    for (Json& unit : miner.player["PlayerArmyUnit"]) unit.update({{"soldier_id", 10001}, {"soldier_num", 10}});
    Json& march = miner.workAt(miner.site(3, 1));
    const long long end = numberIn(march, "end_time"), lasts = end - numberIn(march, "create_time");
    packUp(miner.player, march, end);
    const long long shown = numberIn(march["target_info"], "speed") * (lasts - 1) / 60;
    EXPECT_LE(shown, march["carried"]["gold"].get<long long>());
}

TEST(PromisedWork, JoiningARallyCostsTheShieldButAgainstABoss) {
    for (const std::string target : {"attackBoss", "attackPlayer"}) {
        Lord lord;
        // The id must equal the queueId in the request below, which is how the rally is found.
        const Json entry = {
            {"id", 7}, {"maxGatherNum", 5}, {"end_time", start + 60}, {"target_info", {{"type", target}}}};
        lord.player.hidden["war"]["gatherArmy"] = Json::array({Json::array({entry})});
        lord.player["Player"]["avoid_battle_time"] = start + 3600;
        lord.ask("map/gotoGather", {{"queueId", 7}, {"armyId", army}});
        // Checks both directions: the shield stays against a boss and is gone against a player.
        EXPECT_EQ(lord.has("avoid_battle_time") > start, target == "attackBoss");
    }
}

TEST(PromisedWork, AnArmyInAFieldFeelsTheItemThatIsUsedForIt) {
    Lord lord;
    // The first wait lasts until the army arrives, the second lets it gather for a minute.
    lord.wait(static_cast<int>(numberIn(lord.marchTo(data::m_MapOriginType::world_gold, 101), "end_time") - start));
    lord.wait(60);
    const auto speed = [&] { return numberIn(marchesOf(lord.player).back()["target_info"], "speed"); };
    // Works out the amount as time since create_time multiplied by the speed, so a change of speed
    // alone would also change what was gathered before.
    const auto gathered = [&] {
        return (lord.call.now - numberIn(marchesOf(lord.player).back(), "create_time")) * speed() / 60;
    };
    const long long slow = speed(), before = gathered();
    give(lord.call, {Consts::DropType::Props, 22402, 1});
    lord.ask("item/use", {{"itemId", 22402}});
    EXPECT_GT(speed(), slow);
    // The amount must not jump, so create_time has to move with the speed. After 60 seconds at 600
    // a minute there are 600; at 900 a minute that equals 40 seconds, so the beginning moves 20
    // seconds forward. The tolerance is the yield of one second plus rounding.
    EXPECT_NEAR(static_cast<double>(gathered()), static_cast<double>(before), static_cast<double>(speed()) / 60 + 1);
}

TEST(PromisedBuffs, EndTogetherWithTheirSource) {
    Lord lord;
    // Bonuses are settled before each reading, as a change of hsb does not reach the buff by
    // itself.
    const auto speed = [&] { return settleBonuses(lord.call), buff(lord.player, "train_troops_speed").value; };
    lord.player["Player"]["hsb"] = 0;
    const int plain = speed();
    lord.player["Player"]["hsb"] = 100;
    EXPECT_EQ(speed(), plain + 5000);
    // The second reading shows that settling again does not add the bonus twice.
    EXPECT_EQ(speed(), plain + 5000);
    lord.player["Player"]["hsb"] = 0;
    EXPECT_EQ(speed(), plain);
}

}  // namespace standin::promised_buffs_test
