#include <benchmark/benchmark.h>

#include "bench/limits.h"
#include "bench/measure.h"
#include "bench/once.h"
#include "doors/alliance.h"
#include "game/alliance/AlliancePlayerManageLayer.h"
#include "tests/play/alliance_steps.h"

// Long lists of the alliance: how long the slowest frame takes before anything is drawn, and whether a row sends
// requests of its own.
namespace {

void fill(benchmark::State& state, Play& play, int rows, const std::function<void()>& open) {
    const auto asked = [&] { return play.server.count("guild/viewAllMember") + play.server.count("data/index"); };
    double worst = 0;
    int requests = 0;
    open();  // reads fonts and pictures, which are there after some play
    play.wait(1);
    for (auto _ : state) {
        g_sceneManager->clearAllNodeForUI();
        open();
        play.wait(0.1);  // not measured: the stand-in answers on the same thread
        const auto& list = dynamic_cast<ListView&>(*play.find("ListView_1"));
        const int before = asked();
        while (list.filling()) {
            const double begun = bench::milliseconds(CLOCK_THREAD_CPUTIME_ID);
            play.wait(1.0 / 60);
            worst = std::max(worst, bench::milliseconds(CLOCK_THREAD_CPUTIME_ID) - begun);
        }
        requests += asked() - before;
        if (list.count() != rows) state.SkipWithError("rows are missing");
    }
    state.counters["slowest_ms"] = worst;
    state.counters["requests"] = requests;
}

void allianceMembers(benchmark::State& state) {
    constexpr int members = 100;
    Play play(aGrownPlayer([](standin::Player& player) {
        for (int id = 1; id < members; ++id)
            player.hidden["members"][std::to_string(id)] = {
                {"player_id", id}, {"rank", 5}, {"Player", standin::madeUpPerson(id, 0)}};
    }));
    fill(state, play, members, AlliancePlayerManageLayer::open);
}
BENCHMARK(allianceMembers)->Unit(benchmark::kMillisecond)->Iterations(bench::rounds(2));

void allianceSearch(benchmark::State& state) {
    constexpr int results = 200;
    Play play(aNewPlayer());
    play.server.answers["guild/searchguild"] = [](standin::Call& call) {
        for (int id = 1; id <= results; ++id)
            call.data.push_back({{"id", id}, {"name", "河西盟"}, {"desc", "同心协力"}, {"icon_id", 1001 + id % 12}});
    };
    fill(state, play, results, AllianceMainLayer::open);
}
BENCHMARK(allianceSearch)->Unit(benchmark::kMillisecond)->Iterations(bench::rounds(2));

const bench::Limits allianceLimits{
    {"100 members, the slowest frame", "allianceMembers", "slowest_ms", 8},
    {"100 members, requests for their rows", "allianceMembers", "requests", 0, ""},
    {"200 alliances found, the slowest frame", "allianceSearch", "slowest_ms", 8},
    {"200 alliances found, requests for their rows", "allianceSearch", "requests", 0, ""},
};

}  // namespace
