#include <benchmark/benchmark.h>

#include "bench/limits.h"
#include "doors/activity.h"
#include "tests/play/in_game.h"

// The city often checks which activities are open and whether one has a red dot.
namespace {

void pollActivities(benchmark::State& state) {
    InCity play;
    ActivityMainLayer::isAnyOpen(ActivityMainLayer::Operation);
    const int nodes = Node::alive();
    for (auto _ : state) {
        benchmark::DoNotOptimize(ActivityMainLayer::isAnyOpen(ActivityMainLayer::Operation));
        benchmark::DoNotOptimize(ActivityMainLayer::checkIsHaveTip());
    }
    if (Node::alive() != nodes) state.SkipWithError("a poll made widgets");
}
BENCHMARK(pollActivities)->Unit(benchmark::kMillisecond);

const bench::Limits activityLimits{
    {"the open activities listed anew and searched for a red dot", "pollActivities", "", 0.1}};

}  // namespace
