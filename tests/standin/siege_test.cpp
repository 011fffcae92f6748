// The battles of both wars in the stand-in, by the client's requests.
#include "data/land.h"
#include "data/tables.h"
#include "standin/rules.h"
#include "state/map/mapParams.h"
#include "tests/standin/siege_soldier.h"

namespace standin::siege_test {

using S = StatusType;

// Plays six battles, each of three places with an idle and with an active player. The guild war
// has no city, hence the 0. Winning must depend on the player's activity alone, and the events of
// all six are gathered for the list at the end.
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
            // Finds the fighter with the most kills. It must be the player when active, and must
            // not be when idle, although raids on an idle player's camp go on.
            const auto leader = std::ranges::max_element(end.fighters, {}, &siege::Fighter::kills);
            EXPECT_EQ(leader->id == end.player().id, active) << "nobody wins a name by being raided";
            // The count shown on maps must grow by just the kills of this battle, neither losing
            // any nor adding them twice.
            EXPECT_EQ(soldier.kills() - kills, end.player().kills);
            // An active player must get at least 11 further reports, an idle one at least one.
            EXPECT_GT(soldier.reports(), reports + (active ? 10 : 0));
            if (war == War::city) {
                EXPECT_EQ(soldier.round()["owners"][std::to_string(city)], end.winner);
                // Messages of this type may have come during the battle, and heard keeps them.
                // Without the erasure an old one would satisfy the check that follows.
                soldier.heard.erase("round_message");
                soldier.wait(6);
                EXPECT_TRUE(soldier.heard.contains("round_message")) << "the city's fate is cried out";
            }

            soldier.wait(20);
            const auto& letters = mailsOf(soldier.play.player()).get_ref<Json::array_t&>();
            // Searches from the newest letter backwards, so this is the latest one that carries
            // items. The line cried to the player must list the same items.
            const auto gifts = std::ranges::find_if(letters.rbegin(), letters.rend(),
                                                    [](const Json& kept) { return !kept["mail"]["item"].empty(); });
            EXPECT_TRUE(soldier.cried.find(listed((*gifts)["mail"]["item"])) != std::string::npos) << soldier.cried;
            if (war == War::guild) {
                EXPECT_TRUE(soldier.cried.find(active ? "我盟获胜" : "我盟落败") != std::string::npos);
            }
            // Takes over the events that the other battles haven't shown yet. One battle needn't
            // show every event of the list below, but the six together must.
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

// The city's window promises this.
TEST(Siege, ACountryFightsHarderForTheCityThatWasItsOwn) {
    constexpr int own = 2001, nobodys = 2004;
    Soldier soldier(War::city);
    soldier.signUpAndEnter(own);
    siege::Battle battle = soldier.battle();
    const siege::Fighter &player = battle.player(), &foe = battle.fighters.back();
    // Only the local copy of the battle gets another city, so both cases are compared with the
    // same fighters and nothing is stored. The second check shows that the foe gains nothing from
    // the city: the advantage belongs to the player's camp and not to everyone who fights there.
    const auto strengthIn = [&](int city, const siege::Fighter& one, const siege::Fighter& other) {
        battle.city = city;
        return siege::strength(battle, one, other);
    };
    EXPECT_GT(strengthIn(own, player, foe), strengthIn(nobodys, player, foe));
    EXPECT_EQ(strengthIn(own, foe, player), strengthIn(nobodys, foe, player));
}

// Once the camp is inside, its player has nothing left to do at the gates.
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
    // Leaves the ladder just short of completion, so that the player's army finishes it soon after
    // its arrival.
    soldier.change([&](siege::Battle& now) { now.building(ladder->id)->progress = 9900; });
    soldier.order("gogogo", {{"x", ladder->x}, {"y", ladder->y}, {"armyId", start.player().armies[0].id}});
    // Goes on second by second and stops at the news, so the status is read right when the ladder
    // is done. At that moment the fight is still at the walls; 16 seconds later it must have moved
    // inside.
    for (int seconds = 0; seconds < 60 && !soldier.heard.contains("ladderDone"); ++seconds) soldier.wait(1);
    EXPECT_EQ(soldier.battle().status, S::STATUS_ATTACK);
    soldier.wait(16);
    const siege::Battle inside = soldier.battle();
    EXPECT_GT(inside.status, S::STATUS_ATTACK);
    EXPECT_EQ(inside.attackCamp, inside.player().side);
    // The city belongs to nobody at the start, but a second camp must still be named to fight
    // against the player's.
    EXPECT_NE(inside.defendCamp, 0);
}

// The figure is the kills if the player's camp goes on to fight in the city, or else the score.
TEST(Siege, TheReportFromTheGatesRanksByTheFigureThatItShows) {
    Soldier soldier(War::city);
    soldier.signUpAndEnter();
    siege::Battle battle = soldier.battle();
    // Kills rise by one from fighter to fighter while scores fall from 999, so the two orders are
    // exact opposites. A ranking by the wrong figure can't pass as sorted.
    for (long long kills = 0; siege::Fighter & one : battle.fighters) {
        one.kills = ++kills;
        one.score = 1000 - kills;
    }
    battle.status = S::STATUS_ATTACK_CLAC;
    // The camps are numbered 1 to 3, and n % 3 + 1 gives the one after n, with 1 following 3. For
    // a player in camp 3, second is 1 and the defender is 2, so the player's camp is out of the
    // fight whenever second attacks.
    const int own = static_cast<int>(battle.player().side), second = own % 3 + 1;
    battle.defendCamp = second % 3 + 1;
    for (const bool goesOn : {true, false}) {
        battle.attackCamp = goesOn ? own : second;
        const char* shown = goesOn ? "kill_soldier" : "score";
        const Json ranked = siege::battleInfo(battle)["topPlayer"][std::to_string(own)];
        // A list of one is sorted by any figure, so there must be at least two.
        EXPECT_GT(ranked.size(), 1u);
        EXPECT_TRUE(std::ranges::is_sorted(ranked, std::greater(), [&](const Json& one) {
            return numberIn(one, shown);
        })) << shown;
    }
}

TEST(Siege, OrdersCostWhatTheyShouldAndAreRefusedOutOfTurn) {
    Soldier soldier(War::guild);
    soldier.signUpAndEnter();
    soldier.standIn(1);
    const SiegePlace& ram = *std::ranges::find(siegePlaces(War::guild), SiegeRole::ram, &SiegePlace::role);
    const Json toTheRam = {{"x", ram.x}, {"y", ram.y}, {"armyId", 801}};
    // The same order is refused now and taken after the 57 seconds below, when the fighting has
    // begun.
    EXPECT_EQ(soldier.order("gogogo", toTheRam)["refused"], siege::noFight);
    EXPECT_EQ(soldier.order("changeLocation", {{"areaId", 5}})["refused"], siege::cannotMove);
    soldier.wait(57);
    soldier.order("gogogo", toTheRam);
    // The first order's reply isn't looked at. That the general is refused as already marching
    // shows that it was accepted.
    EXPECT_EQ(soldier.order("gogogo", toTheRam)["refused"], generalMarches);
    EXPECT_EQ(soldier.play.player()["CrossPlayerArmy"]["801"]["status"], 1);

    soldier.wait(12);
    Json map = soldier.ask("Cross/showBlockNQueue");
    EXPECT_EQ(map["block"]["Map"][std::to_string(ram.id)]["player_id"], soldier.play.player().id);
    // The entry is copied out of the reply, because map is replaced below while the queue's id is
    // still needed for the call back. After that the entry is looked up again by its army, now
    // with type 303 instead of 302.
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
    // A blow as strong as a plain home's wall brings the player down, which the revival below
    // requires. The call is made here and not through change() because gems() reads the player
    // from it, too.
    siege::withBattle(call, War::guild, [](siege::Battle& battle) {
        strikeHome(battle, battle.fighters.back(), battle.player(), siege::wallOfAHome);
    });
    // Adds both kinds of gems, so the price of 10 is found whichever kind it is taken from.
    const auto gems = [&] {
        return numberIn(call.player["Player"], "gift_gem") + numberIn(call.player["Player"], "rmb_gem");
    };
    const long long before = gems();
    soldier.ask("cross/revive");
    EXPECT_EQ(before - gems(), 10);
    EXPECT_EQ(soldier.play.player()["CrossPlayer"]["is_dead"], 0);
}

// Read right after entering, before any skill can have been used in an attack. Every fighter is
// checked, so the player and the made-up ones are held to the same single use.
TEST(Siege, MadeUpFightersUseASkillAsOftenAsAPlayer) {
    Soldier soldier(War::guild);
    soldier.signUpAndEnter();
    for (const siege::Fighter& fighter : soldier.battle().fighters)
        for (const siege::Skill& skill : fighter.skills) EXPECT_EQ(skill.left, 1) << fighter.nick << ' ' << skill.id;
}

TEST(Siege, OneSkillAddsUsesToTheGeneralsOtherSkills) {
    constexpr int encore = 1, persuasion = 10111;
    Soldier soldier(War::guild);
    // If the table had no such skill, the counts below would say nothing about it, so the test
    // stops here.
    ASSERT_TRUE(g_data->battle_skill.find(encore));
    const auto usesOf = [&](int general, int otherSkill) {
        const Json record = {
            {"general_id", general}, {"cross_skill_id_1", persuasion}, {"cross_skill_id_2", otherSkill}};
        return siege::skillOf(soldier.play.player(), record, persuasion).left;
    };
    EXPECT_EQ(usesOf(10111, 0), 1);
    // The same second skill adds one use for general 10111 (1 to 2) but leaves general 10110 with
    // 3, so the count depends on the general as well.
    EXPECT_EQ(usesOf(10111, encore), 2);
    EXPECT_EQ(usesOf(10110, encore), 3);
}

// The shrine's page says that these skills work by themselves. Each changes a figure in favour of the skill's owner.
TEST(Siege, SkillsThatNeedNoOrderDoWhatTheyPromise) {
    using siege::Battle, siege::Fighter, siege::Gift;
    Soldier soldier(War::guild);
    // One gift works for its carrier and the other for the whole side. Both are written into the
    // generals before the player signs up, so the battle starts with them and the first checks can
    // tell a friend from a foe.
    constexpr int carried = static_cast<int>(Gift::strongWall), shared = static_cast<int>(Gift::swiftMarches);
    for (Json& general : soldier.play.player()["PlayerGeneral"])
        general.update({{"cross_skill_id_2", carried}, {"cross_skill_id_3", shared}});
    soldier.signUpAndEnter();
    soldier.change([](Battle& battle) { siege::leapTo(battle, S::STATUS_ATTACK); });
    soldier.standIn(1);
    Battle start = soldier.battle();
    EXPECT_GT(start.player().wall, siege::wallOfAHome);
    EXPECT_GT(start.fighters[1].raised(Gift::swiftMarches), 1) << "friends march faster, too";
    EXPECT_EQ(start.fighters.back().raised(Gift::swiftMarches), 1);

    // Sends the first army to a tile and lets it arrive at once, by setting the end of its march
    // to the present before the marches are stepped. The other marches are cleared first, so
    // nothing else happens in that step.
    const auto strike = [](Battle& battle, int x, int y) {
        Fighter& own = battle.player();
        battle.marches.clear();
        siege::order(battle, own, own.armies[0], x, y);
        battle.marches.back().end = battle.now;
        siege::stepMarches(battle);
    };
    // The foe's units are emptied, so the result shows the blow to the wall and not the luck of a
    // defence. The wall is returned with a minus: the less is left of it, the greater the figure.
    const auto raid = [&](Battle& battle) {
        Fighter& foe = battle.fighters.back();
        for (siege::Army& army : foe.armies)
            for (siege::Unit& unit : army.units) unit.num = 0;
        strike(battle, foe.x, foe.y);
        return -double(foe.wall);
    };
    const auto storm = [&](Battle& battle) {
        const siege::Building& gate = *std::ranges::find_if(battle.buildings, [&](const siege::Building& one) {
            return one.role == SiegeRole::gate && isOpenTo(battle, one, battle.player());
        });
        strike(battle, gate.x, gate.y);
        return -double(gate.durability);
    };
    // Twice the strength of a plain wall fells the player even if a gift has raised the wall. The
    // time of revival gets a minus, so an earlier one is the greater figure.
    const auto fall = [](Battle& battle) {
        strikeHome(battle, battle.fighters.back(), battle.player(), 2 * siege::wallOfAHome);
        return -double(reviveTime(battle, battle.player()));
    };
    // The blow is the same as in fall, but what counts here is the wall of the fighter who struck
    // it.
    const auto beAmbushed = [](Battle& battle) {
        strikeHome(battle, battle.fighters.back(), battle.player(), 2 * siege::wallOfAHome);
        return -double(battle.fighters.back().wall);
    };
    // Each measure is signed so that a greater figure is better for the skill's owner, which lets
    // one comparison serve for them all. A new entry has to keep to this: what the owner wants to
    // be small, such as a foe's strength or a march's length, gets a minus.
    const std::pair<Gift, std::function<double(Battle&)>> skills[] = {
        {Gift::strongWall, [](Battle& battle) { return double(wallOf(battle.player())); }},
        {Gift::largeUnits, [](Battle& b) { return double(unitSize(b.player(), b.player().generals[0])); }},
        {Gift::raids, raid},
        {Gift::shields, [](Battle& b) { return -strength(b, b.fighters.back(), b.player()); }},
        {Gift::gateBlows, storm},
        {Gift::quickRevival, fall},
        {Gift::swiftMarches, [](Battle& b) { return -double(marchTime(b.player(), b.player().x + 60, 0)); }},
        {Gift::alliedRaids, raid},
        {Gift::quickMoves, [](Battle& battle) { return quickerMoves(battle, battle.player()); }},
        {Gift::ambush, beAmbushed}};
    for (const auto& [gift, measure] : skills) {
        // The measures change the battle, so each works on its own copy of the same start. The
        // player's gifts are replaced in both copies, so the player has just the one gift in the
        // first and none in the second.
        Battle with = start, without = start;
        with.player().gifts = {{static_cast<int>(gift), 20}};
        without.player().gifts.clear();
        EXPECT_GT(measure(with), measure(without)) << static_cast<int>(gift);
    }
}

TEST(Siege, AFullArmyIsNotFilledAndDoesntWaitForIt) {
    Soldier soldier(War::city);
    soldier.signUpAndEnter();
    const auto fill = [&] { return soldier.order("fullfillSoldier", {{"armyPosition", 1}}); };
    EXPECT_EQ(fill()["refused"], siege::armyFull);
    // A single missing rank of soldiers is enough to make the army fillable. The clock hasn't
    // moved since the refusal, so a refused request must not make the next one wait.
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
            // With the made-up fighters gone there is no foe's camp to burn, so the fire must fall
            // on a gate. They go before own is bound, since erasing can move the remaining
            // fighters to other places.
            std::erase_if(battle.fighters, [](const siege::Fighter& one) { return one.bot; });
            siege::Fighter& own = battle.player();
            siege::moveHome(battle, own, zonesOpenTo(battle, own).front());
            own.skills = {{fire, 0, 1, promised}};
            const Json blow = siege::useSkill(battle, own, fire)["target"][0];
            EXPECT_EQ(blow["reduce"], promised);
            // The reply names its target by coordinates, so the gate is found through them. It was
            // whole before, and must now lack exactly the 1930 promised.
            const auto gate = std::ranges::find_if(
                battle.buildings, [&](auto& one) { return one.x == blow["to_x"] && one.y == blow["to_y"]; });
            EXPECT_EQ(gate->durability, gate->most - promised);
        });
    }
}

TEST(Siege, FireFinishesAWallBeforeItBurnsACamp) {
    constexpr int fire = 10098, promised = 1930, outerZone = 1, innerZone = 3;
    for (const auto& [foesZone, falls] :
         {std::pair{outerZone, false}, {outerZone, true}, {innerZone, false}, {innerZone, true}}) {
        Soldier soldier(War::guild);
        soldier.signUpAndEnter();
        soldier.change([&](siege::Battle& battle) {
            siege::leapTo(battle, S::STATUS_ATTACK);
            // Leaves the player and a single foe, so the reply can name no one else.
            std::erase_if(battle.fighters,
                          [last = battle.fighters.back().id](auto& one) { return one.bot && one.id != last; });
            siege::Fighter &own = battle.player(), &foe = battle.fighters.back();
            siege::moveHome(battle, own, outerZone);
            // Forgets the foe's last move, so that it can't stand in the way of this one.
            foe.movedAt = 0;
            siege::moveHome(battle, foe, foesZone);
            siege::Building& gate = *std::ranges::find(battle.buildings, SiegeRole::gate, &siege::Building::role);
            // With 1930 left the fire brings the gate to exactly 0 and has to choose it. With 1931
            // one point would remain, so the fire must go to the foe's camp instead, whether that
            // lies in the outer or the inner zone.
            gate.durability = falls ? promised : promised + 1;
            own.skills = {{fire, 0, 1, promised}};
            EXPECT_EQ(siege::useSkill(battle, own, fire)["target"][0]["toNick"], falls ? "" : foe.nick);
            EXPECT_EQ(gate.durability == 0, falls);
        });
    }
}

TEST(Siege, ABrokenGateBelongsToTheAttacker) {
    for (const War war : {War::guild, War::city}) {
        Soldier soldier(war);
        soldier.signUpAndEnter();
        soldier.change([](siege::Battle& battle) { siege::leapTo(battle, S::STATUS_ATTACK); });
        const char* side = war == War::guild ? "guild_id" : "camp_id";
        for (const bool broken : {false, true}) {
            long long gate = 0;
            soldier.change([&](siege::Battle& battle) {
                siege::Fighter& own = battle.player();
                // The guild war takes the first gate it finds. In the war for a city each camp has
                // its own gate, in the zone with the camp's number, and another camp's gate would
                // not become the player's.
                siege::Building& way = *std::ranges::find_if(battle.buildings, [&](const siege::Building& one) {
                    return one.role == SiegeRole::gate && (war == War::guild || one.zone == own.side);
                });
                gate = way.id;
                if (broken) way.durability = 0;
            });
            // Asked after the edit is stored, so this tests what the client is told. The gate must
            // bear the player's side when it is broken, and not before.
            const Json map = soldier.order("showBlockNQueue", {})["block"]["Map"];
            EXPECT_EQ(map[std::to_string(gate)][side] == soldier.battle().player().side, broken);
        }
    }
}

// A skill is aimed from the fighter's zone, but foes may have moved on.
TEST(Siege, AnAimedSkillFindsFoesThatHaveLeftItsZone) {
    constexpr int fire = 10098, flood = 10105, defendersZone = 3, innerZone = 5;
    for (const int skill : {fire, flood}) {
        Soldier soldier(War::guild);
        soldier.signUpAndEnter();
        soldier.change([&](siege::Battle& battle) {
            siege::leapTo(battle, S::STATUS_DEFEND);
            std::erase_if(battle.fighters,
                          [last = battle.fighters.back().id](auto& one) { return one.bot && one.id != last; });
        });
        soldier.change([&](siege::Battle& battle) {
            siege::Fighter &own = battle.player(), &foe = battle.fighters.back();
            siege::moveHome(battle, own, defendersZone);
            // The inner zone is opened by hand, so the foe can be moved there while the player
            // stays in the defenders' zone. The skill is then used from a zone without foes.
            battle.open.push_back(innerZone);
            foe.movedAt = 0;
            siege::moveHome(battle, foe, innerZone);
            own.skills = {{skill, 0, 1, 600}};
            const Json blow = siege::useSkill(battle, own, skill)["target"][0];
            // The full 600 must reach the foe's wall in the other zone. The flood has to name that
            // zone as well, since it strikes an area.
            EXPECT_EQ(foe.wall, siege::wallOfAHome - 600);
            if (skill == flood) {
                EXPECT_EQ(blow["toArea"], innerZone);
            }
        });
    }
}

TEST(Siege, AFloodIsNotSpentOnAnEmptyField) {
    constexpr int flood = 10105, outerZone = 1;
    Soldier soldier(War::guild);
    soldier.signUpAndEnter();
    soldier.change([](siege::Battle& battle) {
        siege::leapTo(battle, S::STATUS_ATTACK);
        siege::Fighter& own = battle.player();
        siege::moveHome(battle, own, outerZone);
        // The flood has two uses. The first finds foes and is spent, which leaves one. After the
        // made-up fighters are gone the second is refused, and the count must still be 1.
        own.skills = {{flood, 0, 2, 600}};
        EXPECT_NO_THROW(siege::useSkill(battle, own, flood));
        std::erase_if(battle.fighters, [](const siege::Fighter& one) { return one.bot; });
        EXPECT_THROW(siege::useSkill(battle, own, flood), Refused);
        EXPECT_EQ(own.skills[0].left, 1);
    });
}

TEST(Siege, ARepelledRaiderLosesMoreThanTheDefender) {
    Soldier soldier(War::guild);
    soldier.signUpAndEnter();
    soldier.change([](siege::Battle& battle) { siege::leapTo(battle, S::STATUS_ATTACK); });
    soldier.standIn(1);
    soldier.change([](siege::Battle& battle) {
        siege::Fighter &own = battle.player(), &foe = battle.fighters.back();
        // The foe may have sent its army out already, and one on the march can't be ordered again.
        std::erase_if(battle.marches, [&](auto& march) { return march.fighter == foe.id; });
        const auto soldiersOf = [](const siege::Fighter& fighter) {
            long long soldiers = 0;
            for (const siege::Army& army : fighter.armies) soldiers += army.soldiers();
            return soldiers;
        };
        // The soldiers of all armies are counted before and after the fight, so the differences
        // are the losses. Armies that took no part cancel out.
        const long long held = soldiersOf(own), came = soldiersOf(foe);
        siege::order(battle, foe, foe.armies[0], own.x, own.y);
        battle.marches.back().end = battle.now;
        siege::stepMarches(battle);
        EXPECT_LT(soldiersOf(own), held);
        // The left side is the raider's loss, the right side the defender's. The check above makes
        // sure that the defender lost something, too.
        EXPECT_GT(came - soldiersOf(foe), held - soldiersOf(own));
    });
}

TEST(Siege, NoCampIsHiddenBehindAWallOrAHouse) {
    for (const War war : {War::guild, War::city}) {
        Soldier soldier(war);
        soldier.signUpAndEnter();
        const std::string land = war == War::guild ? "guildwar" : "citybattle_1";
        soldier.change([&](siege::Battle& battle) {
            siege::leapTo(battle, S::STATUS_ATTACK);
            // Moves every fighter into each zone open to it in turn while the others keep their
            // places, so many different sites are tried and not just the first of each zone.
            for (siege::Fighter& fighter : battle.fighters)
                for (const int zone : siege::zonesOpenTo(battle, fighter)) {
                    fighter.movedAt = 0;
                    siege::moveHome(battle, fighter, zone);
                    // Checks the camp's tile and the eight around it. An area of the map measures
                    // 12 by 12 tiles, so the division finds the area and the remainder the tile in
                    // it: x = 40 is tile 4 of area 3.
                    for (int x = fighter.x - 1; x <= fighter.x + 1; ++x)
                        for (int y = fighter.y - 1; y <= fighter.y + 1; ++y)
                            EXPECT_FALSE(
                                data::areaTemplate(data::areaTemplateOf(land, x / 12, y / 12)).takes(x % 12, y % 12))
                                << land << " zone " << zone << ": " << fighter.x << ", " << fighter.y;
                }
        });
    }
}

// A full zone sends further camps on to the nearest one that is open.
TEST(Siege, ACampStandsInTheZoneThatItIsCountedFor) {
    constexpr int zones = 5, defenders = 60;  // no zone has room for so many
    const auto zoneAt = [](int x, int y) {    // by the walls
        return y < 40 ? (x < 40 ? 4 : 5) : x > 53 ? 2 : y > 58 ? 1 : 3;
    };
    Soldier soldier(War::guild);
    soldier.signUpAndEnter();
    // The edit takes the battle by value, so it fills a copy and the stored battle stays as it
    // was. Every zone is therefore tried from the same empty start.
    for (int zone = 1; zone <= zones; ++zone)
        soldier.change([&](siege::Battle battle) {
            siege::leapTo(battle, S::STATUS_ATTACK);
            // Copied before the list is cleared, since a reference into it would not survive that.
            // The copy serves as the pattern for all 60 defenders.
            const siege::Fighter defender = battle.fighters.back();
            battle.fighters.clear();
            for (long long id = 1; id <= defenders; ++id) {
                siege::Fighter& one = battle.fighters.emplace_back(defender);
                one.id = id;
                one.zone = 0;
                one.movedAt = 0;
                siege::moveHome(battle, one, zone);
                // The zone that the fighter is counted for must match the place where the camp
                // really stands. This matters for the camps that found their zone full and were
                // sent on.
                EXPECT_EQ(one.zone, zoneAt(one.x, one.y)) << one.x << ", " << one.y;
                EXPECT_TRUE(std::ranges::none_of(
                    battle.buildings, [&](const siege::Building& other) { return distance(other, one) < 3; }))
                    << one.x << ", " << one.y << " is taken";
            }
            // The first camp must get the zone it asked for, and the last must not. Without the
            // second check the test could pass with no zone ever full.
            EXPECT_EQ(battle.fighters.front().zone, zone);
            EXPECT_NE(battle.fighters.back().zone, zone);
        });
}

TEST(Siege, ALostCatapultIsAnnouncedWithTheNameOfItsLastHolder) {
    Soldier soldier(War::city);
    soldier.signUpAndEnter();
    soldier.change([](siege::Battle& battle) {
        siege::leapTo(battle, S::STATUS_DEFEND);
        siege::Fighter& own = battle.player();
        siege::Fighter& foe = *std::ranges::find_if(
            battle.fighters, [&](const siege::Fighter& one) { return one.side != own.side && one.stands(); });
        siege::moveHome(battle, own, zonesOpenTo(battle, own).front());
        battle.marches.clear();
        const siege::Building& catapult =
            *std::ranges::find(battle.buildings, SiegeRole::catapult, &siege::Building::role);
        // The foe takes the catapult first and the player takes it from the foe. Each march is
        // ended at once, and the foe's units are cut to one soldier after its arrival, so the
        // player's army is sure to win the place.
        for (siege::Fighter* taker : {&foe, &own}) {
            siege::order(battle, *taker, taker->armies[0], catapult.x, catapult.y);
            battle.marches.back().end = battle.now;
            siege::stepMarches(battle);
            for (siege::Unit& unit : foe.armies[0].units) unit.num = 1;
        }
        ASSERT_EQ(battle.holderOf(catapult), &own);
        std::string loser;
        // Keeps the last such news. By then the player holds the catapult, so a name looked up too
        // late would be the player's and not the foe's.
        for (auto& told : battle.news)
            if (told.thing["Data"]["type"] == "catapultBroken") loser = told.thing["Data"]["nick"];
        EXPECT_EQ(loser, foe.nick);
    });
}

TEST(Siege, ARevivedFighterIsSafeForAWhile) {
    for (const War war : {War::guild, War::city}) {
        Soldier soldier(war);
        soldier.signUpAndEnter();
        soldier.change([](siege::Battle& battle) { siege::leapTo(battle, S::STATUS_ATTACK); });
        soldier.standIn(1);
        // Gives 0 if the order is accepted, or else the code of the refusal. It is caught inside
        // the edit, so the edit still ends normally. The foe's marches are removed first, because
        // the same army is sent several times in this test.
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
        // Reads the shield from the player's entry on the map, and checks on the way that the
        // player's own record in the same reply gives the same end time. The client is told of it
        // in both places.
        const auto shield = [&] {
            const Json map = soldier.ask(mapParams(soldier.mode.map).method("showBlockNQueue"));
            const Json& lord = map["block"]["Player"][std::to_string(soldier.play.player().id)];
            EXPECT_EQ(lord["avoid_battle_time"], map[soldier.mode.playerKey]["avoid_battle_time"]);
            return lord["avoid_battle"];
        };
        EXPECT_EQ(shield(), 0);
        EXPECT_EQ(attack(), 0);
        // The blow uses up a plain wall and fells the player, and the revival follows in the same
        // second. The shield is therefore fresh at the next checks and must be gone 16 seconds
        // later.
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

}  // namespace standin::siege_test
