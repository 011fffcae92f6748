#pragma once
#include <initializer_list>

// A figure that the game has promised to keep. A bench declares its limits beside itself; the table at the end of a run
// shows each with what was measured.
namespace bench {

struct Limit {
    const char* figure;   // what it is, in words
    const char* bench;    // whose it is; "name/argument" where it has one
    const char* counter;  // which of its counters; "" is its CPU time for one round, in milliseconds
    double most;
    const char* unit = "ms";
};

struct Limits {
    Limits(std::initializer_list<Limit> limits);
};

}  // namespace bench
