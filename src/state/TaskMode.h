#pragma once
#include "data/values.h"
#include "state/model.h"

namespace data {
struct Mission;
}

namespace TaskStatusType {
enum { START, COMPLETE, FINISH, TOTAL_FINISH };  // running, reward can be taken, reward taken, all main tasks done
}

// An entry of the block "PlayerMission".
struct PlayerMission {
    long long id{}, player_id{};
    int mission_type{}, mission_id{};
    int current_mission_number{}, max_mission_number{};  // with a goal of 0 no progress is shown
    std::string date_limit;                              // day of a daily task, as 2024-03-05
    int status{};                                        // TaskStatusType
};

// A task with its row of the table. It never changes; each store makes new ones.
struct TaskModel {
    PlayerMission server;
    const data::Mission* config;  // never null

    bool isMain() const;
};
using TaskPtr = std::shared_ptr<const TaskModel>;

class TaskMode : public Model<std::vector<PlayerMission>> {
public:
    TaskMode() : Model("PlayerMission") {}

    static bool isMainTaskType(int type);
    std::vector<TaskPtr> getAllTasks() const;  // the tasks of the task window: one main task and the daily tasks
    std::vector<TaskPtr> getAllDailyTasks() const;
    TaskPtr getMainTask() const;         // the running one
    TaskPtr getGuideMainTask() const;    // the running one, or the one whose reward can be taken
    int getTargetCreateBuildId() const;  // the building to construct for the main task, or 0

    void guideToBuildMainTask();
    void guideToMainTask(TaskPtr task = {});  // takes its reward, or leads to the place of the task

    bool getAward(const TaskPtr& task);  // waits for the server
    void getAward_Async(const TaskPtr& task);
    host::Signal<const std::vector<data::DropTriple>&> awarded;

    // The places of tasks. Filled by app/wiring.cpp.
    struct Guide {
        // Opens the ring menu of a place in the home city. `then` runs when the menu is open.
        std::function<void(int place, std::function<void()> then)> openPlace = [](int, const auto&) {};
        std::function<void(int button)> hintMenu = [](int) {};  // marks a button of that menu
        std::function<int(int buildId)> emptyPlaceFor = [](int) { return 0; };
        std::function<void(int buildId)> preselect = [](int) {};  // selects a building in the construction window
        std::function<void(int place, int soldiers)> train = [](int, int) {};
        std::function<void(int place, int army)> formArmy = [](int, int) {};
        std::function<void(int level)> hunt = [](int) {};  // opens the world map and points at its search button
        std::function<void(int science)> research = [](int) {};
    } guide;

protected:
    void rebuild(const std::vector<PlayerMission>& block) override;

private:
    template <class Test>
    TaskPtr first(Test test) const;
    void hint(int button);
    void guideToMenu(int buildId, int button);
    void guideToSecondArmy(int buildId);
    void guideToBuild(int buildId);
    void guideToTraining(const data::Mission& mission);

    std::vector<TaskPtr> tasks_;
};

inline TaskMode* g_TaskMode = nullptr;
