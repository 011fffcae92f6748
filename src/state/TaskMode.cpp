#include "state/TaskMode.h"

#include "data/tables.h"
#include "state/PlayerBuildMode.h"
#include "state/PlayerMode.h"
#include "state/money.h"

namespace {

enum MenuButton { upgrade = 102, garrison = 103, speedUp = 104, formArmies = 115 };

// The ring button that speeds up the training in a camp of that kind.
int speedUpTraining(int kind) {
    switch (kind) {
        case m_BuildOriginType::infantry:
            return 129;
        case m_BuildOriginType::archers:
            return 133;
        case m_BuildOriginType::cavalry:
            return 131;
        case m_BuildOriginType::car:
            return 135;
        default:
            return 0;
    }
}

bool runs(const TaskModel& task) { return task.server.status == TaskStatusType::START; }
bool waitsForReward(const TaskModel& task) { return task.server.status == TaskStatusType::COMPLETE; }

}  // namespace

bool TaskMode::isMainTaskType(int type) { return data::isMainTask(type); }
bool TaskModel::isMain() const { return TaskMode::isMainTaskType(server.mission_type); }

void TaskMode::rebuild(const std::vector<PlayerMission>& block) {
    tasks_.clear();
    for (const PlayerMission& record : block) {
        if (const data::Mission* config = g_data->mission.find(record.mission_id))
            tasks_.push_back(std::make_shared<TaskModel>(record, config));
        else
            host::warnOnce("cannot found with task id:" + std::to_string(record.mission_id));
    }
}

template <class Test>
TaskPtr TaskMode::first(Test test) const {
    const auto found = std::ranges::find_if(tasks_, [&](const TaskPtr& task) { return task->isMain() && test(*task); });
    return found == tasks_.end() ? nullptr : *found;
}

TaskPtr TaskMode::getMainTask() const { return first(runs); }

TaskPtr TaskMode::getGuideMainTask() const {
    return first([](const TaskModel& task) { return runs(task) || waitsForReward(task); });
}

std::vector<TaskPtr> TaskMode::getAllTasks() const {
    const TaskPtr main = getGuideMainTask();
    std::vector<TaskPtr> list;
    for (const TaskPtr& task : tasks_)
        if (!task->isMain() || task == main) list.push_back(task);
    return list;
}

std::vector<TaskPtr> TaskMode::getAllDailyTasks() const {
    std::vector<TaskPtr> list;
    std::ranges::copy_if(tasks_, std::back_inserter(list), [](const TaskPtr& task) { return !task->isMain(); });
    return list;
}

int TaskMode::getTargetCreateBuildId() const {
    const TaskPtr task = getGuideMainTask();
    if (!task || !runs(*task)) return 0;
    const data::Build* build = g_data->build.find(task->config->mission_target);
    return build && build->build_level == 1 ? build->id : 0;
}

// ---- leading the player to the place of a task

void TaskMode::guideToBuildMainTask() {
    const TaskPtr task = getGuideMainTask();
    if (task && task->config->mission_type == 1 && runs(*task)) guideToMainTask(task);
}

void TaskMode::guideToMainTask(TaskPtr task) {
    if (!task) task = getMainTask();
    if (!task) return;
    if (waitsForReward(*task)) return getAward_Async(task);
    if (!runs(*task)) return;

    const data::Mission& mission = *task->config;
    if (mission.mission_type == data::postGeneral) return guideToMenu(mission.mission_target, garrison);
    if (mission.mission_type == data::fillArmy) return guideToMenu(mission.mission_target, formArmies);
    if (mission.mission_type == data::raiseArmy) return guideToSecondArmy(mission.mission_target);
    switch (mission.mission_target2) {
        case 0:
            if (mission.mission_target > 0) guideToBuild(mission.mission_target);
            break;
        case data::trainInfantry:
        case data::trainCavalry:
            guideToTraining(mission);
            break;
        case data::huntMonsters:
            guide.hunt(mission.mission_number);
            break;
        case data::doResearch:
            guide.research(mission.mission_number);
            break;
    }
}

void TaskMode::hint(int button) {
    const auto player = g_PlayerMode->GetData();
    if (!player) return;
    const bool needsHint = player->level < data::setting(data::Setting::mission_tips_level_show);
    guide.hintMenu(needsHint ? button : 0);  // 0 removes the mark of an earlier task
}

void TaskMode::guideToMenu(int buildId, int button) {
    if (const auto build = g_PlayerBuildMode->FindBuild_origin_ConfigID(buildId))
        guide.openPlace(build->position, [this, button] { hint(button); });
}

void TaskMode::guideToSecondArmy(int buildId) {
    if (const auto ground = g_PlayerBuildMode->FindBuild_origin_ConfigID(buildId)) guide.formArmy(ground->position, 2);
}

void TaskMode::guideToBuild(int buildId) {
    if (const auto build = g_PlayerBuildMode->FindBuild_lv_less_ConfigID(buildId)) {
        const int button = build->status == m_BuildStatus::levelUpIng ? speedUp : upgrade;
        return guide.openPlace(build->position, [this, button] { hint(button); });
    }
    const data::Build* first = PlayerBuildMode::FindBuildConfig_firstBuilding_ConfigID(buildId);
    const int place = first ? guide.emptyPlaceFor(first->id) : 0;
    if (!place) return;
    guide.openPlace(place, [this, id = first->id] { guide.preselect(id); });
}

void TaskMode::guideToTraining(const data::Mission& mission) {
    const auto camp = g_PlayerBuildMode->FindBuild_origin_ConfigID(mission.mission_target);
    if (!camp) return;
    if (camp->status == m_BuildStatus::default_) return guide.train(camp->position, mission.mission_number);
    const int button = camp->status == m_BuildStatus::levelUpIng ? speedUp : speedUpTraining(camp->origin_build_id);
    guide.openPlace(camp->position, [this, button] { hint(button); });
}

// ---- rewards

bool TaskMode::getAward(const TaskPtr& task) {
    // The rewards depend on the city's level, which the reply may raise. So they are looked up first.
    const auto drops = gameTools::getDropGroupByDropIdArray(task->config->drop);
    const Reply reply = g_vhHttp->ask("mission/getMissionReward", {{"current_id", task->server.id}});
    if (reply) awarded(drops);
    return reply.ok;
}

void TaskMode::getAward_Async(const TaskPtr& task) {
    const auto drops = gameTools::getDropGroupByDropIdArray(task->config->drop);
    const auto tell = [this, drops](const Reply& reply) {
        if (reply) awarded(drops);
    };
    g_vhHttp->post("mission/getMissionReward", {{"current_id", task->server.id}}, tell, Busy::yes);
}
