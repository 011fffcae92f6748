// A newcomer who only does the tasks.
#include "core/Consts.h"
#include "core/clock.h"
#include "core/vhHttpEx.h"
#include "data/tables.h"
#include "game/city/homeMapLayer.h"
#include "host/clock.h"
#include "standin/land.h"
#include "standin/marches.h"
#include "state/ArmyMode.h"
#include "state/GeneralMode.h"
#include "state/PlayerMode.h"
#include "state/TaskMode.h"
#include "tests/play/play.h"
#include "tests/play/worlds.h"

namespace first_hour_test {

// Sends a request that must succeed and then reloads the buildings, because the helpers below read
// positions and finish times from them right afterwards. A refusal marks the test as failed but
// doesn't stop it, and the reply is returned all the same.
Reply ask(std::string_view method, const Json& fields = Json::object()) {
    Reply reply = g_vhHttp->ask(method, fields);
    EXPECT_TRUE(reply.ok) << method;
    g_PlayerBuildMode->RequestData();
    return reply;
}

// Goes one second past the given time, so that work ending then is surely over. At time 100,
// waiting until 160 advances the clock by 61.
void waitUntil(long long time) { host::clock::advance(static_cast<double>(time + 1 - g_clock->getCurServerTime())); }

// Upgrades the building and finishes each level when its last minutes are free.
void build(const data::Build& target) {
    // A building that doesn't stand yet is constructed in a clearing that suits it. After that it
    // can be found by its kind, and ask() has already reloaded the list.
    if (!g_PlayerBuildMode->FindBuild_OriginID(target.origin_build_id))
        ask("build/construct", {{"buildId", target.id}, {"position", homeMapLayer::getClearingWithBuildID(target.id)}});
    const int place = g_PlayerBuildMode->FindBuild_OriginID(target.origin_build_id)->position;
    // The level is read once and then counted here. From level 2 to a target of 4 the loop runs
    // twice.
    for (int level = PlayerBuildMode::levelOfKind(target.origin_build_id); level < target.build_level; ++level) {
        const long long end = ask("build/lvUp", {{"position", place}}).data["build_finish_time"].integer();
        // With 1000 seconds of work this waits 701 and leaves 299 for the accelerate call. With
        // less than 300 seconds the wait would lie in the past, so the maximum keeps the clock
        // from being turned back.
        waitUntil(std::max<long long>(end - 300, g_clock->getCurServerTime()));
        ask("build/accelerate", {{"position", place}, {"type", 2}});
    }
}

// The building must stand already. Its kind is the target without the last three digits, so 4001
// means kind 4. The soldiers have to be collected with finishRecruit after the time is up.
void train(const data::Mission& task, int soldier) {
    const int place = g_PlayerBuildMode->FindBuild_OriginID(task.mission_target / 1000)->position;
    ask("Soldier/recruit", {{"position", place}, {"soldierId", soldier}, {"num", task.mission_number}});
    waitUntil(g_PlayerBuildMode->FindBuild_Place(place)->work_finish_time);
    ask("soldier/finishRecruit", {{"position", place}});
}

void research(const data::Science& target) {
    ask("Science/begin", {{"scienceTypeId", target.science_type_id}, {"type", 1}});
    // The finish time belongs to the building, not to the science, and is fresh because ask()
    // reloads the buildings after Science/begin.
    waitUntil(g_PlayerBuildMode->FindBuild_OriginID(m_BuildOriginType::institute)->work_finish_time);
    ask("Science/finish");
}

// Sends the only army there, filled with soldiers, and waits for its return. Returns the seconds that it was away.
long long march(Play& play, std::string_view method, data::Value place) {
    // Time passes in steps of 10 seconds, so the result is a multiple of 10. The patience ends the
    // loop for an army that never returns, and its 7200 seconds exceed the limits that the callers
    // check.
    constexpr int step = 10, patience = 7200;
    // This bypasses ask(), which would count the refusal as a failure.
    g_vhHttp->ask("Army/fullfillSoldier", {{"armyPosition", 1}});  // is refused when no soldier is idle
    ask(method, {{"armyId", 501}, {"x", place["x"].integer()}, {"y", place["y"].integer()}});
    int out = 0;
    for (; !standin::marchesOf(play.player()).empty() && out < patience; out += step) {
        host::clock::advance(step);
        // The reload lets callers compare the lord's values, such as the gold, directly after the
        // march.
        g_PlayerMode->RequestData();
    }
    return out;
}

// Beats the robbers level by level, because each level opens only after the one before it.
void hunt(Play& play, int target) {
    const auto lord = g_PlayerMode->GetData();
    for (int level = lord->monster_lv + 1; level <= target; ++level) {
        // Areas are numbered row by row, and both divisions drop the remainder. If an area were
        // 100 wide and a row had 12 of them, x 250 and y 130 would give 1 * 12 + 2 = 14.
        const int area = lord->y / standin::areaSide * standin::areas + lord->x / standin::areaSide;
        const Reply found = ask("Map/findNpc", {{"level", level}, {"blockId", area}});
        EXPECT_LT(march(play, "map/gotoAttackNpc", found.data["npc"].at(0)), 4 * 60);
        // A failed assertion leaves just this function. The loop of the test then stops because it
        // checks HasFailure().
        ASSERT_EQ(g_PlayerMode->GetData()->monster_lv, level);
    }
}

// Idle means neither in an army nor posted to a building. The result is 0 when there is no such
// general.
int idleGeneral() {
    for (const PlayerGeneral& general : *g_GeneralMode->GetData())
        if (general.army_id == 0 && general.build_id == 0) return general.general_id;
    return 0;
}

int placeOf(int build) { return g_PlayerBuildMode->FindBuild_origin_ConfigID(build)->position; }

// The general and the soldiers go into the same unit of the second army, the general first.
void raiseSecondArmy(int soldiers) {
    ask("Army/setGeneral", {{"armyPosition", 2}, {"unitPosition", 1}, {"generalId", idleGeneral()}});
    ask("Army/setSoldier", {{"armyPosition", 2}, {"unitPosition", 1}, {"soldierId", 10001}, {"soldierNum", soldiers}});
}

// Three kinds of task are told by mission_type, the rest by mission_target2, and whatever is left
// is a building to raise. The meaning of mission_number depends on the kind: a number of soldiers,
// the id of a science or the level of the robbers.
void work(Play& play, const data::Mission& task) {
    if (task.mission_type == data::raiseArmy) return raiseSecondArmy(task.mission_number);
    if (task.mission_type == data::fillArmy) return void(ask("Army/fullfillSoldier", {{"armyPosition", 1}}));
    if (task.mission_type == data::postGeneral) {
        ask("build/setGeneral", {{"generalId", idleGeneral()}, {"position", placeOf(task.mission_target)}});
        return;
    }
    switch (task.mission_target2) {
        case data::trainInfantry:
            return train(task, 10001);
        case data::trainCavalry:
            return train(task, 20001);
        case data::doResearch:
            return research(*g_data->science.find(task.mission_number));
        case data::huntMonsters:
            return hunt(play, task.mission_number);
        default:
            return build(*g_data->build.find(task.mission_target));
    }
}

TEST(FirstHour, NoTaskIsDoneInAdvanceAndEachCanBeDone) {
    Play play(aNewPlayer());
    // The tutorial has the player recruit a general and put another one with soldiers into the army.
    ask("Pub/buyPrisoner", {{"generalId", 20103}});
    ask("Army/setGeneral", {{"armyPosition", 1}, {"unitPosition", 2}, {"generalId", idleGeneral()}});
    ask("Army/setSoldier", {{"armyPosition", 1}, {"unitPosition", 2}, {"soldierId", 10001}, {"soldierNum", 100}});
    const long long begin = g_clock->getCurServerTime();
    long long fifthLevelAt = 0;
    // A failed expectation must end the loop too, since a task that can't be done would otherwise
    // come up again forever.
    while (g_PlayerBuildMode->getMainCityBuilding_lv() < 8 && !HasFailure()) {
        g_TaskMode->RequestData();
        // The task is copied because the requests made while working on it may renew the client's
        // data.
        const auto task = *g_TaskMode->getGuideMainTask();
        SCOPED_TRACE(task.config->id);
        ASSERT_EQ(task.server.status, TaskStatusType::START);
        work(play, *task.config);
        // Taking the reward makes room for the next task, which the next turn loads.
        ask("mission/getMissionReward", {{"current_id", task.server.id}});
        // After the loop this holds the end of the last task that left the main building below
        // level 5, and that must lie within the first hour.
        if (g_PlayerBuildMode->getMainCityBuilding_lv() < 5) fifthLevelAt = g_clock->getCurServerTime();
    }
    EXPECT_LT(fifthLevelAt - begin, 3600);
}

TEST(FirstHour, ANewArmyCallsForGenerals) {
    Play play(aNewPlayer());
    ask("Army/setGeneral", {{"armyPosition", 1}, {"unitPosition", 2}, {"generalId", idleGeneral()}});
    // Both the armies and their units are reloaded, since the test changes the server's data
    // behind the client's back. The result is 0 when no army calls.
    const auto armyThatCalls = [] {
        g_ArmyMode->RequestData();
        g_ArmyUnitMode->RequestData();
        return g_ArmyMode->ShowPop() ? g_ArmyMode->getCurArmy() : 0;
    };
    EXPECT_EQ(armyThatCalls(), 0);
    play.player()["PlayerBuff"]["corps_in_control"]["v"] = 1;  // as after the research
    EXPECT_EQ(armyThatCalls(), 2);
}

TEST(FirstHour, EachLevelOfTheLordTakesAsManyTasksAsTheOneBeforeOrOneMore) {
    Play play(aNewPlayer());
    for (int level = 1, before = 2; level < 12; ++level) {
        int tasks = 0;
        // The loop gives up after one task more than the level before took. If that was 2, this
        // level may take 2 or 3, and after 3 the level must have risen.
        for (; g_PlayerMode->GetData()->level == level && tasks <= before; ++tasks) {
            standin::Json& task = play.player()["PlayerMission"][0];
            // The task is marked as done on the server's side, so only the reward counts here and
            // not the work.
            task["status"] = TaskStatusType::COMPLETE;
            ask("mission/getMissionReward", {{"current_id", task["id"].get<int>()}});
        }
        EXPECT_EQ(g_PlayerMode->GetData()->level, level + 1);
        // The exchange compares with the old number and stores the new one for the next level.
        EXPECT_GE(tasks, std::exchange(before, tasks)) << level;
    }
}

TEST(FirstHour, TheDetailsAndPowerOfTheLordFollowThePlayersActions) {
    Play play(aNewPlayer());
    const auto detail = [](const char* attribute) { return ask("player/playerInfoDetail").data[attribute].text(); };
    const auto power = [&] {
        std::string text = detail("1");
        // The number is shown in groups, and stoll would stop at the first comma: "12,345" would
        // be read as 12.
        std::erase(text, ',');
        return std::stoll(text);
    };
    constexpr const char *troopLimit = "30", *buildSpeed = "47";
    EXPECT_EQ(detail(troopLimit), "0%");
    EXPECT_EQ(detail(buildSpeed), "10%");  // from the VIP level
    const long long before = power();
    train({.mission_number = 20, .mission_target = 4001}, 10001);
    // The power of a soldier is given in ten-thousandths. Multiplying first keeps the fraction: 20
    // soldiers of 15'000 give 30, while dividing first would give 20.
    EXPECT_EQ(power(), before + 20 * g_data->soldier.find(10001)->power / 10'000);
    ask("Player/talentAdd", {{"talentTypeId", 1}});
    EXPECT_EQ(detail(troopLimit), "1%");
}

TEST(FirstHour, AGatheringArmyComesHomeOnceItIsLaden) {
    Play play(aNewPlayer());
    const long long gold = g_PlayerMode->GetData()->gold;
    const Reply mine = ask("Map/getResourcePosition", {{"type", int{data::m_MapOriginType::world_gold}}});
    EXPECT_LT(march(play, "map/gotoCollection", mine.data), 15 * 60);
    // The gold gained must equal the weight that the server's record holds for army 501, the one
    // that march() sends.
    EXPECT_EQ(g_PlayerMode->GetData()->gold - gold, play.player()["PlayerArmy"]["501"]["weight"]);
}

TEST(FirstHour, TheGeneralOfTheFirstWeeksPrizeIsNotOwnedYet) {
    Play play(aNewPlayer());
    EXPECT_FALSE(g_GeneralMode->getGeneralById(20106));
}

}  // namespace first_hour_test
