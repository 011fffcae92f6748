#include <benchmark/benchmark.h>

#include "host/files.h"
#include "programs/checkout.h"
#include "stage/director.h"
#include "stage/layout.h"
#include "stage/widgets.h"
#include "tests/stage/blank_canvas.h"

// What windows and lists cost before anything is drawn.
using namespace stage;

namespace {

Node& newSceneWithFiles() {
    host::files::appendSearchPath(checkout::res());
    director().replaceScene(std::make_shared<Node>());
    return *director().scene();
}

void endSceneAndLayouts() {
    director().replaceScene(nullptr);
    director().step(0);
    forgetLayouts();
}

void loadListCell(benchmark::State& state) {
    newSceneWithFiles();
    for (auto _ : state) benchmark::DoNotOptimize(loadLayout("sampler_row"));
    endSceneAndLayouts();
}
BENCHMARK(loadListCell)->Unit(benchmark::kMicrosecond);

// 40 cells of 7 nodes each beside the window around them.
void unchangedWindowOfControls(benchmark::State& state) {
    Node& scene = newSceneWithFiles();
    scene.add(loadLayout("barracks_sample"));
    for (int i = 0; i < 40; ++i) scene.add(loadLayout("sampler_row"));
    BlankCanvas canvas;
    for (auto _ : state) {
        director().step(1.0 / 60);
        director().draw(canvas);
    }
    endSceneAndLayouts();
}
BENCHMARK(unchangedWindowOfControls)->Unit(benchmark::kMicrosecond);

void scrollThousandRows(benchmark::State& state) {
    auto* list = newSceneWithFiles().make<ListView>(Size{400, 400});
    for (int i = 0; i < 1000; ++i) list->append(loadLayout("sampler_row"));
    double y = 0;
    for (auto _ : state) list->setPlace({0, y = y < -50000 ? 0 : y - 7});
    endSceneAndLayouts();
}
BENCHMARK(scrollThousandRows)->Unit(benchmark::kMicrosecond);

void changeTwoThousandLabels(benchmark::State& state) {
    Node& scene = newSceneWithFiles();
    std::vector<Label*> labels;
    for (int i = 0; i < 2000; ++i) labels.push_back(scene.make<Label>());
    int number = 0;
    for (auto _ : state)
        for (Label* label : labels) label->setText(std::to_string(++number));
    endSceneAndLayouts();
}
BENCHMARK(changeTwoThousandLabels)->Unit(benchmark::kMicrosecond);

}  // namespace
