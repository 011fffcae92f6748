/*
 * Answers look-ups of the city's buildings from three indexes: by kind, by place and by building
 * queue. rebuild() derives them from the map of buildings, and the look-ups call GetData() before
 * reading them. The indexes hold raw pointers into that map, so a changed building is stored as
 * part of a new map instead of being edited in place. The static config functions at the end work
 * without any player data.
 */
#include "state/PlayerBuildMode.h"

#include "core/clock.h"
#include "data/tables.h"
#include "state/AllianceMode.h"
#include "state/BuffMode.h"
#include "state/PlayerMode.h"

template <>
bool data::read(WorkContent& out, Element from) {
    if (isObject(from)) return readFields(&out, fieldsOf<WorkContent>(), from);
    // A null or a list leaves `out` as it was and still counts as read. Other values that are not
    // objects are taken as a bare science_id.
    return isNull(from) || isList(from) || read(out.science_id, from);  // the server sends an empty list for no work
}

void PlayerBuildMode::rebuild(const std::map<long long, PlayerBuild>& builds) {
    byKind_.clear();
    byPlace_.clear();
    inQueue_ = {};
    for (const auto& [id, build] : builds) {
        const data::Build* row = g_data->build.find(build.build_id);
        if (!row) host::warnOnce("no Build " + std::to_string(build.build_id));
        // Kind and level come from the table row; the values in the record serve only when the row
        // is missing.
        byKind_[row ? row->origin_build_id : build.origin_build_id].push_back(
            {row ? row->build_level : build.build_level, &build});
        // If two buildings claim one place, the one with the lower id keeps it, because the map is
        // walked by rising id.
        byPlace_.try_emplace(build.position, &build);
        // Queues 1 and 2 go to slots 0 and 1; the check on the index keeps other values from
        // writing outside the array.
        if (build.status == m_BuildStatus::levelUpIng && (build.queue_index == 1 || build.queue_index == 2))
            inQueue_[build.queue_index - 1] = &build;
    }
    // The look-ups rely on this order: front() is the lowest level, back() the highest, and
    // lower_bound needs sorted input. Equal levels stay in id order.
    for (auto& [kind, entries] : byKind_) std::ranges::stable_sort(entries, {}, &Entry::level);
}

// Does nothing until a first block is held. The edit is made on a copy, so the current map and the
// pointers into it stay intact until store().
void PlayerBuildMode::updateSingleBuildData(const Value& record, int place) {
    if (!held()) return;
    auto builds = std::make_shared<std::map<long long, PlayerBuild>>(*held());
    if (const long long id = record["id"].integer())
        (*builds)[id] = record.as<PlayerBuild>();
    else if (const auto old = FindBuild_Place(place))
        builds->erase(old->id);
    store(std::move(builds));
    // This and the signal come after store(), so that handlers which look up the place find the
    // new state.
    g_BuffMode->RequestGeneralBuffAsync(place);
    placeChanged(place);
}

// Returns a reference, hence the static empty list for an unknown kind. Don't keep the reference
// across a rebuild, which clears the index.
const std::vector<PlayerBuildMode::Entry>& PlayerBuildMode::ofKind(int kind) {
    static const std::vector<Entry> none;
    GetData();
    const auto found = byKind_.find(kind);
    return found == byKind_.end() ? none : found->second;
}

PlayerBuildMode::Build PlayerBuildMode::FindBuild_ID(long long id) {
    const Ptr builds = GetData();
    if (!builds) return nullptr;
    const auto found = builds->find(id);
    return found == builds->end() ? nullptr : part(&found->second);
}

PlayerBuildMode::Build PlayerBuildMode::FindBuild_Place(int place) {
    GetData();
    const auto found = byPlace_.find(place);
    return found == byPlace_.end() ? nullptr : part(found->second);
}

PlayerBuildMode::Build PlayerBuildMode::FindBuild_OriginID(int kind) { return FindBuild_high_OriginID(kind); }

PlayerBuildMode::Build PlayerBuildMode::FindBuild_high_OriginID(int kind) {
    const auto& builds = ofKind(kind);
    // Among buildings of equal level this picks the one with the highest id.
    return builds.empty() ? nullptr : part(builds.back().build);
}

PlayerBuildMode::Build PlayerBuildMode::FindBuild_low_OriginID(int kind) {
    const auto& builds = ofKind(kind);
    return builds.empty() ? nullptr : part(builds.front().build);
}

std::vector<PlayerBuildMode::Build> PlayerBuildMode::FindBuild_Table_OriginID(int kind) {
    std::vector<Build> result;
    for (const Entry& entry : ofKind(kind)) result.push_back(part(entry.build));
    return result;
}

PlayerBuildMode::Build PlayerBuildMode::FindBuild_ConfigID(int configId) {
    const data::Build* row = g_data->build.find(configId);
    if (!row) return nullptr;
    const auto& builds = ofKind(row->origin_build_id);
    const auto found = std::ranges::find(builds, row->build_level, &Entry::level);
    return found == builds.end() ? nullptr : part(found->build);
}

PlayerBuildMode::Build PlayerBuildMode::FindBuild_origin_ConfigID(int configId) {
    const data::Build* row = g_data->build.find(configId);
    return row ? FindBuild_OriginID(row->origin_build_id) : nullptr;
}

int PlayerBuildMode::FindBuildCount_lv_more_ConfigID(int configId) {
    const data::Build* row = g_data->build.find(configId);
    if (!row) return 0;
    // With levels 3, 5 and 8 and a row of level 5, the count is 2.
    return static_cast<int>(std::ranges::count_if(ofKind(row->origin_build_id),
                                                  [&](const Entry& entry) { return entry.level >= row->build_level; }));
}

PlayerBuildMode::Build PlayerBuildMode::FindBuild_lv_less_ConfigID(int configId) {
    const data::Build* row = g_data->build.find(configId);
    if (!row) return nullptr;
    const auto& builds = ofKind(row->origin_build_id);
    // `above` is the first building at or over the level, so the one before it is the highest
    // below. With levels 3, 5 and 8, asking for 5 gives 3, and asking for 3 gives null.
    const auto above = std::ranges::lower_bound(builds, row->build_level, {}, &Entry::level);
    return above == builds.begin() ? nullptr : part(std::prev(above)->build);
}

PlayerBuildMode::Build PlayerBuildMode::FindBuild_InFree() {
    GetData();
    return part(inQueue_[0]);
}

PlayerBuildMode::Build PlayerBuildMode::FindBuild_InCharge() {
    GetData();
    return part(inQueue_[1]);
}

int PlayerBuildMode::getMainCityBuilding_lv() { return levelOfKind(m_BuildOriginType::mainCity); }

// Being static, it reaches the buildings through the global, which must be set before the first
// call.
int PlayerBuildMode::levelOfKind(int kind) {
    const auto& builds = g_PlayerBuildMode->ofKind(kind);
    return builds.empty() ? 0 : builds.back().level;
}

bool PlayerBuildMode::FindBuildIsWorkFinish_ID(long long id) {
    const Build build = FindBuild_ID(id);
    // The status can still be `working` after the end, so the time decides; at exactly the finish
    // time the work does not count as finished.
    return build && build->status == m_BuildStatus::working && build->work_finish_time < g_clock->getCurServerTime();
}

bool PlayerBuildMode::CheckFreeBuildEnd_ID(long long id) {
    const Build build = FindBuild_ID(id);
    // With an allowance of 300 seconds, 299 left gives true and 300 gives false.
    return build && build->status == m_BuildStatus::levelUpIng &&
           build->build_finish_time - g_clock->getCurServerTime() < g_PlayerMode->getReduceBuildTime();
}

// Looks only at the highest building of the kind, and is false without an alliance.
bool PlayerBuildMode::needsHelp(int kind, m_BuildNeedHelpType help) {
    const Build build = FindBuild_OriginID(kind);
    return build && build->need_help == help && g_AllianceMode->getSelfHaveAlliance();
}

bool PlayerBuildMode::CheckHospitalNeedHelp() {
    return needsHelp(m_BuildOriginType::hospital, m_BuildNeedHelpType::treatment);
}

bool PlayerBuildMode::CheckInstituteNeedHelp() {
    return needsHelp(m_BuildOriginType::institute, m_BuildNeedHelpType::research);
}

const data::Build* PlayerBuildMode::FindBuildConfig_firstBuilding_ConfigID(int configId) {
    const data::Build* row = g_data->build.find(configId);
    // A row whose build_lv_sign is 1 is returned as it is; an unknown id gives null.
    return row && row->build_lv_sign != 1 ? data::firstConstruction(row->origin_build_id) : row;
}

const data::Build* PlayerBuildMode::FindBuildConfig_lv_1_ConfigID(int configId) {
    const data::Build* row = g_data->build.find(configId);
    return row ? data::buildAt(row->origin_build_id, 1) : nullptr;
}

const data::Build* PlayerBuildMode::FindBuildConfig_lv_Next_ConfigID(int configId) {
    const data::Build* row = g_data->build.find(configId);
    return row ? data::nextLevel(*row) : nullptr;
}

const data::Build* PlayerBuildMode::FindBuildConfig_firstBuilding_OriginID(int kind) {
    return data::firstConstruction(kind);
}
