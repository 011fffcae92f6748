#include "state/PlayerMode.h"

#include "core/clock.h"
#include "state/money.h"

long long PlayerMode::getDiamonds() {
    const Ptr player = GetData();
    return player ? player->rmb_gem + player->gift_gem : 0;
}

long long PlayerMode::getXuanTie() {
    const Ptr player = GetData();
    return player ? player->xuantie : 0;
}

bool PlayerMode::EnoughResWithConfig(int costType, long long amount) {
    return amount <= 0 || gameTools::getPlayerCurrencyCount(costType) >= amount;
}

bool PlayerMode::hasAvoid() {
    const Ptr player = GetData();
    return player && (player->avoid_battle == 1 || player->avoid_battle_time > g_clock->getCurServerTime());
}

bool PlayerMode::hasNewPlayerAvoid() {
    const Ptr player = GetData();
    return player && player->fresh_avoid_battle_time > g_clock->getCurServerTime();
}
