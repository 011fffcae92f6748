/*
 * Plays with the bar of running events at the side of the city: when it appears, what its buttons
 * fetch or ask for, and how its panel opens and closes. AtEventBar finds the controls, taps them
 * by their place on the screen and reads a button's state from the name of the animation on it. A
 * button acts at once if there is something to do and otherwise opens the panel, so the order of
 * presses within a test matters. Refused requests must leave the bar as it was and announce no
 * success.
 */
#include "core/Consts.h"
#include "core/gameCommon.h"
#include "core/localization.h"
#include "core/sceneManager.h"
#include "doors/frame.h"
#include "game/frame/overlay.h"
#include "host/clock.h"
#include "kit/ui.h"
#include "stage/armature.h"
#include "state/PlayerBuildMode.h"
#include "state/PlayerHelpMode.h"
#include "state/PlayerMode.h"
#include "state/ScienceMode.h"
#include "state/SoldierMode.h"
#include "tests/play/in_game.h"
#include "tests/play/worlds.h"
#include "tests/state/state.h"

namespace event_bar_test {

constexpr int cavalryCamp = 1002, hospital = 1013;  // building places in the grown player's city

struct AtEventBar : InCity {
    explicit AtEventBar(std::function<void(standin::Player&)> change = {}) : InCity(aGrownPlayer(std::move(change))) {}
    // Searches beneath RightButton, because a general name like ListView_1 may occur in other
    // windows too. The bar has to exist when this is called.
    Node* control(const char* name) const { return find("RightButton")->find(name); }
    ListView& list() const { return dynamic_cast<ListView&>(*control("ListView_1")); }
    bool open() const { return control("Panel_2")->visible(); }
    // The light is the button's child with the tag 100. The result is empty if there is none, or
    // if that child is not an animation.
    std::string light(const char* button) const {
        const auto* light = dynamic_cast<stage::Armature*>(control(button)->child(100));
        return light ? light->clip() : "";
    }
    // Taps a place and not the control itself, so whatever lies on top there receives the tap. The
    // half second afterwards leaves time for the answer and the panel.
    Play& press(const char* button) {
        tapAt(control(button)->toWorld({20, 20}));
        return wait(0.5);
    }
    // Row numbers start at 0, and the row has to exist. It is looked up anew for each press.
    Play& pressRow(int row) {
        const Node* cell = list().row(row);
        tapAt(cell->toWorld({cell->width() / 2, cell->height() / 2}));
        return wait(0.5);
    }
};

TEST(EventBar, ComesWithItsBuildingAndOnlyInTheCity) {
    AtEventBar play([](standin::Player& player) {
        for (auto& building : player["PlayerBuild"])
            if (building["origin_build_id"] == m_BuildOriginType::institute) {
                // Sets the institute back to its first level, for which the bar stays hidden. The
                // record given below raises it again.
                building["build_id"] = "10001";
                building["build_level"] = 1;
            }
    });
    EXPECT_FALSE(play.shows("RightButton"));
    give("PlayerBuild", {{"1", {{"id", 1}, {"build_id", 10002}, {"origin_build_id", 10}, {"position", 1001}}}});
    // The bar need not appear at once, so the test gives it a little over six seconds before
    // looking.
    play.wait(6.1);
    EXPECT_TRUE(play.shows("RightButton"));
    changeMapScene::changeToWorld();
    play.wait(4);
    EXPECT_FALSE(play.shows("RightButton"));
}

TEST(EventBar, IsIntroducedWithALightThatGoesOut) {
    AtEventBar play;
    // The light is a child of this image while it shines and is removed afterwards, so having
    // children is the sign to look for.
    const auto shines = [&] { return !play.control("Image_1_0")->children().empty(); };
    mainSurfaceEventBar::updateEventBarVisible(true);
    play.wait(3);
    EXPECT_TRUE(shines());
    // Eight seconds after the introduction began, the light has to be gone.
    play.wait(5);
    EXPECT_FALSE(shines());
}

TEST(EventBar, FetchesTrainedSoldiers) {
    AtEventBar play;
    EXPECT_EQ(play.light("Button_1"), "Effect_ShiJianTiaoOver");
    play.press("Button_1");
    ASSERT_TRUE(play.open());
    const std::string waiting = g_tr("eventBarFetch", {{"num", 400}});
    EXPECT_TRUE(play.sees(waiting));
    play.pressRow(1);
    // The order has to name the camp of the pressed row. Sending the place of another camp would
    // fetch the wrong soldiers.
    EXPECT_EQ(play.server.last("soldier/finishRecruit")["position"], cavalryCamp);
    EXPECT_TRUE(play.sees("+400"));
    EXPECT_FALSE(play.sees(waiting));
    // With nothing left to fetch, the light changes from finished work to work still running.
    EXPECT_EQ(play.light("Button_1"), "Effect_ShiJianTiaoLoading");
    play.tapAt({600, 300});  // outside the panel
    play.wait(0.3);
    EXPECT_FALSE(play.open());
}

TEST(EventBar, KeepsSoldiersReadyWhenTheServerRefusesToHandThemOut) {
    AtEventBar play;
    // The soldiers may be announced and taken off the list after the server agrees, not when the
    // row is pressed.
    play.server.answers["soldier/finishrecruit"] = [](standin::Call&) { throw standin::Refused{10005}; };
    play.press("Button_1");
    play.pressRow(1);
    EXPECT_FALSE(play.sees("+400"));
    EXPECT_TRUE(play.sees(g_tr("eventBarFetch", {{"num", 400}})));
}

TEST(EventBar, HelpsAlliesAndTellsWhoHelped) {
    AtEventBar play;
    EXPECT_TRUE(play.control("Panel_hongdian")->visible());
    play.press("Button_3");
    EXPECT_EQ(play.server.count("player_help/helpAll"), 1);
    // With allies waiting, the button helps them directly and leaves the panel closed. Once nobody
    // waits, the same button opens the panel, as the later press shows.
    EXPECT_FALSE(play.open());
    EXPECT_FALSE(play.control("Panel_hongdian")->visible());
    EXPECT_TRUE(play.sees(g_tr("eventBarHelpAll")));

    // Delivers a notice of help the way the game announces it, through the event and not through a
    // request.
    const auto helped = [](int type, long long seconds) {
        g_gameCommon->dispatchEvent(
            Consts::CustomEvent::Guild_Help,
            toValue(
                {{"help_type", type}, {"help_resource_id", 1001}, {"from_player_nick", "a|b"}, {"second", seconds}}));
    };
    // Together with the one of type 4 this makes 32 notices. The two oldest, with 1 and 2 seconds,
    // drop out, which leaves 29 of type 1 and the one without text.
    for (int i = 1; i <= 31; ++i) helped(1, i);
    helped(4, 99);
    play.press("Button_3");
    ASSERT_TRUE(play.open());
    // The newest 30 notices, one of which has no text, and a line about the player's own help.
    EXPECT_EQ(play.list().count(), 29 + 1);

    play.press("Button_1");  // this button stands higher than the open panel
    EXPECT_TRUE(play.open());
    EXPECT_TRUE(play.sees(g_tr("camp_infantry")));
}

TEST(EventBar, DoesntReportHelpThatWasRefused) {
    AtEventBar play;
    play.refuse("player_help/helpall");
    play.press("Button_3");
    // Makes sure that the request was really sent, so that the missing message is due to the
    // refusal.
    EXPECT_EQ(play.server.count("player_help/helpAll"), 1);
    EXPECT_FALSE(play.sees(g_tr("eventBarHelpAll")));
}

TEST(EventBar, AsksForHelpWithTheWoundedAndFetchesThem) {
    AtEventBar play;
    // One button goes through the whole course, and its light tells what the next press does: ask
    // for help, wait, then fetch the healed.
    EXPECT_EQ(play.light("Button_4"), "Effect_ShiJianTiaoHelp");
    play.press("Button_4");
    EXPECT_EQ(play.server.last("player_help/sendHelp")["position"], hospital);
    EXPECT_TRUE(play.sees(g_tr("eventBarHelpAsked")));
    EXPECT_EQ(play.light("Button_4"), "Effect_ShiJianTiaoLoading");
    // Moves the clock by an hour in one step. The wait that follows lets the bar notice that the
    // cure is finished.
    host::clock::advance(3600);
    play.wait(6.1);
    EXPECT_EQ(play.light("Button_4"), "Effect_ShiJianTiaoOver");
    play.press("Button_4");
    EXPECT_EQ(play.server.count("soldier/doCureInjuredSoldier"), 1);
    // Nothing is being cured now, so there is no light, but the button must not look idle.
    EXPECT_EQ(play.light("Button_4"), "");
    EXPECT_TRUE(dynamic_cast<Button*>(play.control("Button_4"))->bright());  // there are more wounded
}

}  // namespace event_bar_test
