/*
 * Holds the help requests, counts those the player can answer, and sends help. accept() stamps the
 * time of a good reply, and the home city's polling measures its interval from that stamp. Sending
 * help only tells the caller of success and does not change the held list.
 */
#include "state/PlayerHelpMode.h"

#include "core/clock.h"
#include "state/AllianceMode.h"
#include "state/PlayerMode.h"

namespace {
constexpr int homeInterval = 20;  // seconds between the requests that the home city makes by itself
}

bool PlayerHelpMode::accept(const Value& reply) {
    if (!Model::accept(reply)) return false;
    // Stamped only after the base class accepts, so a refused reply does not delay the next poll.
    fetchedAt_ = g_clock->getCurServerTime();
    return true;
}

void PlayerHelpMode::RequestSycData(Answered done, Busy busy) {
    const auto tell = [this, done = std::move(done)](const Reply& reply) {
        if (!reply) failed();
        if (done) done(reply);
    };
    request(tell, busy);
}

void PlayerHelpMode::RequestSycDataHome() {
    // After a reply at 100, a call at 119 does nothing and one at 120 asks again.
    if (g_clock->getCurServerTime() - fetchedAt_ >= homeInterval) request({}, Busy::quiet);
}

bool PlayerHelpMode::isHelpable(const HelpRequest& request) const {
    const auto player = g_PlayerMode->held();
    // Leaves out the player's own requests, full ones such as 5 of 5, and those already helped.
    return player && request.guild_id == g_AllianceMode->getGuildId() && request.player_id != player->id &&
           request.help_num != request.help_num_max && std::ranges::count(request.helper_ids, player->id) == 0;
}

int PlayerHelpMode::GetHelpNum() {
    const Ptr requests = GetData();
    return requests ? static_cast<int>(std::ranges::count_if(*requests, [&](auto& r) { return isHelpable(r); })) : 0;
}

// Testing held() first avoids calling GetData() when nothing is held.
bool PlayerHelpMode::canHelp() { return held() && GetHelpNum() > 0; }

void PlayerHelpMode::SendHelpAction(int position, std::function<void()> done) {
    g_vhHttp->post("player_help/sendHelp", {{"position", position}}, [done = std::move(done)](const Reply& reply) {
        if (reply && done) done();
    });
}

void PlayerHelpMode::HelpAll_Async(std::function<void()> done) {
    g_vhHttp->post("player_help/helpAll", Json::object(), [done = std::move(done)](const Reply& reply) {
        if (reply && done) done();
    });
}

void PlayerHelpMode::RequestHelpPlayerSycData() {
    g_vhHttp->post("player_help/viewHelpArmy", Json::object(), [this](const Reply& reply) {
        if (reply) armies_ = static_cast<int>(reply.data["current_help_num"].integer());
    });
}

void PlayerHelpMode::forget() {
    Model::forget();
    armies_ = 0;
    // Zero lets the next home poll ask at once.
    fetchedAt_ = 0;
}
