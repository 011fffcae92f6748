#include "doors/activity.h"

#include "doors/frame.h"
#include "game/activity/ActivityMode.h"
#include "kit/BaseLayer.h"
#include "kit/DropItemView.h"
#include "kit/playOn.h"
#include "state/LimitRewardData.h"
#include "state/format.h"

namespace {

class Window : public BaseLayer {
public:
    Window(const data::DropTriple& gift, std::int64_t due) {
        loadUI("TimeLimitActivity_Popup");
        regBtnCallback("mask", [this] { close(); });
        actOn("btn_claim", [this, gift] { claim(gift); });

        const auto icon = std::make_shared<DropItemView>(gift);
        icon->setScale(1.25);
        playOn(ui("Panel_gift"), "Effect_XianShiJiangLiXunHuan").dress("Layer15", icon);
        setText("Text_name", icon->getName());
        setText("Text_desc", icon->getDesc());

        countDown(due, [this](std::int64_t left) {
            setText("Text_time", gameTools::convertSecondToString(left));
            ui("Panel_time").setVisible(left > 0);
            ui<Button>("btn_claim").setEnabled(left <= 0);
        });
    }

private:
    void claim(const data::DropTriple& gift) {
        if (!g_vhHttp->ask("award/doGetOnlineAward", {{"name", std::vector<std::string>{"PlayerOnlineAward"}}})) return;
        AwardsToast::show({gift});
        close();
    }
};

}  // namespace

void ActivityLimitedReward::createLayer() {
    const auto gift = ActivityMode::getNowShowData();
    if (!gift || gift->award_item.empty()) return;
    openWindow<Window>(gift->award_item.front(), gift->time_start + gift->online_award_duration);
}
