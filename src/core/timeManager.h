#pragma once
#include <cstdint>
#include <functional>

// Notices while the game runs that a new day has begun on the server's calendar.
class TimeManager {
public:
    void updateForMainLoop();
    std::function<void()> onChangeDay = [] {};  // filled by wiring

private:
    std::int64_t lastCheck_ = 0, seen_ = 0;
};

inline TimeManager* g_timeManager = nullptr;

// Tells the server that the player is here, and judges the same of others.
namespace online {
void updateForMainLoop();
bool operateIsOnline(std::int64_t current, std::int64_t last);
}  // namespace online
