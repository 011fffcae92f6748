/*
 * Checks the parts that windows are built from: tabs, countdowns, repeated requests, grids, rows
 * of rewards and the pager. They run inside opened windows, driven by touches and waiting. Where
 * calls matter, lambdas record them, so that their order and number are checked too.
 */
#include "core/Consts.h"
#include "core/Retry.h"
#include "core/clock.h"
#include "kit/Tabs.h"
#include "kit/cellRows.h"
#include "kit/rewards.h"
#include "stage/widgets/pager.h"
#include "tests/play/play.h"

namespace window_parts_test {

struct Window : BaseLayer {
    // The tests look up the three tabs and the list by their names in this layout.
    Window() { loadUI("favorites_main"); }
    Tabs tabs;
};

TEST(Tabs, SwitchOffTheChosenOneAndLetAGuardRefuse) {
    Play play;
    auto* window = openWindow<Window>();
    std::vector<int> shown;
    window->tabs.wire(*window, {"tab_mark", "tab_friend", "tab_enemy"}, [&](int tab) { shown.push_back(tab); });
    window->tabs.mayOpen = [](int tab) { return tab != 2; };
    window->tabs.select(0);
    // Of the five taps two are reported. The first and the third hit the tab that is already open,
    // and the guard refuses tab 2. The leading 0 in the result comes from select().
    play.tap("tab_mark").tap("tab_friend").tap("tab_friend").tap("tab_enemy").tap("tab_mark");
    EXPECT_EQ(shown, (std::vector{0, 1, 0}));
}

TEST(CountDown, ShowsEverySecondAndEndsOnceAfterTheCall) {
    Play play;
    auto* window = openWindow<Window>();
    std::vector<std::int64_t> shown;
    int ended = 0;
    const auto show = [&](std::int64_t left) { shown.push_back(left); };
    window->countDown(g_clock->getCurServerTime() + 3, show, [&] { ++ended; });
    play.wait(5);
    EXPECT_EQ(shown, (std::vector<std::int64_t>{3, 2, 1, 0}));
    // This end has already passed, yet the callback doesn't run inside countDown() but a little
    // later, so a caller can finish its own work first.
    window->countDown(g_clock->getCurServerTime() - 9, show, [&] { ++ended; });
    EXPECT_EQ(ended, 1);
    play.wait(1);
    EXPECT_EQ(ended, 2);
}

TEST(Retry, PausesLongerEachTimeAndEndsWithItsTriesOrItsWindow) {
    Play play;
    auto* window = openWindow<Window>();
    bool gaveUp = false;
    const auto inVain = [window](auto done) { window->post("King/getInfo", {}, [=](const Reply&) { done(false); }); };
    Retry::until(window->life(), inVain, [&] { gaveUp = true; });
    play.wait(8);
    // The pauses double: 1, 2 and 4 seconds.
    EXPECT_EQ(play.server.count("King/getInfo"), 4) << "at 0, 1, 3 and 7 seconds";
    play.wait(90);
    EXPECT_EQ(play.server.count("King/getInfo"), Retry::usual.tries);
    EXPECT_TRUE(gaveUp);

    Retry::until(window->life(), inVain);
    play.wait(0.5);
    window->close();
    play.wait(5);
    // One request went out at once, and closing the window ended its life() and with it the
    // further tries.
    EXPECT_EQ(play.server.count("King/getInfo"), Retry::usual.tries + 1);
}

TEST(Grid, LeavesNoGapForACellThatIsNotMade) {
    Play play;
    auto& list = openWindow<Window>()->ui<ListView>("list");
    fillGrid(list, 7, 3, [](int index) { return index == 1 ? nullptr : std::make_shared<Panel>(Size{50, 50}); });
    play.wait(0.2);
    // Six cells in rows of three fill two rows. A gap kept for index 1 would need a third.
    ASSERT_EQ(list.count(), 2);
    EXPECT_EQ(list.row(0)->children().size() + list.row(1)->children().size(), 6u);
}

TEST(Rewards, ShrinkIntoTheirPlaceAndTakeThatOfTheFormer) {
    Play play;
    Panel& place = *openWindow<Window>()->make<Panel>(Size{300, 80});
    const std::vector<data::DropTriple> many(6, {Consts::DropType::Props, 21400, 1});
    showRewards(place, many);
    // The second call has to replace the first six icons, not add to them.
    const auto icons = showRewards(place, many);
    EXPECT_EQ(place.children().size(), many.size());
    EXPECT_NEAR(icons.back()->worldBox().x + icons.back()->worldBox().width, 300, 1);
}

TEST(Pager, ComesToRestOnAPage) {
    Play play;
    auto& pager = *openWindow<BaseLayer>()->make<stage::Pager>();
    pager.setSize({400, 200});
    for (int i = 0; i < 3; ++i) pager.append(std::make_shared<Panel>(pager.size()));
    // 30 is too short a pull and falls back to page 0, while 120 turns one page. On page 2, the
    // last, a further pull changes nothing.
    for (const auto& [by, page] : {std::pair{-30, 0}, {-120, 1}, {-120, 2}, {-120, 2}, {120, 1}}) {
        stage::director().touchBegin(0, {200, 100});
        for (int step = 1; step <= 4; ++step) {
            stage::director().touchMove(0, {200 + by * step / 4.0, 100});
            play.wait(0.05);
        }
        stage::director().touchEnd(0, {200.0 + by, 100});
        play.wait(1);
        EXPECT_EQ(pager.page(), page);
        EXPECT_NEAR(pager.place().x, -400.0 * page, 0.5);
    }
}

}  // namespace window_parts_test
