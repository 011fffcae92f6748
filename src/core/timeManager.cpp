#include "core/timeManager.h"

#include "core/autoCallback.h"
#include "core/clock.h"
#include "core/sceneManager.h"
#include "core/vhHttpEx.h"
#include "host/fresh.h"

namespace {
constexpr std::int64_t dayCheckInterval = 5, pingInterval = 40, onlineWindow = pingInterval + 20;
}  // namespace

void TimeManager::updateForMainLoop() {
    const std::int64_t now = g_clock->getCurServerTime();
    if (!g_sceneManager->inGame() || now - lastCheck_ <= dayCheckInterval) return;
    lastCheck_ = now;
    if (seen_ != 0 && now <= seen_) return;  // the clock was set back: wait until the old time is reached again
    if (seen_ != 0 && !g_clock->isSameDay(now, seen_)) g_autoCallback->addVelaList([this] { onChangeDay(); }, 1.0);
    seen_ = now;
}

namespace online {
namespace {
struct State {
    std::int64_t lastPing = 0;
};
constinit host::Fresh<State> m;
}  // namespace

void updateForMainLoop() {
    const std::int64_t now = g_clock->getCurServerTime();
    const bool ahead = m->lastPing > now;  // the device's clock was wrong at the last ping, and has been corrected
    if (!g_sceneManager->inGame() || (!ahead && now < m->lastPing + pingInterval)) return;
    m->lastPing = now;
    g_vhHttp->post("common/setOnlineTimestamp", Json::object(), {}, Busy::quiet);
}

bool operateIsOnline(std::int64_t current, std::int64_t last) { return current < last + onlineWindow; }

}  // namespace online
