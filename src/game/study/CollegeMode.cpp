/*
 * Sends the requests of the study hall and gathers the player's studies, generals, building level
 * and bought slots into one Studies value. The calls that change a study go through after(), which
 * sends the change and then reads everything again. buyPosition() reports just success, so its
 * caller has to keep the count up to date.
 */
#include "game/study/CollegeMode.h"

#include "state/PlayerBuildMode.h"
#include "state/PlayerMode.h"

namespace CollegeMode {
namespace {

// An empty result can also mean that the change was made and the reading after it failed.
std::optional<Studies> after(std::string_view method, Json fields = Json::object()) {
    return g_vhHttp->ask(method, std::move(fields)) ? getBasicData() : std::nullopt;
}

}  // namespace

std::optional<Studies> getBasicData() {
    constexpr int studyBuilding = 13;
    const Reply reply = g_vhHttp->ask("/data/index/", {{"name", {"PlayerBuild", "PlayerStudy"}}});
    if (!reply) return {};
    Studies studies{.entries = reply.data["PlayerStudy"].as<std::vector<PlayerStudy>>()};
    reply.data["PlayerBuild"].each([&](auto, const Value& record) {
        // Without a record of this building the level stays 0.
        if (const auto build = record.as<PlayerBuild>(); build.origin_build_id == studyBuilding)
            studies.level = build.build_level;
    });
    // Missing generals or player data don't fail the call; the fields keep their empty list and 0.
    if (const auto generals = g_GeneralMode->GetData()) studies.generals = *generals;
    if (const auto player = g_PlayerMode->GetData()) studies.bought = player->study_pay_num;
    return studies;
}

std::optional<Studies> finish() { return after("Study/finish"); }

std::optional<Studies> study(int position, int option) {
    return after("Study/begin", {{"position", position}, {"type", option}});
}

std::optional<Studies> accelerate(int position) { return after("Study/accelerate", {{"position", position}}); }

std::optional<Studies> setGeneral(int position, int generalId) {
    return after("Study/setGeneral", {{"position", position}, {"generalId", generalId}});
}

bool buyPosition() { return g_vhHttp->ask("Study/buyPosition").ok; }

}  // namespace CollegeMode
