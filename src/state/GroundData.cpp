/*
 * Asks the server for named blocks of data and hands the answer to the request manager. The public
 * functions differ in their lists of blocks and in how they show waiting; all go through request,
 * which ends with a signal and then the caller's callback.
 */
#include "state/GroundData.h"

#include "state/requestManager.h"
#include "state/war/WarMode.h"

void GroundData::request(const std::vector<std::string>& blocks, Busy busy, Done done) {
    const auto take = [this, done = std::move(done)](const Reply& reply) {
        // The models are updated before the signal, so that its listeners already read the new
        // armies.
        if (reply) {
            g_requestManager->onRequestAutoUpdate(reply.data);
            changed();
        } else {
            failed();
        }
        if (done) done(reply.ok);
    };
    g_vhHttp->post("data/index", {{"name", blocks}}, take, busy);
}

void GroundData::RequestSycData(Done done, Busy busy) {
    request({"PlayerArmy", "PlayerArmyUnit"}, busy, std::move(done));
}

// The blocks come from the war's own mode, so the list isn't repeated here.
void GroundData::RequestSycCrossData(Done done, Busy busy) {
    request(warMode(War::guild).blocks(), busy, std::move(done));
}

void GroundData::RequestSycCrossBattleData(Done done) {
    request({"CrossPlayerArmy", "CrossPlayerArmyUnit", "CrossPlayerSoldier"}, Busy::yes, std::move(done));
}

void GroundData::RequestSycCityBattleData(Done done, Busy busy) {
    request(warMode(War::city).blocks(), busy, std::move(done));
}

void GroundData::RequestSycCityBattleBattleData(Done done) {
    request({"CityBattlePlayerArmy", "CityBattlePlayerArmyUnit", "CityBattlePlayerSoldier"}, Busy::yes,
            std::move(done));
}
