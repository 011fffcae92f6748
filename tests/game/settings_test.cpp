/*
 * Opens the settings, notification, notice and questionnaire windows, taps their controls and
 * checks what remains: the state of the managers, saved numbers, requests that reached the test
 * server, or text on the screen. Windows are often closed and opened again, or the game restarted,
 * to show that a choice was stored and not merely displayed. The hooks for the browser and the
 * channel services outlive a single Play, so tests that change them directly put them back at
 * their end.
 */
#include <gtest/gtest.h>

#include "core/gameManager.h"
#include "core/musicManager.h"
#include "core/saveCache.h"
#include "core/sceneManager.h"
#include "core/versionConfig.h"
#include "doors/login.h"
#include "game/login/NoticeLayer.h"
#include "game/login/questionnaire.h"
#include "game/login/settingNoticeLayer.h"
#include "host/browser.h"
#include "host/channel.h"
#include "stage/widgets.h"
#include "tests/play/package.h"
#include "tests/play/play.h"
#include "tests/play/worlds.h"

namespace settings_test {

void openSettings(Play& play) {
    g_sceneManager->addNodeForUI(settingLayer::create());
    play.wait(0.1);
}

// Taps the middle of the node by its coordinates. If the node is missing, the assertion leaves
// only this helper, and the calling test goes on with a failure noted.
void tapTile(Play& play, const char* tile) {
    const stage::Node* node = play.find(tile);
    ASSERT_TRUE(node);
    play.tapAt(node->toWorld({node->width() / 2, node->height() / 2}));
}

TEST(SettingsPanel, SavesTheSwitchesForSoundAndPower) {
    Play play;
    openSettings(play);
    // Image_6 switches the music and Image_8 the frame rate, from 60 to 30 pictures a second. The
    // sound effects have to stay on.
    tapTile(play, "Image_6");
    tapTile(play, "Image_8");
    EXPECT_FALSE(g_musicManager->isOpenMusic());
    EXPECT_TRUE(g_musicManager->isOpenEffects());
    EXPECT_DOUBLE_EQ(g_gameManager->frameInterval, 1.0 / 30);

    // After the restart the values can only come from what was saved. The second pair of taps then
    // leads back to the first state.
    play.restart();
    EXPECT_FALSE(g_musicManager->isOpenMusic());
    EXPECT_DOUBLE_EQ(g_gameManager->frameInterval, 1.0 / 30);
    openSettings(play);
    tapTile(play, "Image_6");
    tapTile(play, "Image_8");
    EXPECT_TRUE(g_musicManager->isOpenMusic());
    EXPECT_DOUBLE_EQ(g_gameManager->frameInterval, 1.0 / 60);
}

TEST(SettingsPanel, RemembersWhetherVoicesPlay) {
    Play play;
    openSettings(play);
    play.tap("CheckBox_1");
    EXPECT_EQ(g_saveCache->number("voice_auto_play"), 0);
    // A tap beside the panel closes it, so the check box found below belongs to a new panel that
    // had to read the saved number.
    play.tapAt({5, 5});
    EXPECT_FALSE(play.shows("CheckBox_1"));
    openSettings(play);
    EXPECT_FALSE(dynamic_cast<stage::CheckBox&>(*play.find("CheckBox_1")).checked());
}

TEST(SettingsPanel, OffersFewerColoursAfterASecretGesture) {
    Play play;
    // Only x varies, because the gesture counts touches by the half of the screen they fall on.
    const auto touch = [&](double x, int times) {
        for (int i = 0; i < times; ++i) play.tapAt({x, 600});
    };
    constexpr double left = 300, right = 980;
    const int run = versionConfig().depthSwitchTouches;
    openSettings(play);
    // With a run of 5 this makes 4 touches on the left, 1 on the right and 4 on the left. Eight on
    // the left would be enough if they were added up, but the one on the right starts the count
    // again.
    touch(left, run - 1), touch(right, 1), touch(left, run - 1);
    EXPECT_FALSE(play.sees("left completed")) << "the right half begins the count anew";
    touch(left, 1);
    EXPECT_TRUE(play.sees("left completed"));
    // After a completed left run the right half is expected, so one more touch on the left spoils
    // the gesture.
    touch(left, 1);
    EXPECT_TRUE(play.sees("change failed"));

    // The full gesture asks two questions. Accepting the first saves texture4_save, and declining
    // the second leaves textureFS_save at 0.
    touch(left, run), touch(right, run);
    play.wait(0.5).tap("btn_ok2").wait(0.5).tap("btn_cancel").wait(0.5);
    EXPECT_EQ(g_saveCache->number("texture4_save"), 1);
    EXPECT_EQ(g_saveCache->number("textureFS_save"), 0);
    // With the choice saved, the same gesture offers the way back.
    touch(left, run), touch(right, run);
    play.wait(0.5);
    EXPECT_TRUE(play.sees("will use 8888 ?"));
    play.tap("btn_ok2");
    EXPECT_EQ(g_saveCache->number("texture4_save"), 0);
}

TEST(SettingsPanel, OffersTheServersAgain) {
    Play play;
    openSettings(play);
    play.server.misbehave({.path = "getServerList", .kind = standin::World::Mischief::notJson});
    play.tap("Button_3").wait(0.1);
    EXPECT_TRUE(play.sees("服务器列表"));  // "the server list couldn't be loaded"
    // The panel is still the same one: a list that failed to load must leave the button usable.
    play.wait(3).tap("Button_3").wait(0.1);
    EXPECT_TRUE(play.shows("ListView_right"));
}

// ---- notifications for this device

TEST(PushNotices, SendsOnlyWhatChanged) {
    Play play(aGrownPlayer());  // this player has the notifications 1, 2, 3 and 5 switched on
    const auto open = [&] {
        g_sceneManager->addNodeForUI(settingNoticeLayer::create());
        play.wait(0.1);
    };
    const auto flip = [&](int kind) {
        const auto& cells = dynamic_cast<stage::ScrollView&>(*play.find("ScrollView_1")).content().children();
        // Kinds count from 1 and cells from 0, so kind 4 is the cell at index 3.
        stage::Node& cell = *cells.at(kind - 1);
        play.tapAt(cell.toWorld({cell.width() / 2, cell.height() / 2}));
    };
    open();
    // Two flips cancel each other, so closing the window has nothing to send.
    flip(4), flip(4);
    play.tap("btn_close");
    EXPECT_EQ(play.server.count("player/updatePushTag"), 0);

    open();
    flip(4), flip(1);
    play.tap("btn_close");
    // The request carries the whole list of kinds that are on, not the differences: from 1, 2, 3,
    // 5 the flips of 4 and 1 lead to 2, 3, 4, 5. The next round starts from this list and leaves
    // 5.
    EXPECT_EQ(play.server.last("player/updatePushTag")["pushTag"], (standin::Json{2, 3, 4, 5}));

    open();
    flip(2), flip(3), flip(4);
    play.tap("btn_close");
    EXPECT_EQ(play.server.last("player/updatePushTag")["pushTag"], standin::Json{5});
}

TEST(PushNotices, OpenWithoutAnAnswerAboutThePlayer) {
    Play play;
    // Nine failures in a row, so that repeated attempts don't bring the player's data after all.
    // The window must still close without it.
    play.server.misbehave({.path = "data/index", .times = 9, .kind = standin::World::Mischief::cut});
    g_sceneManager->addNodeForUI(settingNoticeLayer::create());
    play.wait(0.5).tap("btn_ok").tap("btn_close");
    EXPECT_FALSE(play.shows("ScrollView_1"));
}

// ---- announcements

TEST(NoticePage, ShowsItsTextAndLeadsToTheBrowser) {
    std::vector<std::string> opened;
    // The hook notes the address and, through the comma, returns true as if a browser had opened.
    host::playBrowser([&](const std::string& address) { return opened.push_back(address), true; });
    Play play;
    g_sceneManager->clearRoot(SceneManager::webView);
    g_sceneManager->addNodeForWebView(std::make_shared<NoticeLayer>());
    play.wait(0.5);
    EXPECT_TRUE(play.sees("军中锦囊"));
    // The page arrives as markup, and its tags must not show up as text.
    EXPECT_FALSE(play.sees("<h1>"));
    EXPECT_TRUE(opened.empty());
    play.tap("btn_browser");
    EXPECT_EQ(opened, std::vector{versionConfig().noticeURL});
    play.tap("btn_confirm");
    EXPECT_FALSE(play.shows("btn_confirm"));
    // The hook refers to the local list of addresses, so it has to go before the test returns.
    host::playBrowser({});
}

TEST(NoticePage, SaysWhenThereIsNothingToRead) {
    using Mischief = standin::World::Mischief;
    Play play;
    for (const auto& [kind, told] :
         {std::pair{Mischief::status, "暂时无法读取公告"}, {Mischief::empty, "用浏览器打开」查看"}}) {
        // Removes the notice of the previous round, whose text could otherwise be taken for the
        // new one.
        g_sceneManager->clearRoot(SceneManager::webView);
        play.server.misbehave({.path = "/notice/", .kind = kind, .number = 500});
        g_sceneManager->addNodeForWebView(std::make_shared<NoticeLayer>());
        play.wait(0.5);
        EXPECT_TRUE(play.sees(told));
    }
}

// ---- the questionnaire

TEST(Questionnaire, IsAWebPageForAdvancedPlayers) {
    // A reference to settings shared by the whole process, which is why they are reset in the last
    // line of this test.
    auto& services = host::channel::services();
    Play play(aGrownPlayer());
    g_sceneManager->clearRoot(SceneManager::webView);
    questionnaire::checkShow();
    EXPECT_EQ(play.server.count("common/getPlayerQuestion"), 0) << "on phones only";

    services.platform = host::channel::Platform::android;
    questionnaire::checkShow();
    play.wait(0.5);
    EXPECT_TRUE(play.sees("请选择一份"));
    const auto tapRow = [&](int index) {
        const stage::Node& row = *dynamic_cast<stage::ListView&>(*play.find("container")).row(index);
        // Taps near the row's left edge, at half its height.
        play.tapAt(row.toWorld({20, row.height() / 2})).wait(0.5);
    };
    tapRow(1);
    EXPECT_TRUE(play.sees("请选择一份")) << "leads nowhere";
    tapRow(2);
    EXPECT_TRUE(play.sees("您每周参加几次攻城"));
    // Button_1 leads back to the list and Button_2 forward to the page that was just left.
    play.tap("Button_1").wait(0.5);
    EXPECT_TRUE(play.sees("请选择一份"));
    play.tap("Button_2").wait(0.5);
    EXPECT_TRUE(play.sees("您每周参加几次攻城"));
    play.tap("Button_4");

    // The answer now says that the player has filled in the questionnaire, so asking again must
    // not open the window.
    play.server.answers["common/getplayerquestion"] = [](standin::Call& call) { call.data = {{"questionnaire", 1}}; };
    questionnaire::checkShow();
    EXPECT_FALSE(play.shows("Button_4")) << "answered already";
    services = {};
}

TEST(Browser, TakesWebPagesOnly) {
    // The hook accepts any address, so a refusal below comes from openInBrowser itself.
    host::playBrowser([](const std::string&) { return true; });
    EXPECT_TRUE(host::openInBrowser("https://example.org/notice"));
    EXPECT_FALSE(host::openInBrowser("file:///etc/passwd"));
    EXPECT_FALSE(host::openInBrowser("--help"));
    host::playBrowser({});
}

// ---- packages that bundle the logins of many stores

TEST(SettingsPanel, LetsOneStoreChangeAccounts) {
    // Made before Play, so that the game already starts inside this package.
    Package package("aggregator");
    int logouts = 0;
    Play play;
    openSettings(play);
    EXPECT_FALSE(play.shows("Button_5"));
    play.tapAt({5, 5});

    package.services.aggregator = [&](auto&, auto&) {
        // The button appears only in a panel opened after the aggregator is there. That is why the
        // first panel, which lacks it, is closed and another one opened.
        return host::channel::Aggregator{.channelId = "160136", .logout = [&] { ++logouts; }};
    };
    openSettings(play);
    // Declining the question must not log out, so the counter is checked once before the tap that
    // agrees.
    play.tap("Button_5").wait(0.5).tap("btn_cancel");
    EXPECT_EQ(logouts, 0);
    play.tap("Button_5").wait(0.5).tap("btn_ok2");
    EXPECT_EQ(logouts, 1);
}

}  // namespace settings_test
