#include <regex>

#include "core/localization.h"
#include "core/sceneManager.h"
#include "game/duel/LiveDuel.h"
#include "game/login/LoginLayer.h"
#include "stage/director.h"
#include "stage/widgets.h"
#include "tests/pictures/gallery.h"
#include "tests/play/worlds.h"
#include "tests/stage/shot.h"

namespace screens_test {

class EveryScreen : public testing::TestWithParam<std::size_t> {};

// Labels whose long numbers have no separators, by the beginning of their screen's name and by their own name: codes,
// addresses, a telephone number, samples of letters, the damage of a blow, and counts that are shown without them.
constexpr std::pair<std::string_view, std::string_view> uncounted[] = {{"", "Text_3"},
                                                                       {"alliance_card", "power"},
                                                                       {"alliance_warehouse", "to"},
                                                                       {"", "code"},
                                                                       {"account_manager", "text_username"},
                                                                       {"account_manager", "Text"},
                                                                       {"sampler", ""},
                                                                       {"arena_duel_replay", ""}};

void expectUsualLevels(const std::string& text, std::string_view screen) {
    static const std::regex unusual("(?!Lv\\.[0-9])[Ll][Vv][.: ]*[0-9]");
    EXPECT_FALSE(std::regex_search(text, unusual)) << "not written as Lv.N on the screen " << screen << ": " << text;
}

void expectUniformNumbers(stage::Node& node, std::string_view screen) {
    if (!node.visible() || dynamic_cast<stage::EditBox*>(&node)) return;
    if (const auto* label = dynamic_cast<stage::Label*>(&node)) {
        static const std::regex bare("(^|[^0-9])(?![0-9]{4}[-/][0-9]+[-/])[0-9]{4}");  // a date begins with a year
        const std::string text = label->text();
        expectUsualLevels(text, screen);
        const bool counts = std::ranges::none_of(uncounted, [&](const auto& exception) {
            return screen.starts_with(exception.first) && node.name() == exception.second;
        });
        EXPECT_FALSE(counts && std::regex_search(text, bare))
            << "a count without commas on the screen " << screen << ", in the label '" << node.name() << "': " << text;
    }
    if (const auto* rich = dynamic_cast<RichText*>(&node)) {
        std::string text;
        for (const stage::RichPart& part : rich->parts()) text += part.text;
        expectUsualLevels(text, screen);
    }
    for (const auto& child : node.children()) expectUniformNumbers(*child, screen);
}

// Screens that the back key leaves as they are, and why.
constexpr std::string_view lasting[] = {
    "tutorial_ring",         // waits for a tap on the ring
    "tutorial_button",       // waits for a tap on the button
    "tutorial_founder",      // waits for a tap on the button
    "panel_guild_1_choice",  // where the fight begins has to be chosen
    "panel_guild_3_round",   // the server still counts the points
    "arena_versus",          // leads into a duel
    "advisor_choice",        // the adviser waits for an answer
    "advisor_turn_off",      // the same
    "items_burnt_castle",    // the castle has to be built anew
    "account_manager",       // an account has to be chosen
    "login_health_advice",   // goes by itself
    "kit_parts",             // is no window of the game
};

// The login screen stays open, and a duel is fought to its end.
bool staysOpen(const Node& window) {
    return dynamic_cast<const LoginLayer*>(&window) || dynamic_cast<const duel::LiveDuel*>(&window);
}

std::string openWindows() {
    std::string names;
    for (int root = SceneManager::ui; root < SceneManager::roots; ++root)
        for (const auto& node : g_sceneManager->root(static_cast<SceneManager::Root>(root))->children())
            if (const Node& open = *node; dynamic_cast<const BaseLayer*>(&open) && open.visible() && !staysOpen(open))
                names += std::string(typeid(open).name()) + " ";
    return names;
}

void expectBackKeyClosesAll(Play& play, std::string_view screen) {
    if (std::ranges::any_of(lasting, [&](auto begin) { return screen.starts_with(begin); })) return;
    constexpr int most = 8;
    for (int i = 0; i < most && !openWindows().empty() && !play.sees(g_tr("exitGameAgain")); ++i) {
        stage::director().backKey();
        play.wait(1);
    }
    EXPECT_EQ(openWindows(), "") << "the back key doesn't close it on the screen " << screen;
}

TEST_P(EveryScreen, OpensAndLacksNothing) {
    stage::Window& window = shot::window();
    Play play(aGrownPlayer());
    const Screen& screen = screens()[GetParam()];
    screen.show(play);
    window.draw();
    expectUniformNumbers(*stage::director().scene(), screen.name);
    expectBackKeyClosesAll(play, screen.name);
}

INSTANTIATE_TEST_SUITE_P(, EveryScreen, testing::Range<std::size_t>(0, screens().size()),
                         [](const auto& info) { return screens()[info.param].name; });

}  // namespace screens_test
