/*
 * Times single widget operations with Google Benchmark on an empty scene. What a benchmark needs
 * is built before its loop, so only the loop's body counts.
 */
#include <benchmark/benchmark.h>

#include "bench/empty_scene.h"
#include "stage/widgets.h"
#include "tests/stage/blank_canvas.h"

// Windows and lists: how long a frame takes before anything is drawn.
using namespace stage;

namespace {

void loadListCell(benchmark::State& state) {
    const bench::EmptyScene scene;
    for (auto _ : state) benchmark::DoNotOptimize(loadLayout("sampler_row"));
}
BENCHMARK(loadListCell)->Unit(benchmark::kMicrosecond);

// A window and 40 list cells with 7 nodes each.
void unchangedWindowOfControls(benchmark::State& state) {
    // The loop changes nothing in the tree, so this is the cost of stepping and drawing a window
    // that stands still, on a canvas made for tests.
    const bench::EmptyScene scene;
    scene->add(loadLayout("barracks_sample"));
    for (int i = 0; i < 40; ++i) scene->add(loadLayout("sampler_row"));
    BlankCanvas canvas;
    for (auto _ : state) {
        director().step(1.0 / 60);
        director().draw(canvas);
    }
}
BENCHMARK(unchangedWindowOfControls)->Unit(benchmark::kMicrosecond);

void scrollThousandRows(benchmark::State& state) {
    const bench::EmptyScene scene;
    auto* list = scene->make<ListView>(Size{400, 400});
    for (int i = 0; i < 1000; ++i) list->append(loadLayout("sampler_row"));
    double y = 0;
    // The place differs from the last one in each round. y falls by 7 until round 7143 reaches
    // -50001, and round 7144 starts again from 0.
    for (auto _ : state) list->setPlace({0, y = y < -50000 ? 0 : y - 7});
}
BENCHMARK(scrollThousandRows)->Unit(benchmark::kMicrosecond);

void changeTwoThousandLabels(benchmark::State& state) {
    const bench::EmptyScene scene;
    std::vector<Label*> labels;
    for (int i = 0; i < 2000; ++i) labels.push_back(scene->make<Label>());
    // Counts on across rounds, so that a label doesn't get the same text twice in a row: the first
    // label gets 1, then 2001, then 4001.
    int number = 0;
    for (auto _ : state)
        for (Label* label : labels) label->setText(std::to_string(++number));
}
BENCHMARK(changeTwoThousandLabels)->Unit(benchmark::kMicrosecond);

}  // namespace
