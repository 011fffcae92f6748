/*
 * Drives message boxes, notices and the busy spinner through Play, which lets time pass, taps
 * buttons by name and looks for texts. Each test creates its Play first, then shows a dialog,
 * waits until it has opened and taps it. Answers arrive in callbacks that write to local
 * variables, while the lists under the scene manager's roots tell how many dialogs are open and
 * where they lie. Positions grow upwards, so a larger y is higher on the screen.
 */
#include "core/clock.h"
#include "core/display.h"
#include "core/sceneManager.h"
#include "kit/airBox.h"
#include "kit/msgBox.h"
#include "tests/play/play.h"

namespace dialogs_test {

TEST(Dialogs, AnswerOnceTheyHaveOpened) {
    Play play;
    std::vector<int> events;
    const auto callback = [&](int event) { events.push_back(event); };
    g_msgBox->show("解散？", {.callback = callback, .cancellable = true, .cancelLabel = "再想想"});
    // This tap must do nothing; if it answered, the dialog would be gone before the next check and
    // events would hold one answer too many.
    play.tap("btn_cancel");  // still growing
    EXPECT_TRUE(play.wait(0.4).sees("再想想"));
    play.tap("btn_cancel");
    EXPECT_FALSE(play.sees("解散？"));
    g_msgBox->show("好", {.callback = callback});
    EXPECT_FALSE(play.wait(0.4).shows("btn_cancel"));
    play.tap("btn_ok");
    EXPECT_EQ(events, (std::vector<int>{MsgBox::cancel, MsgBox::ok}));

    g_msgBox->show("丢下", {.callback = callback});
    g_sceneManager->clearInterfaceForGuide();  // removes the dialog without an answer
    play.wait(1);
    EXPECT_EQ(events.size(), 2u);
}

TEST(Dialogs, OpenBelowEarlierNotices) {
    Play play;
    g_airBox->show("已补入军团");
    g_msgBox->confirm("改配士兵吗？", [] {});
    play.wait(0.5);
    // The two live under different roots, so their places are compared in world coordinates.
    const stage::Node& question = *g_sceneManager->root(SceneManager::msgBox)->children().back()->find("text");
    const stage::Node& notice = *g_sceneManager->root(SceneManager::webView)->children().back()->find("ground");
    // The lower edge of the notice lies above the upper edge of the question.
    EXPECT_GT(notice.toWorld({0, 0}).y, question.toWorld({0, question.height()}).y);
    EXPECT_LT(notice.toWorld({0, notice.height()}).y, g_display->top) << "the notice can still be read";
}

TEST(Dialogs, KeepTheirWordsUncoveredByLaterNotices) {
    Play play;
    // Shows a fresh notice on each call, as a notice takes its place from the dialogs open at that
    // moment.
    const auto lowEndOfNotice = [&] {
        g_airBox->show("已补入军团");
        play.wait(0.5);
        return g_sceneManager->root(SceneManager::webView)->children().back()->find("ground")->worldBox().y;
    };
    const auto topOfDialog = [&] { return play.wait(0.5).find("title")->worldBox().top(); };
    g_msgBox->showSpeedUp(g_clock->getCurServerTime() + 60, "加速？", [](long long) {});
    const double highest = topOfDialog();
    g_msgBox->confirm("改配士兵吗？", [] {});
    EXPECT_LT(topOfDialog(), highest);
    // The notice has to clear the higher of the two open dialogs, though that is not the latest
    // one.
    EXPECT_GT(lowEndOfNotice(), highest);
    play.tap("btn_cancel").tap("btn_close");
    EXPECT_LT(lowEndOfNotice(), g_display->center.y) << "without a dialog a notice is at the centre";
    g_msgBox->showNetError();
    // The network error opens under another root than the dialogs above, and notices have to keep
    // clear of it too.
    EXPECT_GT(lowEndOfNotice(), topOfDialog());
}

TEST(Dialogs, DontPileUpWhenNewsNeverEnds) {
    Play play;
    for (int i = 0; i < 1000; ++i) g_msgBox->show("入盟申请已通过");
    // Plain news stops at five open boxes; a question with a callback still gets in as the sixth.
    EXPECT_EQ(g_sceneManager->root(SceneManager::msgBox)->children().size(), 5u);
    g_msgBox->confirm("解散？", [] {});
    EXPECT_EQ(g_sceneManager->root(SceneManager::msgBox)->children().size(), 6u) << "a question is always put";
}

TEST(Dialogs, OfOneKindOpenOnceAtATime) {
    Play play;
    const auto open = [] { return g_sceneManager->root(SceneManager::topMsgBox)->children().size(); };
    g_msgBox->showNetError();
    g_msgBox->showNetError();
    g_msgBox->showNetDataError();
    // The repeated network error adds nothing, while the data error is a kind of its own.
    EXPECT_EQ(open(), 2u);
    play.wait(0.4).tap("btn_ok").tap("btn_ok");
    EXPECT_EQ(open(), 0u);
    g_msgBox->showNetError();
    // Closing a dialog must free its kind, or the next error would never be shown.
    EXPECT_EQ(open(), 1u);
    g_msgBox->showOffLine();
    // The change of scene takes the offline dialog away, and with it the pending restart. The kind
    // has to be free again afterwards, so that the second showOffLine counts.
    g_sceneManager->setScene(sceneMode::login);
    EXPECT_FALSE(g_msgBox->isRestartPending());
    g_msgBox->showOffLine();
    EXPECT_TRUE(g_msgBox->isRestartPending());
}

TEST(Dialogs, SpendOnlyGemsThatAreThere) {
    Play play;  // with 1000 gems
    std::vector<long long> paid;
    // Only notes the price and takes no gems, so the second round starts with 1000 again: 1000 can
    // just be paid, 1001 cannot.
    const auto pay = [&](long long gems) { paid.push_back(gems); };
    for (const long long price : {1000, 1001}) {
        g_msgBox->showConsume(price, "立即完成？", pay);
        play.wait(0.4).tap("btn_ok");
        EXPECT_FALSE(play.sees("立即完成？"));
    }
    EXPECT_EQ(paid, (std::vector<long long>{1000}));
}

TEST(Dialogs, FinishATimerForLessAndLess) {
    Play play;
    long long paid = -1;
    const auto offer = [&](int seconds) {
        g_msgBox->showSpeedUp(g_clock->getCurServerTime() + seconds, "加速？", [&](long long gems) { paid = gems; });
    };
    offer(61);
    EXPECT_TRUE(play.sees("00:01:01") && play.sees("11"));
    play.wait(2.1);
    EXPECT_TRUE(play.sees("00:00:59") && play.sees("10"));
    // The price is the one shown at the tap: 10 gems at 59 seconds, not the 11 asked for at 61.
    play.tap("btn_ok");
    EXPECT_EQ(paid, 10);
    offer(2);
    // At zero the dialog stays for a moment, then closes without an answer.
    EXPECT_TRUE(play.wait(2.2).sees("00:00:00"));
    EXPECT_FALSE(play.wait(1).sees("加速？"));
    offer(-5);  // the time is over: the dialog waits for an answer
    EXPECT_TRUE(play.wait(5).sees("加速？"));
}

TEST(Toasts, StackAndVanish) {
    Play play;
    g_airBox->show("一");
    g_airBox->show("二", Ctp::error);
    play.wait(0.2);
    // A reference to the live list, so the check at the end sees it emptied.
    const auto& toasts = g_sceneManager->root(SceneManager::webView)->children();
    ASSERT_EQ(toasts.size(), 2u);
    // The older notice is 66 units above the newer one.
    EXPECT_NEAR(toasts[0]->position().y - toasts[1]->position().y, 66, 0.01);
    // Both were shown at 0 seconds: the second is still there at 2.6 and gone at 2.9.
    EXPECT_TRUE(play.wait(2.4).sees("二"));
    play.wait(0.3);
    EXPECT_TRUE(toasts.empty());
}

TEST(Spinner, KeepsFingersOff) {
    Play play;
    int taps = 0;
    const auto button = std::make_shared<Panel>(stage::Size{200, 200});
    stage::onTap(*button, [&](Node&) { ++taps; });
    g_sceneManager->addNodeForUI(button);
    // The finger goes down before the spinner comes and up after it. Neither this touch nor a
    // whole tap under the spinner may count.
    stage::director().touchBegin(0, {100, 100});
    g_busyTip->show_1();
    stage::director().touchEnd(0, {100, 100});
    play.tapAt({100, 100});
    EXPECT_EQ(taps, 0);
    g_busyTip->hide_1();
    play.tapAt({100, 100});
    EXPECT_EQ(taps, 1);
}

}  // namespace dialogs_test
