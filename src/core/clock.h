#pragma once
#include <cstdint>
#include <optional>
#include <string>

struct Reply;

// The game server's time. Whatever ends, cools down or opens is compared with it.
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
    // The server's own wall clock: seconds that read as UTC show its local time.
    std::int64_t getCurServerTimeWithTimezone(std::int64_t utcTime) const { return utcTime + zoneSeconds_; }
    // "2026-12-26 20:00:00" on that wall clock; nothing for what is no date with a time.
    static std::optional<std::int64_t> readTime(const std::string& text);
    Fields localFields(std::int64_t utcTime) const { return utcFields(getCurServerTimeWithTimezone(utcTime)); }

    bool ntpServerTime();  // asks the server and waits; false when that failed
    void ntpServerTime_Async();
    void updateForMainLoop();  // in the game, every ten minutes anew

    bool isSameDay(std::int64_t t1, std::int64_t t2) const;  // on the server's calendar
    static Hms formatTimeHMS(std::int64_t seconds);          // hours may pass 24; below zero counts as zero
    bool isTimeCollated() const { return collated_; }

private:
    bool take(const Reply& reply);

    std::int64_t offset_ = 0, zoneSeconds_ = 0, lastSync_ = 0;
    bool collated_ = false, asking_ = false;
};

inline Clock* g_clock = nullptr;
