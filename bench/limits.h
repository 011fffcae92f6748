#pragma once
#include <initializer_list>

// The most that a measured figure may be. Each bench declares its limits in its own file; the table at the end of a run
// shows them all beside the results.
namespace bench {

struct Limit {
    const char* figure;   // description for the table
    const char* bench;    // name of the bench, or "name/argument"
    const char* counter;  // name of the bench's counter; "" is the CPU time of one round, in milliseconds
    double most;
    const char* unit = "ms";
};

struct Limits {
    Limits(std::initializer_list<Limit> limits);
};

}  // namespace bench
