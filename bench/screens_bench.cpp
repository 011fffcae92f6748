#include <benchmark/benchmark.h>

#include <cstdio>

#include "bench/dearest_frame.h"
#include "core/autoCallback.h"
#include "tests/pictures/gallery.h"
#include "tests/play/worlds.h"

namespace {

// The longest that the client worked between two frames while a screen was opened; the stand-in's answers don't count.
double dearestFrameOf(const Screen& screen) {
    double last = 0, dearest = 0;
    std::function<void()> frame;
    Play play(aGrownPlayer());
    const bench::ClientTime cpu(play);
    frame = [&] {
        dearest = std::max(dearest, cpu() - last);
        last = cpu();
        g_autoCallback->addVelaList(frame);
    };
    last = cpu();
    frame();
    screen.show(play);
    play.wait(0.05);
    return dearest;
}

void everyScreen(benchmark::State& state) {
    std::vector<std::pair<double, std::string>> frames;
    for (auto _ : state)
        for (const Screen& screen : screens()) frames.emplace_back(dearestFrameOf(screen), screen.name);
    std::ranges::sort(frames, std::greater());
    frames.resize(std::min<std::size_t>(frames.size(), 10));
    std::puts("The dearest frames of all screens:");
    for (const auto& [milliseconds, name] : frames) std::printf("  %7.1f ms  %s\n", milliseconds, name.c_str());
    state.counters["dearest_ms"] = frames.front().first;
}
BENCHMARK(everyScreen)->Unit(benchmark::kMillisecond)->Iterations(1);

}  // namespace
