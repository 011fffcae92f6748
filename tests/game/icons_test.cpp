#include <gtest/gtest.h>

#include "doors/items.h"
#include "doors/research.h"
#include "stage/window.h"
#include "tests/play/play.h"
#include "tests/play/worlds.h"

namespace icons_test {

// Each icon is a file of its own; only the shared atlas pages keep a window full of them cheap.
TEST(Icons, WindowsFullOfThemTakeFewDrawCalls) {
    const std::pair<const char*, void (*)()> windows[] = {
        {"bag", [] { BagView::open(); }},
        {"research", [] { ScienceLayer::open(); }},
    };
    for (const auto& [name, open] : windows) {
        Play play(aGrownPlayer());
        stage::Window& window = stage::Window::open();
        open();
        play.wait(1);
        window.draw();
        RecordProperty(name, window.drawCalls());
        EXPECT_GT(window.drawCalls(), 0) << name;
        EXPECT_LT(window.drawCalls(), 40) << name;
    }
}

}  // namespace icons_test
