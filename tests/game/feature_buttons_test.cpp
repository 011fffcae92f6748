/*
 * Checks which feature buttons the city and the world map show, where they stand, what they say
 * and when they glow. Most tests build an AtTheGate, change what the simulated server answers,
 * call enter() and then look the buttons up by node name. The buttons are refreshed from time to
 * time, so a test lets play time pass before it looks. Calls such as hideSign() and
 * viewChangeShow() are checked at once, because they must take effect without waiting for the next
 * refresh.
 */
#include "core/Consts.h"
#include "core/localization.h"
#include "core/sceneManager.h"
#include "doors/frame.h"
#include "game/frame/overlay.h"
#include "host/clock.h"
#include "kit/ui.h"
#include "stage/armature.h"
#include "standin/rules.h"
#include "state/ActivityData.h"
#include "state/LimitRewardData.h"
#include "state/PlayerInfoData.h"
#include "state/PlayerMode.h"
#include "state/kingInfoData.h"
#include "state/requestManager.h"
#include "tests/play/worlds.h"
#include "tests/state/state.h"

namespace feature_buttons_test {

// A grown player on a day without alliance missions.
struct AtTheGate : Play {
    // The change runs after the activities have been emptied, so a test can put some back. Without
    // a change the function is empty, and calling it would throw, hence the check.
    explicit AtTheGate(std::function<void(standin::Player&)> change = {})
        : Play(aGrownPlayer([change = std::move(change)](standin::Player& player) {
              player.hidden["activities"] = standin::Json::array();
              if (change) change(player);
          })) {
        g_clock->ntpServerTime();  // the loading screen does this and the following
        g_PlayerMode->GetData();
        g_playerInfoData->GetData();
        g_limitRewardData->GetData();
    }
    // Entering is kept apart from the construction so that a test can first set the answers that
    // the first update will meet. Eleven seconds cover at least one whole update interval.
    void enter() {
        g_sceneManager->setScene(sceneMode::game);
        wait(11);  // the buttons are updated every 10 seconds
    }
    stage::Vec2 at(const char* name) const { return find(name)->position(); }
};

// Level 4 is too low for the first four buttons and high enough for the other four.
TEST(FeatureButtons, OpenWithTheLevelOfTheLord) {
    AtTheGate play([](standin::Player& player) { player["Player"]["level"] = 4; });
    play.enter();
    for (const char* shut : {"Image_huodong", "Image_time", "Image_Ranking", "Image_hsb"})
        EXPECT_FALSE(play.shows(shut)) << shut;
    for (const char* open : {"Image_Sign", "Image_Ranking_0", "Image_xs", "Image_kf1"})
        EXPECT_TRUE(play.shows(open)) << open;
}

TEST(FeatureButtons, ShowTheNextGuildWarWithoutARestart) {
    AtTheGate play;
    // The status is captured by value because the handler stays installed after this call has
    // returned. A second call replaces the first handler.
    const auto war = [&play](int status) {
        play.server.answers["cross/basicinfo"] = [status](standin::Call& call) {
            call.data["current_guild_info"] = {{"round_status", status}};
        };
    };
    war(4);
    play.enter();
    play.wait(40);
    EXPECT_FALSE(play.shows("Image_kf1"));
    // The player stays in the scene, so the button can come back only if the client asks for the
    // war again by itself.
    war(0);
    play.wait(80);
    EXPECT_TRUE(play.shows("Image_kf1"));
}

TEST(FeatureButtons, StandInRowsOfFiveWithoutGaps) {
    AtTheGate play;
    play.enter();
    const stage::Vec2 first = play.at("Image_huodong"), second = play.at("Image_Sign");
    // A row runs from right to left in steps of 95, and the next row lies 82 lower. Image_kf1
    // right below the first button is therefore the sixth one.
    EXPECT_EQ(second, (stage::Vec2{first.x - 95, first.y}));
    EXPECT_EQ(play.at("Image_kf1"), (stage::Vec2{first.x, first.y - 82}));
    mainSurfacePlayer::hideSign();
    // Everything behind the hidden button moves up by one place. Image_kf1 goes from the sixth
    // place to the fifth, which is the end of the first row, 4 * 95 = 380 to the left of the first
    // button.
    EXPECT_EQ(play.at("Image_Ranking"), second);
    EXPECT_EQ(play.at("Image_kf1"), (stage::Vec2{first.x - 4 * 95, first.y}));
}

TEST(FeatureButtons, CountDownToTheOnlineReward) {
    AtTheGate play;
    play.enter();
    const auto reward = g_limitRewardData->current();
    const auto text = [&] { return play.find("Image_time")->get<Label>("Text_3").text(); };
    // The rest of the countdown must be positive. Otherwise the reward would be ready from the
    // start and the change of the text could not be seen.
    const long long left = reward->time_start + reward->online_award_duration - now();
    ASSERT_GT(left, 0);
    EXPECT_NE(text(), g_tr("taskReceive"));
    host::clock::advance(static_cast<double>(left));
    // The clock has jumped over the whole rest at once, and the label needs a moment to be written
    // anew.
    play.wait(1.5);
    EXPECT_EQ(text(), g_tr("taskReceive"));
}

// By the server's clock it is four in the afternoon of the fifteenth.
TEST(FeatureButtons, ShowTheWarForTheThroneByTheServersClock) {
    AtTheGate play;
    play.enter();
    // Sets the period of the war and refreshes the buttons directly, so no waiting is needed
    // between the cases.
    const auto shown = [&](const char* start, const char* end) {
        g_kingInfo->SetData(toValue({{"start_time", start}, {"end_time", end}}));
        mainSurfacePlayer::viewChangeShow();
        return play.shows("Image_guowangz");
    };
    EXPECT_FALSE(shown("2027-01-14 20:00:00", "2027-01-14 23:59:59"));
    EXPECT_TRUE(shown("2027-01-15 15:00:00", "2027-01-15 17:00:00"));
    changeMapScene::changeToWorld();
    play.wait(4);
    // The world map differs from the city: at 16:00 a war from 15:00 to 17:00 hides the button
    // there, while one that starts at 20:00 shows it.
    EXPECT_FALSE(shown("2027-01-15 15:00:00", "2027-01-15 17:00:00"));  // the war is running
    EXPECT_TRUE(shown("2027-01-15 20:00:00", "2027-01-15 22:00:00"));
    EXPECT_FALSE(play.shows("Image_huodong"));
}

TEST(FeatureButtons, DontShowTheGuildWarToANewcomer) {
    Play play(aNewPlayer());
    g_sceneManager->setScene(sceneMode::game);
    play.wait(11);
    // The sign button proves that the buttons have been updated, so the absence of the other one
    // means something.
    EXPECT_TRUE(play.shows("Image_Sign"));
    EXPECT_FALSE(play.shows("Image_kf1"));
}

TEST(FeatureButtons, GlowWhileARewardOfTheNewServerWaits) {
    Play play(aNewPlayer());
    play.player()["Player"].update({{"level", 8}, {"server_id", 9}, {"gift_gem", 2000}});
    play.player()["PlayerNewbieActivityLogin"]["flag"] = {1};
    // The records were changed on the server's side, so the client has to fetch them before the
    // scene builds its buttons.
    ASSERT_TRUE(g_requestManager->RequestDataIndex(
        {"PlayerNewbieActivityLogin", "PlayerNewbieActivityCharge", "PlayerNewbieActivityConsume"}));
    g_sceneManager->setScene(sceneMode::game);
    play.wait(12);
    // The glow is an armature among the children of the button.
    const auto glows = [&play] {
        return std::ranges::any_of(play.find("Image_cz1")->children(), [](const NodePtr& part) {
            return std::dynamic_pointer_cast<stage::Armature>(part) != nullptr;
        });
    };
    EXPECT_TRUE(glows()) << "a rung of the ladder";
    // With 300 in the list of flags the glow ends, so this rung was the last reward that waited.
    play.player()["PlayerNewbieActivityCharge"][0]["flag"] = {300};
    g_activityData->newbieCharge.RequestData();
    EXPECT_FALSE(glows());
    // An invented method spends the 2000 gems given above. The glow must return with its answer,
    // without a separate request for the consumption record.
    play.server.answers["test/buy"] = [](standin::Call& call) { pay(call, Consts::AllCurrencyType::Gem, 2000); };
    g_vhHttp->ask("test/buy");
    EXPECT_TRUE(glows()) << "as soon as the gems are spent";
}

TEST(FeatureButtons, DontAskADeadServerAgainAndAgain) {
    AtTheGate play;
    const char* method = "city_battle/getFirstCityBattleDate";
    // The first two requests fail. By second 51 there has been one request, by second 71 the
    // second, and by second 151 a later one has succeeded and brought the button. Asking at each
    // update would give about five requests in the first stretch.
    play.server.misbehave({.path = method, .times = 2, .kind = standin::World::Mischief::cut});
    play.enter();
    play.wait(40);
    EXPECT_EQ(play.server.count(method), 1);
    play.wait(20);
    EXPECT_EQ(play.server.count(method), 2);
    EXPECT_FALSE(play.shows("Image_cz"));
    play.wait(80);
    EXPECT_TRUE(play.shows("Image_cz"));
}

}  // namespace feature_buttons_test
