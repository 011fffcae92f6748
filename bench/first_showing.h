#pragma once
#include <string>

#include "tests/play/frame_watch.h"
#include "tests/play/play.h"
#include "tests/play/worlds.h"

// What something costs when a player opens it for the first time. Each showing is played in a process of its own, where
// nothing has been read or built but by the way into the game.
namespace bench {

// A player who has come through the loading screen and stands in his city.
struct Arrived : Play {
    explicit Arrived(PreparedWorld world = aGrownPlayer());
};

// A bench and its limit. `play` gives what a FrameWatch has found.
struct FirstShowing {
    FirstShowing(const char* name, double (*play)(), const char* figure, double most);
};

// The dearest frame of a FirstShowing or a SCREEN, in milliseconds; infinite when it couldn't be played. Other work on
// the machine only ever adds to it, so one above `most` is played again, and the least counts.
double dearestFrameOf(const std::string& name, double most);

// In such a process this variable holds the name.
constexpr const char* showingVariable = "BENCH_SHOWING";
int show(const std::string& name);

}  // namespace bench
