#pragma once
#include "data/values.h"
#include "state/model.h"

namespace data {
struct Mission;
}

namespace TaskStatusType {
enum { START, COMPLETE, FINISH, TOTAL_FINISH };  // running, reward waits, reward taken, the main line is at its end
}

// An entry of "PlayerMission".
struct PlayerMission {
    long long id{}, player_id{};
    int mission_type{}, mission_id{};
    int current_mission_number{}, max_mission_number{};  // no progress is shown for a goal of 0
    std::string date_limit;                              // a daily task's day: 2024-03-05
    int status{};                                        // TaskStatusType
};

// A task with its row. It never changes: the next store brings new ones.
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
    std::vector<TaskPtr> getAllTasks() const;  // what the task window lists: one main task and the daily ones
    std::vector<TaskPtr> getAllDailyTasks() const;
    TaskPtr getMainTask() const;         // the one that runs
    TaskPtr getGuideMainTask() const;    // the one that runs or whose reward waits
    int getTargetCreateBuildId() const;  // the building that the main task wants constructed, or 0

    void guideToBuildMainTask();
    void guideToMainTask(TaskPtr task = {});  // claims it, or leads to where it can be done

    bool getAward(const TaskPtr& task);  // waits
    void getAward_Async(const TaskPtr& task);
    host::Signal<const std::vector<data::DropTriple>&> awarded;

    // Where tasks are done; filled by wiring.
    struct Guide {
        // The home city, with the ring menu of that place; `then` follows once it is open.
        std::function<void(int place, std::function<void()> then)> openPlace = [](int, const auto&) {};
        std::function<void(int button)> hintMenu = [](int) {};  // the guide's ring on a button of that menu
        std::function<int(int buildId)> emptyPlaceFor = [](int) { return 0; };
        std::function<void(int buildId)> preselect = [](int) {};  // in the construction window
        std::function<void(int place, int soldiers)> train = [](int, int) {};
        std::function<void(int place, int army)> formArmy = [](int, int) {};
        std::function<void(int level)> hunt = [](int) {};  // the world map, a finger on its search button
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
