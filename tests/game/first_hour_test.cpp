// A newcomer who does what his tasks say, and nothing else.
#include "core/Consts.h"
#include "core/clock.h"
#include "core/vhHttpEx.h"
#include "data/tables.h"
#include "game/city/homeMapLayer.h"
#include "host/clock.h"
#include "state/TaskMode.h"
#include "tests/play/play.h"
#include "tests/play/worlds.h"

namespace {

Reply ask(std::string_view method, const Json& fields = Json::object()) {
    Reply reply = g_vhHttp->ask(method, fields);
    EXPECT_TRUE(reply.ok) << method;
    g_PlayerBuildMode->RequestData();
    return reply;
}

void waitUntil(long long time) { host::clock::advance(static_cast<double>(time + 1 - g_clock->getCurServerTime())); }

// The last minutes of an upgrade are free.
void build(const data::Build& target) {
    if (!g_PlayerBuildMode->FindBuild_OriginID(target.origin_build_id))
        ask("build/construct", {{"buildId", target.id}, {"position", homeMapLayer::getClearingWithBuildID(target.id)}});
    const int place = g_PlayerBuildMode->FindBuild_OriginID(target.origin_build_id)->position;
    for (int level = PlayerBuildMode::levelOfKind(target.origin_build_id); level < target.build_level; ++level) {
        const long long end = ask("build/lvUp", {{"position", place}}).data["build_finish_time"].integer();
        waitUntil(std::max<long long>(end - 300, g_clock->getCurServerTime()));
        ask("build/accelerate", {{"position", place}, {"type", 2}});
    }
}

void train(const data::Mission& task, int soldier) {
    const int place = g_PlayerBuildMode->FindBuild_OriginID(task.mission_target / 1000)->position;
    ask("soldier/recruit", {{"position", place}, {"soldierId", soldier}, {"num", task.mission_number}});
    waitUntil(g_PlayerBuildMode->FindBuild_Place(place)->work_finish_time);
    ask("soldier/finishRecruit", {{"position", place}});
}

void research(const data::Science& target) {
    ask("Science/begin", {{"scienceTypeId", target.science_type_id}, {"type", 1}});
    waitUntil(g_PlayerBuildMode->FindBuild_OriginID(m_BuildOriginType::institute)->work_finish_time);
    ask("Science/finish");
}

void work(Play& play, const data::Mission& task) {
    switch (task.mission_target2) {
        case data::trainInfantry:
            return train(task, 10001);
        case data::trainCavalry:
            return train(task, 20001);
        case data::doResearch:
            return research(*g_data->science.find(task.mission_number));
        case data::huntMonsters:
            play.server.players.begin()->second["Player"]["monster_lv"] = task.mission_number;
            return;
        default:
            return build(*g_data->build.find(task.mission_target));
    }
}

TEST(FirstHour, EveryTaskIsStillToDoAndCanBeDoneWithWhatThePlayerHas) {
    Play play(aNewPlayer());
    const long long begin = g_clock->getCurServerTime();
    long long fifthLevelAt = 0;
    while (g_PlayerBuildMode->getMainCityBuilding_lv() < 8 && !HasFailure()) {
        g_TaskMode->RequestData();
        const auto task = *g_TaskMode->getGuideMainTask();
        SCOPED_TRACE(task.config->id);
        ASSERT_EQ(task.server.status, TaskStatusType::START);
        work(play, *task.config);
        ask("mission/getMissionReward", {{"current_id", task.server.id}});
        if (g_PlayerBuildMode->getMainCityBuilding_lv() < 5) fifthLevelAt = g_clock->getCurServerTime();
    }
    EXPECT_LT(fifthLevelAt - begin, 3600);
}

}  // namespace
