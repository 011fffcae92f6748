#pragma once
#include <benchmark/benchmark.h>

#include "bench/measure.h"
#include "tests/play/network.h"
#include "tests/play/play.h"

namespace bench {

// This thread's CPU time in milliseconds, without what the stand-in takes to answer.
class ClientTime {
public:
    explicit ClientTime(Play& play) {
        host::http::playNetwork([served = served_, &play](const host::http::Post& post) {
            const double begin = milliseconds(CLOCK_THREAD_CPUTIME_ID);
            auto said = answer(play.server, post);
            *served += milliseconds(CLOCK_THREAD_CPUTIME_ID) - begin;
            return said;
        });
    }
    double operator()() const { return milliseconds(CLOCK_THREAD_CPUTIME_ID) - *served_; }

private:
    std::shared_ptr<double> served_ = std::make_shared<double>();
};

// Counts as "dearest_ms" the dearest of a window's first frames, before anything is drawn.
// Glyphs and pictures are there after a first showing, as they are for a player who has been about.
inline void dearestFrame(benchmark::State& state, Play& play, const std::function<void()>& open, int frames,
                         const char* close) {
    const ClientTime cpu(play);
    double worst = 0;
    const auto show = [&] {
        worst = 0;
        for (int frame = 0; frame < frames; ++frame) {
            const double before = cpu();
            frame == 0 ? open() : void(play.wait(1.0 / 60));
            worst = std::max(worst, cpu() - before);
        }
        play.tap(close).wait(0.1);
    };
    show();
    for (auto _ : state) show();
    state.counters["dearest_ms"] = worst;
}

}  // namespace bench
