// Both wars from the sign-up to the reward, and the windows on the way.
#include <gtest/gtest.h>

#include "core/Consts.h"
#include "core/clock.h"
#include "core/localization.h"
#include "data/alliance.h"
#include "data/buildings.h"
#include "data/prices.h"
#include "data/tables.h"
#include "doors/activity.h"
#include "doors/alliance.h"
#include "doors/frame.h"
#include "doors/wars.h"
#include "game/battle/BattleMap.h"
#include "game/wars/CityMap.h"
#include "game/wars/MapInfoView.h"
#include "game/wars/cityStandings.h"
#include "host/clock.h"
#include "standin/post.h"
#include "standin/siege/spoils.h"
#include "state/ActivityData.h"
#include "state/AllianceMode.h"
#include "state/BagMode.h"
#include "state/CityBattleMode.h"
#include "state/PlayerMode.h"
#include "state/format.h"
#include "state/requestManager.h"
#include "state/war/WarState.h"
#include "tests/play/alliance_steps.h"
#include "tests/play/in_game.h"
#include "tests/play/markup.h"

namespace wars_test {

namespace siege = standin::siege;

// The steps that the tests of both wars share. round() gives the server's own record by reference.
// Tests read results from it, such as sign, chosen and history, and also write to it, such as
// owners and number, to reach a state without playing up to it.
struct AtWar : InCity {
    using InCity::InCity;
    standin::Json& round(War war) { return siege::roundOf(player(), war); }
    Person& press(std::string_view name) { return tap(name).wait(0.4); }
    // shows comes first because the result of find is dereferenced. A button that isn't there
    // therefore counts as not enabled, and the name must belong to a Button, since the cast
    // doesn't check it.
    bool enabled(std::string_view name) const { return shows(name) && static_cast<Button*>(find(name))->enabled(); }
    // The same text may stand in a rich text or in a plain label, so both are searched.
    bool says(const char* key) const { return seesRich(g_tr(key)) || sees(g_tr(key)); }

    void openPage(int activity) {
        // Asks before the page opens, so that it begins with the present state of the war. The
        // callers pass 1029 for the city battle and 1025 for the guild war.
        g_activityData->RequestData();
        ActivityMainLayer::show(data::ActivityId{activity});
        wait(0.5);
    }
    void openCampMap() {
        CityMap::open();
        wait(0.4);
    }
    // Takes the city's button on the camp map and then the button in the city's window. The same
    // two taps lead to the sign-up and, once the battle has begun, into it, so the camp map must
    // be on top.
    void openSignUp(int city) {
        press("Button_" + std::to_string(city));
        press("Button_jr");
    }
    void awaitMap(War war) {
        for (int second = 0; second < 12 && !battleMap(war).shown(); ++second) wait(1);
        // A failed ASSERT leaves only this function, not the test that called it, so the steps
        // after it still run.
        ASSERT_TRUE(battleMap(war).shown());
    }

    // Call it after the sign-up.
    void enterCityBattle() {
        skip(60).skip(10).wait(0.4);
        openSignUp(2001);
        awaitMap(War::city);
        wait(3);
    }
    void enterGuildWar() {
        // Looks for the way into the battle up to 40 times, about 212 seconds in all, because the
        // phases before it take their time.
        for (int i = 0; i < 40 && !shows("Button_5"); ++i) skip(5).wait(0.3);
        press("Button_5");
        awaitMap(War::guild);
        wait(4).tap("zone_1").wait(0.3).tap("btn_ok2").wait(1);
    }

    // The player goes home. From there idle armies are sent against whatever bars the way, until the battle is over.
    void letTheSiegeRun(War war) {
        changeMapScene::changeToHome();
        wait(2.5);
        // At most 400 steps of 10 seconds, so a siege that never ends fails after 4000 seconds
        // instead of hanging. The history gets its entry when the battle is over, which is what
        // ends the loop.
        for (int step = 0; step < 400 && round(war)["history"].empty(); ++step) {
            const standin::Json none;
            // Built anew in each step, because a call carries the time at which it is made.
            standin::Call call{server, player(), none, g_clock->getCurServerTime()};
            siege::withBattle(call, war, [](siege::Battle& battle) {
                siege::Fighter& own = battle.player();
                // There is nothing to order before the fighting starts, after it ends, or while
                // the player's own fighter has fallen.
                if (!battle.isFighting() || !own.stands()) return;
                for (siege::Army& army : own.armies)
                    for (const siege::Building& way : battle.buildings) {
                        // Asked for each building again: once an order has given the army a march,
                        // the remaining gates are passed over and it isn't sent twice.
                        if (battle.marchOf(army) || way.role != SiegeRole::gate || !isOpenTo(battle, way, own))
                            continue;
                        // Refilled before the count, so that losses from the last assault don't
                        // keep the army at home. One that is still empty stays.
                        refill(own, army);
                        if (army.soldiers() > 0) siege::order(battle, own, army, way.x, way.y);
                    }
            });
            skip(10);
        }
        // Fails both when the steps ran out and when the end of the battle was recorded more than
        // once.
        ASSERT_EQ(round(war)["history"].size(), 1u);
    }

    // Counts only mails with something in them. Tests compare the number before and after, because
    // an account may already hold such mails. Type 80 is the guild war's reward, 106 the city
    // battle's and 110 the season's.
    long giftMails(int type) {
        return std::ranges::count_if(standin::mailsOf(player()), [type](const standin::Json& kept) {
            return kept["mail"]["type"] == type && !kept["mail"]["item"].empty();
        });
    }
};

// An account that began as all do, raised its main building and joined an alliance.
void aSelfMadeLord(standin::World& world) {
    // Has to run first, since it makes the account that begin() finds in the next line.
    aNewPlayer()(world);
    standin::Player& player = world.players.begin()->second;
    standin::Json& hall = *standin::findBy(player["PlayerBuild"], "origin_build_id", m_BuildOriginType::mainCity);
    // Replaces the whole record by one of level 20 and keeps the id and the position, so that it
    // is still the same building in the same place.
    hall = standin::buildingRecord(hall["id"], m_BuildOriginType::mainCity, 20, hall["position"]);
    player["Player"]["level"] = 25;
    const standin::Json fields = {{"guild_id", 201}};
    standin::Call call{world, player, fields, static_cast<std::int64_t>(host::clock::wall())};
    // Joins through the server's own method instead of writing the guild into the account, so
    // whatever else the method records on joining is there too.
    world.run("guild/applyForGuild", fields, call);
}

// An ordinary member of an alliance who has never been to a war.
void anOrdinaryMember(standin::World& world) {
    // aGrownPlayer returns a function that sets up a world, and it is called at once at the end of
    // this statement. Rank 1 is an ordinary member, while rank 4 is a manager in the tests below.
    aGrownPlayer([](standin::Player& player) {
        allianceSteps::giveRank(player, 1);
        // Two modes and eight blocks give 16 names, from CrossPlayer to CityBattleCamp. Erasing
        // one that isn't there does nothing, so the list may name more than the account has.
        for (const std::string mode : {"Cross", "CityBattle"})
            for (const char* block : {"Player", "PlayerSoldier", "PlayerGeneral", "PlayerArmy", "PlayerArmyUnit",
                                      "PlayerMasterskill", "Guild", "Camp"})
                player.blocks.erase(mode + block);
    })(world);
}

// Joins by tapping through the windows, as a player would. It needs a running game and so can't be
// part of the account's setup.
void joinAnAlliance(AtWar& play) {
    AllianceMainLayer::open();
    allianceSteps::tapIn(play.wait(0.5), "alliance_201", "applyJoinAlliance").wait(0.5).tap("btn_close");
}

// One row for each kind of account. The name becomes part of the test's name, so it must be unique
// and made of letters, digits or underscores. before is null unless a row gives it, as only the
// last one does.
const struct Newcomer {
    const char* name;
    std::function<void(standin::World&)> account;
    War war;
    bool staysToTheEnd;
    void (*before)(AtWar&){};
} newcomers[] = {
    {"ASelfMadeLordInTheCityBattle", aSelfMadeLord, War::city, true},
    {"ASelfMadeLordInTheGuildWar", aSelfMadeLord, War::guild, true},
    {"AnOrdinaryMemberInTheGuildWar", anOrdinaryMember, War::guild, false},
    {"ANewPlayerInTheCityBattle", aNewPlayer(), War::city, false, joinAnAlliance},
};

class WarNewcomers : public testing::TestWithParam<Newcomer> {};

TEST_P(WarNewcomers, SignUpAndReachTheBattlefield) {
    // The names are bound by position and must keep the order of the members of Newcomer.
    const auto& [name, account, war, staysToTheEnd, before] = GetParam();
    AtWar play(account);
    if (before) before(play);
    if (war == War::city) {
        play.skip(3600).wait(0.5);  // the cities are closed to an account in its first hour
        play.openPage(1029);
        play.press("Button_1");
        play.skip(40).wait(0.4);
        play.openSignUp(2001);
        play.press("btn_sign_3");
        EXPECT_TRUE(play.says("signSucc"));
        play.press("Image_24");
        EXPECT_TRUE(play.shows("army_1"));
        // Closes the formation, the sign-up and the city's window, one tap each, because
        // enterCityBattle needs the camp map's buttons.
        play.tap("btn_close").tap("btn_close").tap("btn_close");
        play.enterCityBattle();
    } else {
        play.openPage(1025);
        // These accounts don't manage their alliance, so they apply with Button_4 where a manager
        // signs up with Button_1. The list of fighters then opens for them without a button to
        // send it.
        play.press("Button_4");
        EXPECT_TRUE(play.says("appSucc") && play.shows("Image_wj"));
        play.press("Button_2");
        EXPECT_TRUE(play.says("managerInfo"));
        EXPECT_FALSE(play.shows("btn_send"));
        play.tap("btn_close").wait(0.1);
        play.enterGuildWar();
    }
    if (!staysToTheEnd) return;
    // Counted before the siege is played out, so that exactly the one reward at its end makes the
    // difference.
    const long mails = play.giftMails(war == War::city ? 106 : 80);
    play.letTheSiegeRun(war);
    EXPECT_EQ(play.giftMails(war == War::city ? 106 : 80), mails + 1);
}

INSTANTIATE_TEST_SUITE_P(, WarNewcomers, testing::ValuesIn(newcomers),
                         [](const auto& info) { return info.param.name; });

// Signed up for the guild war by the player, a manager.
struct SignedUp : AtWar {
    SignedUp() {
        openPage(1025);
        press("Button_1");
    }
};

TEST(WarWindows, ASignUpForTheGuildWarChoosesTheStrongestAndAManagerChangesThem) {
    SignedUp play;
    EXPECT_TRUE(play.says("signSucc"));
    standin::Json fighters = play.round(War::guild)["chosen"];
    ASSERT_EQ(fighters.size(), 10u);
    // The player is the strongest member and has to come first among the ten.
    EXPECT_EQ(fighters[0], play.player().id);
    // The second fighter is already chosen, so the tap takes him off. dump turns the numeric id
    // into the digits that the widget's name ends with.
    play.press("Button_2").tap("member_" + fighters[1].dump());
    play.press("btn_send");
    fighters.erase(1);
    // The other nine must remain in their old order.
    EXPECT_EQ(play.round(War::guild)["chosen"], fighters);
}

TEST(WarWindows, AGeneralLeavesAnArmyOfTheFormation) {
    SignedUp play;
    play.press("Image_wj");
    const standin::Json before = siege::formationOf(play.player(), War::guild);
    play.press("army_2").tap("general_" + before["army"][1][0].dump());
    play.press("btn_send");
    // The windows count armies from 1 and the server counts from 0, so army_2 is sent as index 1.
    EXPECT_EQ(play.server.last("cross/crossArmyInfo")["army"]["index"], 1);
    EXPECT_EQ(play.round(War::guild)["formation"]["army"][1].size(), before["army"][1].size() - 1);
}

TEST(WarWindows, TwoSkillsAreChosenNeitherMoreNorFewer) {
    SignedUp play;
    play.press("Image_wj");
    const standin::Json before = siege::formationOf(play.player(), War::guild);
    ASSERT_GE(before["total_skill"].size(), 3u);
    play.press("btn_skills");
    // Two skills are chosen already, so a third is refused. Taking skill_1 away leaves one, which
    // is too few, and with skill_3 there are two again. The third of total_skill then stands
    // second in the saved pair.
    play.press("skill_3");
    EXPECT_TRUE(play.says("notSelectTwoMoreSkill"));
    play.tap("skill_1");
    play.press("btn_select");
    EXPECT_TRUE(play.says("sel2Skill"));
    play.tap("skill_3");
    play.press("btn_select");
    EXPECT_EQ(play.round(War::guild)["formation"]["skill"][1], before["total_skill"][2]);
}

TEST(WarWindows, AfterTheSignUpTheFormationIsClosedAndInTheBattleTheRanking) {
    SignedUp play;
    play.press("Image_wj");
    // The formation window is open while the sign-up ends, so the refusal has to come from the tap
    // on the army and not from opening the window.
    play.skip(119).wait(1);
    play.press("army_1");
    EXPECT_TRUE(play.says("notChangeGeneral"));
    play.press("btn_close");
    for (int i = 0; i < 6 && !play.shows("Button_5"); ++i) play.skip(5).wait(0.3);
    play.press("Image_phb");
    EXPECT_TRUE(play.says("notSeeRank"));
}

TEST(WarWindows, AGuildWarEndsWithARewardAndStandsInTheRecords) {
    SignedUp play;
    const long mails = play.giftMails(80);
    play.enterGuildWar();
    play.letTheSiegeRun(War::guild);
    EXPECT_EQ(play.giftMails(80), mails + 1);
    play.skip(60);
    play.openPage(1025);
    EXPECT_EQ(play.text("Text_sz"), "2");
    const standin::Json last = play.round(War::guild)["history"][0]["battleInfo"];
    const bool won = play.round(War::guild)["history"][0]["won"] == true;
    // In the history guild 1 is the player's side, so won decides which of the two names belongs
    // on the podium.
    EXPECT_EQ(play.text("champion"), last[won ? "guild_1_name" : "guild_2_name"].get<std::string>());
    EXPECT_TRUE(play.shows("Button_1"));
    EXPECT_TRUE(play.shows("last_war"));
    CrossBasicInfo counted = *g_activityData->crossBasicInfo.held();
    counted.current_guild_info->round_status = 4;
    // Stored and announced like a fresh answer, to bring the page into a later status without
    // playing on to it.
    g_activityData->crossBasicInfo.store(std::make_shared<CrossBasicInfo>(counted));
    g_activityData->crossBasicInfo.NotificationUpdateShow();
    EXPECT_TRUE(play.shows("champion") && !play.shows("last_war")) << "the podium is that of the war just fought";
    play.press("Button_ls");
    EXPECT_TRUE(play.sees(last["guild_2_name"].get<std::string>()));
}

TEST(WarWindows, WhoHasSeenTheBattleIsNotCalledToItAgain) {
    AtWar play;
    play.openPage(1025);
    play.press("Button_1");
    play.enterGuildWar();
    changeMapScene::changeToHome(true);
    play.wait(0.5);
    // Asks again after the visit, so that the check rests on a new answer and not on what was held
    // before the battle.
    ASSERT_TRUE(g_activityData->crossBasicInfo.RequestData());
    EXPECT_FALSE(g_activityData->IsInBattle());
    play.openPage(1025);
    play.tap("btn_close").wait(0.1);
    EXPECT_TRUE(g_activityData->IsInBattle()) << "opening the page is no visit to the battle";
}

TEST(WarWindows, WhoJoinsAnAllianceHearsOfItsWar) {
    AtWar play;
    ASSERT_TRUE(g_activityData->crossBasicInfo.RequestData());
    const int asked = play.server.count("cross/basicInfo");
    Guild joined = *g_AllianceMode->held();
    // Another id is how the game sees that the player has joined a different alliance.
    ++joined.id;
    g_AllianceMode->store(std::make_shared<Guild>(joined));
    g_AllianceMode->NotificationUpdateShow();
    // A second reason to ask in the same moment. Together the two must cost one request, not two.
    g_AllianceMode->setRequestNum(1);
    EXPECT_EQ(play.wait(0.5).server.count("cross/basicInfo"), asked + 1) << "once, whoever applies there";
}

TEST(WarWindows, AnOpenPageFollowsAnAlliesSignUp) {
    AtWar play;
    play.openPage(1025);
    ASSERT_TRUE(play.shows("Button_1"));
    // Must be set before playerOf, which creates the ally's account and would otherwise begin it
    // as a new one.
    play.server.accountsBeginGrown = true;
    standin::Player& ally = play.server.playerOf("88002_qirv", g_clock->getCurServerTime());
    const standin::Json none = standin::Json::object();
    standin::Call call{play.server, ally, none, g_clock->getCurServerTime()};
    // The ally signs up directly on the server and nothing is tapped in the player's game. Within
    // 11 seconds the open page has to offer what follows the sign-up.
    play.server.run("cross/joinBattle", none, call);
    play.wait(11);
    EXPECT_FALSE(play.shows("Button_1"));
    EXPECT_TRUE(play.shows("Button_2"));
}

TEST(WarWindows, TheCityBattleFromSignUpToReward) {
    AtWar play;
    const long mails = play.giftMails(106);
    play.openPage(1029);
    play.press("Button_1");
    play.openSignUp(2004);
    // Opening city 2004 ends in a question, and no sign-up may have been sent before it is
    // answered.
    EXPECT_EQ(play.server.count("city_battle/signCityBattle"), 0);
    play.press("btn_ok").tap("btn_close");

    // The player signs up for one city and moves the sign-up to another.
    play.openSignUp(2003);
    play.press("btn_sign_3");
    play.tap("btn_close").tap("btn_close");
    play.openSignUp(2001);
    EXPECT_FALSE(play.enabled("btn_sign_2"));
    play.press("btn_sign_3");
    // The later sign-up replaces the one for 2003, and it is 2001 that enterCityBattle goes to.
    EXPECT_EQ(play.round(War::city)["sign"]["city_id"], 2001);
    play.tap("btn_close").tap("btn_close");
    EXPECT_TRUE(play.says("city_battle_alread_sign"));

    play.enterCityBattle();
    play.letTheSiegeRun(War::city);
    EXPECT_EQ(play.giftMails(106), mails + 1);

    // The rest needs a city that the player's camp holds, whoever has won.
    play.round(War::city)["owners"]["2001"] = 1;
    play.openCampMap();
    // Reads the held data at each call, because a reward changes it through a new answer.
    const auto supplies = [] { return g_PlayerMode->held()->junzi; };
    long long before = supplies();
    EXPECT_TRUE(play.shows("reward_dot"));
    play.press("Image_3");
    play.press("claim_6");
    EXPECT_GT(supplies(), before);
    EXPECT_FALSE(play.enabled("claim_6"));
    // The reward dot goes out only when nothing is left to claim, so whichever of the other
    // rewards are open are taken as well.
    for (const char* more : {"claim_7", "claim_8"})
        if (play.enabled(more)) play.press(more);
    play.tap("btn_close").wait(0.2);
    EXPECT_FALSE(play.shows("reward_dot"));
    play.press("Image_6");
    EXPECT_TRUE(play.sees(g_PlayerMode->held()->nick));
    play.tap("btn_close");
    play.press("btn_tasks");
    EXPECT_FALSE(play.says("weekBattleTaskFinish")) << "the next city follows";
    // Gives the player's camp the cities that its tasks name. With no city left to take, the
    // window must go on to the next kind of task, and it is reopened to read the new owners.
    for (const data::Alliance_quest& quest : g_data->alliance_quest)
        if (quest.country_id == 1) play.round(War::city)["owners"][std::to_string(quest.num_value)] = 1;
    play.tap("btn_close").wait(0.2);
    play.press("btn_tasks");
    EXPECT_TRUE(play.sees("/25")) << "and then robbers again";
}

TEST(WarWindows, WhoWaitsInTheCitysWindowIsLetIn) {
    AtWar play;
    play.openCampMap();
    play.openSignUp(2001);
    play.press("btn_sign_3").tap("btn_close");
    // Twelve rounds of 6.4 seconds give the battle some 77 seconds to open. The window isn't
    // closed meanwhile, so its button has to change by itself.
    for (int i = 0; i < 12 && !play.sees(g_tr("enterWarfield")); ++i) play.skip(6).wait(0.4);
    play.press("Button_jr");
    play.awaitMap(War::city);
}

TEST(WarWindows, ASignUpOutsideTheCalendarsDaysCountsDownToNothing) {
    AtWar play;
    const long long today = g_clock->getCurServerTimeWithTimezone(g_clock->getCurServerTime());
    // Lands one minute after the close of the sign-up. With a local time of 1000 and a close at
    // 4600, 3660 seconds are skipped.
    play.skip(static_cast<double>(data::nextSignUp(today).close - today + 60));
    play.openCampMap();
    play.press("Button_2001");
    EXPECT_EQ(play.text("Text_djs2"), g_tr("city_battle_status3"));
    play.press("Button_jr");
    EXPECT_EQ(play.text("Text_nn2"), g_tr("city_battle_status3"));
}

TEST(WarWindows, TheLordsSignUpSaysHowLongItLasts) {
    AtWar play;
    // A function and not a value, because the second jump must be measured from the time that the
    // first one has reached.
    const auto today = [] { return g_clock->getCurServerTimeWithTimezone(g_clock->getCurServerTime()); };
    play.skip(static_cast<double>(data::nextSignUp(today()).close - today() + 60));
    play.skip(static_cast<double>(data::nextSignUp(today()).lordsOpen - today() + 60));
    play.server.answers["city_battle/getroundinfo"] = [](standin::Call& call) {
        call.data = {{"status", Consts::CityBattleStatus::SIGN_FIRST}};
    };
    play.openCampMap();
    play.press("Button_2001");
    // A colon is found in a countdown such as 00:00:00 but not in a plain status text.
    EXPECT_TRUE(play.text("Text_djs2").find(':') != std::string::npos) << play.text("Text_djs2");
    play.press("Button_jr");
    // Several panels have a label of this name, so the search is confined to the one for the first
    // way to sign up.
    const std::string lords = play.find("Panel_1")->get<Label>("Text_nn2").text();
    EXPECT_TRUE(lords.find(':') != std::string::npos) << lords;
}

// No push announces the general sign-up. The news of it may be early or late, or lost at first.
TEST(WarWindows, WhoeverWaitsForTheGeneralSignUpCanSignUp) {
    // The server tells of the new phase 12 seconds early, on time or 15 seconds late.
    for (const int late : {-12, 0, 15}) {
        AtWar play;
        const auto today = [] { return g_clock->getCurServerTimeWithTimezone(g_clock->getCurServerTime()); };
        play.skip(static_cast<double>(data::nextSignUp(today()).close - today() + 60));
        play.skip(static_cast<double>(data::nextSignUp(today()).open - today() - 30));
        // Thirty seconds before the opening, the news comes after 18, 30 or 45 seconds. The
        // handler keeps its own copy of this moment.
        const long long told = g_clock->getCurServerTime() + 30 + late;
        play.server.answers["city_battle/getroundinfo"] = [told](standin::Call& call) {
            using namespace Consts::CityBattleStatus;
            call.data = {{"status", call.now < told ? SIGN_FIRST : SIGN_NORMAL}};
        };
        play.openCampMap();
        play.openSignUp(2001);
        ASSERT_TRUE(play.shows("btn_sign_3"));
        play.wait(28);
        // Two seconds before the opening, so the cut answers are those to the game's next two
        // questions about the round. It has to ask a third time.
        if (late == 0)
            play.server.misbehave({.path = "getRoundInfo", .times = 2, .kind = standin::World::Mischief::cut});
        // Together with the 28 seconds before, this goes well past the latest news at 45 seconds.
        play.wait(30);
        ASSERT_TRUE(play.shows("btn_sign_3")) << late;
        const std::string left = play.find("Panel_3")->get<Label>("Text_nn2").text();
        EXPECT_TRUE(left.find(':') != std::string::npos) << late << left;

        play.tap("btn_close").wait(0.1);
        EXPECT_NE(play.text("Text_djs2"), "00:00:00") << late;
        play.press("Button_jr");
        play.press("btn_sign_3");
        EXPECT_EQ(play.round(War::city)["sign"]["city_id"], 2001) << late;
    }
}

TEST(WarWindows, WithoutACampAManagerChoosesOneAndOthersAreTold) {
    for (const int rank : {1, 4}) {
        AtWar play(aGrownPlayer([rank](standin::Player& player) {
            allianceSteps::giveRank(player, rank);
            player["Player"]["camp_id"] = player["Guild"]["camp_id"] = player["Guild"]["change_camp_time"] = 0;
        }));
        play.openCampMap();
        EXPECT_FALSE(play.shows("Button_2001"));
        // An ordinary member can only be told that a camp is missing, while a manager gets a
        // window to choose one.
        EXPECT_EQ(play.says("city_battle_battle_nocamp"), rank == 1);
        EXPECT_EQ(play.shows("btn_close"), rank == 4);
    }
}

TEST(WarWindows, TheBestCampOfASeasonGetsItsRewardByMail) {
    AtWar play;
    standin::Json& round = play.round(War::city);
    const standin::Json none, line = {{"won", true}, {"battleInfo", {{"city_id", 2001}, {"win_camp", 1}}}};
    standin::Call call{play.server, play.player(), none, g_clock->getCurServerTime()};
    const long mails = play.giftMails(110);
    // Writes each round of the season as won by the player's camp and has the mails sent as if it
    // had been fought. Number and history must be in place before mailRewards, which judges the
    // season by them.
    for (int number = 1; number <= siege::seasonLength(); ++number) {
        round["number"] = number;
        round["history"].push_back(line);
        siege::mailRewards(call, War::city, line);
    }
    // One mail for the whole season, not one for each round.
    EXPECT_EQ(play.giftMails(110), mails + 1);
}

TEST(WarWindows, TheHolderOfACityCollectsBuysAndDonates) {
    AtWar play;
    play.round(War::city)["owners"]["2001"] = 1;
    play.openCampMap();
    const auto supplies = [] { return g_PlayerMode->held()->junzi; };
    long long before = supplies();
    play.press("Button_2001");
    const long long output = data::citySupplies(1000, CityBattleMode::GetServerData(20).science_level);
    EXPECT_TRUE(play.sees(gameTools::groupedCount(output)));
    play.press("btn_collect");
    EXPECT_EQ(supplies(), before + output);
    play.tap("btn_close");
    // Opened anew, so that the disabled button rests on the server's record and not on what the
    // tap left behind.
    play.press("Button_2001");
    EXPECT_FALSE(play.enabled("btn_collect"));

    // A good names its price by the row's own id; the rows that share this number as their group are others.
    const data::Cost* group = data::costRows(g_data->shop.find(3001)->cost_id).front();
    int& groupPrice = static_cast<data::Cost*>(g_data->cost.at(group - g_data->cost.begin()))->cost_num;
    // Sets the other row's price to 1, so that a purchase which took the wrong row would cost 2
    // for two pieces. The real price is put back before the cost is checked, and later tests use
    // the same table.
    const int kept = std::exchange(groupPrice, 1);
    before = supplies();
    play.press("Shop");
    play.press("buy_3001").tap("btn_plus");
    play.press("btn_buy");
    groupPrice = kept;
    // The amount starts at 1, and btn_plus makes it 2.
    EXPECT_EQ(play.server.last("guild_mission/cityShopBuy")["itemNum"], 2);
    EXPECT_EQ(supplies(), before - 2 * data::priceOfRow(g_data->shop.find(3001)->cost_id).num);
    EXPECT_TRUE(play.sees(g_tr("leftNum") + " 8"));
    play.press("btn_next");
    EXPECT_FALSE(play.shows("btn_next"));
    play.tap("btn_close").tap("btn_close");

    // The player's camp doesn't hold this city, so its shop can be looked at but sells nothing.
    play.press("Button_2002");
    play.press("Button_jr_0");
    EXPECT_FALSE(play.enabled("buy_3005"));
    play.tap("btn_close").tap("btn_close");

    play.press("btn_science");
    for (int i = 0; i < 3; ++i) play.press("btn_donate_3");
    EXPECT_TRUE(play.shows("Panel_award"));
    EXPECT_TRUE(play.sees("0/4") && play.sees("Lv.3"));
    EXPECT_FALSE(play.enabled("btn_donate_3"));

    // The counters change without an answer to this window, as after a lost one.
    play.player()["PlayerCitybattleDonate"]["button3_counter"] = 1;
    g_playerDonateMode->RequestData();
    EXPECT_TRUE(play.sees("3/4") && play.enabled("btn_donate_3"));
}

TEST(WarWindows, ASignUpWithAnItemWaitsForItsPhaseAndBuysWhatIsMissing) {
    for (const int type : {1, 2}) {
        AtWar play;
        // Without items the sign-up has to offer the missing one for sale. The game must ask for
        // its bag again, since the record was emptied behind its back.
        play.player()["PlayerItem"].clear();
        g_BagMode->RequestData();
        play.round(War::city)["number"] = 2;  // the first round is open to all at once
        play.openCampMap();
        play.skip(type == 1 ? 10 : 40).wait(0.4);
        play.openSignUp(2001);
        const auto looksOpen = [&](int way) {
            // Checks the look and not whether the button can be tapped, because a way that is
            // closed still answers a tap with the reason.
            return static_cast<Button*>(play.find("btn_sign_" + std::to_string(way)))->bright();
        };
        EXPECT_TRUE(looksOpen(type) && !looksOpen(3 - type));
        play.press("btn_sign_" + std::to_string(3 - type));
        // After 10 seconds the second way hasn't opened yet, and after 40 the first is over. 3 -
        // type turns 1 into 2 and 2 into 1.
        EXPECT_TRUE(play.says(type == 1 ? "city_battle_sign_noopen" : "zhuanpanOver"));
        play.press("btn_sign_" + std::to_string(type));
        play.press("btn_ok");
        EXPECT_EQ(play.round(War::city)["sign"]["sign_type"], type);
    }
}

TEST(WarWindows, ASignUpThatClosesUnderItsQuestionSellsNothing) {
    AtWar play;
    play.player()["PlayerItem"].clear();
    g_BagMode->RequestData();
    play.round(War::city)["number"] = 2;
    play.openCampMap();
    play.skip(10).wait(0.4);
    play.openSignUp(2001);
    // Brings up the question whether to buy the missing item, which stays open while the phase
    // runs out.
    play.press("btn_sign_1");
    play.skip(30).wait(0.4);  // the lords' time is over
    play.press("btn_ok");
    EXPECT_TRUE(play.says("zhuanpanOver"));
    // The phase must be checked when the answer is given, or the player would pay for an item that
    // no longer helps to sign up.
    EXPECT_EQ(play.server.count("Player/shopBuy"), 0);
}

TEST(WarWindows, AListThatAnotherManagerChangedIsNotOverwritten) {
    AtWar play;
    play.openPage(1025);
    play.press("Button_1");
    play.press("Button_2");
    // Stands for another manager's change while this player's list is open. Sending must fetch the
    // new list instead of replacing it.
    play.round(War::guild)["chosen"] = {play.player().id};
    play.press("btn_send");
    EXPECT_TRUE(play.says("reGetMembers"));
    EXPECT_EQ(play.server.count("cross/commitBattleMemberList"), 0);
}

TEST(WarWindows, ASignUpWhoseAnswerIsLostShowsOnThePage) {
    AtWar play;
    play.openPage(1025);
    // The server has signed the alliance up, and only the answer is lost. The page must learn of
    // it without a second tap.
    play.server.misbehave({.path = "joinBattle", .kind = standin::World::Mischief::cut});
    play.press("Button_1").wait(3);
    EXPECT_TRUE(play.shows("Button_2"));
    EXPECT_FALSE(play.shows("Button_1"));
}

TEST(WarWindows, AFirstRequestThatFailsLeavesNoEmptyWindow) {
    AtWar play;
    play.round(War::city)["owners"]["2001"] = 1;
    play.openCampMap();
    // Climbs four levels from a panel of the camp map to the node that holds the windows, so a
    // change in this nesting also changes what is counted.
    const Node& windows = *play.find("Panel_an")->parent()->parent()->parent()->parent();
    const std::size_t before = windows.children().size();
    // One refused method for each of the three windows that are opened next.
    for (const char* method : {"data/index", "guild_mission/getcityshop", "city_battle/playercampscoreaward"})
        play.refuse(method);
    play.press("Button_2001");
    CityShop::open(2001);
    CityBattleReward::open();
    play.wait(0.5);
    EXPECT_EQ(windows.children().size(), before);
}

TEST(WarWindows, TitlesThatDidntComeAreAskedForAgain) {
    AtWar play;
    play.server.misbehave({.path = "getCityBattleRank", .kind = standin::World::Mischief::cut});
    CityBattleRankList::open();
    play.wait(1);
    g_requestManager->caughtUp();
    // The count includes the question whose answer was cut, so 2 means that it was asked exactly
    // once more.
    EXPECT_EQ(play.server.count("city_battle/getCityBattleRank"), 2);
}

TEST(WarWindows, APlanTellsItsStepsAndClosesItself) {
    AtWar play;
    MapInfoView::open();
    play.press("Button_ys");
    play.tap("FangShouB").wait(5);
    // After 5 seconds the second step must have replaced the first, not been added to it.
    EXPECT_TRUE(play.says("defenseB_2") && !play.says("defenseB_1"));
    play.wait(10);
    EXPECT_FALSE(play.shows("Panel_dh"));
}

}  // namespace wars_test
