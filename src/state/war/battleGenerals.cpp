/*
 * Finds one of the player's generals in the state of the chosen war.
 */
#include "state/war/battleGenerals.h"

#include "state/war/WarState.h"

namespace {
GeneralMode::General generalIn(War war, int generalId) {
    WarState& state = warState(war);
    // getGeneralById() reads held data only, so GetData() comes first and may wait for the server.
    return state.generals.GetData() ? state.getGeneralById(generalId) : nullptr;
}
}  // namespace

GeneralMode::General battleGenerals::getCrossGeneralById(int generalId) { return generalIn(War::guild, generalId); }
GeneralMode::General battleGenerals::getCityBattleGeneralById(int generalId) { return generalIn(War::city, generalId); }
