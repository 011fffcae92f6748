/*
 * Compares the end of the seven-day targets with the server's clock; no record means closed.
 */
#include "state/PlayerInfoData.h"

#include "core/clock.h"

bool PlayerInfoData::IsOpen() {
    const Ptr info = GetData();
    return info && info->target_end_time > g_clock->getCurServerTime();
}
