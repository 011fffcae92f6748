/*
 * Opens picker windows over lists of 500 entries and reports the worst frame while the list fills.
 * Each benchmark starts a Play, prepares its entries and hands slowestFrame a function that makes
 * the window. slowestFrame warms up, steps the game frame by frame until the list is full, and
 * leaves the worst time in a counter that windowsLimits refers to by name.
 */
#include <benchmark/benchmark.h>

#include "bench/limits.h"
#include "bench/measure.h"
#include "bench/once.h"
#include "core/sceneManager.h"
#include "game/army/SelectArmyView.h"
#include "game/army/SelectGeneralView.h"
#include "kit/SelectGuildPlayerView.h"
#include "kit/msgBox.h"
#include "stage/picture.h"
#include "state/BuffMode.h"
#include "tests/play/play.h"
#include "tests/play/worlds.h"

// Pickers with 500 cells: how long the slowest frame takes before anything is drawn.
namespace {

constexpr int cells = 500;

void slowestFrame(benchmark::State& state, Play& play, const std::function<NodePtr()>& makeWindow, const char* list) {
    // Reads first what the loading screen would have read: fonts, theme, placeholders and the player's data.
    g_msgBox->show("准备");
    stage::picture("a picture without a file");
    g_BuffMode->GetData();
    // Takes the first general, so the player must own at least one; aGrownPlayer is used for that
    // reason in the benchmarks below too.
    g_ArmyMode->GetMaxArmyNum(g_GeneralMode->GetData()->front().general_id);
    play.wait(0.5).tap("btn_ok");

    // Kept outside the loop, so the counter holds the worst frame of all rounds and not of the
    // last one.
    double worst = 0;
    // Takes the CPU time of this thread, so sleeping and work on other threads don't count.
    const auto measure = [&worst](auto work) {
        const double before = bench::milliseconds(CLOCK_THREAD_CPUTIME_ID);
        work();
        worst = std::max(worst, bench::milliseconds(CLOCK_THREAD_CPUTIME_ID) - before);
    };
    for (auto _ : state) {
        // Making the window isn't measured: it fetches the members, and the stand-in works on the same thread.
        const NodePtr window = makeWindow();
        g_sceneManager->addNodeForUI(window);
        while (window->get<ListView>(list).filling()) measure([&] { play.wait(1.0 / 60); });
        // A list that stopped short would look fast, so a wrong count makes the benchmark fail
        // instead of giving a time.
        if (window->get<ListView>(list).count() != cells) state.SkipWithError("cells are missing");
        window->remove();
        // One frame outside the measurement after the window is gone, so that clearing up isn't
        // charged to the next window.
        play.wait(1.0 / 60);
    }
    state.counters["slowest_ms"] = worst;
}

// Repeats the entries in turn until there are 500: with 3 of them, cell 4 shows entry 1. The input
// must not be empty, because the remainder is taken by its size. Copies keep their ids, so ids
// repeat.
template <class T>
std::vector<T> many(const std::vector<T>& some) {
    std::vector<T> all;
    for (int i = 0; i < cells; ++i) all.push_back(some[i % some.size()]);
    return all;
}

void openGeneralPicker(benchmark::State& state) {
    Play play(aGrownPlayer());
    const auto generals = many(*g_GeneralMode->GetData());
    slowestFrame(
        state, play, [&] { return std::make_shared<SelectGeneralView>(generals, std::nullopt, nullptr); },
        "ListView_1");
}
BENCHMARK(openGeneralPicker)->Unit(benchmark::kMillisecond)->Iterations(bench::rounds(2));

void openSoldierPicker(benchmark::State& state) {
    Play play(aGrownPlayer());
    // A copy, so that dropping the empty units below leaves the player's own data as it was.
    std::vector<PlayerSoldier> idle = *g_SoldierMode->GetData();
    std::erase_if(idle, [](const PlayerSoldier& soldiers) { return soldiers.num == 0; });
    const CropData unit{g_GeneralMode->GetData()->front(), {}};
    slowestFrame(
        state, play, [&] { return std::make_shared<SelectArmyView>(many(idle), unit, nullptr, nullptr, nullptr); },
        "ListView_1");
}
BENCHMARK(openSoldierPicker)->Unit(benchmark::kMillisecond)->Iterations(bench::rounds(2));

void openMemberPicker(benchmark::State& state) {
    // This window gets no list from here but fetches its members, so they are put into the
    // player's data before the game starts. Avatars go round from 1 to 40: id 39 has 40, and id 40
    // has 1 again.
    Play play(aGrownPlayer([](standin::Player& player) {
        player.hidden["members"] = standin::Json::object();
        for (int id = 1; id <= cells; ++id)
            player.hidden["members"][std::to_string(id)] = {
                {"id", id}, {"player_id", id}, {"rank", 1}, {"Player", {{"nick", "赵括"}, {"avatar_id", 1 + id % 40}}}};
    }));
    slowestFrame(
        state, play, [] { return std::make_shared<SelectGuildPlayerView>(); }, "ListView_2");
}
BENCHMARK(openMemberPicker)->Unit(benchmark::kMillisecond)->Iterations(bench::rounds(2));

// The second and third texts must match a benchmark's function name and the counter it sets.
const bench::Limits windowsLimits{
    {"500 generals to pick from, the slowest frame", "openGeneralPicker", "slowest_ms", 8},
    {"500 units to pick from, the slowest frame", "openSoldierPicker", "slowest_ms", 8},
    {"500 members to pick from, the slowest frame", "openMemberPicker", "slowest_ms", 8},
};

}  // namespace
