#include "state/unionMoveCity.h"

#include <cmath>

#include "core/clock.h"
#include "data/settings.h"
#include "state/AllianceMode.h"
#include "state/BagMode.h"
#include "state/PlayerMode.h"

bool gameTools::canUseUnionMoveCity(int x, int y) {
    constexpr int unableProtection = 100, order = 21400;  // a setting, an item
    constexpr double near = 50;
    const auto player = g_PlayerMode->GetData();
    if (!player || g_clock->getCurServerTime() - player->attack_time <= data::setting(unableProtection) * 3600)
        return false;
    if (g_AllianceMode->getGuildId() == 0 || g_BagMode->findItemNumberById(order) == 0) return false;
    const auto leader = g_AllianceMode->getLeaderInfo();
    return leader && std::hypot(x - leader->Player.x, y - leader->Player.y) <= near;
}
