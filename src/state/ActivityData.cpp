/*
 * Turns held data about activities, reward ladders and the war across servers into answers for the
 * interface: which banner to announce, whether the ladders are open and glow, whether to call the
 * player into battle. The glow runs from the two canClaim() checks through somethingToClaim() to
 * ShowEffect(), which raises newbieGlow. The flash sale bypasses the models and posts straight to
 * the server. Two flags limit the battle call, and forget() clears them together with the war's
 * data.
 */
#include "state/ActivityData.h"

#include "core/Consts.h"
#include "core/clock.h"
#include "core/saveCache.h"
#include "data/activities.h"
#include "data/settings.h"
#include "data/tables.h"
#include "state/PlayerInfoData.h"
#include "state/PlayerMode.h"

namespace {

constexpr int day = 86400;
constexpr int noBanner = 4;

// Compared with activity_id, the row of the activity table, not with an entry's own id.
constexpr int bannerActivities[] = {1017, 1018, 1019, 1020, 1022, 1023, 1026, 1027};

// Whether a step is reached and not yet claimed.
bool canClaim(const std::vector<NewbieCharge>& periods, int accountDay) {
    const auto steps = data::rechargeSteps(accountDay);
    if (steps.empty()) return false;
    for (const NewbieCharge& charged : periods) {
        if (charged.period != steps.front()->period) continue;
        // Recharged gems aren't used up by a claim, so each price is compared with the full sum.
        // With 500 gems, prices 100, 300 and 980 and flag {100}, the step of 300 can be claimed.
        for (const auto* step : steps)
            if (step->recharge_price <= charged.gem && !std::ranges::count(charged.flag, step->recharge_price))
                return true;
    }
    return false;
}

// Claimed steps have used up their gems, so only the first unclaimed one counts.
bool canClaim(const std::vector<NewbieConsume>& periods, int accountDay) {
    const auto steps = data::costSteps(accountDay);
    if (steps.empty()) return false;
    for (const NewbieConsume& spent : periods) {
        if (spent.period != steps.back()->period) continue;
        long long left = spent.gem;
        for (std::size_t i = 0; i < steps.size(); ++i) {
            // The flag counts steps from 1, the index from 0. With 250 gems, prices 100 and 200
            // and step 1 claimed, 150 are left, too few for step 2.
            if (!spent.flag.contains(static_cast<int>(i) + 1)) return steps[i]->cost_price <= left;
            left -= steps[i]->cost_price;
        }
    }
    return false;
}

}  // namespace

int ActivityData::ShowBanner() {
    using namespace Consts::BannerType;
    const Ptr activities = GetData();
    if (!activities) return noActivity;
    // Tested after the list has arrived, so a call without data doesn't use up the single
    // announcement. Later calls go straight to the activities.
    if (g_saveCache->number("banner_save") == 0) {  // contests are announced once on a device
        g_saveCache->set("banner_save", 1);
        if (matchRuns()) return kill;
        if (missionOpen()) return mission;
    }
    const bool announced = std::ranges::any_of(
        *activities, [](auto& entry) { return std::ranges::count(bannerActivities, entry.activity_id) > 0; });
    return announced ? activity : noBanner;
}

bool ActivityData::ShowNewbieIcon() {
    const auto player = g_PlayerMode->GetData();
    return player && player->server_id >= data::setting(data::Setting::act_server_id) &&
           g_clock->getCurServerTime() - player->create_time <= data::setting(data::Setting::act_server_time) * day;
}

// Empty means not known yet. A claimable reward in an earlier ladder settles the answer before the
// later ones are loaded, but false needs all three.
std::optional<bool> ActivityData::somethingToClaim() {
    const auto player = g_PlayerMode->GetData();
    const auto info = g_playerInfoData->GetData();
    const auto login = newbieLogin.held();
    if (!player || !info || !login) return {};
    // Fewer claimed days than login entries means that a gift is waiting: 2 flags against 3
    // entries give true.
    if (login->flag.size() < info->newbie_login.size()) return true;

    const int age = data::accountDay(g_clock->getCurServerTime(), player->create_time);
    const auto charge = newbieCharge.held();
    if (!charge) return {};
    if (canClaim(*charge, age)) return true;
    const auto consume = newbieConsume.held();
    if (!consume) return {};
    return canClaim(*consume, age);
}

void ActivityData::ShowEffect() {
    if (const auto glow = somethingToClaim()) newbieGlow(*glow);
}

// ---- the war across servers

bool ActivityData::GetCrossState() {
    const auto info = crossBasicInfo.GetData();
    return info && info->current_guild_info && info->current_guild_info->round_status >= 0 &&
           info->current_guild_info->round_status < 4;
}

bool ActivityData::IsInBattle() {
    const auto info = crossBasicInfo.GetData();
    if (!info || !info->current_guild_info || toldOfBattle_ || matchPageOpen_) return false;
    const CrossGuildInfo& war = *info->current_guild_info;
    // Set only when the call is really due, so asking before the battle or with the match page
    // open doesn't spend it.
    toldOfBattle_ = war.round_status == 3 && war.cross_joined_flag == 1 && war.guild_status == 1;
    return toldOfBattle_;
}

// ---- the flash sale

void ActivityData::RequestPanicShow(std::function<void(const Value&)> done) {
    g_vhHttp->post("activity/panicShow", Json::object(), [done = std::move(done)](const Reply& reply) {
        if (done) done(reply ? reply.data : Value());
    });
}

void ActivityData::doPanic(int id, std::function<void(const Value&)> done) {
    const auto answered = [this, done = std::move(done)](const Reply& reply) {
        // On failure neither the signal nor `done` runs, unlike RequestPanicShow(), which then
        // passes an empty value.
        if (!reply) return;
        panicBought(reply.data["drop"].as<std::vector<data::DropTriple>>());
        if (done) done(reply.data);
    };
    g_vhHttp->post("activity/doPanic", {{"buyId", id}}, answered, Busy::yes);  // a double tap buys once
}

void ActivityData::forget() {
    // The base class clears only the activity list; the war's models are separate members.
    Model::forget();
    crossBasicInfo.forget();
    crossArmyInfo.forget();
    toldOfBattle_ = matchPageOpen_ = false;
}
