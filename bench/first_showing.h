#pragma once
#include <string>

#include "tests/play/frame_watch.h"
#include "tests/play/play.h"
#include "tests/play/worlds.h"

// Measures how slow a window is when a player opens it for the first time. Each showing runs in a process of its own,
// where only the loading screen has read files before.
namespace bench {

// The game after the loading screen, in the home city.
struct Arrived : Play {
    explicit Arrived(PreparedWorld world = aGrownPlayer());
};

// Registers a bench and its limit. `play` returns the slowest frame that a FrameWatch has found.
struct FirstShowing {
    FirstShowing(const char* name, double (*play)(), const char* figure, double most);
};

// The slowest frame of a FirstShowing or a SCREEN, in milliseconds; infinite when it couldn't be played. Other programs
// on the machine can only make it slower. So a result above `most` is measured again, and the best one counts.
double slowestFrameOf(const std::string& name, double most);

// The environment variable that tells such a process which showing to play.
constexpr const char* showingVariable = "BENCH_SHOWING";
int show(const std::string& name);

}  // namespace bench
