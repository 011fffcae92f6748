/*
 * Opens a window for the current online gift, with a countdown until it can be claimed. The gift
 * counts as taken either when the claim succeeds or when the updated list says so, and both paths
 * meet in take().
 */
#include "doors/activity.h"

#include "doors/frame.h"
#include "game/activity/ActivityMode.h"
#include "kit/BaseLayer.h"
#include "kit/DropItemView.h"
#include "kit/playOn.h"
#include "state/LimitRewardData.h"
#include "state/format.h"

namespace {

class ActivityLimitedRewardWindow : public BaseLayer {
public:
    // `place` is that of the gift in the player's list.
    ActivityLimitedRewardWindow(const OnlineAward& award, std::size_t place) : gift_(award.award_item.front()) {
        loadUI("TimeLimitActivity_Popup");
        closeOn("mask", Taps::silent);
        actOn("btn_claim", [this] { claim(); });
        g_limitRewardData->changed.on(life(), [this, award, place](const std::vector<OnlineAward>& gifts, auto&) {
            if (place < gifts.size() && gifts[place].status != 0) return take();  // taken, though the answer was lost
            // On a new day all gifts begin anew, so this one is out of date.
            if (place >= gifts.size() || gifts[place].time_start != award.time_start) close();
        });

        const auto icon = std::make_shared<DropItemView>(gift_);
        icon->setScale(1.25);
        playOn(ui("Panel_gift"), "Effect_XianShiJiangLiXunHuan").dress("Layer15", icon);
        setText("Text_name", icon->getName());
        setText("Text_desc", icon->getDesc());

        // Ends at start plus duration: a start of 1000 and a duration of 300 enable the button
        // from 1300 on, when the time panel disappears.
        countDown(award.time_start + award.online_award_duration, [this](std::int64_t left) {
            setText("Text_time", gameTools::convertSecondToString(left));
            ui("Panel_time").setVisible(left > 0);
            ui<Button>("btn_claim").setEnabled(left <= 0);
        });
    }

private:
    void claim() {
        if (g_vhHttp->ask("award/doGetOnlineAward", {{"name", std::vector<std::string>{"PlayerOnlineAward"}}})) take();
    }
    void take() {
        // The reply and the changed list may both report the same claim; the flag lets only the
        // first one show the award.
        if (std::exchange(taken_, true)) return;
        AwardsToast::show({gift_});
        close();
    }

    // A copy, so the award can still be shown after the list has been replaced.
    const data::DropTriple gift_;
    bool taken_ = false;
};

}  // namespace

void ActivityLimitedReward::createLayer() {
    const auto gift = ActivityMode::getNowShowData();
    // The window takes the first item in its constructor, so an empty gift must stop here.
    if (!gift || gift->award_item.empty()) return;
    // The subtraction yields the gift's index, which requires that the pointer leads into the held
    // list itself.
    openWindow<ActivityLimitedRewardWindow>(*gift, gift.get() - g_limitRewardData->held()->data());
}
