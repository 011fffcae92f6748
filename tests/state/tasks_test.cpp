/*
 * Checks which tasks are shown, where the guide leads the player for each, and how a reward is
 * claimed. SomeTasks supplies a small set of missions, buildings and drops, and the PlayerMission
 * block then refers to these missions by id. The guide acts through hooks, which the test replaces
 * so that they write their steps into a string. The order of the steps is therefore checked as
 * well.
 */
#include "core/Consts.h"
#include "state/TaskMode.h"
#include "tests/play/worlds.h"
#include "tests/state/state.h"

namespace tasks_test {

using namespace TaskStatusType;

struct SomeTasks : OwnTables {
    SomeTasks() {
        auto& t = *this;
        // Building 4 has two levels, so mission 1, which aims at 4002, can mean either building it
        // first or raising it.
        t->build.assign({{.id = 1001, .origin_build_id = 1, .build_level = 1},
                         {.id = 4001, .origin_build_id = 4, .build_lv_sign = 1, .build_level = 1},
                         {.id = 4002, .origin_build_id = 4, .build_level = 2}});
        t->mission.assign(
            {{.id = 1, .mission_type = 1, .mission_target = 4002},
             {.id = 2, .mission_type = 21, .mission_number = 20, .mission_target = 4001, .mission_target2 = 900001},
             {.id = 3, .mission_type = 20, .drop = {5}},
             {.id = 4, .mission_type = 1, .mission_target = 4001},
             {.id = 5, .mission_type = 25, .mission_number = 150, .mission_target = 4001},
             {.id = 6, .mission_type = 26, .mission_target = 4001},
             {.id = 7, .mission_type = 27, .mission_number = 50, .mission_target = 4001}});
        t->drop.assign({{.id = 5, .min_level = 1, .max_level = 99, .drop_data = {{2, 21401, 3, 0}}}});
        t->starting.assign({{.id = 49, .data = "10"}});
        t.ready();
    }
};

Json task(int mission, int type, int status) {
    // The record's id is 100 above the mission's, so a test can tell which of the two was sent.
    // The type given here may differ from the one in the table.
    return {{"id", 100 + mission}, {"mission_id", std::to_string(mission)}, {"mission_type", type}, {"status", status}};
}

std::vector<int> shown() {
    std::vector<int> ids;
    for (const TaskPtr& task : g_TaskMode->getAllTasks()) ids.push_back(task->config->id);
    return ids;
}

TEST(Tasks, ShowOneMainTaskAndTheDailyOnes) {
    Play play;
    SomeTasks tables;
    give("PlayerMission", {task(1, 1, COMPLETE), task(2, 21, START), task(3, 20, FINISH), task(77, 29, START)});
    // Of the two main tasks only the first is listed, followed by the daily one. Mission 77 has no
    // row and is left out.
    EXPECT_EQ(shown(), (std::vector{1, 3})) << "and none that the tables lack";
    EXPECT_EQ(g_TaskMode->getGuideMainTask()->config->id, 1);
    // The two getters may disagree: the guide holds on to the completed task 1, while this one
    // returns task 2, which is still running.
    EXPECT_EQ(g_TaskMode->getMainTask()->config->id, 2);

    give("PlayerMission", {task(1, 1, FINISH), task(2, 28, START)});
    EXPECT_EQ(shown(), std::vector{2});
    give("PlayerMission", list({task(1, 1, TOTAL_FINISH)}));
    EXPECT_TRUE(shown().empty());
    g_TaskMode->guideToMainTask();  // has no effect
    give("PlayerMission", Json::array());
    EXPECT_FALSE(g_TaskMode->getGuideMainTask());
}

TEST(Tasks, LeadToWhereTheyCanBeDone) {
    Play play;
    SomeTasks tables;
    std::string way;
    auto& guide = g_TaskMode->guide;
    // Calls `then` at once, so the steps that follow the opening land behind it in `way`.
    guide.openPlace = [&](int place, const auto& then) {
        way += "open " + std::to_string(place) + ";";
        then();
    };
    guide.hintMenu = [&](int button) { way += "hint " + std::to_string(button) + ";"; };
    // Only the first level, 4001, gets a free place. Mission 1 aims at 4002, so without a camp the
    // guide has to go back to the level that can be built.
    guide.emptyPlaceFor = [](int build) { return build == 4001 ? 3 : 0; };
    guide.preselect = [&](int build) { way += "select " + std::to_string(build) + ";"; };
    guide.train = [&](int place, int count) {
        way += "train " + std::to_string(place) + " " + std::to_string(count) + ";";
    };
    guide.formArmy = [&](int place, int army) {
        way += "army " + std::to_string(place) + " " + std::to_string(army) + ";";
    };

    const auto camp = [](int status) {
        give("PlayerBuild", {{"9",
                              {{"id", 9},
                               {"build_id", 4001},
                               {"origin_build_id", 4},
                               {"build_level", 1},
                               {"position", 8},
                               {"status", status}}}});
    };
    // Each record is given with type 1, so the differing ways come from the mission's type in the
    // table. Missions 2 and 6 lead nowhere without a camp, while mission 1 leads to an empty
    // place. The same camp gives another hint when its status differs, and at lord level 10 the
    // hint is 0 instead of 102.
    struct {
        int mission, lordLevel, campStatus;  // `campStatus` 0: there is no camp
        const char* way;
    } const cases[] = {
        {1, 5, 1, "open 8;hint 102;"},
        {1, 5, 2, "open 8;hint 104;"},
        {1, 10, 1, "open 8;hint 0;"},  // no other button either
        {1, 5, 0, "open 3;select 4001;"},
        {2, 5, 1, "train 8 20;"},
        {2, 5, 3, "open 8;hint 129;"},
        {2, 5, 0, ""},
        {5, 5, 1, "open 8;hint 115;"},
        {6, 5, 1, "open 8;hint 103;"},
        {6, 5, 0, ""},
        {7, 5, 1, "army 8 2;"},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(std::to_string(c.mission) + " with camp " + std::to_string(c.campStatus));
        give("Player", {{"id", 1}, {"level", c.lordLevel}});
        if (c.campStatus)
            camp(c.campStatus);
        else
            give("PlayerBuild", Json::array());
        give("PlayerMission", list({task(c.mission, 1, START)}));
        // Drops whatever the blocks above may have set off, so only the steps of the next call are
        // compared.
        way.clear();
        g_TaskMode->guideToMainTask();
        EXPECT_EQ(way, c.way);
    }
    give("PlayerMission", list({task(4, 1, START)}));
    EXPECT_EQ(g_TaskMode->getTargetCreateBuildId(), 4001);
}

TEST(Tasks, PayTheRewardOfTheRecordThatWasShown) {
    Play play(aNewPlayer());
    SomeTasks tables;
    play.server.answers["mission/getmissionreward"] = [](auto&) {};
    give("PlayerBuild", {{"1", {{"id", 1}, {"build_id", 1001}, {"origin_build_id", 1}, {"build_level", 1}}}});
    std::vector<data::DropTriple> got;
    g_TaskMode->awarded.on([&](auto& drops) { got = drops; });
    give("PlayerMission", {task(3, 20, COMPLETE), task(1, 1, START)});
    // Keeps the record itself, which has to stay usable after the next block no longer contains
    // it.
    const TaskPtr daily = g_TaskMode->getAllDailyTasks().front();
    give("PlayerMission", list({task(1, 1, START)}));  // the tasks were refreshed before the tap
    EXPECT_TRUE(g_TaskMode->getAward(daily));
    // 103 is the record's id, 100 + 3, and not the mission's id 3.
    EXPECT_EQ(play.server.last("mission/getmissionreward")["current_id"], 103);
    // The reward comes from the tables, as the answer is empty: mission 3 names drop 5, which fits
    // building level 1.
    EXPECT_EQ(got, (std::vector<data::DropTriple>{{2, 21401, 3}}));

    play.server.misbehave({.path = "getMissionReward", .kind = standin::World::Mischief::code, .number = 2});
    // Cleared so that an empty list proves that a failed claim announces nothing.
    got.clear();
    EXPECT_FALSE(g_TaskMode->getAward(daily));
    EXPECT_TRUE(got.empty());
}

}  // namespace tasks_test
