/*
 * Sends the requests about rallies and leads the player from choosing an army to the march.
 * chooseArmyForRally may first ask about the shield, then opens the army choice and hands the
 * chosen army, with the seconds left, to `enterCallback`. joinRally takes the same values,
 * compares the march time with the seconds left and offers a faster march to an army that would be
 * late. The requests wait for their answers, while the dialogs continue in callbacks that hold
 * copies of the rally data.
 */
#include "game/warhall/rallies.h"

#include <cmath>

#include "core/Consts.h"
#include "core/clock.h"
#include "core/localization.h"
#include "data/settings.h"
#include "doors/army.h"
#include "kit/msgBox.h"
#include "state/PlayerMode.h"

namespace {

// A refused change is returned as it is, so the caller sees its error and no list is requested.
Reply thenList(const Reply& changed) { return changed ? BattleHallMode::warArmyInfo() : changed; }

// Stamina that an army needs to march there in time.
int staminaTo(const RallyEntry& leader) {
    const auto me = g_PlayerMode->GetData();
    // Straight-line distance: 3 tiles across and 4 down give 5. Without player data it counts as
    // 0.
    const double tiles = me ? std::hypot(me->x - leader.from_x, me->y - leader.from_y) : 0;
    return data::finishMarchStamina(tiles, false);
}

}  // namespace

Reply BattleHallMode::warArmyInfo() { return g_vhHttp->ask("Army/warArmyInfo", {{"justCounter", 0}}); }

Reply BattleHallMode::cancelGather(long long queueId) {
    return thenList(g_vhHttp->ask("Map/cancelGather", {{"queueId", queueId}}));
}

Reply BattleHallMode::callbackStayQueue(long long queueId) {
    return thenList(g_vhHttp->ask("Map/callbackStayQueue", {{"queueId", queueId}}));
}

Reply BattleHallMode::gotoGather(const RallyEntry& leader, long long armyId, bool useMove) {
    return thenList(g_vhHttp->ask("Map/gotoGather", {{"x", leader.from_x},
                                                     {"y", leader.from_y},
                                                     {"queueId", leader.id},
                                                     {"armyId", armyId},
                                                     {"useMove", useMove ? 1 : 0}}));
}

Reply BattleHallMode::kickGather(long long targetPlayerId, long long parentQueueId) {
    return g_vhHttp->ask("Map/kickGather", {{"targetPlayerId", targetPlayerId}, {"parentQueueId", parentQueueId}});
}

Reply BattleHallMode::sendGatherMail(const std::vector<long long>& playerIds, long long queueId) {
    return g_vhHttp->ask("Mail/sendGatherMail", {{"toPlayer", playerIds}, {"queueId", queueId}});
}

// The answer holds the times under army ids written as text, so the id is turned into a string to
// pick one.
std::optional<long long> BattleHallMode::getGotoTime(const RallyEntry& leader, long long armyId) {
    const Reply reply = g_vhHttp->ask(
        "Map/getGotoTime", {{"x", leader.from_x}, {"y", leader.from_y}, {"type", int{Consts::FightType::Expedition}}});
    if (!reply) return {};
    return reply.data["time"][std::to_string(armyId)].integer();
}

void chooseArmyForRally(const Rally& rally, const RallyActions& actions) {
    const auto choose = [rally, actions] {
        const RallyEntry& leader = rally.front();
        battleSettingView::createLayer({.x = leader.from_x,
                                        .y = leader.from_y,
                                        .fightType = Consts::FightType::Expedition,
                                        .powerType = Consts::FightCostPowerType::CostNpcTeamAid,
                                        .viewed = actions.closeWin,
                                        .leavesAt = leader.end_time},
                                       [rally, actions](long long armyId, bool useMove) {
                                           // Counted when the army is chosen, not when the layer
                                           // opens, because the choice itself takes time.
                                           const long long left = rally.front().end_time - g_clock->getCurServerTime();
                                           actions.enterCallback(left, rally, armyId, useMove);
                                       });
    };
    // `attackBoss` rallies skip the shield question. For other targets a shielded player must
    // confirm first, and any answer but ok ends the attempt.
    if (!g_PlayerMode->hasAvoid() || rally.front().target_info.type == "attackBoss") return choose();
    const auto answered = [choose](int event) {
        if (event == MsgBox::ok) choose();
    };
    g_msgBox->show(g_tr("battleMissAegis"), {.ctp = Ctp::warning, .callback = answered, .cancellable = true});
}

// The rally must not be empty. `joined` also receives a refused reply of gotoGather, but the march
// sound plays only on success.
void joinRally(long long time, const Rally& rally, long long armyId, bool isUseMove, Answered joined) {
    constexpr int gemsAPoint = 40;
    const RallyEntry leader = rally.front();
    const auto join = [leader, armyId, joined = std::move(joined)](bool useMove) {
        const Reply reply = BattleHallMode::gotoGather(leader, armyId, useMove);
        if (reply) battleSettingView::playMarchSound();
        joined(reply);
    };
    const auto march = BattleHallMode::getGotoTime(leader, armyId);
    if (!march) return;
    // Arriving exactly on time is enough: with 240 seconds left, a march of 240 joins at once and
    // one of 241 leads to the stamina question.
    if (isUseMove || *march <= time) return join(isUseMove);

    const int needed = staminaTo(leader);
    const auto answered = [join, needed](int event) {
        if (event != MsgBox::ok) return;
        // Stamina is read after the answer, since it may have changed while the question was open.
        // If 25 points are needed and 15 are held, 10 are missing and the price is 10 * 40 = 400
        // gems.
        const int missing = needed - g_PlayerMode->getMove().points;
        if (missing <= 0) return join(true);
        g_msgBox->showConsume(missing * gemsAPoint, g_tr("RunQuickUseGemIsTrue"), [join](long long) { join(true); });
    };
    g_msgBox->show(g_tr("collectMoreTime", {{"move", needed}}), {.callback = answered, .cancellable = true});
}
