// Whole battles against the stand-in's bots, and what a bad network does to them.
#include <gtest/gtest.h>

#include "core/Consts.h"
#include "core/clock.h"
#include "core/localization.h"
#include "data/generals.h"
#include "data/settings.h"
#include "doors/frame.h"
#include "doors/wars.h"
#include "game/battle/BattleMap.h"
#include "game/battle/battleDialogs.h"
#include "state/ChatData.h"
#include "state/GodGeneralMode.h"
#include "state/money.h"
#include "state/requestManager.h"
#include "tests/play/in_battle.h"
#include "tests/play/markup.h"

namespace battle_play_test {

namespace siege = standin::siege;
using enum SiegeRole;
using S = StatusType;

struct Fighting : InBattle {
    using InBattle::InBattle;
    // Fetched at each use, so that no test holds on to a map across leaving and entering.
    BattleMap& map() const { return battleMap(which); }

    void enter() {
        changeBattleScene::changeToWorld(which, true);
        wait(0.5);
    }

    // Lets the battle go on, while the map sends its usual requests.
    bool until(const std::function<bool()>& done, int seconds = 60) {
        // Moves the clock in steps of 8 seconds with some real frames after each, so that requests
        // and answers keep up. With 60 seconds that makes at most 8 steps. The condition is asked
        // before each step and once more at the end, so it has to stay true once it is.
        for (constexpr int step = 8; seconds > 0 && !done(); seconds -= step) skip(step).wait(0.6);
        return done();
    }
    bool untilShows(std::string_view name, int seconds = 60) {
        return until([&] { return shows(name); }, seconds);
    }

    // The tap on the zone only opens the question, and btn_ok2 sends the choice.
    void choose(int zone) { tap("zone_" + std::to_string(zone)).wait(0.3).tap("btn_ok2").wait(1); }

    // Needs an element on the tile whose ring has this button. The pauses let the view arrive and
    // the ring open before the tap.
    void order(int x, int y, int id) {
        map().changeBigTileIndex_Manual({x, y}, false);
        wait(0.1);
        map().onClickBigTileIndex({x, y});
        wait(0.6).tap("order_" + std::to_string(id)).wait(0.4);
    }
    // Besides sending the army, this checks that the request went to the right element, as a ring
    // left open elsewhere would lead to another.
    void send(const siege::Building& to, int id) {
        order(to.x, to.y, id);
        tap("btn_march").wait(0.4);
        EXPECT_EQ(server.last(war().mode.methods.gogogo)["x"], to.x);
    }
    // Compares the type of the player's marches, so an army that is still on its way to the engine
    // does not count.
    bool mans(int stay) const {
        return std::ranges::any_of(map().getCurrentQueueDatas().Queue, [&](const auto& entry) {
            return entry.second.player_id == war().playerId() && entry.second.type == stay;
        });
    }

    // The last fighter strikes with as much force as a home's wall can bear, so one blow is
    // enough. That fighter must not be the player.
    void fall() {
        change([](siege::Battle& battle) {
            siege::strikeHome(battle, battle.fighters.back(), battle.player(), siege::wallOfAHome);
        });
        // The blow was struck on the server, so the map is made to ask at once and needn't wait
        // for its turn.
        map().requestMapAllData_Manual();
        wait(1.1);
    }
    // Reads the game's own record, which may lag behind the server until the next reply.
    bool alive() const { return war().player.held()->is_dead == 0; }

    // Gives the change of scenes time to finish, then checks both the place and that the battle's
    // panel is gone.
    bool isHome() { return wait(2.5), changeMapScene::getCurrentMapStatus() == m_MapEnum::home && !shows("Panel_jn1"); }
};

// Sends idle armies against whatever bars the way, as an active player does.
void urgeOn(siege::Battle& battle) {
    siege::Fighter& own = battle.player();
    // Nothing is ordered between the fights or while the player's home lies in ruins.
    if (!battle.isFighting() || !own.stands()) return;
    for (siege::Army& army : own.armies)
        for (const siege::Building& way : battle.buildings) {
            // Whether the army is marching is asked again for each building, because an order for
            // one makes the army busy for the next.
            if (battle.marchOf(army) || (way.role != gate && way.role != base) || !isOpenTo(battle, way, own)) continue;
            // Filled up before it is sent. If there were no soldiers left to fill it with, the
            // army stays.
            refill(own, army);
            if (army.soldiers() > 0) siege::order(battle, own, army, way.x, way.y);
        }
}

TEST(BattlePlay, AGuildWarFromTheChoiceOfAZoneToItsResult) {
    Fighting play(War::guild, S::STATUS_ATTACK_READY, InBattle::notPlaced);
    changeBattleScene::changeToWorld(War::guild);
    // The map appears after an entrance of varying length, so the test looks each second and gives
    // up after ten.
    for (int second = 0; second < 10 && !play.map().shown(); ++second) play.wait(1);
    play.wait(4);
    ASSERT_TRUE(play.sees(g_tr("guild_war_slect_cd")));
    EXPECT_FALSE(play.shows("btn_close"));
    // The player has no place yet, and the window can't be closed, so the choice has to come
    // before anything else.
    play.choose(1);
    EXPECT_EQ(play.server.last("cross/changeLocation")["areaId"], 1);
    EXPECT_FALSE(play.shows("zone_1"));
    EXPECT_TRUE(play.sees(g_tr("guild_war_status_atk_ready1")));
    // The button answers before the fight too, but with a message instead of a window.
    play.tap("Panel_jn1").wait(0.2);
    EXPECT_TRUE(seesRich(g_tr("guild_war_use_skill_no_start")));

    // ---- the player attacks
    ASSERT_TRUE(play.until([&] { return play.war().getRealStatus() == S::STATUS_ATTACK; }));
    EXPECT_TRUE(play.wait(1).sees("07:")) << "as long as this server lets them fight";
    // A copy, because the battle and its buildings change while the test goes on.
    const siege::Building ram = play.first(SiegeRole::ram);
    play.send(ram, 168);
    play.send(play.first(catapult), 182);
    ASSERT_TRUE(play.until([&] { return play.mans(BattleQueueTypes::TYPE_HAMMER_ING); }));
    EXPECT_TRUE(play.until([&] { return play.sees(g_tr("guild_war_tsc_target")); }));
    play.order(ram.x, ram.y, 169);
    EXPECT_TRUE(play.shows("army_1"));
    play.tap("btn_close").wait(0.2);

    // Read before the use, so the check holds for any number of uses that the skill starts with.
    const int uses = play.war().masterSkills.held()->front().rest_times;
    play.tap("Panel_jn1").wait(0.3).tap("btn_use").wait(0.5);
    EXPECT_EQ(play.war().masterSkills.held()->front().rest_times, uses - 1);

    play.fall();
    EXPECT_TRUE(play.sees(g_tr("guild_war_revive_cd_tip")));
    ASSERT_TRUE(play.until([&] { return play.alive(); }));
    EXPECT_TRUE(seesRich(g_tr("guild_war_fh_success")));

    // The inner zone opens only through the progress of the bots, hence the long limit in seconds
    // of the game's clock.
    ASSERT_TRUE(play.until([&] { return play.war().GetCurrentArea().contains(3); }, 600));
    // Two conditions at once: the home may have fallen meanwhile, and a move has a waiting time of
    // its own.
    ASSERT_TRUE(play.until([&] { return play.alive() && play.sees(g_tr("guild_war_canmove")); }, 300));
    play.tap("Button_2").wait(0.3);
    play.choose(3);
    EXPECT_TRUE(play.sees(g_tr("guild_war_area_nowat", {{"idx", 3}})));

    // ---- the player leaves, comes back, and defends
    play.tap("Image_3").wait(0.3).tap("btn_leave").wait(0.3).tap("btn_ok2");
    EXPECT_TRUE(play.isHome());
    play.enter();
    // Enough for the rest of the round to run out by the clock if nobody wins earlier.
    ASSERT_TRUE(play.untilShows("btn_next", 1900));
    const TopPlayers& top = play.war().info.GetTopPlayerData();
    EXPECT_EQ(std::ranges::count(top.at("attack"), play.player()["Player"].value("nick", ""), &TopPlayer::nick), 1)
        << "under the player's own alliance, though it defends by now";
    play.tap("btn_next").wait(1);
    constexpr int leastChoice = 30;  // seconds that the window gives the player
    // The time for the choice has to reach beyond the window's own thirty seconds, or the round
    // would begin before the window has chosen.
    EXPECT_GT(play.war().info.held()->change_time, g_clock->getCurServerTime() + leastChoice);
    play.choose(3);
    EXPECT_TRUE(play.shows("Image_g2"));
    ASSERT_TRUE(play.until([&] { return play.war().status() == S::STATUS_DEFEND; }));
    EXPECT_FALSE(play.shows("guild_1"));

    GuildWarSettingsLayer::open(War::guild);  // stays open
    ASSERT_TRUE(play.untilShows("btn_done", 1900));
    EXPECT_TRUE(play.shows("won") && play.shows("lost"));
    play.tap("btn_done");
    EXPECT_TRUE(play.isHome());
    EXPECT_FALSE(play.shows("btn_leave")) << "no window of the war stays open at home";
}

TEST(BattlePlay, ACityBattleFromTheGateToItsResult) {
    Fighting play(War::city, S::STATUS_ATTACK_READY, InBattle::notPlaced);
    play.enter();
    play.wait(1);
    // The zone was sent without any question to the player, so no window may be open either.
    EXPECT_EQ(play.server.last("City_Battle/siegeChangeLocation")["area"], 1);
    EXPECT_FALSE(play.shows("zone_1"));
    EXPECT_FALSE(play.shows("Panel_7"));

    // ---- the gate
    ASSERT_TRUE(play.until([&] { return play.war().status() == S::STATUS_SEIGE; }));
    const siege::Building ladder = play.first(SiegeRole::ladder);
    play.send(ladder, 178);
    play.send(play.first(ram), 168);
    ASSERT_TRUE(play.until([&] { return play.mans(BattleQueueTypes::TYPE_LADDER_ING); }));
    // Calls the army back from the ladder. The pause within order() is enough for the map to know
    // it.
    play.order(ladder.x, ladder.y, 180);
    EXPECT_FALSE(play.mans(BattleQueueTypes::TYPE_LADDER_ING));
    // A condition that also acts: until() asks it before each step, so idle armies are sent out
    // again all the way through the siege.
    const auto storm = [&] {
        play.change(urgeOn);
        return play.shows("btn_done");
    };
    ASSERT_TRUE(play.until(storm, 1000));
    ASSERT_TRUE(play.shows("attack"));

    // ---- the city
    play.tap("btn_done").wait(8);
    ASSERT_EQ(play.map().getCurrentMapType(), 2);
    // For the melee, too, a first section is asked for without the player.
    EXPECT_EQ(play.server.last("City_Battle/meleeChangeLocation")["section"], 6);
    EXPECT_TRUE(play.shows("sections") && play.shows("Panel_4"));
    ASSERT_TRUE(play.until([&] { return play.alive() && play.sees(g_tr("guild_war_canmove")); }, 300));
    play.tap("hint_1013").wait(0.3);
    play.choose(2);
    EXPECT_EQ(play.war().zone(), 2);
    play.fall();
    // Nobody taps a button here: the game itself asks the server for the revival when the time has
    // come.
    ASSERT_TRUE(play.until([&] { return play.alive(); }, 120));
    EXPECT_GT(play.server.count("City_Battle/meleeRevive"), 0);

    GuildWarSettingsLayer::open(War::city);
    CityDoorReport::Show();  // both windows stay open
    // The chat is set to the battle's channel, to see that it falls back to the world's when the
    // battle is over.
    g_chatData->setChatType(ChatType::CityBattle);
    ASSERT_TRUE(play.until([&] { return play.sees(g_tr("guild_war_result_title")); }, 1300));
    EXPECT_TRUE(play.wait(1).sees(g_tr("guild_war_finish")));
    play.tap("btn_done");
    EXPECT_TRUE(play.isHome());
    EXPECT_FALSE(play.shows("btn_done") || play.shows("btn_leave")) << "no window of the war stays open in the city";
    EXPECT_EQ(g_chatData->getChatType(), ChatType::World);
}

TEST(BattlePlay, TheGatesReportFollowsCampsThatAreNamedAfterItWasOpened) {
    Fighting play(War::city, S::STATUS_CLAC_SEIGE);
    play.enter();
    // Changes a copy of the record and stores that, so whoever still holds the old record sees no
    // change in it. The notification comes after the store, since its listeners read the new
    // record.
    const auto tell = [&](int status, int attacker) {
        BattleInfo battle = *play.war().info.held();
        battle.status = status;
        battle.attack_camp = attacker;
        battle.defend_camp = 0;
        play.war().info.store(std::make_shared<BattleInfo>(battle));
        play.war().info.NotificationUpdateShow();
    };
    // With both camps at 0 nobody is known as the attacker yet, so the report can show only the
    // player's own side.
    tell(S::STATUS_CLAC_SEIGE, 0);
    CityDoorReport::Show();
    EXPECT_TRUE(play.shows("own") && !play.shows("attack"));
    // The report stays open and has to rearrange itself when the player's side turns out to be the
    // attacker.
    tell(S::STATUS_READY_MELEE, static_cast<int>(play.war().sideId()));
    EXPECT_TRUE(play.shows("attack") && !play.shows("own"));
}

TEST(BattlePlay, ASkillDoesWhatItsChoicePromised) {
    Fighting play(War::guild);
    const auto skills = play.war().masterSkills.held();
    ASSERT_EQ(skills->size(), 2u);
    for (const BattleMasterSkill& skill : *skills) {
        const auto general = g_GeneralMode->getGeneralById(skill.general_id);
        const data::General* row = data::generalByOriginalId(skill.general_id);
        const std::array known = {general->cross_skill_id_1, general->cross_skill_id_2, general->cross_skill_id_3};
        // The formula counts slots from 1, so a skill in cross_skill_id_2 gives index 1 and slot
        // 2.
        const int slot = static_cast<int>(std::ranges::find(known, skill.skill_id) - known.begin()) + 1;
        // The promise is a whole number, so the result of the formula is rounded before it is
        // compared.
        EXPECT_EQ(skill.v1, std::round(GodGeneralMode::getBattleSkillFormula(*row, *general, slot)->v1));
        EXPECT_EQ(skill.rest_times, 1);
    }
}

TEST(BattlePlay, ASkillBetweenTheFightsIsRefusedWithTheReason) {
    Fighting play(War::guild, S::STATUS_ATTACK);
    play.enter();
    play.tap("Panel_jn1").wait(0.2);
    // Only the server has moved on. The window still offers its button, so the request is really
    // sent and comes back refused.
    play.change([](siege::Battle& battle) { siege::leapTo(battle, S::STATUS_ATTACK_CLAC); });
    play.tap("btn_use").wait(0.2);
    EXPECT_TRUE(play.sees(*data::errorText(siege::noFight, localization::language())));
}

TEST(BattlePlay, ASkillThatReachesNobodySaysWhereItWould) {
    constexpr int flood = 10105;
    Fighting play(War::city, S::STATUS_MELEE);
    play.change([&](siege::Battle& battle) {
        siege::Fighter& own = battle.player();
        own.skills = {{flood, own.generals[0], 1, 600}};
        siege::sendBack(battle, own);  // to the camp outside the sections
    });
    // The skill was given on the server after the game had its data, so it is asked for again
    // before the map opens.
    play.war().RequestAllData();
    play.enter();
    play.tap("Panel_jn1").wait(0.2);
    EXPECT_TRUE(seesRich("区域1、区域2"));
}

TEST(BattlePlay, ThePlayerReadsWhoMovedTheCampMeanwhile) {
    constexpr int persuasion = 10111, innerZone = 3;
    // The news has to reach the player both on the map and after a stay in the city, where it
    // could not be seen when it happened.
    for (const bool away : {true, false}) {
        Fighting play(War::guild, S::STATUS_ATTACK);
        play.change([&](siege::Battle& battle) {
            siege::Fighter& own = battle.player();
            // With no earlier move on record and the inner zone opened first, the home can be put
            // there.
            own.movedAt = 0;
            battle.open.push_back(innerZone);
            siege::moveHome(battle, own, innerZone);
        });
        g_gameCommon->vhNetInit();
        play.enter();
        if (away) {
            changeMapScene::changeToHome(true);
            play.wait(0.5).skip(60);
        }
        std::string foeNick;
        // Takes away the bots of the player's side, and the marches first, so that the player is
        // the only one left whom the skill can strike.
        play.change([&](siege::Battle& battle) {
            battle.marches.clear();
            std::erase_if(battle.fighters, [&](auto& one) { return one.side == battle.player().side && one.bot; });
        });
        play.change([&](siege::Battle& battle) {
            siege::Fighter& foe = battle.fighters.back();
            // The nick is kept for the check, as it has to appear in the news.
            foeNick = foe.nick;
            foe.skills = {{persuasion, 0, 1, 100}};
            siege::useSkill(battle, foe, persuasion);
        });
        if (away) changeBattleScene::changeToWorld(War::guild);
        play.wait(away ? 7 : 1);  // while the curtain shows the names of both alliances
        EXPECT_TRUE(seesRich(foeNick)) << away;
    }
}

TEST(BattlePlay, ComingBackAtOnceCostsWhatTheWindowSays) {
    Fighting play(War::guild);
    play.enter();
    // Earlier deaths are set before the fall, so the price is not merely that of a first death.
    play.change([](siege::Battle& battle) { battle.player().deaths = 4; });
    play.fall();
    play.wait(5);
    GuildWarResurgenceLayer::open(War::guild, "");
    const auto gems = [] { return gameTools::getPlayerCurrencyCount(Consts::AllCurrencyType::Gem); };
    const long long before = gems();
    play.wait(0.1);
    // The text is read before the tap, because the window closes with the revival.
    const std::string price = play.text("price");
    play.tap("btn_revive").wait(0.5);
    EXPECT_LT(gems(), before);
    // Compares what was promised with what was really taken. The check before it rules out a price
    // of nothing.
    EXPECT_EQ(price, g_tr("guild_war_fh_cost", {{"num", before - gems()}}));
}

TEST(BattlePlay, TheChatLearnsOfACityBattleBeforeAnyWindowHasAsked) {
    Fighting play(War::city);
    // The game starts afresh while the battle on the server goes on, and the map is never entered,
    // so the chat must learn of it in another way.
    play.restart();
    g_clock->ntpServerTime();
    g_requestManager->RequestPlayer();
    EXPECT_TRUE(play.until([] { return g_chatData->runningBattle() == ChatType::CityBattle; }));
}

TEST(BattlePlay, CatchesUpAfterAMinuteWithoutTheServer) {
    Fighting play(War::guild);
    play.enter();
    play.fall();
    // Two troubles at once: the map's requests are cut off seven times, and each revival is
    // refused.
    play.server.misbehave({.path = "Cross/showBlockNQueue", .times = 7, .kind = standin::World::Mischief::cut});
    play.refuse("cross/revive");
    // The first 21 seconds pass without a wait between them, as in a hang, and after that each
    // second has its frames.
    for (int second = 0; second < 60; ++second) play.skip(1).wait(second > 20 ? 1 : 0);
    EXPECT_LE(play.server.count("cross/revive"), 7);  // not one each second
    // The failed requests must not empty what the map already knew.
    EXPECT_FALSE(play.map().getCurrentAreaDatas().Map.empty());

    play.server.answers.erase("cross/revive");
    EXPECT_TRUE(play.until([&] { return play.alive(); }, 120));
}

TEST(BattlePlay, AChoiceThatTheServerRefusesIsRepeatedAndLocksNobodyIn) {
    Fighting play(War::city, S::STATUS_SEIGE, InBattle::notPlaced);
    play.refuse("city_battle/siegechangelocation");
    play.enter();
    // The refused choice was made by the game itself. The window that opens in its place can be
    // closed, so nobody is trapped by the server's refusal.
    EXPECT_TRUE(play.shows("zone_1") && play.shows("btn_close"));
    play.server.answers.erase("city_battle/siegechangelocation");
    // Nothing is tapped: the choice is repeated by itself within this time.
    play.wait(5);
    EXPECT_TRUE(play.war().hasSelectedOnMap());
    EXPECT_FALSE(play.shows("zone_1"));
}

TEST(BattlePlay, ComesBackAfterARestartInAnyPhase) {
    for (const War war : {War::guild, War::city}) {
        Fighting play(war, S::STATUS_READY);
        for (int status = S::STATUS_READY; status <= S::STATUS_FINISH; ++status) {
            // Names the phase in each failure, as the same checks run for all of them.
            SCOPED_TRACE(status);
            play.leapTo(status);
            play.enter();
            EXPECT_TRUE(play.shows("Button_dituanniu1"));
            // Between the rounds and at the end a report lies over the map, and in the other
            // phases it must not.
            const bool between = status == S::STATUS_ATTACK_CLAC || status == S::STATUS_DEFEND_READY;
            EXPECT_EQ(play.shows("stamp"), between || status == S::STATUS_FINISH);
            // The next phase begins with a fresh start. The clock is set and the player is loaded
            // before the game's scene opens.
            play.restart();
            g_clock->ntpServerTime();
            g_requestManager->RequestPlayer();
            g_sceneManager->setScene(sceneMode::game);
            play.wait(0.5);
        }
    }
}

}  // namespace battle_play_test
