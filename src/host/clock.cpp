/*
 * Answers from the system's clocks until takeOver() sets `own`; then time stands still except for
 * advance() and sleep(), until release().
 */
#include "host/clock.h"

#include <chrono>
#include <cmath>
#include <ctime>
#include <optional>
#include <thread>

namespace host::clock {
namespace {
// Both clocks derive from this pair, so they move together: after takeOver(1000) and advance(2.5),
// wall() is 1002.5 and steady() is 2.5.
struct Taken {
    double start, passed = 0;
};
std::optional<Taken> own;

template <class Clock>
double now() {
    return std::chrono::duration<double>(Clock::now().time_since_epoch()).count();
}
}  // namespace

double wall() { return own ? own->start + own->passed : now<std::chrono::system_clock>(); }

// Rounds down before 1970 too, where a plain cast would turn -0.5 into 0 instead of -1.
std::int64_t seconds() { return static_cast<std::int64_t>(std::floor(wall())); }

double steady() { return own ? own->passed : now<std::chrono::steady_clock>(); }

void sleep(double seconds) {
    if (seconds <= 0) return;
    if (own)
        advance(seconds);
    else
        std::this_thread::sleep_for(std::chrono::duration<double>(seconds));
}

void takeOver(double wall) { own = Taken{wall}; }

void advance(double seconds) {
    if (own) own->passed += seconds;
}

void release() { own.reset(); }

bool taken() { return own.has_value(); }

int zoneMinutes(std::int64_t at) {
    const std::time_t time = at;
    std::tm local{};
    localtime_r(&time, &local);
    // The offset is in seconds east of UTC, so 3600 gives 60.
    return static_cast<int>(local.tm_gmtoff / 60);
}

}  // namespace host::clock
