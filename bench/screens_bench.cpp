#include <benchmark/benchmark.h>

#include <atomic>
#include <cstdio>
#include <thread>

#include "bench/first_showing.h"
#include "bench/limits.h"
#include "tests/pictures/gallery.h"

// Every screen when it is opened for the first time: how long its slowest frame takes before anything is drawn.
namespace {

constexpr double frameTime = 16;

void everyScreen(benchmark::State& state) {
    std::vector<std::pair<double, std::string>> frames(screens().size());
    for (auto _ : state) {
        std::atomic<std::size_t> next = 0;
        std::vector<std::jthread> players(std::max(1u, std::thread::hardware_concurrency() / 2));
        for (std::jthread& player : players)
            player = std::jthread([&] {
                for (std::size_t i; (i = next++) < frames.size();)
                    frames[i] = {bench::slowestFrameOf(screens()[i].name, frameTime), screens()[i].name};
            });
    }
    std::ranges::sort(frames, std::greater());
    frames.resize(std::min<std::size_t>(frames.size(), 10));
    std::puts("The ten slowest screens, by their slowest frame:");
    for (const auto& [milliseconds, name] : frames) std::printf("  %7.1f ms  %s\n", milliseconds, name.c_str());
    state.counters["slowest_ms"] = frames.front().first;
}
BENCHMARK(everyScreen)->Unit(benchmark::kMillisecond)->Iterations(1);

const bench::Limits screensLimits{
    {"every screen for the first time, slowest frame", "everyScreen", "slowest_ms", frameTime}};

// From the login through the loading screen, and the first seconds in the city.
double arrive() {
    Play play(aGrownPlayer());
    const FrameWatch watch;
    g_sceneManager->setScene(sceneMode::loading);
    play.wait(10);
    return watch.slowest();
}
const bench::FirstShowing arrival{"arrive", arrive, "the way into the city, slowest frame", frameTime};

}  // namespace
