#include <gtest/gtest-spi.h>

#include <cstdlib>
#include <random>

#include "core/gameManager.h"
#include "host/browser.h"
#include "stage/window.h"

#include "state/requestManager.h"
#include "tests/pictures/gallery.h"
#include "tests/play/network.h"
#include "tests/play/not_found.h"
#include "tests/play/worlds.h"

namespace stray_taps_test {

// Taps everything that can be tapped, fast and without a plan, while the server fails now and then. Nothing may throw,
// crash or be missing. Each number is a run that repeats exactly; `STRAYS=500 ./check stray` tries more of them.

using Mischief = standin::World::Mischief;
using stage::director;
using stage::Vec2;

class Stray {
public:
    Stray(Play& play, int seed) : play_(play), dice_(seed) {}

    // Does one thing and returns a description of it.
    std::string act() {
        const int whim = upTo(100);
        if (whim < 3) return troubleTheServer();
        if (whim < 8) return drag();
        if (whim < 14) return play_.wait(1 + upTo(4)), "wait";
        if (whim < 20) return play_.tapAt(anywhere()), "tap anywhere";
        return tapAControl();
    }

    static bool findsNothing() {
        std::vector<Control> controls;
        findControls(*director().scene(), controls);
        return controls.empty();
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

int runs(const char* variable, int otherwise) {
    const char* wanted = std::getenv(variable);
    return wanted ? std::atoi(wanted) : otherwise;
}
INSTANTIATE_TEST_SUITE_P(, StrayTaps, testing::Range(0, runs("STRAYS", 8)));

// Damages values in most answers, which stay well-formed JSON, and cuts some answers off.
class Vandal {
public:
    Vandal(Play& play, unsigned seed) : dice_(seed) {
        host::http::playNetwork([this, &play](const host::http::Post& post) {
            host::http::Played played = answer(play.server, post);
            const std::size_t whim = upTo(10);
            if (whim == 0) played.answer = {.failure = "the answer was cut off"};
            if (whim > 2) spoil(played.answer.text, post.address);
            return played;
        });
    }
    ~Vandal() {
        host::http::playNetwork([](const host::http::Post&) { return host::http::Played{{.failure = "gone"}}; });
    }

    std::string deeds;  // one line for each damage

private:
    using Tree = standin::Json;

    std::size_t upTo(std::size_t end) { return dice_() % end; }

    void spoil(std::string& text, const std::string& address) {
        Tree reply = Tree::parse(text, nullptr, false);
        if (!reply.is_object()) return;
        const std::string method = address.substr(0, address.find('?'));
        const bool ofTheGame = reply.contains("code");  // not from the login server or the account platform
        blows_ = 1 + upTo(upTo(2) ? 4 : 60);
        for (std::size_t blow = 0; blow < blows_; ++blow) {
            const char* part = upTo(3) ? "data" : "basic";
            if (!ofTheGame)
                strike(reply, method + ' ');
            else if (reply.contains(part))
                strike(reply[part], method + ' ' + part);
        }
        text = reply.dump();
    }

    // Mostly deep in the answer, where the single values are.
    void strike(Tree& tree, const std::string& path) {
        if (!tree.is_structured() || tree.empty() || upTo(8 + 3 * blows_) == 0) {
            tree = nonsense();
            deeds += path + " = " + tree.dump() + '\n';
            return;
        }
        const std::size_t place = upTo(tree.size());
        const auto member = std::next(tree.begin(), static_cast<std::ptrdiff_t>(place));
        const std::string further = path + '/' + (tree.is_object() ? member.key() : std::to_string(place));
        if (upTo(member->is_structured() ? 8 + 3 * blows_ : 8)) return strike(*member, further);
        tree.erase(member);
        deeds += further + " is missing\n";
    }

    Tree nonsense() {
        static const Tree all = Tree::parse(R"([null, true, "", "x", [], {}, [[]], [0], {"0": {}}, 0, 0, 1, 7, 0.5,
                                                -1, -1, -99999, 4242, 99999, 99999])");
        // With `HUGE=1` the test also looks for numbers that make something endless or out of range. The sanitizers
        // then also stop at sums and products that overflow harmlessly in the released game, so this is no part of the
        // checks.
        static const Tree huge =
            Tree::parse("[2147483647, -2147483648, 2000000000, 20000000, 1e10, 9e15, -9e15, 1e300]");
        if (std::getenv("HUGE") && upTo(4) == 0) return huge[upTo(huge.size())];
        return all[upTo(all.size())];
    }

    std::mt19937 dice_;
    std::size_t blows_ = 0;  // number of damages for this answer
};

// Does the same, starting at a screen of each feature, with damaged answers. `VISITS=4 ./check stray` starts at every
// existing screen, four times.
// clang-format off
constexpr std::string_view entrances[] = {
    "login_signed_in", "account_manager", "loading_screen", "tutorial_place", "advisor_targets", "tasks_daily",
    "city_menu", "building_upgrade", "camp_order", "hospital", "wall", "research_army", "study_hall", "armies_first",
    "bag", "shop_normal", "shop_market", "vip", "lord", "forge_worn", "workshop", "god_battle_skills", "tavern",
    "office", "observatory_meteors", "retired_tavern", "map_ring_castle", "mapwin_search", "warhall_rally",
    "king_court", "rankings_alliances", "activity_wheel", "activity_exchange", "contest_archery", "contest_board",
    "contest_mission", "arena", "arena_duel_moving", "alliance_members", "alliance_technology", "alliance_territory",
    "mail_list_battles", "mail_list_talks", "chat_alliance", "wars_guild_page", "wars_camp_map", "war_armies_guild",
    "panel_guild_2_attack", "panel_city_2_gate"};
// clang-format on

struct Visit {
    Screen screen;
    int number;
};
void PrintTo(const Visit& visit, std::ostream* out) { *out << visit.screen.name << '_' << visit.number; }

std::vector<Visit> visits() {
    std::vector<Visit> all;
    const int wanted = runs("VISITS", 0);
    for (int number = 0; number < (wanted ? wanted : 2); ++number)
        for (const Screen& screen : screens())
            if (wanted || std::ranges::count(entrances, screen.name)) all.push_back({screen, number});
    return all;
}

class StrayVisits : public testing::TestWithParam<Visit> {
    void SetUp() override {
        host::playBrowser([](const std::string&) { return true; });
    }
    void TearDown() override { host::playBrowser({}); }
};

TEST_P(StrayVisits, BreakNothing) {
    const auto& [screen, number] = GetParam();
    unsigned seed = number;
    for (const unsigned char letter : screen.name) seed = seed * 31 + letter;

    if (screen.name == "blurred_snapshot") GTEST_SKIP() << "it needs a window, and asks no server";
    Play play(aGrownPlayer());
    const bool opensWell = number % 2 == 0;
    if (opensWell)
        screen.show(play);
    else
        g_requestManager->RequestPlayer();  // needed to get past the loading screen
    Vandal vandal(play, seed);
    if (!opensWell) {
        // The way to the screen may need something that the damage has removed.
        testing::TestPartResultArray missedTaps;
        const testing::ScopedFakeTestPartResultReporter quiet(&missedTaps);
        try {
            screen.show(play);
        } catch (const NotFound&) {
            // A screen that stages a battle uses the client's clock, which may be damaged.
        } catch (const standin::Refused&) {
        }
    }
    ASSERT_EQ(play.complaints.take(), "") << vandal.deeds;

    Stray stray(play, static_cast<int>(seed));
    for (int step = 0; step < 40 && !Stray::findsNothing(); ++step) {
        if (g_gameManager->wish() != GameManager::Wish::none) break;
        const std::string deed = stray.act();
        ASSERT_EQ(play.complaints.take(), "") << "step " << step << ": " << deed << '\n' << vandal.deeds;
    }
}

INSTANTIATE_TEST_SUITE_P(, StrayVisits, testing::ValuesIn(visits()), testing::PrintToStringParamName());
GTEST_ALLOW_UNINSTANTIATED_PARAMETERIZED_TEST(StrayVisits);  // a build of one feature may lack these screens

}  // namespace stray_taps_test
