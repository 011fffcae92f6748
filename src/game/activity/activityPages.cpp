/*
 * Links an activity id to the function that builds its page and to two optional checks for the
 * marks on its tab. The public functions at the end look the id up in one constant table through
 * rowOf(), so an activity is added or changed by editing a row. An id without a row gives a null
 * page and no marks.
 */
#include "game/activity/activityPages.h"

#include "data/activities.h"
#include "doors/contests.h"
#include "doors/king.h"
#include "doors/wars.h"
#include "game/activity/ActivityFundLayer.h"
#include "game/activity/ActivityLuckyDrawView.h"
#include "game/activity/PanicView.h"
#include "game/activity/WheelView.h"
#include "game/activity/actSevenDayView.h"
#include "game/activity/exchangeMain.h"
#include "game/activity/jiTianMain.h"
#include "game/activity/ladders.h"
#include "game/activity/newbiePages.h"
#include "game/activity/smallPages.h"
#include "state/ActSevenDayTarget.h"
#include "state/BagMode.h"
#include "state/PlayerGrownFundData.h"
#include "state/PlayerInfoData.h"
#include "state/ready.h"

namespace ActivityMainLayer {
namespace {

// Makes a page. Its constructor gets the context if it takes one, otherwise the arguments.
template <class Page, auto... arguments>
NodePtr make([[maybe_unused]] const PageContext& context) {
    // The context wins: a page that can be built from it gets nothing else, and `arguments` would
    // be dropped silently. NewbieLogin can't be built from a context, so make<NewbieLogin,
    // NewbieLogin::gifts> passes the kind on.
    if constexpr (std::is_constructible_v<Page, const PageContext&>)
        return std::make_shared<Page>(context);
    else
        return std::make_shared<Page>(arguments...);
}

bool targetReached() { return g_actSevenDayTarget->getResult(); }

// True in two cases: the fund isn't bought yet, or it is bought and an award waits. ready() must
// stay first, because the rest is evaluated only after it has passed.
bool fundWaits() {
    PlayerGrownFundData& fund = *g_playerGrownFundData;
    return ready(fund) && !fund.isFinished() && (!fund.checkIsBuy() || fund.checkIsHaveAward());
}

bool holdsWheelTicket() { return ready(*g_BagMode) && g_BagMode->findItemNumberById(52003) > 0; }

// The pointer from held() is dereferenced without a check of its own, so it depends on ready() to
// its left.
bool neverShared() { return ready(*g_playerInfoData) && g_playerInfoData->held()->facebook_share_count == 0; }

// One activity. `redDot` and `isNew` are called twice a second, so they must never wait for the server (see
// state/ready.h).
struct Row {
    int activityId;
    NodePtr (*page)(const PageContext&);
    bool (*redDot)() = nullptr;
    bool (*isNew)() = nullptr;
};
using Id = data::ActivityId;
// The order of rows has no effect unless an id occurs twice; then the first one wins. A row that
// ends early keeps null for the checks it leaves out, so archery shows neither mark.
constexpr Row pages[] = {
    {Id::limitedMatch, ActivityTimeLimitMatch::create, nullptr, ActivityTimeLimitMatch::isNew},
    {Id::allianceMissions, ActivityAllianceMission::create, nullptr, ActivityAllianceMission::hasNewMission},
    {Id::boardWalk, ActivityZhuanPanLayer::create, ActivityZhuanPanLayer::redPointShow},
    {Id::archery, activityArrowMatchView::create},
    {Id::sevenDayTargets, make<actSevenDayView>, targetReached},
    {Id::wealthDraw, make<ActivityLuckyDrawView>, ActivityLuckyDrawMode::canDrawMoney},
    {Id::growthFund, make<ActivityFundLayer>, fundWaits},
    {Id::share, make<ShareLayer>, neverShared},
    {Id::loginLadder, make<LoginRewardView>},
    {Id::rechargeLadder, make<MoreChargeView>},
    {Id::npcDrop, make<ActDropView>},
    {Id::consumeLadder, make<WaistView>},
    {Id::bigWheel, make<WheelView>, holdsWheelTicket},
    {Id::guildWar, warPages::guildWar},
    {Id::exchange, make<exchangeMain>},
    {Id::flashSale, make<PanicView>},
    {Id::sacrifice, make<jiTianMain>},
    {Id::cityBattle, warPages::cityBattle},
    {Id::kingWar, [](const PageContext&) { return kingWarPage::create(); }},
    {Id::region, make<ActivityAreaLimitView>},
    {Id::newbieSign, make<NewbieLogin, NewbieLogin::gifts>},
    {Id::newbieRecharge, make<NewbieLogin, NewbieLogin::recharge>},
    {Id::newbieCost, make<NewbieCost>},
};

// The pointer leads into the constant table, so it stays valid for the whole run.
const Row* rowOf(int activityId) {
    const auto found = std::ranges::find(pages, activityId, &Row::activityId);
    return found == std::end(pages) ? nullptr : found;
}

}  // namespace

NodePtr createSubActivityLayer(int activityId, const PageContext& context) {
    const Row* row = rowOf(activityId);
    return row ? row->page(context) : nullptr;
}

// A missing row and a row without a check both end as false here, so callers may pass an arbitrary
// id.
bool isTipByActivityId(int activityId) {
    const Row* row = rowOf(activityId);
    return row && row->redDot && row->redDot();
}

bool isNewByActivityId(int activityId) {
    const Row* row = rowOf(activityId);
    return row && row->isNew && row->isNew();
}

}  // namespace ActivityMainLayer
