#include "doors/entry.h"

#include "core/Consts.h"
#include "core/autoCallback.h"
#include "core/clock.h"
#include "core/langConfig.h"
#include "core/localization.h"
#include "core/saveCache.h"
#include "data/activities.h"
#include "doors/activity.h"
#include "doors/guide.h"
#include "doors/items.h"
#include "doors/login.h"
#include "doors/mail.h"
#include "game/entry/ChargeTipOnce.h"
#include "host/clock.h"
#include "kit/BaseLayer.h"
#include "kit/msgBox.h"
#include "kit/openWindows.h"
#include "state/ActivityData.h"
#include "state/AllianceManorData.h"
#include "state/AllianceMode.h"
#include "state/BuffMode.h"
#include "state/PlayerMode.h"
#include "state/map/mapStatus.h"

namespace {

constexpr std::int64_t period = 2 * 3600, lastHours = 8;

// Saves the player's power at the first entry of the day. The adviser compares the present power with it.
void keepFirstPowerOfTheDay() {
    const std::int64_t before = g_saveCache->number("first_time_save"), now = host::clock::seconds();
    const auto player = g_PlayerMode->GetData();
    if (!player || g_clock->isSameDay(before, now)) return;
    g_saveCache->set("first_time_save", std::max(before, now));
    g_saveCache->set("first_power_save", player->power);
}

void showBanner() {
    using namespace Consts;
    switch (g_activityData->ShowBanner()) {
        case BannerType::kill:
            return ActivityBanner::show(data::ActivityId::limitedMatch);
        case BannerType::mission:
            return ActivityBanner::show(data::ActivityId::allianceMissions);
        case BannerType::activity:
            return ActivityBanner::showAll();
    }
}

// Tells managers of an alliance that the sign-up for the guild war is open and that their alliance hasn't signed up.
void tellOfTheWar() {
    if (!g_AllianceMode->isAllianceManager()) return;
    const auto war = g_activityData->crossBasicInfo.GetData();
    if (!war || war->isClosed()) return;
    const CrossGuildInfo& guild = *war->current_guild_info;
    if (guild.round_status != 0 || guild.guild_status != 0) return;
    g_msgBox->confirm(g_tr("directAssign", {{"val", guild.current_round_id}}),
                      [] { ActivityMainLayer::show(data::ActivityId::guildWar); });
}

void tellOfAttacks() {
    if (MailHelper::isAttackedWhenOffline()) AttackedNotice::show();
}

// Shows the notices in the home city, one after the other. Each opens in the very frame in which the one before it has
// closed. If it came later, the player's next tap would hit it by accident.
void showNotices(std::size_t next = 0) {
    constexpr void (*notices[])() = {tellOfAttacks, showBanner, recastView::checkShowForInGame_notGuide, tellOfTheWar,
                                     ChargeTipOnce::check};
    for (; next < std::size(notices); ++next) {
        if (windowIsOpen() || changeMapScene::getCurrentMapStatus() != m_MapEnum::home)
            return void(g_autoCallback->addVelaList([next] { showNotices(next); }));
        notices[next]();
    }
}

}  // namespace

void GameStateManager::tryNoticeFirstInGame() {
    if (std::exchange(first_, false)) onFirstInGameScene();
}

void GameStateManager::onFirstInGameScene() {
    sdkManager::addPlayerInfo(sdkManager::enterGame);
    if (g_guideManager->getLastShowStep())
        recastView::checkShowForInGame_haveGuide();
    else
        showNotices();
    g_BuffMode->RequestAllGeneralBuffData(true);
    if (g_AllianceMode->isAllianceManager()) g_allianceManorData->RequestDataAsync();
    keepFirstPowerOfTheDay();
    if (langConfig::getCountryCode() == "zhcn") initAntiAddictionNotice();
}

std::int64_t GameStateManager::played() const { return g_clock->getCurServerTime() - entered_; }

void GameStateManager::initAntiAddictionNotice() {
    if (entered_ == 0) entered_ = g_clock->getCurServerTime();
    remindLater();
}

void GameStateManager::remindLater() {
    g_autoCallback->removeVelaList(reminder_);
    const double wait = static_cast<double>(period - played() % period);
    reminder_ = g_autoCallback->addVelaList([this] { remind(); }, wait);
}

void GameStateManager::remind() {
    // The timer may fire a little early, or late after the game was in the background. So the played time is rounded to
    // the nearest full period, and each period is announced only once.
    const std::int64_t hours = 2 * ((played() + period / 2) / period);
    const bool tells = hours > std::exchange(hoursTold_, hours) && (hours == 2 || hours == 4 || hours == 8);
    if (tells && !g_guideManager->getLastShowStep())
        g_msgBox->show(g_tr("AntiAddictionTips", {{"num", hours}}), {.title = g_tr("AntiAddictionTitle")});
    if (hours < lastHours) remindLater();
}
