/*
 * Gets the alliance's rallies and their number from one server method, where `justCounter` chooses
 * between the list and the bare count. The count is stored apart from the list and drives the tip.
 */
#include "state/BattleHallData.h"

#include "state/AllianceMode.h"

namespace {
constexpr char ralliesMethod[] = "Army/warArmyInfo";
}

BattleHallData::Ptr BattleHallData::GetData() {
    if (!held()) RequestData();
    return held();
}

void BattleHallData::RequestData(std::function<void()> done) {
    g_vhHttp->post(ralliesMethod, {{"justCounter", 0}}, [this, done = std::move(done)](const Reply& reply) {
        if (!reply || !accept(reply.data)) failed();
        // Runs after a failure too, so the caller's wait ends either way.
        if (done) done();
    });
}

void BattleHallData::RequestSycData(std::function<void()> counted) {
    if (!g_AllianceMode->getSelfHaveAlliance()) return;
    const auto answered = [this, counted = std::move(counted)](const Reply& reply) {
        // A failed reply keeps the last count and doesn't call `counted`.
        if (!reply) return;
        wars_ = static_cast<int>(reply.data["num"].integer());
        if (counted) counted();
    };
    g_vhHttp->post(ralliesMethod, {{"justCounter", 1}}, answered, Busy::quiet);
}

// The second test hides a count left over from an alliance that the player is no longer in.
bool BattleHallData::showTip() { return wars_ > 0 && g_AllianceMode->getSelfHaveAlliance(); }

void BattleHallData::forget() {
    Model::forget();
    wars_ = 0;
}
