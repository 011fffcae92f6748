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

void GameCommon::addEventHandler(int event, Handler handler, const void* owner) {
    subscribe({event, owner, false, {}, std::move(handler)});
}

void GameCommon::addEventHandler(int event, Handler handler, const void* owner, host::Life life) {
    subscribe({event, owner, true, std::move(life), std::move(handler)});
}

void GameCommon::subscribe(Subscription subscription) {
    std::erase_if(subscriptions_, [](const auto& s) { return s->bound && s->life.expired(); });
    if (subscription.handler) subscriptions_.push_back(std::make_shared<Subscription>(std::move(subscription)));
}

void GameCommon::dispatchEvent(int event, const Value& data) {
    const auto walk = subscriptions_;  // handlers come and go while they are called
    for (const auto& s : walk) {
        if (s->event != event || !s->handler) continue;
        const auto alive = s->life.lock();
        if (s->bound && !alive) continue;
        const Handler handler = s->handler;
        host::guarded("event", [&] { handler(data); });
    }
}

void GameCommon::removeEventHandler(int event, const void* owner) {
    const auto found =
        std::ranges::find_if(subscriptions_, [&](const auto& s) { return s->event == event && s->owner == owner; });
    if (found == subscriptions_.end()) return;
    (*found)->handler = nullptr;
    subscriptions_.erase(found);
}

void GameCommon::removeAllEventHandlers(const void* owner) {
    std::erase_if(subscriptions_, [owner](const auto& s) {
        if (s->owner != owner) return false;
        s->handler = nullptr;
        return true;
    });
}

void GameCommon::vhNetInit() {
    g_vhNet->onHealth = [this](bool isPoor) {
        dispatchEvent(CustomEvent::PoorNetWork, toValue({{"is_poor", isPoor}}));
        if (!isPoor) onLogin();
    };
    g_vhNet->registMsgCallback(NetMsg::ServerPushRsp, this, [this](const Value& push) { onServerPush(push); });
    g_vhNet->open(g_session->netHost);
}

void GameCommon::vhNetDeinit() { g_vhNet->disConnect(); }

void GameCommon::onServerPush(const Value& push) {
    const std::string type = push["type"].text();
    for (const PushEvent& row : pushEvents)
        if (row.type == type) return dispatchEvent(row.event, push);
    for (const auto& [name, act] : pushActions)
        if (name == type) return act(push);
}
