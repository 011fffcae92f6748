/*
 * Computes the player's waits from a WarState and sends the orders that more than one part of a
 * battle map needs. No result is stored here, so a caller that shows a countdown has to ask again
 * after the state changes. A successful revive() on a shown map ends in goHome().
 */
#include "game/battle/battleOrders.h"

#include "core/localization.h"
#include "core/vhHttpEx.h"
#include "game/battle/BattleMap.h"
#include "game/battle/battleNews.h"
#include "state/war/WarState.h"

namespace battleOrders {

Wait reviveWait(const WarState& war) {
    const auto me = war.player.held();
    if (!me) return {};
    // The count of deaths goes into the length, so the wait must be computed again after each
    // death.
    const int length = data::reviveWait(war.mode.settings(), war.IsAttacker(), me->dead_times);
    return {me->dead_time + length + 1, length};  // one second later, so that the server has finished its own wait
}

Wait moveWait(const WarState& war) {
    const auto me = war.player.held();
    const auto side = war.side.held();
    // With a relocation of 300 and a buff of 60, a move at time 1000 ends the wait at 1240.
    // Without a player the end is 0, but the length is still given.
    const long long length = war.mode.settings().relocation - static_cast<long long>(side ? side->buff_relocation : 0);
    return {me ? me->change_location_time + length : 0, length};
}

bool isDead(const WarState& war) { return war.player.held() && war.player.held()->is_dead == 1; }

bool isTiedToGate(const WarState& war) { return war.mode.isCity() && war.IsDoorMap() && war.IsAttacker(); }

void goHome(War war) {
    BattleMap& map = battleMap(war);
    if (!map.shown()) return;
    map.closeSmallMenu();
    map.closeInputMenu();
    map.changeBigTileIndex_Manual(map.side().home, true);
}

void revive(War war, std::function<void(bool)> done) {
    const WarMode::Methods& methods = warMode(war).methods;
    const auto answered = [war, done = std::move(done)](const Reply& reply) {
        if (reply && battleMap(war).shown()) {
            battleMap(war).requestMapAllData_Manual();
            battleNews::tipMsg(g_tr("guild_war_fh_success"));
            goHome(war);
        }
        if (done) done(reply.ok);
    };
    g_vhHttp->post(warState(war).IsDoorMap() ? methods.siegeRevive : methods.meleeRevive, Json::object(), answered,
                   Busy::yes);
}

}  // namespace battleOrders
