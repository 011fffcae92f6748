#include <benchmark/benchmark.h>

#include "bench/limits.h"
#include "core/sceneManager.h"
#include "kit/DropItemView.h"
#include "kit/resourcesInterface.h"
#include "state/PlayerMode.h"
#include "state/format.h"
#include "tests/play/play.h"
#include "tests/play/worlds.h"

// The cost of an open window's standard parts.
namespace {

// One second of a window: every number of its resource bar changes, and ten countdowns run.
void secondOfAWindow(benchmark::State& state) {
    Play play(aGrownPlayer());
    const NodePtr root = stage::buildLayout("<layout><panel name='scale_node'/></layout>");
    g_sceneManager->addNodeForUI(root);
    g_resourcesInterface->installResources(*root);
    std::vector<Label*> timers;
    for (int i = 0; i < 10; ++i) timers.push_back(root->make<Label>());

    Player player = *g_PlayerMode->GetData();
    std::int64_t left = 300'000'000;
    for (auto _ : state) {
        for (auto resource :
             {&Player::gold, &Player::food, &Player::wood, &Player::stone, &Player::iron, &Player::rmb_gem})
            player.*resource += 123;
        g_PlayerMode->store(std::make_shared<Player>(player));
        g_resourcesInterface->updateAllResShow();
        for (std::size_t i = 0; i < timers.size(); ++i)
            timers[i]->setText(gameTools::convertSecondToString(left - static_cast<std::int64_t>(i) * 977));
        --left;
    }
}
BENCHMARK(secondOfAWindow)->Unit(benchmark::kMicrosecond);
const bench::Limits kitLimits{{"what an open window does each second", "secondOfAWindow", "", 0.2}};

void makeDropIcon(benchmark::State& state) {
    Play play(aGrownPlayer());
    for (auto _ : state) {
        DropItemView icon(2, 20304, 1500);
        icon.setNameVisible(true);
        benchmark::DoNotOptimize(icon.width());
    }
}
BENCHMARK(makeDropIcon)->Unit(benchmark::kMicrosecond);

}  // namespace
