/*
 * Resolves an army's general through GeneralMode and measures a time span against the server's
 * clock.
 */
#include "game/mapwindows/windowParts.h"

#include "core/clock.h"
#include "data/generals.h"
#include "host/log.h"
#include "state/GeneralMode.h"

const data::General* windowParts::generalOf(int originalId) {
    const data::General* general = GeneralMode::GetBasicInfo(originalId, 1);
    if (!general) host::warnOnce("an army is led by the unknown general " + std::to_string(originalId));
    return general;
}

double windowParts::percentPassed(long long begin, long long end) {
    // An empty or reversed span counts as finished, which also avoids dividing by zero.
    if (end <= begin) return 100;
    // Nothing is clamped: for 100 to 200, a clock at 150 gives 50 and at 250 gives 150.
    return 100.0 * static_cast<double>(g_clock->getCurServerTime() - begin) / static_cast<double>(end - begin);
}
