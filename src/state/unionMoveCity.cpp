/*
 * Decides from data already held, without a request; missing player or leader data gives false.
 */
#include "state/unionMoveCity.h"

#include <cmath>

#include "core/clock.h"
#include "data/settings.h"
#include "state/AllianceMode.h"
#include "state/BagMode.h"
#include "state/PlayerMode.h"

bool gameTools::canUseUnionMoveCity(int x, int y) {
    constexpr int order = 21400;
    constexpr double near = 50;
    // The setting counts hours since the last attack: with 2, the item is refused up to and
    // including second 7,200.
    const auto player = g_PlayerMode->GetData();
    if (!player ||
        g_clock->getCurServerTime() - player->attack_time <= data::setting(data::Setting::unable_protection) * 3600)
        return false;
    if (g_AllianceMode->getGuildId() == 0 || g_BagMode->findItemNumberById(order) == 0) return false;
    const auto leader = g_AllianceMode->getLeaderInfo();
    return leader && std::hypot(x - leader->Player.x, y - leader->Player.y) <= near;
}
