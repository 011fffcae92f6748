/*
 * Lists shop goods that either activate VIP or add points to it, and lets the player use one from
 * the bag or buy one and use it at once. For each shop row goodOf() joins the tables with the bag
 * and the player's shop, GoodCell draws the result, and both of its buttons pass through the
 * question in ask() before use() or buy() runs. The list is rebuilt after a change of the bag and
 * after a successful use. Whether the caller's callback runs at the end depends on `used_`.
 */
#include "doors/lord.h"

#include <span>

#include "core/Consts.h"
#include "core/localization.h"
#include "core/musicManager.h"
#include "data/tables.h"
#include "doors/items.h"
#include "game/lord/lordDialogs.h"
#include "kit/BaseLayer.h"
#include "kit/airBox.h"
#include "kit/gameTools.h"
#include "kit/icons.h"
#include "state/BagMode.h"
#include "state/PlayerMode.h"
#include "state/PlayerShop.h"
#include "state/format.h"
#include "state/money.h"

namespace {

// The cells appear in the order written here.
constexpr int activations[] = {2029, 2030, 2031}, points[] = {2032, 2033, 2034, 2035};  // rows of the shop

// A snapshot for one rebuild of the list. `item` points into the data tables, `held` is the number
// in the bag, and `onSale` is null when the shop doesn't offer the good.
struct Good {
    int shopId = 0;
    const data::Item* item = nullptr;
    long long held = 0;
    ShopItemPtr onSale;
};

// Empty for a good that the player neither has nor can buy.
std::optional<Good> goodOf(int shopId) {
    const data::Shop* row = g_data->shop.find(shopId);
    const data::Drop* drop = row ? g_data->drop.find(row->commodity_data) : nullptr;
    // The shop row leads to a drop, and the first entry of that drop names the item. Further
    // entries are ignored, and a break anywhere in the chain leaves `item` null.
    const data::Item* item = drop && !drop->drop_data.empty() ? g_data->item.find(drop->drop_data.front().id) : nullptr;
    if (!item) return {};
    Good good{shopId, item, g_BagMode->findItemNumberById(item->id), g_playerShop->GetShopItemDataByShopId(shopId)};
    return good.held > 0 || good.onSale ? std::optional(good) : std::nullopt;
}

class GoodCell : public BaseWidget {
public:
    GoodCell(const Good& good, bool buyable, std::function<void()> use, std::function<void()> buy) {
        LoadUI("vip_activation_main1");
        auto* icon =
            showIcon(ui("Panel_icon"), {Consts::DropType::Props, good.item->id}, {.count = false, .tip = false});
        ui<Label>("Text_name").setText(icon->getName());
        ui<Label>("Text_desc").setText(icon->getDesc());

        // Either the use panel or the buy panel is visible, so a player who holds the item is led
        // to use it before buying more.
        const bool held = good.held > 0;
        ui("Panel_use").setVisible(held);
        ui("Panel_buy").setVisible(!held);
        ui<Label>("Text_held").setText(gameTools::groupedCount(good.held));
        // Silent, because ask() plays the sound for both buttons itself.
        actOn("btn_use", std::move(use), Taps::silent);
        // With nothing held `onSale` must be set, since goodOf() returns no good that lacks both.
        // The dereference relies on that.
        if (!held) showPrice(*good.onSale);
        ui<Button>("btn_buy").setEnabled(buyable);
        actOn("btn_buy", std::move(buy), Taps::silent);
    }

private:
    void showPrice(const ShopItemData& onSale) {
        // The original price appears only for a real discount: 500 against a current 400 shows it,
        // 400 against 400 doesn't.
        ui("Panel_full").setVisible(onSale.getMaxPrice() > onSale.getPrice());
        ui<Label>("Text_full")
            .setText(g_tr("marketOriginalPrice", {{"price", gameTools::groupedCount(onSale.getMaxPrice())}}));
        ui<Label>("Text_price").setText(gameTools::groupedCount(onSale.getPrice()));
        if (onSale.CostType > 0) ui<Image>("Image_price").setPath(gameTools::getCurrencyIcon(onSale.CostType));
    }
};

class VIPActiveExpUpWindow : public BaseLayer {
public:
    VIPActiveExpUpWindow(bool activates, std::function<void()> changed)
        : activates_(activates), changed_(std::move(changed)) {
        loadUI("vip_activation_main");
        closeOn("mask", [this] { close(true); });
        updateList();
        // A bought item may lie in the bag, because the answer was lost or it couldn't be used.
        g_BagMode->changed.on(life(), [this](auto&, auto&) { updateList(); });
    }

private:
    void onExit() override {
        // Done on exit, so it doesn't matter which way the window was closed. Without a use the
        // caller isn't told anything.
        if (used_ && changed_) changed_();
    }

    void updateList() {
        const auto player = g_PlayerMode->GetData();
        if (!player) return;
        const auto reached = data::vipPoints(player->vip_level, static_cast<int>(player->vip_exp));
        // The points needed at the highest level serve as the ceiling for buying. If it were 1000,
        // a player with 999 could still buy points and one with 1000 couldn't.
        const int top = data::vipPoints(data::topVip, 0).needed;
        const std::string shown =
            gameTools::groupedCount(reached.reached) + "/" + gameTools::groupedCount(reached.needed);
        setText("title", activates_ ? g_tr("vip_active") : g_tr("vip_point") + shown);

        auto& list = ui<ListView>("ListView_1");
        list.clear();
        // The two arrays differ in length and so in type. The spans give both branches of the
        // choice one type.
        for (const int shopId : activates_ ? std::span<const int>(activations) : std::span<const int>(points)) {
            const std::optional<Good> good = goodOf(shopId);
            if (!good) continue;
            list.append(std::make_shared<GoodCell>(
                *good, activates_ || reached.reached < top,
                [this, item = good->item] { ask("vip_use_tips", [this, item] { use(*item); }); },
                [this, good = *good] { ask("vip_buy_use_tips", [this, good] { buy(good); }); }));
        }
    }

    void ask(const char* question, std::function<void()> agreed) {
        g_musicManager->playEffect(g_SOUNDS_SURE_PATH());
        g_msgBox->confirm(g_tr(question), bound(std::move(agreed)), Ctp::warning);
    }

    void buy(const Good& good) {
        // Keeps the window alive while shopBuy() is under way, because use() writes to a member
        // afterwards. If the purchase fails, nothing is used and `used_` stays as it was.
        const NodePtr alive = shared_from_this();
        if (UseActions::shopBuy(good.shopId, 1)) use(*good.item);
    }

    void use(const data::Item& item) {
        used_ = true;  // the item may have been used even when no answer comes
        // Capturing `item` by reference works because it is a row of the data tables and not a
        // local of the caller.
        BagActions::itemUse(item.id, 1, bound([this, &item](const BagActions::Drops&) {
                                // This view is never added to a parent here. It only supplies the
                                // description for the message about points.
                                const auto icon = std::make_shared<DropItemView>(Consts::DropType::Props, item.id);
                                g_airBox->show(activates_ ? g_tr("vip_active_success") : icon->getDesc());
                                updateList();
                            }));
    }

    bool activates_, used_ = false;
    std::function<void()> changed_;
};

void show(bool activates, std::function<void()> changed) {
    openWindow<VIPActiveExpUpWindow>(activates, std::move(changed));
}

}  // namespace

void VIPActiveExpUp::showActivePop(std::function<void()> changed) { show(true, std::move(changed)); }
void VIPActiveExpUp::showAdvancePop(std::function<void()> changed) { show(false, std::move(changed)); }
