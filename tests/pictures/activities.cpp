#include "core/clock.h"
#include "doors/activity.h"
#include "game/activity/newbiePages.h"
#include "game/activity/rewardCells.h"
#include "game/observatory/CorReward.h"
#include "game/observatory/CorShowRewardView.h"
#include "kit/rewardStrip.h"
#include "state/ActivityData.h"
#include "state/PlayerGrownFundData.h"
#include "state/PlayerMode.h"
#include "tests/pictures/gallery.h"

namespace activities_pictures {

void open(Play& play, int activity) {
    // The wanted activity comes first, followed by two others that are chosen so that none appears
    // twice. For 1007 the list is 1007, 1023, 1008; for 1023 it is 1023, 1017, 1008; for 1008 it
    // is 1008, 1023, 1009. The answer must be in place before RequestData() asks for it.
    play.server.answers["activity/getactivity"] = [activity](standin::Call& call) {
        for (const int id : {activity, activity == 1023 ? 1017 : 1023, activity == 1008 ? 1009 : 1008})
            call.data["activityList"].push_back({{"activity_id", id}});
    };
    g_activityData->RequestData();
    ActivityMainLayer::show(data::ActivityId{activity});
    play.wait(0.8);
}

void beNew(Play& play) {
    // The account was made three days ago, 3 * 86400 = 259200 seconds.
    play.player()["Player"].update({{"server_id", 9}, {"create_time", g_clock->getCurServerTime() - 3 * 86400}});
    g_PlayerMode->RequestData();
}

SCREEN(activity_targets) { open(play, 1007); }
SCREEN(activity_wealth) {
    open(play, 1008);
    play.tap("btn_draw").wait(0.75);
}
SCREEN(activity_fund) {
    play.player()["PlayerGrowth"].update({{"buy", 0}, {"level_reward", standin::Json::array()}});
    g_playerGrownFundData->RequestData();
    open(play, 1010);
}
SCREEN(activity_share) { open(play, 1016); }
SCREEN(activity_ladder) { open(play, 1018); }
SCREEN(activity_monsters) { open(play, 1019); }
SCREEN(activity_wheel) { open(play, 1023); }
SCREEN(activity_wheel_help) {
    open(play, 1023);
    play.tap("btn_help").wait(0.2);
}
SCREEN(activity_exchange) { open(play, 1026); }
SCREEN(activity_sale) { open(play, 1027); }
SCREEN(activity_sacrifice) { open(play, 1028); }
SCREEN(activity_region) { open(play, 1030); }
SCREEN(activity_newbie_gifts) {
    beNew(play);
    openWindow<ActServerView>();
    play.wait(0.3);
}
SCREEN(activity_newbie_spending) {
    beNew(play);
    open(play, 2003);
}
SCREEN(activity_banners) {
    ActivityBanner::showAll();
    play.wait(0.3);
}
SCREEN(activity_contest_banner) {
    g_clock->ntpServerTime();
    ActivityBanner::show(data::ActivityId::allianceMissions);
    play.wait(0.3);
}
SCREEN(activity_sign_in) {
    activity_signAward::open();
    play.wait(0.6);
}
SCREEN(activity_online_gift) {
    ActivityLimitedReward::createLayer();
    play.wait(0.5);
}
SCREEN(activity_award_list) {
    openWindow<AwardList>(contentsOf({1500007}));
    play.wait(0.3);
}
SCREEN(draw_result) {
    auto rewards = contentsOf({230005, 230002});
    // However many rewards the two packages hold, the list gets exactly 11: it is cut, or filled
    // up with this triple. Index 3 exists in any case, so the next line can replace it.
    rewards.resize(11, {2, 20701, 2});
    rewards[3] = {2, 41001, 1};
    openWindow<CorReward>(DrawResult{.data = rewards, .times = 10, .tab = DrawResult::meteor});
    play.wait(5.5);
}
SCREEN(draw_result_pool) {
    openWindow<CorShowRewardView>(DrawResult::meteor);
    play.wait(0.5);
}

}  // namespace activities_pictures
