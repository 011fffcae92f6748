/*
 * Answers questions about the lord from the stored record, combined with buffs, settings and the
 * server's clock. Stamina isn't counted by a timer: getMove works it out on each call from the
 * last stored points and the time since, and getLimitMove caps it.
 */
#include "state/PlayerMode.h"

#include <cmath>

#include "core/clock.h"
#include "data/settings.h"
#include "state/BuffMode.h"
#include "state/VIPMode.h"
#include "state/money.h"

long long PlayerMode::getDiamonds() {
    const Ptr player = GetData();
    return player ? player->rmb_gem + player->gift_gem : 0;
}

long long PlayerMode::getXuanTie() {
    const Ptr player = GetData();
    return player ? player->xuantie : 0;
}

int PlayerMode::getLimitMove() {
    if (const Ptr player = GetData())
        return player->move_max + static_cast<int>(g_BuffMode->valueOf("move_limit_plus_exact_value"));
    // Until the record has come, the shipped setting stands in for it, and 100 for a setting that
    // isn't positive.
    const int shipped = static_cast<int>(data::setting(data::Setting::move_max));
    return shipped > 0 ? shipped : 100;
}

PlayerMode::Stamina PlayerMode::getMove() {
    const Ptr player = GetData();
    if (!player) return {};
    // The buff counts in ten-thousandths: at 10000, a setting of 300 seconds a point becomes 150.
    const double seconds =
        data::setting(data::Setting::move_in_time) / (1 + g_BuffMode->valueOf("move_restore_speed") / 10000);
    if (player->move_in_time <= 0 || seconds <= 0) return {player->move, seconds};  // stamina isn't recovering

    // The first point is added as soon as any time has passed.
    const double gained = std::ceil((g_clock->getCurServerTime() - player->move_in_time) / seconds);
    // At 300 seconds a point, 1 second gives ceil(1/300) = 1 point and 301 seconds give 2. A start
    // later than the clock adds nothing.
    const double points = player->move + std::max(0.0, gained);
    // std::clamp needs an upper bound that isn't below the lower one, hence the inner max.
    return {static_cast<int>(std::clamp(points, 0.0, std::max(0.0, 1.0 * getLimitMove()))), seconds};
}

int PlayerMode::getReduceBuildTime() {
    constexpr int forEveryone = 300;
    if (VIPMode::getVipLeftTime() <= 0) return forEveryone;
    // With VIP time left, the buff's value replaces the 300 seconds and isn't added to them.
    return static_cast<int>(g_BuffMode->getFinalBuffValueByBuffKeyName("instant_building").value);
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
