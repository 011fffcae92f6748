/*
 * Fetches the market again once the server's day differs from that of the last store.
 */
#include "state/ShopMarketData.h"

#include "core/clock.h"

ShopMarketData::Ptr ShopMarketData::GetData() {
    if (!held() || !g_clock->isSameDay(storedAt_, g_clock->getCurServerTime())) fetchForRead();
    return held();
}

void ShopMarketData::rebuild(const PlayerMarket&) { storedAt_ = g_clock->getCurServerTime(); }
