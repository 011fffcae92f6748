#include <benchmark/benchmark.h>

#include "bench/limits.h"
#include "bench/once.h"
#include "bench/scrolling.h"
#include "doors/frame.h"
#include "programs/checkout.h"
#include "tests/play/in_game.h"
#include "tests/play/staged_siege.h"

// The guild war at its fullest: 60 homes and a hundred armies of nine units before the first gate.
namespace {

constexpr Tile beforeTheGate{36, 63};

struct Storm : InCity {
    Storm() {
        for (int i = 0; i < 60; ++i) siege.home(2'000'100 + i, 1 + i % 2, {27 + i % 10 * 2, 66 + i / 10 * 2});
        for (int id = 1; id <= 100; ++id)
            siege.march(id, BattleQueueTypes::TYPE_ATTACKDOOR_GOTO, 2'000'100 + id % 60, 1 + id % 2,
                        {31 + id % 10, 63 + id / 10}, {37, 59}, 3000 + id);
        siege.enter();
        wait(3.5);
    }
    StagedSiege siege{*this, War::guild};
};

stage::Window& openWindow() {
    prepareProcess({checkout::art(), checkout::res()});
    return stage::Window::open();
}

void scrollSiege(benchmark::State& state) {
    stage::Window& window = openWindow();
    Storm play;
    BattleMap& map = play.siege.map();
    const SiegePlace &ram = play.siege.place(SiegeRole::ram), &gate = play.siege.place(SiegeRole::gate);
    const stage::Vec2 centre = map.grid.bigTileIndex_2_positionCenter(beforeTheGate);
    bench::measureScrolling(state, window, [&](int frame) {
        if (frame % 90 == 0) play.siege.strike("hammerAttackDoor", ram, {gate.x, gate.y}, 1000 + frame);
        if (frame % 120 == 0) play.siege.push({{"type", "hammerTaken"}, {"nick", "先锋"}, {"x", ram.x}, {"y", ram.y}});
        map.changePosition_Manual(centre + stage::Vec2{700 * std::sin(frame * 0.02), 300 * std::cos(frame * 0.03)},
                                  false);
    });
}
BENCHMARK(scrollSiege)->Unit(benchmark::kMillisecond)->Iterations(bench::rounds(600));

void takeKnownSiege(benchmark::State& state) {
    Storm play;
    const Value reply = StagedSiege::valueOf(play.siege.reply);
    for (auto _ : state) play.siege.map().sync()->onMsgMapAllData(reply, {});
}
BENCHMARK(takeKnownSiege)->Unit(benchmark::kMillisecond)->Iterations(bench::rounds(100));

void visitSiege(benchmark::State& state) {
    stage::Window& window = openWindow();
    Storm play;
    // The nodes are counted on the map, since their number in the city changes by itself.
    const auto visit = [&] {
        changeMapScene::changeToHome();
        play.wait(4);
        window.draw();
        changeBattleScene::changeToWorld(War::guild);
        play.wait(4);
        window.draw();
        return std::pair(stage::Node::alive(), bench::liveTextures());
    };
    for (int i = 0; i < 10; ++i) visit();  // the controls around the map grow in the first minute
    const auto before = visit();
    auto after = before;
    for (auto _ : state) after = visit();
    state.counters["nodes"] = std::abs(after.first - before.first);
    state.counters["textures"] = std::abs(after.second - before.second);
}
BENCHMARK(visitSiege)->Unit(benchmark::kMillisecond)->Iterations(bench::rounds(10));

const bench::Limits battleMapLimits{
    {"scrolling the fullest battle map, a frame before drawing", "scrollSiege", "step_ms", 2, "ms"},
    {"the same, draw calls", "scrollSiege", "draw_calls", 80, ""},
    {"taking in a battle map that hasn't changed", "takeKnownSiege", "", 1, "ms"},
    {"nodes more or fewer after ten visits to a battle map", "visitSiege", "nodes", 0, ""},
    {"the same, textures", "visitSiege", "textures", 0, ""},
};

}  // namespace
