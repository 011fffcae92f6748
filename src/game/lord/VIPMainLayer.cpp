/*
 * Shows the VIP level with its progress, the state of the activation with a countdown, and the
 * privileges of one level beside those of the next. The constructor and the callbacks of the goods
 * windows all go through updateInfo(), which redraws these parts and the VIP display of the main
 * surface. When the countdown lapses, only the activation and the main surface are refreshed, and
 * the arrows only turn the page of privileges.
 */
#include "doors/lord.h"

#include "core/clock.h"
#include "core/localization.h"
#include "core/sceneManager.h"
#include "data/tasks.h"
#include "doors/frame.h"
#include "game/lord/lordDialogs.h"
#include "game/lord/vipPrivilegeCell.h"
#include "kit/gameTools.h"
#include "kit/resourcesInterface.h"
#include "state/BuffMode.h"
#include "state/PlayerMode.h"
#include "state/VIPMode.h"
#include "state/format.h"

namespace {

// The time at which the activation ends. 0 means never, empty means that VIP isn't active.
std::optional<long long> activeUntil() {
    const auto buffs = g_BuffMode->GetData();
    if (!buffs) return {};
    const auto active = buffs->find("vip_active");
    if (active == buffs->end() || active->second.v <= 0) return {};
    if (active->second.tmp.empty()) return 0;
    const long long end = active->second.tmp.front().expire_time;
    // An end equal to the present already counts as over. When showActivation() runs again at the
    // lapse of the countdown, it therefore finds VIP inactive.
    return end > g_clock->getCurServerTime() ? std::optional(end) : std::nullopt;
}

class VIPWindow : public BaseLayer {
public:
    VIPWindow() {
        g_resourcesInterface->installResources(loadUI("vip_main"));
        closeOn("btn_close");
        actOn("btn_advance", [this] { VIPActiveExpUp::showAdvancePop(bound([this] { updateInfo(); })); });
        // Both buttons do the same. showActivation() leaves only the one visible that matches the
        // present state.
        for (const char* button : {"btn_active", "btn_inactive"})
            actOn(button, [this] { VIPActiveExpUp::showActivePop(bound([this] { updateInfo(); })); });
        actOn("btn_left", [this] { turnPage(-1); });
        actOn("btn_right", [this] { turnPage(1); });
        updateInfo();
        // Has to follow updateInfo(), because showActivation() empties Panel_effect and would take
        // the hand away with it.
        if (VIPMode::getVipLeftTime() <= 0) pointAt(ui("Panel_effect"), {});
    }

    void playLevelupTips() {
        Node& button = ui("btn_advance");
        pointAt(button, {button.width() / 2, button.height() / 2});
    }

private:
    void updateInfo() {
        const auto player = g_PlayerMode->GetData();
        if (!player) return;
        const auto points = data::vipPoints(player->vip_level, static_cast<int>(player->vip_exp));
        setText("Text_level", "VIP" + std::to_string(player->vip_level));
        setText("Text_points", gameTools::groupedCount(points.reached) + "/" + gameTools::groupedCount(points.needed));
        // 50 points of 200 fill a quarter. When no points are needed the bar is full, which also
        // avoids a division by zero.
        ui<LoadingBar>("LoadingBar_1").setPercent(points.needed > 0 ? 100.0 * points.reached / points.needed : 100);
        ui<Button>("btn_advance").setEnabled(player->vip_level < data::topVip);
        showActivation();
        // Returns to the page of the player's own level, whichever page was open before.
        showPrivilegeList(player->vip_level);
        mainSurfacePlayer::updateShowWithData_Vip();
    }

    // ---- the activation

    void showActivation() {
        // This function runs again after each use of an item. Without the stop an older countdown
        // would go on writing to the same text.
        stop(countdown_);
        const auto end = activeUntil();
        ui("btn_active").setVisible(end.has_value());
        ui("btn_inactive").setVisible(!end);
        setText("Text_time", end ? "" : g_tr("vip_active"));
        ui("Panel_effect").removeChildren();
        // There is nothing to count for an inactive VIP or for one without an end, so neither gets
        // the effect or a timer.
        if (!end || *end == 0) return;
        ui("Panel_effect").add(gameTools::LoadVelaAni("Effect_VipTuBiaoJiHuo"))->play("Animation1");
        const auto lapsed = [this] {
            showActivation();
            mainSurfacePlayer::updateShowWithData_Vip();
        };
        countdown_ = countDown(
            *end, [this](std::int64_t left) { showLeftTime(left); }, lapsed);
    }

    void showLeftTime(std::int64_t left) {
        constexpr int day = 24 * 3600;
        // 90000 seconds become "1D " followed by the remaining 3600 as a time of day. Below one
        // day the prefix is left out.
        const std::string days = left >= day ? std::to_string(left / day) + "D " : "";
        setText("Text_time", days + gameTools::convertSecondToString(left % day));
    }

    // Shows a hand that points at a control for three seconds.
    void pointAt(Node& control, Vec2 place) {
        // Only one hand is shown at a time. The weak pointer is empty if the earlier one has gone,
        // for instance after its three seconds.
        if (const NodePtr before = hand_.lock()) before->remove();
        auto hand = std::make_shared<Image>("homeImage_guide_finger.png");
        hand->setAnchor(0.17, 0.97);  // the tip of the finger
        hand->setRotation(180);
        // Together with the half turn this mirroring flips the picture upside down without
        // swapping left and right.
        hand->setScale(-1, 1);
        hand->setPosition(place);
        hand->run(stage::forEver(stage::sequence({stage::moveBy(0.6, {0, 30}), stage::moveBy(0.6, {0, -30})})));
        // Captures the bare pointer, since a shared one kept in the node's own timer would make
        // the node hold itself alive.
        hand->later(3, [hand = hand.get()] { hand->remove(); });
        hand_ = hand;
        control.add(hand);
    }

    // ---- privileges: one level beside the next

    void turnPage(int by) {
        const int page = page_ + by;
        // A step below level 1 or beyond the highest level is ignored, so the page stays as it is.
        if (page >= 1 && page <= data::topVip) showPrivilegeList(page);
    }

    void showPrivilegeList(int page) {
        page_ = page;
        // The right column shows level + 1, so the left one may not go beyond the last level but
        // one. If the highest were 10, page 10 would show 9 beside 10.
        const int level = std::min(page, data::topVip - 1);
        setText("Text_left", "VIP" + std::to_string(level));
        setText("Text_right", "VIP" + std::to_string(level + 1));
        const auto before = data::vipPrivileges(level);
        auto& list = ui<ListView>("ListView_1");
        list.clear();
        for (const data::Vip_Privilege* privilege : data::vipPrivileges(level + 1)) {
            // Privileges of the two levels are matched by type, because the same type can have
            // another value at each level.
            const auto same =
                std::ranges::find(before, privilege->privilege_type, &data::Vip_Privilege::privilege_type);
            auto left = std::make_shared<VipPrivilegeCell>(*privilege),
                 right = std::make_shared<VipPrivilegeCell>(*privilege);
            // Both cells start from the higher level's privilege. The left one then takes the
            // lower level's entry, or null if that level lacks the type, in which case the right
            // one is marked as new.
            left->setValue(same == before.end() ? nullptr : *same);
            if (same == before.end()) right->markNew();
            list.append(vipPrivilegeRow(list.width(), std::move(left), std::move(right)));
        }
    }

    int page_ = 1, countdown_ = 0;
    std::weak_ptr<Node> hand_;
};

}  // namespace

void VIPMainLayer::open() { openOnly<VIPWindow>(); }

void VIPMainLayer::playLevelupTips() {
    // Does nothing when the window isn't open.
    if (auto* window = theOpen<VIPWindow>()) window->playLevelupTips();
}
