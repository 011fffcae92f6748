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

bool isMissonValid(int type) { return isActOpen() && getMissionState(getMissionData(type).get()) == opening; }

}  // namespace

int getValidMission() {
    if (!ready(*g_allianceMissionData)) return 0;
    int first = 0;
    const auto& missions = *g_allianceMissionData->held();
    for (const auto& [type, mission] : missions) {
        if (getMissionState(&mission) == opening) return type;
        if (first == 0 || mission.activityStartTime < missions.at(first).activityStartTime) first = type;
    }
    return first;
}

std::shared_ptr<const AllianceMission> getMissionData(int missionType) {
    if (!ready(*g_allianceMissionData)) return nullptr;
    const auto& missions = g_allianceMissionData->held();
    const auto mission = missions->find(missionType);
    return mission == missions->end() ? nullptr : std::shared_ptr<const AllianceMission>(missions, &mission->second);
}

missionStateEnum getMissionState(const AllianceMission* record) {
    if (!record) return closed;
    if (runs(record->activityStartTime, record->activityEndTime)) return opening;
    return g_clock->getCurServerTime() < record->activityStartTime ? waitToOpen : closed;
}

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
