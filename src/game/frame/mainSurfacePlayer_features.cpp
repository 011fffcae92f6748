/*
 * Decides which feature buttons the player's bar shows, where they stand and when they glow. A
 * fixed table gives each button its node, label, opening level, conditions for the two kinds of
 * map and the action on a tap. The constructor binds the table to the nodes of the bar, follow()
 * subscribes to the rewards, and show() then tests the conditions and has btnSort() close the
 * gaps. show() has to run again whenever something behind a condition changes, since the
 * conditions are plain queries that announce nothing.
 */
#include "game/frame/mainSurfacePlayer_features.h"

#include "core/Consts.h"
#include "core/clock.h"
#include "core/localization.h"
#include "core/versionConfig.h"
#include "data/activities.h"
#include "data/settings.h"
#include "doors/activity.h"
#include "doors/contests.h"
#include "doors/frame.h"
#include "doors/guide.h"
#include "doors/king.h"
#include "doors/rankings.h"
#include "doors/shop.h"
#include "doors/wars.h"
#include "state/ActSevenDayTarget.h"
#include "state/ActivityData.h"
#include "state/AllianceMissionMode.h"
#include "state/CityBattleMode.h"
#include "state/LimitRewardData.h"
#include "state/PlayerInfoData.h"
#include "state/PlayerMode.h"
#include "state/format.h"
#include "state/huangjinNpcData.h"
#include "state/kingInfoData.h"
#include "state/ready.h"

namespace {

constexpr const char *glowAnimation = "Effect_ZaiXianJiangLiTuBiao",
                     *borderAnimation = "Effect_ShangChengTuBiaoBianKuangXunHuan";
// Node names in the layout, which also serve as keys for button(). Those used only once are
// written straight into the table.
constexpr const char *shop = "Image_huodong", *sign = "Image_Sign", *activities = "Image_Ranking_0",
                     *sevenDays = "Image_xs", *newbie = "Image_cz1", *cross = "Image_kf1", *onlineReward = "Image_time";

Node* light(Node& button, const char* animation) {
    button.setZ(1);  // the light overlaps the neighbours; drawing it after them saves draw calls
    return lightUp(button, animation);
}

// ---- conditions for showing a button
bool always() { return true; }
bool never() { return false; }

// Compares the time passed and not the calendar day: 86399 seconds after the last sign-in the
// button is still hidden, at 86400 it is shown. A date of 0 shows it at once.
bool showSign() {
    constexpr int day = 24 * 3600;
    const auto& player = g_PlayerMode->held();
    return player && (player->sign_date == 0 || g_clock->getCurServerTime() - player->sign_date >= day);
}
// The test with ready() stands first here and in the conditions below, so that the data is not
// questioned before it is there.
bool targetsRun() { return ready(*g_playerInfoData) && g_playerInfoData->IsOpen(); }
bool isNewAccount() { return g_PlayerMode->held() && g_activityData->ShowNewbieIcon(); }
bool crossWarRuns() { return ready(g_activityData->crossBasicInfo) && g_activityData->GetCrossState(); }
bool rewardIsLeft() { return g_limitRewardData->current() != nullptr; }
bool kingWarToday() { return ready(*g_kingInfo) && g_kingInfo->isKingBtnShow(); }
// On the world map the button goes away once the battle has started, while at home it stays.
bool kingWarLaterToday() { return kingWarToday() && !g_kingInfo->isKingBattleStarted(); }

// ---- what a button opens
void openInvasion() {
    const auto invasion = huangjinNpcData::model().GetData();
    // Without data the tap does nothing. A base whose invasion is not over opens the view of the
    // invasion; in the other cases the tap leads to the alliance missions.
    if (!invasion) return;
    if (invasion->hasBase && invasion->guildHuangjin.status != HuangjinNpcInfo::over)
        return ActivityHuangJinQiYi::show();
    gameFeatures::gotoGameFeature(gameFeatures::ACTIVITY, {.activity_id = data::ActivityId::allianceMissions,
                                                           .params = AllianceMissionMode::yellow_turbans});
}

}  // namespace

// One row of the table. The conditions and the action are plain function pointers, so they can
// capture nothing and must fetch their data when called; this also lets the table be constexpr.
struct FeatureButtons::Feature {
    const char *node, *label;
    std::optional<data::Setting> openPlayerLv;  // level of the player; empty: open from the beginning
    const char* light;                          // animation that always runs round the button; null for none
    bool (*atHome)();
    bool (*inWorld)();
    void (*open)();
};

std::span<const FeatureButtons::Feature> FeatureButtons::all() {
    using namespace AllianceMissionMode;
    using enum data::Setting;
    // The order of the rows is the order on the screen, beginning at the anchor. The table is
    // static because each Button keeps a pointer to its row.
    static constexpr Feature features[] = {
        {shop, "shop", guide_open_lv_shop, borderAnimation, always, never,
         [] { ShopLayer::open(Consts::ShopType::NORMAL); }},
        {sign, "sign", guide_open_lv_sign_in, glowAnimation, showSign, never, activity_signAward::open},
        {"Image_Ranking", "rankTitleStr", guide_open_lv_rank, nullptr, always, never, RankView::open},
        {activities, "activityTitleStr", guide_open_lv_activity, nullptr, always, never,
         [] { ActivityMainLayer::showType(ActivityMainLayer::Normal); }},
        {"Image_hsb", "HSBName", guide_open_lv_yuxi, nullptr, isTreasureFightValid, isTreasureFightValid,
         ActivityJadeMainLayer::open},
        {sevenDays, "activitySevenTargetTitleStr", guide_open_lv_target, nullptr, targetsRun, never,
         [] { ActivityMainLayer::show(data::ActivityId::sevenDayTargets); }},
        {newbie, "newbieBtnTxt", act_server_open_lv, nullptr, isNewAccount, never,
         [] { ActivityMainLayer::showType(ActivityMainLayer::openService); }},
        {cross,
         "crossBattleInfo",
         {},
         glowAnimation,
         crossWarRuns,
         never,
         [] { ActivityMainLayer::show(data::ActivityId::guildWar); }},
        {onlineReward, "LimitedRewardTitle", guide_open_lv_online_award, nullptr, rewardIsLeft, never,
         ActivityLimitedReward::createLayer},
        {"Image_hj1", "huangjinqiyiTitle", guide_open_lv_huangjinqiyi, nullptr, isYellowTurbansValid,
         isYellowTurbansValid, openInvasion},
        {"Image_hj1_0", "sholdTitle", guide_open_lv_huangjinqiyi, nullptr, isJuDianFightValid, isJuDianFightValid,
         strongholdFindView::open},
        {"Image_guowangz", "kworld_title_1", {}, nullptr, kingWarToday, kingWarLaterToday, kingActivityLayer::open},
        {"Image_cz", "city_battle_name", {}, nullptr, CityBattleMode::isOpen, never, CityMap::open},
    };
    return features;
}

// The anchor is read from the shop button's place in the layout before btnSort() moves anything;
// later the shop button's position is itself a result of the sorting.
FeatureButtons::FeatureButtons(OverlayNode& bar) : bar_(bar), anchor_(bar.ui(shop).position()) {
    for (const Feature& feature : all()) {
        Node& node = bar.ui(feature.node);
        node.get<Label>("Text_2").setText(g_tr(feature.label));
        bar.actOn(feature.node, feature.open);
        buttons_.push_back({&feature, &node});
        // This lasting light is not stored in Button::glow, so glow() knows nothing of it and
        // cannot remove it.
        if (feature.light) light(node, feature.light);
    }
    g_guideManager->registComponent(9999501, bar.ui(sevenDays));
    // Must come after the loop, because follow() looks up buttons that the loop puts in the list.
    follow();
}

// Makes the buttons glow when a reward waits behind them.
void FeatureButtons::follow() {
    // Each subscription is tied to the life of the bar, since the handlers use this object, which
    // is a part of it.
    g_actSevenDayTarget->changed.on(
        bar_.life(), [this](auto&, auto&) { glow(button(sevenDays), g_actSevenDayTarget->getResult()); });
    g_activityData->newbieGlow.on(bar_.life(), [this](bool waits) { glow(button(newbie), waits); });
    g_limitRewardData->changed.on(bar_.life(), [this](auto&, auto&) {
        updateOnlineReward();
        // The button is visible only while a reward is left, so a change of reward can add or
        // remove it and move the others.
        show();
    });
    // The subscriptions report only later changes, so the present state is drawn here once.
    glow(button(sevenDays), g_actSevenDayTarget->getResult());
    g_activityData->ShowEffect();
    updateOnlineReward();
}

void FeatureButtons::show() {
    const bool home = changeMapScene::getCurrentMapStatus() == m_MapEnum::home;
    // Without player data the level counts as 0, which keeps buttons with a higher opening level
    // hidden.
    const int level = g_PlayerMode->held() ? g_PlayerMode->held()->level : 0;
    for (const Button& button : buttons_) {
        const Feature& feature = *button.feature;
        // The forced opening lifts only the level limit; the condition for the map still has to
        // hold. With a setting of 10, level 9 is too low and level 10 is enough.
        const bool open =
            versionConfig().homeBtnForceOpen || !feature.openPlayerLv || data::setting(*feature.openPlayerLv) <= level;
        button.node->setVisible(open && (home ? feature.atHome() : feature.inWorld()));
    }
    btnSort();
}

void FeatureButtons::btnSort() {
    constexpr int columns = 5;
    constexpr double gapX = 23, gapY = 10;
    int place = 0;
    for (const Button& button : buttons_) {
        // Hidden buttons take no place, so the rest move up. The seventh visible one has place 6,
        // so column 6 % 5 = 1 and row 6 / 5 = 1: one step left of the anchor and one down. A step
        // uses the button's own size, so the columns line up only for buttons of equal width.
        if (!button.node->visible()) continue;
        const int column = place % columns, row = place / columns;
        button.node->setPosition(anchor_.x - column * (button.node->width() + gapX),
                                 anchor_.y - row * (button.node->height() + gapY));
        ++place;
    }
}

// Holds only until the next show(), which asks showSign() again.
void FeatureButtons::hideSign() {
    button(sign).node->setVisible(false);
    btnSort();
}

void FeatureButtons::updateCrossIcon() { button(cross).node->setVisible(crossWarRuns()); }
void FeatureButtons::showActivityBtnEffect(bool isShow) { glow(button(activities), isShow); }

// The name must be in the table, as the result of the search is used without a check. Comparing as
// string_view compares the text and not the pointers.
FeatureButtons::Button& FeatureButtons::button(std::string_view name) {
    return *std::ranges::find(buttons_, name,
                              [](const Button& button) { return std::string_view(button.feature->node); });
}

void FeatureButtons::glow(Button& button, bool isShow) {
    // The pointer is also the state: not null means that the button glows. Repeated calls, such as
    // those each second from countDown(), therefore add no second light.
    if (isShow == (button.glow != nullptr)) return;
    if (isShow)
        button.glow = light(*button.node, glowAnimation);
    else
        std::exchange(button.glow, nullptr)->remove();
}

void FeatureButtons::updateOnlineReward() {
    Node& node = *button(onlineReward).node;
    // The old countdown holds the end time of the previous award, so it has to stop before a new
    // one starts or the method returns.
    node.stop(countdown_);
    const auto award = g_limitRewardData->current();
    if (!award) return;
    const long long end = award->time_start + award->online_award_duration;
    countdown_ = node.every(1, [this, end] { countDown(end); });
    // Shows the time at once and does not wait for the first tick. It comes after countdown_ is
    // set, because countDown() stops that timer if the award is already due.
    countDown(end);
}

void FeatureButtons::countDown(long long end) {
    Button& reward = button(onlineReward);
    // With a start of 1000, a duration of 300 and a clock at 1240, 60 seconds are left and the
    // text is white. At 1300 nothing is left: the text turns green, the button glows and the timer
    // stops.
    const long long left = end - g_clock->getCurServerTime();
    glow(reward, left <= 0);
    auto& text = reward.node->get<Label>("Text_3");
    text.setText(left > 0 ? gameTools::convertSecondToString(left) : g_tr("taskReceive"));
    text.setColor(left > 0 ? Color{255, 255, 255} : Color{30, 230, 30});
    if (left <= 0) reward.node->stop(countdown_);
}
