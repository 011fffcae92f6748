#include <regex>

#include "core/localization.h"
#include "core/sceneManager.h"
#include "stage/director.h"
#include "stage/widgets.h"
#include "tests/pictures/gallery.h"
#include "tests/play/worlds.h"
#include "tests/stage/shot.h"

namespace screens_test {

class EveryScreen : public testing::TestWithParam<std::size_t> {};

// Labels whose long numbers bear no commas, by the begin of their screen's name and their own: codes, addresses, a
// telephone, samples of letters, the harm of a blow, and what shows a count as it is: the gems along the top, an
// alliance's power on its card, and its store.
constexpr std::pair<std::string_view, std::string_view> uncounted[] = {{"", "Text_3"},
                                                                       {"kit_chosen_currencies", "Text_1"},
                                                                       {"war_armies", "Text_1"},
                                                                       {"observatory_smelt", "Text_1"},
                                                                       {"alliance_card", "power"},
                                                                       {"alliance_warehouse", "to"},
                                                                       {"", "code"},
                                                                       {"account_manager", "text_username"},
                                                                       {"account_manager", "Text"},
                                                                       {"sampler", ""},
                                                                       {"arena_duel_replay", ""}};

void expectGroupedCounts(stage::Node& node, std::string_view screen) {
    if (!node.visible() || dynamic_cast<stage::EditBox*>(&node)) return;
    if (const auto* label = dynamic_cast<stage::Label*>(&node)) {
        static const std::regex bare("(^|[^0-9])(?![0-9]{4}[-/][0-9]+[-/])[0-9]{4}");  // a date begins with a year
        const std::string text = label->text();
        const bool counts = std::ranges::none_of(uncounted, [&](const auto& exception) {
            return screen.starts_with(exception.first) && node.name() == exception.second;
        });
        EXPECT_FALSE(counts && std::regex_search(text, bare))
            << "a count without commas on the screen " << screen << ", in the label '" << node.name() << "': " << text;
    }
    for (const auto& child : node.children()) expectGroupedCounts(*child, screen);
}

// Screens that the back key leaves open, by the begin of their names.
constexpr std::string_view lasting[] = {"-"};

// Closes one thing after the other, until the game asks whether to leave.
void expectBackKeyCloses(Play& play, std::string_view screen) {
    if (g_sceneManager->getCurrentSceneMode() != sceneMode::game) return;
    if (std::ranges::any_of(lasting, [&](auto name) { return screen.starts_with(name); })) return;
    constexpr int most = 8;
    for (int i = 0; i < most && !play.sees(g_tr("exitGameAgain")); ++i) {
        stage::director().backKey();
        play.wait(1);
    }
    EXPECT_TRUE(play.sees(g_tr("exitGameAgain"))) << "the back key closes nothing more on the screen " << screen;
    for (const auto& window : g_sceneManager->root(SceneManager::ui)->children())
        EXPECT_FALSE(window->visible()) << "the back key doesn't close what the screen " << screen << " shows";
}

TEST_P(EveryScreen, OpensAndLacksNothing) {
    stage::Window& window = shot::window();
    Play play(aGrownPlayer());
    const Screen& screen = screens()[GetParam()];
    screen.show(play);
    window.draw();
    expectGroupedCounts(*stage::director().scene(), screen.name);
    expectBackKeyCloses(play, screen.name);
}

INSTANTIATE_TEST_SUITE_P(, EveryScreen, testing::Range<std::size_t>(0, screens().size()),
                         [](const auto& info) { return screens()[info.param].name; });

}  // namespace screens_test
