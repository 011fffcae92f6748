#include "doors/entry.h"

#include "core/localization.h"
#include "core/saveCache.h"
#include "core/sceneManager.h"
#include "host/clock.h"
#include "tests/play/in_game.h"

namespace {

TEST(Entry, GreetsThePlayerOnce) {
    Play play;
    g_sceneManager->setScene(sceneMode::game);
    g_gameStateManager->tryNoticeFirstInGame();
    EXPECT_EQ(g_saveCache->number("first_time_save"), 0);
    g_gameStateManager->setFirstInGameFlag(true);
    g_gameStateManager->tryNoticeFirstInGame();
    EXPECT_EQ(g_saveCache->number("first_time_save"), host::clock::seconds());
    g_saveCache->set("first_time_save", 0);
    g_gameStateManager->tryNoticeFirstInGame();  // another map
    EXPECT_EQ(g_saveCache->number("first_time_save"), 0);
}

TEST(Entry, ShowsOneWindowAfterTheOther) {
    InCity play;
    openWindow<BaseLayer>();
    g_gameStateManager->setFirstInGameFlag(true);
    g_gameStateManager->tryNoticeFirstInGame();
    bool thanked = false;
    for (int closed = 0; closed < 6 && !thanked; ++closed) {
        play.wait(1);
        EXPECT_LE(g_sceneManager->root(SceneManager::ui)->children().size(), 1u);
        thanked = play.sees(g_tr("rmbChargeTips"));  // the last of them
        g_sceneManager->clearAllNodeForUI();
        g_sceneManager->clearAllNodeForMsgBox();
    }
    EXPECT_TRUE(thanked);
}

TEST(Entry, RemindsOfHoursPlayed) {
    Play play;
    g_gameStateManager->initAntiAddictionNotice();
    const auto after = [&](double hours) {
        host::clock::advance(hours * 3600 - 2);
        play.client().frame(hours * 3600 - 2);
        play.wait(3);
        const bool told = play.sees("连续游戏");
        if (told) play.tap("btn_ok");
        return told;
    };
    g_gameStateManager->initAntiAddictionNotice();  // another entry: goes on counting
    EXPECT_FALSE(after(1));
    EXPECT_TRUE(after(1));
    EXPECT_TRUE(after(2));
    EXPECT_FALSE(after(2));
    EXPECT_TRUE(after(2));
    EXPECT_FALSE(after(2));
}

}  // namespace
