#pragma once
#include <cstdint>
#include <functional>

// Tells when a new day begins on the server's calendar.
class TimeManager {
public:
    void updateForMainLoop();
    std::function<void()> onChangeDay = [] {};  // filled by wiring

private:
    std::int64_t lastCheck_ = 0, seen_ = 0;
};

inline TimeManager* g_timeManager = nullptr;

// Reports to the server that the player is online, and tells whether others are.
namespace online {
void updateForMainLoop();
bool operateIsOnline(std::int64_t current, std::int64_t last);
}  // namespace online
