#pragma once
#include <benchmark/benchmark.h>

#include "bench/measure.h"
#include "tests/play/play.h"

namespace bench {

// Counts as "dearest_ms" the dearest of a window's first frames, before anything is drawn.
// Glyphs and pictures are there after a first showing, as they are for a player who has been about.
inline void dearestFrame(benchmark::State& state, Play& play, const std::function<void()>& open, int frames,
                         const char* close) {
    double worst = 0;
    const auto show = [&] {
        worst = 0;
        for (int frame = 0; frame < frames; ++frame) {
            const double before = milliseconds(CLOCK_THREAD_CPUTIME_ID);
            frame == 0 ? open() : void(play.wait(1.0 / 60));
            worst = std::max(worst, milliseconds(CLOCK_THREAD_CPUTIME_ID) - before);
        }
        play.tap(close).wait(0.1);
    };
    show();
    for (auto _ : state) show();
    state.counters["dearest_ms"] = worst;
}

}  // namespace bench
