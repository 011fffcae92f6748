/*
 * Times the work on the node tree without a graphics driver: stepping actions, walking the tree,
 * finding a child by name, and building and removing a window. Each bench works in a scene of its
 * own, and director() steps or draws it. Where a walk is measured, a Counter takes the place of
 * the real canvas.
 */
#include <benchmark/benchmark.h>

#include "bench/empty_scene.h"
#include "bench/limits.h"
#include "stage/action.h"
#include "tests/stage/blank_canvas.h"

// The tree of nodes: how long a frame takes before anything is drawn.
using namespace stage;

namespace {
// Adds up something from each call, so that the work of the walk has a result, which DoNotOptimize
// then keeps alive.
class Counter : public BlankCanvas {
public:
    void enter(const Transform& toScreen, Color tint, std::string_view) override { sum += toScreen.tx + tint.a; }

    double sum = 0;
};

// Each sprite has two endless actions: it moves and turns.
void addSprites(const bench::EmptyScene& scene, int count) {
    const Action turn = forEver(rotateBy(2, 360));
    // The second move undoes the first, so a sprite is back at its start every two seconds and
    // never drifts away, however many rounds are run.
    const Action walk = forEver(sequence({moveBy(1, {40, 10}), moveBy(1, {-40, -10})}));
    for (int i = 0; i < count; ++i) {
        auto* sprite = scene->make<Node>();
        sprite->setSize({16, 16});
        sprite->setAnchor(0.5, 0.5);
        sprite->setPosition(i * 37 % 1280, i * 61 % 720);
        sprite->run(turn);
        sprite->run(walk);
    }
}

void stepSprites(benchmark::State& state) {
    const bench::EmptyScene scene;
    addSprites(scene, static_cast<int>(state.range(0)));
    for (auto _ : state) director().step(1.0 / 60);
}
BENCHMARK(stepSprites)->Arg(10000)->Unit(benchmark::kMicrosecond);

void walkSprites(benchmark::State& state) {
    const bench::EmptyScene scene;
    addSprites(scene, static_cast<int>(state.range(0)));
    // Moves the sprites off their start before the walk is timed: after 0.3 s each has turned by
    // 54 degrees and gone (12, 3), so the transforms aren't plain shifts.
    director().step(0.3);
    Counter canvas;
    for (auto _ : state) director().draw(canvas);
    benchmark::DoNotOptimize(canvas.sum);
}
BENCHMARK(walkSprites)->Arg(10000)->Unit(benchmark::kMicrosecond);

// A window that stands still: 30 panels with 9 controls each.
void unchangedWindow(benchmark::State& state) {
    const bench::EmptyScene scene;
    for (int i = 0; i < 30; ++i) {
        auto* panel = scene->make<Node>();
        panel->setSize({200, 60});
        // With the panels this makes 30 + 30 * 9 = 300 nodes.
        for (int j = 0; j < 9; ++j) panel->make<Node>()->setSize({20, 20});
    }
    Counter canvas;
    for (auto _ : state) {
        director().step(1.0 / 60);
        director().draw(canvas);
    }
    benchmark::DoNotOptimize(canvas.sum);
}
BENCHMARK(unchangedWindow)->Unit(benchmark::kMicrosecond);
// The limit is in milliseconds although the bench prints microseconds: 0.1 stands for 100 of them.
const bench::Limits stageLimits{{"an unchanged window of 300 nodes, before drawing", "unchangedWindow", "", 0.1}};

void findChildByName(benchmark::State& state) {
    const bench::EmptyScene scene;
    std::vector<std::string> names;
    for (int i = 0; i < 1000; ++i)
        scene->make<Node>()->setName(names.emplace_back("build_" + std::to_string(2000 + i)));
    std::size_t next = 0;
    // Asks for the names in turn and starts again after the last, so early and late children weigh
    // the same.
    for (auto _ : state) benchmark::DoNotOptimize(scene->child(names[next++ % names.size()]));
}
BENCHMARK(findChildByName);

void buildAndRemoveWindow(benchmark::State& state) {
    const bench::EmptyScene scene;
    for (auto _ : state) {
        auto* window = scene->make<Node>();
        for (int i = 0; i < 300; ++i) window->make<Node>()->setName("control");
        window->remove();
        // Part of the timed round, so that work which the director does after a removal is
        // counted, too.
        director().step(0);
    }
}
BENCHMARK(buildAndRemoveWindow)->Unit(benchmark::kMicrosecond);
}  // namespace
