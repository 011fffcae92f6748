/*
 * Gathers the player's side on the world map from two models; without a held player it keeps the
 * defaults.
 */
#include "state/map/mapSide.h"

#include "state/AllianceMode.h"
#include "state/PlayerMode.h"

MapSide worldSide() {
    const auto me = g_PlayerMode->held();
    if (!me) return {};
    return {.player = me->id,
            .side = g_AllianceMode->getGuildId(),
            .home = {me->x, me->y},
            .shieldEnd = me->avoid_battle_time};
}
