/*
 * Derives the state of the alliance's contests from their times and the server's clock; no state
 * is stored. Look-ups of contest records first pass known(), which may also send a quiet request
 * for newer times. A missing record travels on as null and ends up as closed. The checks for
 * single contests also need the surrounding activity to be open.
 */
#include "state/AllianceMissionMode.h"

#include "core/clock.h"
#include "core/localization.h"
#include "host/fresh.h"
#include "state/ActivityData.h"
#include "state/AllianceMissionData.h"
#include "state/ready.h"

namespace AllianceMissionMode {
namespace {

// The start belongs to the span and the end does not: a span from 100 to 200 runs at 100 and is
// over at 200.
bool runs(std::int64_t start, std::int64_t end) {
    const std::int64_t now = g_clock->getCurServerTime();
    return start <= now && now < end;
}

constinit host::Fresh<std::int64_t> m_renewAt;

// Whether the contests are known. When all of them are over, the server is asked now and then for the next ones.
bool known() {
    constexpr int rest = 300;
    if (!ready(*g_allianceMissionData)) return false;
    const std::int64_t now = g_clock->getCurServerTime();
    const auto isOver = [now](const auto& mission) { return mission.second.activityEndTime <= now; };
    // An empty map also counts as all over, so an answer without contests is asked for again. The
    // next time is set before the request goes out, so calls during the wait don't send another
    // one.
    if (now >= *m_renewAt && std::ranges::all_of(*g_allianceMissionData->held(), isOver)) {
        *m_renewAt = now + rest;
        g_allianceMissionData->request({}, Busy::quiet);
    }
    // The old records still count while newer ones are on their way.
    return true;
}

std::string inOneUnit(std::int64_t seconds) {
    constexpr std::pair<int, const char*> units[] = {{86400, "day"}, {3600, "hour"}, {60, "minute"}};
    // The largest unit that fits is rounded up: 90000 seconds give 2 days, and 3599 seconds give
    // 60 minutes.
    for (const auto& [length, name] : units)
        if (seconds >= length) return std::to_string((seconds + length - 1) / length) + g_tr(name);
    return std::to_string(seconds) + g_tr("second");
}

bool isMissonValid(int type) { return isActOpen() && getMissionState(getMissionData(type).get()) == opening; }

}  // namespace

int getValidMission() {
    if (!known()) return 0;
    int first = 0;
    const auto& missions = *g_allianceMissionData->held();
    for (const auto& [type, mission] : missions) {
        // The map runs by ascending type, so the lowest type wins if several contests run at once.
        if (getMissionState(&mission) == opening) return type;
        if (first == 0 || mission.activityStartTime < missions.at(first).activityStartTime) first = type;
    }
    return first;
}

std::shared_ptr<const AllianceMission> getMissionData(int missionType) {
    if (!known()) return nullptr;
    const auto& missions = g_allianceMissionData->held();
    const auto mission = missions->find(missionType);
    // The pointer shares ownership of the whole map, so the record stays valid for as long as the
    // caller holds it.
    return mission == missions->end() ? nullptr : std::shared_ptr<const AllianceMission>(missions, &mission->second);
}

missionStateEnum getMissionState(const AllianceMission* record) {
    if (!record) return closed;
    if (runs(record->activityStartTime, record->activityEndTime)) return opening;
    return g_clock->getCurServerTime() < record->activityStartTime ? waitToOpen : closed;
}

std::string getTimeString(int missionType) {
    const auto mission = getMissionData(missionType);
    const missionStateEnum state = getMissionState(mission.get());
    if (!mission || state == opening) return {};
    if (state == closed) return g_tr("waitingForOpen");
    return g_tr("openInTime", {{"time", inOneUnit(mission->activityStartTime - g_clock->getCurServerTime())}});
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
