/*
 * Runs the recurring work of the home city: tips, redrawing, questions to the player and quiet
 * requests to the server. A table pairs each job with its interval; start() runs all jobs once and
 * then repeats them by timers on the root node. The jobs get a shared Watch, which lasts for one
 * visit, and the seconds since their last run. Replies arrive later and may hold the Watch beyond
 * the visit. The timers stop when the root exits.
 */
#include "game/city/homeMapTimers.h"

#include <map>

#include "core/Consts.h"
#include "core/Retry.h"
#include "core/clock.h"
#include "core/localization.h"
#include "core/musicManager.h"
#include "data/tables.h"
#include "doors/activity.h"
#include "doors/barracks.h"
#include "doors/city.h"
#include "doors/frame.h"
#include "doors/guide.h"
#include "game/city/homeLife.h"
#include "game/city/homeMapHelper.h"
#include "game/city/homeMapLayer.h"
#include "game/city/homeMapState.h"
#include "host/clock.h"
#include "host/random.h"
#include "kit/airBox.h"
#include "kit/kingTime.h"
#include "kit/msgBox.h"
#include "state/ActivityData.h"
#include "state/PlayerHelpMode.h"
#include "state/PlayerMode.h"
#include "state/Science.h"
#include "state/SoldierMode.h"
#include "state/TaskMode.h"
#include "state/kingInfoData.h"
#include "state/perPlayer.h"

namespace {

// The state that the timers share during one visit to the city.
struct Watch {
    // The first tip comes after a random wait, the later ones at a fixed pause. With 7 here, the
    // run at the start leaves 6.98, and the fourth beat of 2 seconds brings it below 0.
    double marketTipIn = host::random(3, 30);
    // The requests about finished upgrades, by the place and the end of the upgrade.
    std::map<std::pair<int, long long>, Retry> asked;
};
using Shared = std::shared_ptr<Watch>;

// When a timed boost of training ends, 0 without one. It may end while the player is on the world map.
constinit PerPlayer<long long> m_fasterTrainingEnd;

// ---- every 2 seconds

void showMarketTip(Watch& watch, double passed) {
    constexpr double pause = 30, shown = 6;
    watch.marketTipIn -= passed;
    if (watch.marketTipIn > 0) return;
    watch.marketTipIn = pause;
    const auto market = g_PlayerBuildMode->FindBuild_OriginID(m_BuildOriginType::market);
    if (const stage::Node* widget = market ? homeMap::widget(market->position) : nullptr)
        homeMapLayer::showTip(widget->position(), g_tr("homemap_marketTips"), shown);
}

// Stores the present end and judges the one from the run before. An end of 1000 brings the toast
// at server time 1000 or later. Since the stored value outlives the visit, the first run after a
// return also notices an end that passed meanwhile.
void tellOfSlowerTraining() {
    const long long end = std::exchange(*m_fasterTrainingEnd, MilitaryCampData::getFasterTrainingEnd());
    if (end != 0 && end <= g_clock->getCurServerTime()) toast("campSlower");
}

void countDownToKingWar() {
    const long long left = g_kingInfo->kingBattleSoonTime();
    // Lets 2, 3, 4 and 5 through. With a beat of 2 the range can be met twice, as in 7, 5, 3, 1.
    if (left > 1 && left < 6) kingTime::show(left);
}

// Asks the server about each upgrade whose time is over.
void askForFinished(const Shared& watch) {
    const long long now = g_clock->getCurServerTime();
    // Works on a copy, because a redraw changes or erases entries and would disturb a loop over
    // the map itself.
    for (const auto& [place, entry] : std::map(homeMapLayer::getEntries())) {
        const PlayerBuild& building = *entry.serverData;
        if (building.status != m_BuildStatus::levelUpIng || building.build_finish_time >= now) continue;
        // The end time is part of the key, so the next upgrade at the same place starts with a
        // fresh Retry.
        const std::pair upgrade(place, building.build_finish_time);
        constexpr Retry::Pace pace{.first = 2, .longest = 30, .tries = 0};
        // try_emplace() keeps a Retry that is already there, so its state carries over from beat
        // to beat.
        if (!watch->asked.try_emplace(upgrade, pace).first->second.begin()) continue;
        const auto answered = [watch, upgrade](const Reply& reply) {
            // After a failure the Retry stays in the map and later beats can ask again. A success
            // removes it and hands the building on.
            if (!reply) return watch->asked.at(upgrade).done();
            watch->asked.erase(upgrade);
            homeBuilding::take(reply.data);
        };
        g_vhHttp->post("build/reWriteBuildInfo", {{"position", place}}, answered, Busy::quiet);
    }
}

// Deals with free places outside the city only. Where a building stands, drawBuilt() has already
// hidden the label.
void showWhereToBuild() {
    for (const data::Build_position& row : g_data->build_position) {
        if (row.build_type != m_BuildType::cityOut || g_PlayerBuildMode->FindBuild_Place(row.id)) continue;
        if (stage::Node* label = homeMap::plate(row.id, "_can_build"))
            label->setVisible(data::canBuildAt(row, PlayerBuildMode::levelOfKind));
    }
}

void everyMoment(const Shared& watch, double passed) {
    showMarketTip(*watch, passed);
    tellOfSlowerTraining();
    countDownToKingWar();
    askForFinished(watch);
    showWhereToBuild();
}

// ---- every 3.25 seconds

void burn() {
    stage::Node* effects = homeMap::state().effects;
    const auto player = g_PlayerMode->GetData();
    if (!effects || !player) return;
    // The tag tells whether a fire is already drawn, so repeated runs neither add a second one nor
    // restart the first.
    stage::Node* fire = effects->child(homeMap::fireTag);
    const bool burns = g_clock->getCurServerTime() < player->fire_end_time;
    if (!burns && fire) fire->remove();
    if (!burns || fire) return;
    if (auto lit = homeMapFire::create()) effects->add(std::move(lit), 0)->setTag(homeMap::fireTag);
}

void refreshPlaces(const Shared&, double) {
    // Taking the flag also clears it, so a tap costs one refresh, including the fire and the
    // science check below.
    if (homeMapLayer::takeBubbleFired()) return;  // a refresh would show the tapped bubble again
    for (const auto& [place, entry] : std::map(homeMapLayer::getEntries()))
        homeMapHelper::updateShowForLocalData(entry);
    burn();
    Science::instance().checkSciIsFinishAsync();
}

// ---- every 12 seconds

// Invites the player to the guild war, which is fought in the evening.
void callToBattle(double passed) {
    constexpr int hour = 20, shortestBeat = 5;
    const auto now = static_cast<std::int64_t>(host::clock::seconds());
    // Shifts UTC by the zone, given in minutes: 18:30 with a zone of 120 becomes 20:30, which is
    // hour 20.
    const auto local = now + 60LL * host::clock::zoneMinutes(now);
    if (local / 3600 % 24 != hour) return;
    // The answer comes later, so the tests below use the data held so far, and a later beat
    // profits from this request.
    g_activityData->crossBasicInfo.request({}, Busy::quiet);
    const int map = changeMapScene::getCurrentMapStatus();
    if (map == m_MapEnum::guildwar || map == m_MapEnum::citybattle) return;
    // The run from start() passes 1/60 second and is left out here, so the question doesn't pop up
    // on entering the city. The regular 12 seconds pass.
    if (passed <= shortestBeat || !g_activityData->IsInBattle() || g_guideManager->getLastShowStep()) return;
    g_msgBox->confirm(g_tr("enterBattleImme"), [] {
        g_musicManager->playEffect(g_SOUNDS_SURE_PATH());
        ActivityMainLayer::show(data::ActivityId::guildWar);
    });
}

void lookAround(const Shared&, double passed) {
    mainSurfaceMenu::onGuildTipUpdate();
    mainSurfaceChat::checkTaskGuideHandShow();
    mainSurfacePlayer::showActivityBtnEffect(ActivityMainLayer::checkIsHaveTip(ActivityMainLayer::Normal));
    callToBattle(passed);
}

// ---- every 27 and every 38 seconds

void refreshPlayer(const Shared&, double) {
    constexpr int activityPlace = 1023;
    g_PlayerMode->request({}, Busy::quiet);
    g_PlayerHelpMode->RequestSycDataHome();
    // The building depends on whether activities are open, while its record may stay the same.
    // updateWithAutoMsg() would miss that, so the place is redrawn after the answer.
    const auto showActivities = [](const Reply&) {
        homeMapLayer::updateBuildingWithMsgDataAndPlace(g_PlayerBuildMode->FindBuild_Place(activityPlace),
                                                        activityPlace);
    };
    g_activityData->RequestDataAsync(showActivities, Busy::quiet);
}

void refreshErrands(const Shared&, double) {
    g_PlayerSoldierInjuredMode->request({}, Busy::quiet);
    g_TaskMode->request({}, Busy::quiet);
    mainSurfacePlayer::updateCrossIcon();
    // The server doesn't push the announcement of a new guild war.
    auto& war = g_activityData->crossBasicInfo;
    if (war.held() && !g_activityData->GetCrossState())
        war.request([](const Reply&) { mainSurfacePlayer::updateCrossIcon(); }, Busy::quiet);
}

// The order here is the order of the first runs. The table is static, so the timers can keep
// references to its rows.
constexpr struct {
    double seconds;
    void (*run)(const Shared&, double passed);
} beats[] = {{2, everyMoment}, {3.25, refreshPlaces}, {12, lookAround}, {27, refreshPlayer}, {38, refreshErrands}};

}  // namespace

void homeMapTimers::start(stage::Node& root) {
    constexpr double frame = 1 / 60.;
    const auto watch = std::make_shared<Watch>();
    std::vector<int> timers;
    for (const auto& beat : beats) {
        // Without this run, the slowest job would first happen after 38 seconds.
        beat.run(watch, frame);
        timers.push_back(root.every(beat.seconds, [watch, &beat] { beat.run(watch, beat.seconds); }));
    }
    root.exited.on([&root, timers] {
        for (const int timer : timers) root.stop(timer);
    });
}
