/*
 * Checks the change between the city and the world, the frame and menu around them, and the
 * announcements that run across the screen. InGame starts the game scene, and raise sends events
 * to the menu the way news from the server would arrive. The beacon and the rally button depend on
 * two sources, events and answers that the menu asks for again and again, so several tests set
 * both and let time pass. The waits are therefore part of what is tested: they lie just before or
 * after the moment when something should change.
 */
#include "core/Consts.h"
#include "core/gameCommon.h"
#include "core/sceneManager.h"
#include "doors/frame.h"
#include "game/frame/overlay.h"
#include "game/world/mapWidgets.h"
#include "kit/announcements.h"
#include "kit/resourcesInterface.h"
#include "stage/layout.h"
#include "tests/play/in_game.h"

namespace map_test {

using namespace m_MapEnum;

struct InGame : Play {
    explicit InGame(std::function<void(standin::World&)> prepare = {}) : Play(std::move(prepare)) {
        g_sceneManager->setScene(sceneMode::game);
        wait(0.2);
    }
};

void raise(int event, const Json& data = Json::object()) { g_gameCommon->dispatchEvent(event, toValue(data)); }

TEST(Maps, ChangeBehindCloudsWithTheFrameAroundThem) {
    InGame play;
    EXPECT_TRUE(play.shows("Button_dituanniu"));
    EXPECT_FALSE(play.shows("Button_dituanniu1"));
    play.tap("Button_dituanniu");
    // The status names the new map as soon as the change begins, although the frame still shows
    // the old one until the clouds cover it.
    EXPECT_EQ(changeMapScene::getCurrentMapStatus(), world);
    bool atOnce = false;
    // Asking for a map that is already being changed to calls back immediately instead of starting
    // a second change.
    changeMapScene::changeToWorld(false, [&] { atOnce = true; });
    EXPECT_TRUE(atOnce);  // on its way already
    play.wait(0.3);
    EXPECT_TRUE(changeMapScene::isChanging());
    EXPECT_TRUE(play.shows("Button_dituanniu"));  // not covered yet
    play.wait(3);
    EXPECT_FALSE(changeMapScene::isChanging());
    EXPECT_TRUE(play.shows("Button_dituanniu1"));

    bool home = false;
    changeMapScene::gotoHome_Place(2001, [&] { home = true; });
    EXPECT_FALSE(home);
    play.wait(3.5);
    EXPECT_TRUE(home);
    EXPECT_TRUE(play.shows("Button_dituanniu"));
}

TEST(Maps, HideTheMenuWhereBattlesAreFought) {
    InGame play;
    for (const int map : {guildwar, citybattle}) {
        changeMapScene::setCurrentMapStatus(map);
        // Setting the status alone isn't relied on to change the menu; this call makes it follow.
        mainSurfaceModeShow::mainScrfaceChangeView();
        EXPECT_FALSE(play.shows("Button_1"));
    }
    changeMapScene::changeToHome(true);
    EXPECT_TRUE(play.shows("Button_1"));
}

TEST(Maps, TurnTheirWheelOnlyForSlowNews) {
    InGame play;
    const auto wheel = std::make_shared<MapLoading>();
    g_sceneManager->addNodeForMsgBox(wheel);
    const auto turns = [&] { return wheel->visible() && wheel->drawn(); };
    // The three short waits add up to 0.9 seconds, longer than the delay, so hiding the wheel has
    // to start its delay afresh.
    for (int quick = 0; quick < 3; ++quick) {
        wheel->show(true);
        play.wait(0.3);
        EXPECT_FALSE(turns());
        wheel->show(false);
    }
    wheel->show(true);
    play.wait(0.6);
    EXPECT_TRUE(turns());
    // Showing it again while it turns must not restart the delay, or it would vanish for a moment.
    wheel->show(true);
    EXPECT_TRUE(turns()) << "the player has looked elsewhere meanwhile";
    wheel->show(false);
    EXPECT_FALSE(turns());
}

TEST(Frame, GivesWayToWindowsThatShowResources) {
    InGame play;
    const auto window = stage::loadLayout("barracks_sample");
    g_resourcesInterface->installResources(*window);
    g_sceneManager->addNodeForUI(window);
    play.wait(0.1);
    EXPECT_FALSE(play.shows("Button_dituanniu"));
    window->remove();
    play.wait(0.1);
    EXPECT_TRUE(play.shows("Button_dituanniu"));
}

TEST(Menu, BurnsItsBeaconAsLongAsSomebodyAttacks) {
    using namespace Consts;
    InGame play;
    const auto burns = [&] { return play.shows("Image_TheFlames"); };
    EXPECT_FALSE(burns());
    // The count must not fall below zero. It then goes 0, 1, 2, 1 and the beacon burns; from -1 it
    // would reach 0 and the beacon would be out.
    raise(CustomEvent::CloseTower);  // of an attack that was never told
    raise(CustomEvent::Attacked);
    raise(CustomEvent::Attacked);
    raise(CustomEvent::CloseTower);
    EXPECT_TRUE(burns());
    raise(CustomEvent::CloseTower);
    EXPECT_FALSE(burns());

    play.server.answers["player/viewattackarmy"] = [](standin::Call& call) { call.data = {{{"id", 1}}, {{"id", 2}}}; };
    // Gives the menu time to ask again, as no event tells of these two attacks.
    play.wait(61);
    EXPECT_TRUE(burns());

    // A second game scene hears each event once.
    play.server.answers.clear();
    // Leaving and entering again must not carry over the two attacks: 2 + 1 - 1 would keep the
    // beacon burning.
    g_sceneManager->setScene(sceneMode::login);
    g_sceneManager->setScene(sceneMode::game);
    play.wait(0.5);
    raise(CustomEvent::Attacked);
    raise(CustomEvent::CloseTower);
    EXPECT_FALSE(burns());
}

TEST(Menu, BurnsItsBeaconRightlyWhetherTheAnswerOrTheNewsComesFirst) {
    using namespace Consts;
    InGame play;
    const std::string method = "Player/viewAttackArmy";
    int attacks = 0;
    // The answer is made from the current value of attacks, which the loop below changes between
    // questions.
    play.server.answers["player/viewattackarmy"] = [&](standin::Call& call) {
        call.data = standin::Json::array();
        for (int i = 0; i < attacks; ++i) call.data.push_back({{"id", i}});
    };
    const auto burns = [&] { return play.shows("Image_TheFlames"); };
    const auto tell = [&](int change) { raise(change > 0 ? CustomEvent::Attacked : CustomEvent::CloseTower); };
    const auto awaitQuestion = [&] {
        // Returns just after the next question has gone out, so what follows is timed from that
        // question.
        for (const int asked = play.server.count(method); play.server.count(method) == asked;) play.wait(0.1);
    };
    const struct {
        int attacks, change;
        // In {1, -1, true} the late answer still says 1, yet the beacon must go out. In {2, -1,
        // false} the answer already says 1, and taking the news off again would wrongly put it
        // out.
        bool newsFirst;  // the news comes while an answer is on its way that doesn't know of it yet
    } orders[] = {{0, +1, true}, {0, +1, false}, {1, -1, true}, {2, -1, false}};
    for (const auto& order : orders) {
        SCOPED_TRACE(std::to_string(order.attacks) + (order.newsFirst ? " news first" : " answer first"));
        attacks = order.attacks;
        awaitQuestion();
        play.wait(1);
        EXPECT_EQ(burns(), attacks > 0);
        // The answer takes two seconds and the news comes one second after the question, so the
        // news overtakes it.
        if (order.newsFirst) play.server.misbehave({.path = method, .seconds = 2});
        if (!order.newsFirst) attacks += order.change;
        awaitQuestion();
        play.wait(1);
        attacks = order.attacks + order.change;
        const int asked = play.server.count(method);
        tell(order.change);
        play.wait(3);
        EXPECT_EQ(burns(), attacks > 0);
        EXPECT_LE(play.server.count(method), asked + 1);
        // Ends the attacks one by one. An attack counted twice, by the answer and by the news,
        // would leave the beacon burning here. Each is taken off before its event, so a question
        // asked meanwhile gets the right number.
        for (; attacks > 0; tell(-1)) --attacks;
        play.wait(1);
        EXPECT_FALSE(burns());
    }
}

TEST(Menu, ShowsARallyForHalfAMinute) {
    InCity play;
    int rallies = 1;
    play.server.answers["army/wararmyinfo"] = [&](standin::Call& call) { call.data = {{"num", rallies}}; };
    const auto call = [](const char* type) {
        mainSurfaceMenu::showGatherIcon(
            toValue({{"Data", {{"info", {{"type", type}, {"nick", "a|b"}, {"target_player_nick", "c"}}}}}}));
    };
    call("attackPlayer");
    play.wait(20);
    // The second call starts the half minute again: the bubble is still there 50 seconds after the
    // first call and gone at 52.
    call("attackPlayer");
    play.wait(30);
    EXPECT_TRUE(play.shows("bubble"));
    play.wait(2);
    EXPECT_FALSE(play.shows("bubble"));
    EXPECT_TRUE(play.shows("Button_jj"));
    // The button outlasts the bubble and goes once the server counts no more rallies.
    rallies = 0;
    play.wait(13);
    EXPECT_FALSE(play.shows("Button_jj"));
}

TEST(Menu, KeepsLongWordsInTheirPlaces) {
    InGame play;
    const std::string nick = "一位名字非常长的盟友";
    mainSurfaceMenu::showGatherIcon(
        toValue({{"Data", {{"info", {{"type", "attackPlayer"}, {"nick", nick}, {"target_player_nick", nick}}}}}}));
    EXPECT_LE(play.find("bubble")->width(), 290);

    mainSurfaceMenu::updateMailTips(1280);
    const stage::Node& dot = play.find("zhuchengjiemian_02")->get("Panel_2");
    EXPECT_GT(dot.width(), dot.get("Text_1").width());
}

TEST(Announcements, RunOneAfterTheOtherAndWaitInALineOfThirty) {
    InGame play;
    const auto announce = [](const std::string& text) {
        raise(Consts::CustomEvent::MerryGoRound, {{"data", {{"type", 0}, {"gm_notice", text}}}});
    };
    for (int i = 0; i < 40; ++i) announce("第" + std::to_string(i) + "条");
    ASSERT_TRUE(play.shows("band"));
    const stage::Node* strip = play.find("band")->parent()->child("Panel_2");
    EXPECT_EQ(strip->children().size(), 2u);  // the text and the label it stands for
    play.wait(10);
    EXPECT_EQ(strip->children().size(), 2u);
    // With the ten seconds before, this makes 320 seconds, enough for one running text and thirty
    // waiting ones at ten seconds each. The other nine of the 40 are dropped.
    play.wait(31 * 10);
    EXPECT_EQ(strip->children().size(), 0u);
}

TEST(Announcements, SayWhatHappened) {
    Play play;
    const auto text = [](const Json& record) { return foramtStr(toValue(record)); };
    // The type may come as text or as a number. Records that give no sentence return nullopt.
    EXPECT_EQ(text({{"type", "0"}, {"gm_notice", "维护"}}), "维护");
    EXPECT_EQ(text({{"type", 1}, {"battle_type", 4}}), std::nullopt);
    EXPECT_EQ(text({{"type", 5}}), std::nullopt);
    const auto won = text({{"type", 1},
                           {"battle_type", 2},
                           {"battle_win", 1},
                           {"player_nick", "甲"},
                           {"battle_defender_player_nick", "乙"},
                           {"battle_attacker_power_loss", 12}});
    ASSERT_TRUE(won);
    EXPECT_NE(won->find("甲 攻破了 乙"), won->npos);

    const auto improved = [&](int star) {
        constexpr int red = 1100100;
        // The id grows with the stars: two stars give 1100102. Zero stars are told as the step to
        // red, two as a rise from one to two.
        return *text({{"type", 4}, {"player_nick", "甲"}, {"equipment_id", red + star}, {"equipment_star", star}});
    };
    EXPECT_NE(improved(0).find("突破为红色神兵"), std::string::npos) << improved(0);
    EXPECT_NE(improved(2).find("由 1 星升至 2 星"), std::string::npos) << improved(2);
}

}  // namespace map_test
