#include "doors/tasks.h"

#include "core/Consts.h"
#include "core/gameCommon.h"
#include "core/localization.h"
#include "data/tables.h"
#include "doors/frame.h"
#include "standin/records.h"
#include "state/PlayerBuildMode.h"
#include "state/PlayerMode.h"
#include "state/TaskMode.h"
#include "state/requestManager.h"
#include "tests/play/in_game.h"
#include "tests/play/worlds.h"
#include "tests/state/state.h"

namespace tasks_test {

// Lets a test edit only the mission list of a grown player. The change is applied while the player
// is being prepared, so the client sees the result from its first request on.
PreparedWorld withTasks(std::function<void(standin::Json& missions)> change) {
    return aGrownPlayer([change](standin::Player& player) { change(player["PlayerMission"]); });
}

TEST(TaskWindow, ClaimsTheMainTaskAndShowsTheNext) {
    Play play(withTasks([](auto& missions) { missions[0]["status"] = int(TaskStatusType::COMPLETE); }));
    g_TaskMode->GetData();
    // The id is kept because claiming replaces the main task, and the new one is compared with it.
    // A main task can't be exchanged, hence no btn_refresh.
    const int first = g_TaskMode->getGuideMainTask()->config->id;
    TaskMainLayer::open();
    play.wait(0.1);
    EXPECT_FALSE(play.shows("btn_refresh"));
    play.tap("btn_award").wait(0.2);
    EXPECT_EQ(play.server.count("mission/getMissionReward"), 1);
    EXPECT_TRUE(play.sees(g_tr("tostAwardTitle")));
    const TaskPtr next = g_TaskMode->getGuideMainTask();
    ASSERT_TRUE(next);
    EXPECT_NE(next->config->id, first);
    EXPECT_TRUE(play.sees(g_tr(next->config->description)));
}

TEST(TaskLine, ShowsAboveTheMenuOutsideTheCity) {
    OnMap play;
    // The expected message is put together while the task is still current.
    const std::string objective = g_tr(g_TaskMode->getGuideMainTask()->config->mission_objectives),
                      word = g_tr("taskDoneOutside", {{"task", objective}});
    EXPECT_TRUE(play.shows("Panel_task"));
    // Sent as an event, without the server. The invitation takes the place of the task line, which
    // must come back once the invitations are cleared.
    g_gameCommon->dispatchEvent(Consts::CustomEvent::GuildInvite, toValue({{"guild", {{"id", 201}}}}));
    EXPECT_FALSE(play.shows("Panel_task")) << "an invitation lies there";
    mainSurfaceAllianceInvite::clearAllInvites();
    EXPECT_TRUE(play.shows("Panel_task"));
    play.player()["PlayerMission"][0]["status"] = int(TaskStatusType::COMPLETE);
    g_TaskMode->RequestData();
    EXPECT_TRUE(play.wait(0.3).sees(word)) << word;
    // Long enough for the message to disappear. The same finished task is then loaded a second
    // time and must not be announced again.
    play.wait(5);
    g_TaskMode->RequestData();
    EXPECT_FALSE(play.wait(0.3).sees(word)) << "said once";
    play.tap("Panel_task").wait(0.3);
    EXPECT_TRUE(play.shows("btn_award"));

    changeMapScene::changeToHome(true);
    EXPECT_FALSE(play.wait(0.3).shows("Panel_task"));
}

TEST(TaskLine, SaysWhyAWorkingBuildingCannotBeUpgraded) {
    constexpr int raiseHospital = 1142;
    for (const bool healed : {false, true}) {
        // The cast passes a plain value, so the lambda can use the local constant without
        // capturing it.
        InCity play(withTasks([](auto& missions) { missions[0]["mission_id"] = int(raiseHospital); }));
        if (healed) play.skip(3600);
        g_TaskMode->guideToMainTask();
        const std::string hospital =
            g_tr(g_data->build.find(g_data->mission.find(raiseHospital)->mission_target)->build_name);
        // The message is expected exactly when the hospital is still healing. With healed false it
        // must be seen, and after an hour, with healed true, it must not, so the two values always
        // differ.
        EXPECT_NE(play.wait(0.7).sees(g_tr("buildingAtWork", {{"name", hospital}})), healed);
    }
}

TEST(TaskWindow, RefreshesADailyTaskForGems) {
    Play play(withTasks([](auto& missions) { missions = {missions[1], missions[2]}; }));  // all main tasks are done
    TaskMainLayer::open();
    play.wait(0.1);
    // Both values are read before the refresh, which needs a confirmation, costs 20 gems and puts
    // another task with a progress of 0 in the first place.
    const long long gems = g_PlayerMode->getDiamonds();
    const int before = g_TaskMode->getAllDailyTasks().front()->config->id;
    play.tap("btn_refresh").wait(0.5).tap("btn_ok").wait(0.2);
    EXPECT_EQ(g_PlayerMode->getDiamonds(), gems - 20);
    EXPECT_NE(g_TaskMode->getAllDailyTasks().front()->config->id, before);
    EXPECT_TRUE(play.sees("0/" + std::to_string(g_TaskMode->getAllDailyTasks().front()->server.max_mission_number)));
}

TEST(TaskWindow, OffersNothingForYesterdaysTask) {
    Play play(withTasks([](auto& missions) {
        // Only one daily task remains, and it is dated long ago. The reward button still shows,
        // but the task can be neither exchanged nor pursued.
        missions = {missions[1]};
        missions[0]["date_limit"] = "2020-01-01";
    }));
    TaskMainLayer::open();
    play.wait(0.1);
    EXPECT_TRUE(play.shows("btn_award"));
    EXPECT_FALSE(play.shows("btn_refresh"));
    EXPECT_FALSE(play.shows("btn_go"));
}

TEST(TaskWindow, KnowsTodayByTheServersCalendarAtEveryHour) {
    constexpr int hour = 3600, day = 24 * hour;
    InCity play;
    for (const int serverHour : {1, 23}) {  // at one of these hours the date differs in nearly every other time zone
        // Goes to the given hour of the server's next day. At 10:00 with hour 1 it skips 24 + 1 -
        // 10 = 15 hours, to 01:00. The extra day keeps the skip positive when the hour has already
        // passed today.
        play.skip(day + serverHour * hour - g_clock->getCurServerTimeWithTimezone(now()) % day);
        g_TaskMode->RequestData();
        TaskMainLayer::open();
        const auto& dailies = dynamic_cast<ListView&>(*play.wait(0.1).find("ListView_left"));
        // Selects the first daily task, since btn_refresh belongs to those alone. The window is
        // closed at the end, so the second hour starts with a new one.
        play.tapAt(dailies.row(0)->toWorld({100, 30})).wait(0.1);
        EXPECT_TRUE(play.shows("btn_refresh")) << serverHour;
        play.tap("btn_close");
    }
}

TEST(TaskWindow, KeepsTheChosenTaskWhenOthersMoveUp) {
    InCity play;
    TaskMainLayer::open();
    const auto& dailies = dynamic_cast<ListView&>(*play.wait(0.1).find("ListView_left"));
    play.tapAt(dailies.row(0)->toWorld({100, 30})).wait(0.1);
    const std::string chosen = g_tr(g_TaskMode->getAllDailyTasks().front()->config->description);
    auto& missions = play.player()["PlayerMission"];
    // Swaps two daily tasks on the server, so the chosen one is no longer first. The window must
    // follow the task itself and not its row.
    std::swap(missions[1], missions[2]);
    g_TaskMode->RequestData();
    EXPECT_TRUE(play.wait(0.1).sees(chosen));
}

TEST(TaskWindow, IsEmptyWithoutTasks) {
    // An empty array rather than a missing list: the window must say that the main tasks are
    // finished and offer no reward.
    Play play(withTasks([](auto& missions) { missions = standin::Json::array(); }));
    TaskMainLayer::open();
    play.wait(0.1);
    EXPECT_TRUE(play.sees(g_tr("taskAllMainTaskFinishTitle")));
    EXPECT_FALSE(play.shows("btn_award"));
}

TEST(Tasks, CountWhatThePlayerDoes) {
    enum { collectTwice = 5062 };
    Play play(withTasks([](auto& missions) {
        missions = {missions[1]};
        // The daily task is turned into one that asks for two harvests, starting from none.
        missions[0].update({{"mission_id", int(collectTwice)},
                            {"mission_type", 8},
                            {"current_mission_number", 0},
                            {"max_mission_number", 2}});
    }));
    g_TaskMode->GetData();
    const int farm = g_PlayerBuildMode->FindBuild_OriginID(m_BuildOriginType::food)->position;
    for (const int status : {TaskStatusType::START, TaskStatusType::COMPLETE}) {
        // Gives the farm time to produce something, so that each harvest counts. The first brings
        // 1 of 2 and leaves the task at START, the second makes it COMPLETE.
        play.wait(600);
        g_vhHttp->ask("build/gainResource", {{"position", list({farm})}});
        EXPECT_EQ(g_TaskMode->getAllDailyTasks().front()->server.status, status);
    }
}

TEST(Tasks, BeginForAGrownPlayerWithOnesThatCanBeFinishedAtOnce) {
    InCity play;
    const int target = g_TaskMode->getGuideMainTask()->config->mission_target;
    // Finds a building that the main task still wants raised. Finishing its work at no cost must
    // complete the task right away, without a wait.
    const int place = g_PlayerBuildMode->FindBuild_lv_less_ConfigID(target)->position;
    constexpr int free = 2;
    EXPECT_TRUE(g_vhHttp->ask("build/accelerate", {{"position", place}, {"type", free}}).ok);
    EXPECT_EQ(g_TaskMode->getGuideMainTask()->server.status, TaskStatusType::COMPLETE);
}

TEST(WeeklyTask, ShowsTheProgressOfTheAlliance) {
    Play play(aGrownPlayer());
    TaskWeekBattle::open();
    play.wait(0.5);
    EXPECT_TRUE(play.sees("12/25"));

    // Replaces the server's answer from here on. Opening the window again asks anew, and the new
    // status must lead to the text about the changed camp instead of a count.
    play.server.answers["guild_mission/showguildmission"] = [](standin::Call& call) {
        call.data = {{"guildMission", {{"missionId", 3}, {"missionStatus", 3}, {"count", 0}}}};
    };
    TaskWeekBattle::open();
    play.wait(0.5);
    EXPECT_TRUE(play.sees(g_tr("weekBattleTaskCampChanged")));
}

TEST(WeeklyTask, IsRequestedAgainAfterALostAnswer) {
    InCity play;
    play.server.misbehave({.path = "showGuildMission", .kind = standin::World::Mischief::cut});
    TaskWeekBattle::open();
    play.wait(1);
    EXPECT_FALSE(play.sees("12/25"));
    // The window stays open. Catching up makes the client ask again, and the progress has to
    // appear without another tap.
    g_requestManager->caughtUp();
    EXPECT_TRUE(play.wait(0.3).sees("12/25"));
}

}  // namespace tasks_test
