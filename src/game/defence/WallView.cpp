/*
 * Shows the state of the city wall and offers to repair it, put out its fire or raise its defence.
 * The figures come from the shared player data, and a change there, a successful request or the
 * end of a fire leads back to the same redraw. Between server updates the loss by fire is worked
 * out from the clock, so the number shown can be lower than the stored one. The redraw also
 * restarts the countdown of the fire and decides whether the repair button has to wait, which a
 * timer then rechecks each second.
 */
#include "doors/defence.h"

#include <algorithm>

#include "core/Consts.h"
#include "core/clock.h"
#include "core/localization.h"
#include "core/resManager.h"
#include "data/prices.h"
#include "data/tables.h"
#include "doors/items.h"
#include "kit/BaseLayer.h"
#include "kit/HelpInfoBox.h"
#include "kit/airBox.h"
#include "kit/gameTools.h"
#include "state/BagMode.h"
#include "state/PlayerBuildMode.h"
#include "state/PlayerMode.h"
#include "state/format.h"

namespace {

constexpr int perAlert = 18;  // seconds until a burning wall loses a point
// The item is what the bag is searched for, the offer is what gets bought when the bag has none,
// and the last is the price row behind the fire_gems label.
constexpr int defenceItem = 22203, defenceOffer = 2063, priceOfWater = 10301;
int pointsOfRepair() { return static_cast<int>(data::setting(data::Setting::wall_hp_add_num)); }
int secondsBetweenRepairs() { return static_cast<int>(data::setting(data::Setting::wall_hp_add_time)); }

// The time in its largest unit alone: hours, minutes or seconds.
std::string roughTime(std::int64_t seconds) {
    // Whole units only, with the remainder dropped: 7199 seconds read as 1 hour and 119 seconds as
    // 1 minute.
    if (seconds >= 3600) return std::to_string(seconds / 3600) + g_tr("hour");
    if (seconds >= 60) return std::to_string(seconds / 60) + g_tr("minute");
    return std::to_string(seconds) + g_tr("second");
}

class WallWindow : public BaseLayer {
public:
    WallWindow() {
        loadUI("chengfang_layer");
        closeOn("btn_close");
        regBtnCallback("btn_info", [] { HelpInfoBox::show(8); });
        actOn("btn_repair", [this] { send("player/restoreWallDurability"); });
        actOn("btn_fire", [this] { send("player/clearFire"); });
        regBtnCallback("btn_plus", [this] { strengthen(); });
        ui<Button>("btn_repair").setCaption(g_tr("addDefend") + " +" + gameTools::groupedCount(pointsOfRepair()));
        setText("fire_rate", g_tr("fireTime", {{"time", perAlert}}));
        setText("fire_gems", gameTools::groupedCount(data::priceOfRow(priceOfWater).num));
        if (const auto price = data::goodsPrice(defenceOffer))
            setText("plus_gems", gameTools::groupedCount(price->num));
        const auto wall = g_PlayerBuildMode->FindBuild_OriginID(m_BuildOriginType::rampart);
        // If the wall or its table row isn't found, the layout's own picture stays.
        if (const data::Build* row = wall ? g_data->build.find(wall->build_id) : nullptr)
            ui<Image>("picture").setPath(resManager::getResPath(row->img));

        constexpr stage::Vec2 fires[] = {{110, 146}, {220, 181}, {305, 131}};
        for (const stage::Vec2 place : fires) {
            auto* fire = ui("fires").add(gameTools::LoadVelaAni("TongYongChengNeiHuo"));
            fire->setPosition(place);
            fire->play("ChengQiangHuo");
        }

        // The result is not checked: the window is drawn from the player data at hand even if the
        // refresh fails.
        g_vhHttp->ask("player/refreshWall");
        showWall();
        g_PlayerMode->changed.on(life(), [this](auto&, auto&) { showWall(); });  // an enemy may attack meanwhile
        // Runs only during the wait. showRepair() sets locked_ anew, so the tick that finds the
        // time over unlocks the button and later ticks do nothing.
        every(1, [this] {
            if (locked_) showRepair();
        });
    }

private:
    void send(std::string_view method) {
        if (g_vhHttp->ask(method)) showWall();
    }

    // The durability of the wall now. A fire lowers it without news from the server.
    static long long countWallValue(const Player& player) {
        const std::int64_t now = g_clock->getCurServerTime();
        // Without a fire the stored value is exact and is returned as it is.
        if (player.fire_end_time <= now) return player.wall_durability;
        // Only full steps count. 90 seconds after the last update 5 points are gone, so 1000 is
        // shown as 995, while after 17 seconds nothing is lost yet.
        const long long lost = (now - player.durability_last_update_time) / perAlert;
        // Keeps the result between 0 and the maximum. The inner max() stops a negative maximum
        // from putting the upper bound below the lower one, which std::clamp doesn't allow.
        return std::clamp(player.wall_durability - lost, 0LL, std::max(player.wall_durability_max, 0LL));
    }

    void showWall() {
        const auto player = g_PlayerMode->GetData();
        if (!player) return close();
        // At least 1, because the bar's percentage is divided by it.
        const long long most = std::max(player->wall_durability_max, 1LL);
        const bool burns = player->fire_end_time > g_clock->getCurServerTime();
        // A burning wall doesn't count as whole even at full durability, so the fire text takes
        // precedence.
        const bool whole = !burns && player->wall_durability >= most;
        setText("durability", gameTools::groupedCount(countWallValue(*player)) + "/" + gameTools::groupedCount(most));
        ui<LoadingBar>("LoadingBar_1").setPercent(static_cast<double>(player->wall_durability * 100 / most));
        setText("state", g_tr(burns ? "fireStatus" : whole ? "wallTitle" : "bloodStatus"));
        ui("Panel_full").setVisible(whole);
        showFire(*player, burns);
        showRepair();
    }

    void showFire(const Player& player, bool burns) {
        constexpr long long leastGems = 50;
        ui("fires").setVisible(burns);
        // Both kinds of gems count together: 30 of one and 20 of the other are just enough.
        ui<Button>("btn_fire").setEnabled(burns && player.rmb_gem + player.gift_gem >= leastGems);
        setText("fire_text",
                burns ? g_tr("inFireInfo", {{"time", roughTime(player.fire_end_time - g_clock->getCurServerTime())}})
                      : g_tr("noFireInfo"));
        // This runs at each redraw, so the previous countdown is stopped first. Otherwise several
        // would run side by side and each would call burnOut() at the end.
        stop(burning_);
        if (burns)
            burning_ = countDown(
                player.fire_end_time, [](std::int64_t) {}, [this] { burnOut(); });
    }

    // Asks the server for the damage when the fire is out.
    void burnOut() {
        // Redraws whatever the reply is, so the window leaves the burning state even if the
        // request fails.
        post(
            "player/refreshWall", Json::object(), [this](const Reply&) { showWall(); }, Busy::quiet);
    }

    // Between two repairs the button is locked for a while.
    void showRepair() {
        const auto player = g_PlayerMode->GetData();
        if (!player) return;
        const bool damaged = player->wall_durability < player->wall_durability_max;
        // Negative or 0 once the wait is over. With a setting of 1800 seconds and a repair 600
        // seconds ago, 1200 are left.
        const std::int64_t left = player->last_repair_time + secondsBetweenRepairs() - g_clock->getCurServerTime();
        // An undamaged wall is never locked: its button is disabled for lack of damage, and no
        // waiting time is shown.
        locked_ = damaged && left > 0;
        ui<Button>("btn_repair").setEnabled(damaged && !locked_);
        setText("repair_text", locked_ ? g_tr("wallLeftTime") + gameTools::convertSecondToString(left)
                                       : g_tr("addDefendInfo", {{"time", secondsBetweenRepairs() / 60}}));
    }

    void strengthen() {
        const data::Item* item = g_data->item.find(defenceItem);
        if (!item) return;
        // Shared by both ways below, so using an item from the bag and buying the offer end with
        // the same toast and redraw.
        const std::function<void()> done = bound([this] {
            toast("bagUseItemSuc");
            showWall();
        });
        const auto use = [done] {
            // The bag is counted when the player confirms, not when the question appears, so an
            // item gained or spent meanwhile is taken into account.
            if (g_BagMode->findItemNumberById(defenceItem) > 0)
                BagActions::itemUse(defenceItem, 1, [done](const BagActions::Drops&) { done(); });
            else
                BagActions::shopBuy(defenceOffer, done);
        };
        g_msgBox->confirm(g_tr("wallItemUse", {{"item_name", g_tr(item->item_name)}}), use);
    }

    bool locked_ = false;  // the button waits after a repair
    int burning_ = 0;
};

}  // namespace

void WallView::open() { openWindow<WallWindow>(); }
