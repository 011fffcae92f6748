#include "state/VIPMode.h"

#include "core/clock.h"
#include "state/BuffMode.h"

long long VIPMode::getVipLeftTime() {
    const auto buffs = g_BuffMode->GetData();
    if (!buffs) return 0;
    const auto active = buffs->find("vip_active");
    if (active == buffs->end() || active->second.v <= 0 || active->second.tmp.empty()) return 0;
    return active->second.tmp.front().expire_time - g_clock->getCurServerTime();
}
