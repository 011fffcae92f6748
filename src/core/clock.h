#pragma once
#include <cstdint>
#include <optional>
#include <string>

struct Reply;

// The game server's time. Everything that the game ends, opens or cools down is compared with `g_clock`. Movement on
// the screen uses `later`, `every` and `eachFrame` of its node instead, and stops when the game stops.
// host::clock::steady() measures how long something takes; host::clock::wall() is the device's own date, for files and
// logs. No other clock is used.
class Clock {
public:
    struct Fields {
        int year{}, month{}, day{}, hour{}, minute{}, second{}, weekday{}, yearDay{};  // weekday 1 is Sunday
    };
    struct Hms {
        int hours{}, minutes{}, seconds{};
    };

    std::int64_t getCurServerTime() const;  // whole UTC seconds
    double getCurServerTimeMsecs() const;   // the same with a fraction
    Fields utcFields(std::int64_t time) const;
    // The time on the server's own wall clock, in seconds: read as UTC they show the server's local time.
    std::int64_t getCurServerTimeWithTimezone(std::int64_t utcTime) const { return utcTime + zoneSeconds_; }
    // Reads a time on that wall clock, such as "2026-12-26 20:00:00". Empty if the text is no date with a time.
    static std::optional<std::int64_t> readTime(const std::string& text);
    Fields localFields(std::int64_t utcTime) const { return utcFields(getCurServerTimeWithTimezone(utcTime)); }

    bool ntpServerTime();  // asks the server and waits; false when that failed
    void ntpServerTime_Async();
    void updateForMainLoop();  // asks the server again every ten minutes during the game

    bool isSameDay(std::int64_t t1, std::int64_t t2) const;  // on the server's calendar
    static Hms formatTimeHMS(std::int64_t seconds);          // hours may exceed 24; a negative time counts as 0
    bool isTimeCollated() const { return collated_; }

private:
    bool take(const Reply& reply);

    std::int64_t offset_ = 0, zoneSeconds_ = 0, lastSync_ = 0;
    bool collated_ = false, asking_ = false;
};

inline Clock* g_clock = nullptr;
