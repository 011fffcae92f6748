#include "state/AllianceMissionMode.h"

#include "core/clock.h"
#include "state/ActivityData.h"
#include "state/AllianceMissionData.h"
#include "state/ready.h"

namespace AllianceMissionMode {
namespace {

bool runs(std::int64_t start, std::int64_t end) {
    const std::int64_t now = g_clock->getCurServerTime();
    return start <= now && now < end;
}

bool isMissonValid(int type) {
    if (!isActOpen() || !ready(*g_allianceMissionData)) return false;
    const auto& missions = *g_allianceMissionData->held();
    const auto mission = missions.find(type);
    return mission != missions.end() && runs(mission->second.activityStartTime, mission->second.activityEndTime);
}

}  // namespace

bool isActOpen() {
    constexpr int allianceMissions = 1003;
    if (!ready(*g_activityData)) return false;
    const auto& open = *g_activityData->held();
    const auto entry = std::ranges::find(open, allianceMissions, &ActivityEntry::activity_id);
    return entry != open.end() && runs(entry->start_time, entry->end_time);
}

bool isTreasureFightValid() { return isMissonValid(treasure_fight); }
bool isYellowTurbansValid() { return isMissonValid(yellow_turbans); }
bool isJuDianFightValid() { return isMissonValid(judian_fight); }

}  // namespace AllianceMissionMode
