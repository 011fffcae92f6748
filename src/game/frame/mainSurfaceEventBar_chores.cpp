/*
 * Derives the states of training, healing and research from the data of the player's buildings.
 * Training and healing go through stateOf, which compares the finish time with the server's clock,
 * while research has its own rule.
 */
#include "game/frame/mainSurfaceEventBar_chores.h"

#include "core/clock.h"
#include "core/localization.h"
#include "doors/barracks.h"
#include "state/Science.h"

namespace chores {
namespace {

// The order decides: without work the state is idle whatever the finish time, and finished work no
// longer asks for help.
State stateOf(const PlayerBuild& building, long long count, bool needsHelp = false) {
    if (count == 0) return State::idle;
    if (g_clock->getCurServerTime() >= building.work_finish_time) return State::finished;
    return needsHelp ? State::askHelp : State::working;
}

}  // namespace

Job jobOf(const Camp& camp) {
    const auto building = g_PlayerBuildMode->FindBuild_OriginID(camp.kind);
    if (!building) return {State::missing};
    const auto work = SoldierTraningLayer::jobOf(*building);
    const std::string level = work.level > 0 ? g_tr("levelNum", {{"lv", work.level}}) : "";
    return {stateOf(*building, work.num), work.num, level + work.name, building};
}

Job getTreatStatus() {
    const auto hospital = g_PlayerBuildMode->FindBuild_OriginID(m_BuildOriginType::hospital);
    if (!hospital) return {};
    long long count = 0;
    for (const WorkContent::Wounded& wounded : hospital->work_content.soldier) count += wounded.num;
    return {stateOf(*hospital, count, g_PlayerBuildMode->CheckHospitalNeedHelp()), count, "", hospital};
}

// Never gives finished: research counts as running, or as asking for help, as long as the current
// science has a name.
State getScienceStatus() {
    if (!g_PlayerBuildMode->FindBuild_OriginID(m_BuildOriginType::institute)) return State::idle;
    if (Science::instance().getLearningScience().name.empty()) return State::idle;
    return g_PlayerBuildMode->CheckInstituteNeedHelp() ? State::askHelp : State::working;
}

}  // namespace chores
