#include <benchmark/benchmark.h>

#include "bench/limits.h"
#include "stage/action.h"
#include "stage/director.h"
#include "tests/stage/blank_canvas.h"

// The tree alone: what a frame costs before anything is drawn.
using namespace stage;

namespace {
class Counter : public BlankCanvas {
public:
    void enter(const Transform& toScreen, Color tint, std::string_view) override { sum += toScreen.tx + tint.a; }

    double sum = 0;
};

Node& newScene() {
    director().replaceScene(std::make_shared<Node>());
    return *director().scene();
}

// Moving and turning, two endless actions each.
void addSprites(Node& scene, int count) {
    const Action turn = forEver(rotateBy(2, 360));
    const Action walk = forEver(sequence({moveBy(1, {40, 10}), moveBy(1, {-40, -10})}));
    for (int i = 0; i < count; ++i) {
        auto* sprite = scene.make<Node>();
        sprite->setSize({16, 16});
        sprite->setAnchor(0.5, 0.5);
        sprite->setPosition(i * 37 % 1280, i * 61 % 720);
        sprite->run(turn);
        sprite->run(walk);
    }
}

void endScene() {
    director().replaceScene(nullptr);
    director().step(0);
}

void stepSprites(benchmark::State& state) {
    addSprites(newScene(), static_cast<int>(state.range(0)));
    for (auto _ : state) director().step(1.0 / 60);
    endScene();
}
BENCHMARK(stepSprites)->Arg(10000)->Unit(benchmark::kMicrosecond);

void walkSprites(benchmark::State& state) {
    addSprites(newScene(), static_cast<int>(state.range(0)));
    director().step(0.3);
    Counter canvas;
    for (auto _ : state) director().draw(canvas);
    benchmark::DoNotOptimize(canvas.sum);
    endScene();
}
BENCHMARK(walkSprites)->Arg(10000)->Unit(benchmark::kMicrosecond);

// A window that stands still: 30 panels with 9 controls each.
void unchangedWindow(benchmark::State& state) {
    Node& scene = newScene();
    for (int i = 0; i < 30; ++i) {
        auto* panel = scene.make<Node>();
        panel->setSize({200, 60});
        for (int j = 0; j < 9; ++j) panel->make<Node>()->setSize({20, 20});
    }
    Counter canvas;
    for (auto _ : state) {
        director().step(1.0 / 60);
        director().draw(canvas);
    }
    benchmark::DoNotOptimize(canvas.sum);
    endScene();
}
BENCHMARK(unchangedWindow)->Unit(benchmark::kMicrosecond);
const bench::Limits stageLimits{{"an unchanged window of 300 nodes, before drawing", "unchangedWindow", "", 0.1}};

void findChildByName(benchmark::State& state) {
    Node& scene = newScene();
    std::vector<std::string> names;
    for (int i = 0; i < 1000; ++i) scene.make<Node>()->setName(names.emplace_back("build_" + std::to_string(2000 + i)));
    std::size_t next = 0;
    for (auto _ : state) benchmark::DoNotOptimize(scene.child(names[next++ % names.size()]));
    endScene();
}
BENCHMARK(findChildByName);

void buildAndRemoveWindow(benchmark::State& state) {
    Node& scene = newScene();
    for (auto _ : state) {
        auto* window = scene.make<Node>();
        for (int i = 0; i < 300; ++i) window->make<Node>()->setName("control");
        window->remove();
        director().step(0);
    }
    endScene();
}
BENCHMARK(buildAndRemoveWindow)->Unit(benchmark::kMicrosecond);
}  // namespace
