/*
 * Opens the help box and a list with pull-to-refresh, then works them with taps, drags and the
 * wheel. Whether a window is open is told by the children of the ui root, and whether a refresh
 * was asked for by two counters.
 */
#include "core/localization.h"
#include "core/sceneManager.h"
#include "data/tables.h"
#include "kit/HelpInfoBox.h"
#include "kit/PullToRefreshControl.h"
#include "tests/play/play.h"

namespace windows_test {

std::size_t windows() { return g_sceneManager->root(SceneManager::ui)->children().size(); }

TEST(HelpBox, ClosesWithATapBesideIt) {
    Play play;
    HelpInfoBox::show(1);
    EXPECT_TRUE(play.sees(g_tr(g_data->help_type.find(1)->title)));
    play.tapAt({640, 360});
    EXPECT_EQ(windows(), 1u);
    play.tapAt({20, 360});
    EXPECT_EQ(windows(), 0u);
    // For an id without a help text the box opens all the same, under a general title.
    HelpInfoBox::show(4711);
    EXPECT_TRUE(play.sees(g_tr("titleTip")));
}

TEST(PullToRefresh, CallsBackOnceWhenPulledFarPastAnEnd) {
    Play play;
    int up = 0, down = 0;
    auto* list = openWindow<ListView>(Size{400, 400});
    for (int i = 0; i < 10; ++i) list->append(std::make_shared<Panel>(Size{400, 100}));
    auto* control = list->content().make<PullToRefreshControl>();
    control->addListner(
        list, [&] { ++up; }, [&] { ++down; });
    const auto pull = [&](double way) {
        stage::director().touchBegin(0, {200, 200});
        for (int i = 1; i <= 20; ++i) stage::director().touchMove(0, {200, 200 + way * i / 20}), play.wait(0.02);
        // The hint has to be read before the finger lifts, as it is gone once the list has come to
        // rest.
        const bool hint = control->visible();
        stage::director().touchEnd(0, {200, 200 + way});
        play.wait(2);
        return hint;
    };
    // The list starts at its top, where a negative way pulls past the end. 150 is enough for the
    // hint, but not for a call.
    EXPECT_TRUE(pull(-150));
    EXPECT_EQ(up, 0) << "not far enough";
    EXPECT_TRUE(pull(-400));
    EXPECT_EQ(up, 1);
    EXPECT_FALSE(control->visible());

    list->append(std::make_shared<Panel>(Size{400, 500}));  // this moves the top of the list
    EXPECT_TRUE(pull(-400));
    EXPECT_EQ(up, 2);

    // From the bottom the same pull goes the other way and reaches the second callback.
    list->setPlace(list->bottomPlace());
    EXPECT_TRUE(pull(400));
    EXPECT_EQ(std::pair(up, down), std::pair(2, 1));

    for (int click = 0; click < 4; ++click) stage::ScrollView::turnWheel({200, 200}, -1), play.wait(0.05);
    play.wait(2);
    EXPECT_EQ(std::pair(up, down), std::pair(2, 2)) << "one turn of the wheel against the end";
}

}  // namespace windows_test
