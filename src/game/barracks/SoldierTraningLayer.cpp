/*
 * Opens the training window, reports what a camp or the workshop is busy with, and offers to end a
 * job's waiting time for gems. The reports find a building by its origin type and read its work
 * content through jobOf(). quickBuild() asks the player first and sends the request only after
 * consent.
 */
#include "doors/barracks.h"

#include "core/clock.h"
#include "core/localization.h"
#include "data/tables.h"
#include "game/barracks/TrainingWindow.h"
#include "kit/BaseLayer.h"
#include "kit/airBox.h"
#include "kit/msgBox.h"
#include "state/PlayerBuildMode.h"
#include "state/PlayerMode.h"

using SoldierTraningLayer::Job;

namespace {

// A building that the player lacks reads like an idle one: no name and 0.
Job jobIn(int camp) {
    const auto building = g_PlayerBuildMode->FindBuild_OriginID(camp);
    return building ? SoldierTraningLayer::jobOf(*building) : Job{};
}

}  // namespace

void SoldierTraningLayer::createLayer(int buildConfigId, int taskNum) {
    const auto building = g_PlayerBuildMode->FindBuild_origin_ConfigID(buildConfigId);
    // Nothing opens for a missing building or one that is being upgraded.
    if (!building || building->status == m_BuildStatus::levelUpIng) return;
    openWindow<TrainingWindow>(*building, taskNum);
}

Job SoldierTraningLayer::jobOf(const PlayerBuild& building) {
    const WorkContent& work = building.work_content;
    Job job{.num = std::max(work.num, 0)};
    // A trap id with a row wins over a soldier id. With neither, the name stays empty.
    if (const data::Trap* trap = g_data->trap.find(work.trapId)) {
        job.name = g_tr(trap->trap_name);
    } else if (const data::Soldier* soldier = g_data->soldier.find(work.soldierId)) {
        job.name = g_tr(soldier->soldier_name);
        job.level = soldier->soldier_level;
    }
    return job;
}

Job SoldierTraningLayer::getInfantryInfo() { return jobIn(m_BuildOriginType::infantry); }
Job SoldierTraningLayer::getCavalryInfo() { return jobIn(m_BuildOriginType::cavalry); }
Job SoldierTraningLayer::getArcherInfo() { return jobIn(m_BuildOriginType::archers); }
Job SoldierTraningLayer::getCatapultsInfo() { return jobIn(m_BuildOriginType::car); }
Job SoldierTraningLayer::getTrapInfo() { return jobIn(m_BuildOriginType::workshop); }

void SoldierTraningLayer::quickBuild(const PlayerBuild& building, std::string_view method,
                                     std::function<void()> callback) {
    const long long left = building.work_finish_time - g_clock->getCurServerTime();
    if (left <= 0) return;
    // Judged when the question opens; the callback uses this result.
    const bool affordable = g_PlayerMode->getDiamonds() >= data::gemsForSecondsLeft(static_cast<double>(left));
    // The callback owns copies of the position, method and follow-up, since the player may answer
    // after this call has returned.
    g_msgBox->showSpeedUp(
        building.work_finish_time, g_tr("speedUpTrainingCD"),
        [=, place = building.position, method = std::string(method), callback = std::move(callback)](long long) {
            if (!affordable) return toast("no_enough_money", Ctp::error);
            const Reply reply = g_vhHttp->ask(method, {{"position", place}, {"type", 1}});
            if (reply && callback) callback();
        });
}
