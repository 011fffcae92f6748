/*
 * Checks that a player whose account is in use elsewhere reads the reason, and that its button
 * leads to a restart. kickAt makes a matching request answer with code 9999, so it has to come
 * before that request. expectTheReason then looks at the message, the closed push connection and
 * the wish to restart.
 */
#include "core/gameCommon.h"
#include "core/gameManager.h"
#include "core/vhNet.h"
#include "game/login/NoticeLayer.h"
#include "kit/msgBox.h"
#include "tests/game/login.h"
#include "tests/play/in_game.h"

// The account has signed in on another device, and an answer of the server says so.
namespace kicked_off_test {

using enum sceneMode;

void kickAt(Play& play, const char* request) {
    play.server.misbehave({.path = request, .kind = standin::World::Mischief::code, .number = 9999});
}

void expectTheReason(Play& play) {
    EXPECT_TRUE(play.sees("账号已在别处登录"));
    EXPECT_FALSE(g_vhNet->isConnected()) << "the other device would miss its pushes";
    // The restart waits for the button, so that the text can be read first.
    EXPECT_EQ(g_gameManager->wish(), GameManager::Wish::none);
    play.tap("btn_ok");
    EXPECT_EQ(g_gameManager->wish(), GameManager::Wish::restart);
}

TEST(KickedOff, APlayerReadsTheReasonWhateverIsOpen) {
    const std::pair<const char*, void (*)()> cases[] = {
        {"nothing", [] {}},
        {"the notices", [] { g_sceneManager->addNodeForWebView(std::make_shared<NoticeLayer>()); }},
        {"a question", [] { g_msgBox->confirm("解散？", [] {}); }},
        {"a dialog about a lost answer", [] { g_msgBox->showNetError(); }},
        {"the spinner", [] { g_vhHttp->post("common/ntpdate", {}, {}, Busy::yes); }},
    };
    for (const auto& [what, open] : cases) {
        SCOPED_TRACE(what);
        InCity play;
        g_gameCommon->vhNetInit();
        // Connected first, otherwise the later check that the connection is closed would prove
        // nothing.
        ASSERT_TRUE((play.wait(1), g_vhNet->isConnected()));
        open();
        play.wait(0.5);
        kickAt(play, "getBuff");
        g_vhHttp->post("Player/getBuff");
        play.wait(20);
        expectTheReason(play);
    }
}

TEST(KickedOff, APlayerReadsTheReasonWhileTheGameLoadsAndCanComeBack) {
    for (const char* request : {"common/ntpdate", "common/combo", "data/index", "Mail/getUnread"}) {
        SCOPED_TRACE(request);
        Play play;
        kickAt(play, request);
        g_sceneManager->setScene(loading);
        play.wait(5);
        // The general message about a failed start must not take the place of the reason.
        EXPECT_FALSE(play.sees("进入游戏失败"));
        expectTheReason(play);

        play.restart();
        g_sceneManager->setScene(loading);
        play.wait(5);
        EXPECT_TRUE(isIn(game));
        EXPECT_TRUE(g_vhNet->isConnected());
    }
}

}  // namespace kicked_off_test
