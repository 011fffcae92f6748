/*
 * Opens the push connection and passes on what arrives. A push is sorted by its type: those in the
 * table become events for the listeners, others go to the function registered under that name in
 * pushActions.
 */
#include "core/gameCommon.h"

#include "core/Consts.h"
#include "core/session.h"
#include "core/vhNet.h"

using namespace Consts;

namespace {

struct PushEvent {
    std::string_view type;
    int event;
};

// Several types may share an event. The whole push goes along with it, so listeners can still tell
// a world_chat from a guild_chat.
constexpr PushEvent pushEvents[] = {
    {"mail", CustomEvent::NewMail},
    {"world_chat", CustomEvent::Chat},
    {"guild_chat", CustomEvent::Chat},
    {"black_name", CustomEvent::Chat},
    {"battle_fight", CustomEvent::Chat},
    {"city_battle_chat", CustomEvent::Chat},
    {"camp_chat", CustomEvent::Chat},
    {"guild_help", CustomEvent::Guild_Help},
    {"queue", CustomEvent::Queue},
    {"player_target", CustomEvent::PlayerTarget},
    {"item", CustomEvent::Item},
    {"attacked", CustomEvent::Attacked},
    {"cancelattacked", CustomEvent::CloseTower},
    {"finishattacked", CustomEvent::CloseTower},
    {"kingpoint", CustomEvent::KingPoint},
    {"round_message", CustomEvent::MerryGoRound},
    {"invite_guild", CustomEvent::GuildInvite},
    {"guild_accept", CustomEvent::GuildAccept},
    {"guild_science", CustomEvent::GuildScience},
    {"apply_guild", CustomEvent::GuildApply},
    {"cross_pk_result", CustomEvent::PkRecive},
    {"cross", CustomEvent::GuildWarMapEvent},
    {"citybattle", CustomEvent::CityBattleMapEvent},
};

}  // namespace

void GameCommon::vhNetInit() {
    // Both handlers are set before open(), so that they are in place for the first report and the
    // first push.
    g_vhNet->onHealth = [this](bool isPoor) {
        dispatchEvent(CustomEvent::PoorNetWork, toValue({{"is_poor", isPoor}}));
        // This isn't limited to the first report: each one that isn't poor calls onLogin() again,
        // after the event.
        if (!isPoor) onLogin();
    };
    g_vhNet->registMsgCallback(NetMsg::ServerPushRsp, this, [this](const Value& push) { onServerPush(push); });
    g_vhNet->open(g_session->netHost);
}

void GameCommon::vhNetDeinit() { g_vhNet->disConnect(); }

void GameCommon::onServerPush(const Value& push) {
    const std::string type = push["type"].text();
    // The table comes first, so an action registered under one of its types is never called. A
    // type found in neither place is ignored.
    for (const PushEvent& row : pushEvents)
        if (row.type == type) return dispatchEvent(row.event, push);
    for (const auto& [name, act] : pushActions)
        if (name == type) return act(push);
}
