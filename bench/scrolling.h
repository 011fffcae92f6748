#pragma once
#include <benchmark/benchmark.h>

#include "bench/measure.h"
#include "stage/director.h"
#include "stage/gl.h"
#include "stage/window.h"

namespace bench {

// Runs one frame a round, for which `scroll(frame)` moves a map. `step_ms` is the median CPU time before drawing,
// `slowest_ms` the greatest; `draw_ms` is the median of drawing, `draw_calls` the most of one frame.
void measureScrolling(benchmark::State& state, stage::Window& window, const auto& scroll) {
    std::vector<double> steps, draws;
    int most = 0, frame = 0;
    for (auto _ : state) {
        const double begin = milliseconds(CLOCK_THREAD_CPUTIME_ID);
        scroll(frame++);
        stage::director().step(1 / 60.0);
        const double stepped = milliseconds(CLOCK_THREAD_CPUTIME_ID);
        window.draw();
        steps.push_back(stepped - begin);
        draws.push_back(milliseconds(CLOCK_THREAD_CPUTIME_ID) - stepped);
        most = std::max(most, window.drawCalls());
    }
    for (auto* times : {&steps, &draws}) std::ranges::sort(*times);
    state.counters["step_ms"] = steps[steps.size() / 2];
    state.counters["slowest_ms"] = steps.back();
    state.counters["draw_ms"] = draws[draws.size() / 2];
    state.counters["draw_calls"] = most;
}

// Counts all textures that the graphics driver holds.
inline int liveTextures() {
    int count = 0;
    for (GLuint name = 1; name < 100'000; ++name) count += glIsTexture(name);
    return count;
}

}  // namespace bench
