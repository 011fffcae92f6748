/*
 * Holds the table of work that the loading screen runs in order: first the requests to the server
 * and the setup of the session, then the picture sheets. A false result makes the caller repeat
 * the step and finally give up, so only steps that the game can't do without pass on their
 * failures. The others return true whatever happens.
 */
#include "game/login/loadingFunc.h"

#include "core/clock.h"
#include "core/gameCommon.h"
#include "core/session.h"
#include "core/vhHttpEx.h"
#include "doors/guide.h"
#include "game/login/sdkManager.h"
#include "host/channel.h"
#include "stage/picture.h"
#include "state/MailMode.h"
#include "state/requestManager.h"

namespace {

// Eight requests travel as one combined call, so the step succeeds or fails as a whole and a retry
// sends them all again.
bool requestCombo() {
    return g_requestManager->RequestCombo({
        {"King/getInfo"},
        {"Guild/comboGuildMemberInfo"},
        {"Lottery/checkPlayerLotteryInfo"},
        {"limit_match/showLimitMatch"},
        {"Player/getBuff"},
        {"Mail/getList", {{"type", MailMode::getPreReqMailTypeWhenEnter()}, {"direction", 0}, {"id", 0}}},
        {"Mail/getUnread"},
        {"common/lastWorldChatMsg"},
    });
}

bool connectNetServer() {
    // A player who signs in by user code only looks at another player's game, and must not take over that player's
    // pushes.
    if (g_session->loginUserCode.empty()) g_gameCommon->vhNetInit();
    return true;
}

// Tells the server where to send pushes. Without a push id there is nothing to report, and a
// failed request is ignored, because missing pushes must not keep the player out of the game. The
// badge is cleared only after the server's answer counts as a success.
bool SendNotificationClientID() {
    using namespace host::channel;
    const std::string id = sdkManager::getQuenTaClientId();
    if (services().platform == Platform::desktop || id.empty()) return true;

    const bool android = services().platform == Platform::android;
    const std::string token = android ? "" : call("getNotificationDeviceToken").value_or("");
    if (g_vhHttp->ask("player/updateClientId",
                      {{"clientId", id}, {"deviceToken", token}, {"deviceType", android ? 2 : 1}}))
        call("setBadge", "0");
    return true;
}

bool initGuide() {
    g_guideManager->resume();
    return true;
}

bool sheets(std::initializer_list<const char*> names) {
    for (const char* name : names) stage::loadSheet(name);
    return true;
}

// Loads numbered sheets and stops at the first that is missing.
bool sheets(const std::string& prefix, int first, int last) {
    // With first 4 and last 6 this tries the sheets 4, 5 and 6. If 5 is missing, 6 isn't tried,
    // and the step still succeeds.
    for (int number = first; number <= last; ++number)
        if (!stage::loadSheet(prefix + std::to_string(number))) break;
    return true;
}

constexpr loadingFunc::Step all[] = {
    {"ntpServerTime", [] { return g_clock->ntpServerTime(); }},
    {"requestCombo", requestCombo},
    {"requestDataIndex", [] { return g_requestManager->RequestPlayer(); }},
    {"connectNetServer", connectNetServer},
    {"SendNotificationClientID", SendNotificationClientID},
    {"initGuide", initGuide},
    {"loadingMapRes_1", [] { return sheets({"homeImage/homeImage"}); }},
    {"loadingMapRes_2",
     [] {
         return sheets({"animeFps/city/city", "animeFps/city/city_move"});
     }},
    {"loadingWorldRes_1", [] { return sheets({"worldmap/worldmap_image"}); }},
    {"loadingWorldRes_2", [] { return sheets("worldmap/map_build_", 1, 3); }},
    {"loadingWorldRes_3", [] { return sheets("worldmap/map_build_", 4, 6); }},
    {"loadingWorldRes_4", [] { return sheets("worldmap/map_build_", 7, 10); }},
    {"loadingWorldRes_5", [] { return sheets("animeFps/battle/battle_", 1, 3); }},
    {"loadingWorldRes_6", [] { return sheets("animeFps/battle/battle_", 4, 6); }},
    {"loadingWorldRes_7", [] { return sheets("animeFps/battle/battle_", 7, 10); }},
};

}  // namespace

std::span<const loadingFunc::Step> loadingFunc::steps() { return all; }
