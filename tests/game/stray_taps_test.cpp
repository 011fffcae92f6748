#include <cstdlib>
#include <random>

#include "core/gameManager.h"
#include "host/browser.h"
#include "stage/window.h"
#include "tests/play/play.h"
#include "tests/play/worlds.h"

// Somebody who taps whatever can be tapped, fast and without a plan, while the server fails now and then. Nothing may
// throw, crash or be missing. Each number is a run that repeats exactly; `STRAYS=500 ./check stray` tries more of them.
namespace {

using Mischief = standin::World::Mischief;
using stage::director;
using stage::Vec2;

class Stray {
public:
    Stray(Play& play, int seed) : play_(play), dice_(seed) {}

    // Does one thing and says what.
    std::string act() {
        const int whim = upTo(100);
        if (whim < 3) return troubleTheServer();
        if (whim < 8) return drag();
        if (whim < 14) return play_.wait(1 + upTo(4)), "wait";
        if (whim < 20) return play_.tapAt(anywhere()), "tap anywhere";
        return tapAControl();
    }

private:
    struct Control {
        std::string name;
        Vec2 middle;
    };

    int upTo(std::size_t end) { return static_cast<int>(dice_() % end); }
    Vec2 anywhere() { return {1.0 * upTo(1280), 1.0 * upTo(720)}; }

    static void findControls(stage::Node& node, std::vector<Control>& found) {
        if (!node.visible()) return;
        const Vec2 middle = node.toWorld({node.width() / 2, node.height() / 2});
        const stage::Rect screen{0, 0, stage::designSize.width, stage::designSize.height};
        if (!node.name().empty() && screen.contains(middle) && director().hit(middle) == &node)
            found.push_back({node.name(), middle});
        for (const stage::NodePtr& child : node.children()) findControls(*child, found);
    }

    std::string tapAControl() {
        std::vector<Control> controls{{"the middle", {640, 360}}};
        findControls(*director().scene(), controls);
        const Control control = controls[upTo(controls.size())];
        play_.tapAt(control.middle);
        if (upTo(8) == 0) play_.tapAt(control.middle);
        play_.wait(0.1 * upTo(8));
        return "tap " + control.name;
    }

    std::string drag() {
        const Vec2 from = anywhere(), to = anywhere();
        director().touchBegin(0, from);
        for (int step = 1; step <= 5; ++step) {
            play_.wait(0.02);
            director().touchMove(0, from + (to - from) * (step / 5.0));
        }
        director().touchEnd(0, to);
        return "drag";
    }

    std::string troubleTheServer() {
        const Mischief troubles[] = {{.kind = Mischief::late, .seconds = 3},
                                     {.kind = Mischief::cut},
                                     {.kind = Mischief::notJson},
                                     {.kind = Mischief::code, .number = 10022},
                                     {.kind = Mischief::missingBlock, .block = "Player"}};
        play_.server.misbehave(troubles[upTo(std::size(troubles))]);
        return "trouble";
    }

    Play& play_;
    std::mt19937 dice_;
};

class StrayTaps : public testing::TestWithParam<int> {
    void SetUp() override {
        host::playBrowser([](const std::string&) { return true; });
    }
    void TearDown() override { host::playBrowser({}); }
};

TEST_P(StrayTaps, BreakNothing) {
    Play play(GetParam() % 2 ? aGrownPlayer() : aNewPlayer());
    Stray stray(play, GetParam());
    for (int step = 0; step < 300; ++step) {
        if (g_gameManager->wish() != GameManager::Wish::none) play.restart();
        if (g_sceneManager->getCurrentSceneMode() == sceneMode::login) g_sceneManager->setScene(sceneMode::loading);
        const std::string deed = stray.act();
        ASSERT_EQ(play.complaints.take(), "") << "step " << step << ": " << deed;
    }
}

int runs() {
    const char* wanted = std::getenv("STRAYS");
    return wanted ? std::atoi(wanted) : 8;
}
INSTANTIATE_TEST_SUITE_P(, StrayTaps, testing::Range(0, runs()));

}  // namespace
