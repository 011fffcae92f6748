/*
 * Shows the market's special offer, its slots of goods, and what the next refresh costs. The
 * window keeps no goods of its own: updateView reads the shared market data and redraws
 * everything, once at opening and again whenever that data reports a change. So refresh() only
 * sends the request and leaves the redraw to that signal. After each redraw isBusy_ blocks taps on
 * cells and further refreshes for 0.2 seconds.
 */
#include "doors/shop.h"

#include "core/Consts.h"
#include "core/localization.h"
#include "data/prices.h"
#include "data/tables.h"
#include "game/shop/ShopCommodity.h"
#include "kit/airBox.h"
#include "kit/gameTools.h"
#include "kit/icons.h"
#include "kit/resourcesInterface.h"
#include "state/ShopMarketData.h"
#include "state/format.h"
#include "state/money.h"

namespace {

constexpr int special = 2;  // `type` of today's special offer

// Empty when the tables lack the good or its price.
ShopItemPtr createShopData(const data::Market& row, int slot) {
    const auto drops = gameTools::getDropGroupByDropIdArray({row.commodity_data});
    auto good = std::make_shared<ShopItemData>();
    if (drops.empty() || !good->costs(row.cost_id)) {
        host::warnOnce("no good or price in the market: " + std::to_string(row.id));
        return nullptr;
    }
    if (drops.size() > 1) g_airBox->show("商品drop里配置了多个符合条件的掉落物品，界面上只能显示一个！！");
    // The id is the slot and not the table row, because a purchase names the slot. showSlots also
    // uses it to find the row again.
    good->Id = slot;
    good->Type = drops.front().type;
    good->ItemConfigId = drops.front().id;
    good->Count = drops.front().num;
    good->ShopType = Consts::ShopType::MARKET;
    return good;
}

// Widened before multiplying, so the product can't overflow an int.
long long fullPrice(const data::Market& row) { return static_cast<long long>(row.show_price) * data::priceUnit; }

// Picks the animation around the icon. The special offer comes before any sale mark, and null
// means a plain cell without an old price.
const char* clipOf(const data::Market& row) {
    if (row.type == special) return "Golden";
    return row.if_onsale == 1 ? "Blue" : row.if_onsale == 2 ? "Violet" : nullptr;
}

class ShopMarketWindow : public BaseLayer {
public:
    ShopMarketWindow() {
        g_resourcesInterface->installResources(loadUI("shop_market_main"));
        closeOn("btn_close");
        for (const char* button : {"btn_free", "btn_refresh"}) actOn(button, [this] { refresh(); });
        g_shopMarketData->changed.on(life(), [this](auto&&...) { updateView(); });
        updateView();
    }

private:
    void refresh() {
        if (isBusy_) return;  // a second tap would pay for new goods before the player has seen these
        if (g_vhHttp->ask("market/reload")) toast("marketRefreshSuccess");
    }

    void updateView() {
        const auto market = g_shopMarketData->GetData();
        // Without data the window keeps what it showed before.
        if (!market) return;
        // Locks the cells for a moment, so that a tap meant for an old good doesn't buy the new one in its place.
        isBusy_ = true;
        // Cancels the unlocking set by the previous redraw. If two redraws came 0.1 seconds apart,
        // the first timer would otherwise end the second lock after half its time.
        stop(settling_);
        showSpecial(g_data->market.find(market->special_id));
        showSlots(market->market_ids);
        showRefresh(market->counter);
        settling_ = later(0.2, [this] { isBusy_ = false; });
    }

    void showSpecial(const data::Market* row) {
        // Slot 0 is only a filler here, as this panel shows the good and gives it no tap of its
        // own.
        const ShopItemPtr good = row ? createShopData(*row, 0) : nullptr;
        for (const char* part : {"Panel_icon", "Panel_full", "Panel_price"}) ui(part).setVisible(good != nullptr);
        if (!good) return;
        const DropItemView* icon =
            showIcon(ui("Panel_icon"), {good->Type, good->ItemConfigId, good->Count}, {.fits = false, .tip = false});
        setText("Text_name", icon->getName());
        setText("Text_desc", icon->getDesc());
        setText("Text_full", std::to_string(fullPrice(*row)));
        setText("Text_price", std::to_string(good->getPrice()));
        for (const char* currency : {"Image_full", "Image_price"})
            ui<Image>(currency).setPath(gameTools::getCurrencyIcon(good->CostType));
    }

    void showSlots(const std::map<int, int>& slots) {
        constexpr int columns = 3;
        std::vector<ShopItemPtr> goods;
        // Slots whose row, good or price can't be found are skipped, so a good's place in the grid
        // may differ from its slot number. The map yields the slots in ascending order.
        for (const auto& [slot, id] : slots)
            if (const data::Market* row = g_data->market.find(id))
                if (ShopItemPtr good = createShopData(*row, slot)) goods.push_back(std::move(good));
        auto& list = ui<ListView>("ListView_1");
        list.clear();
        const auto makeCell = [&](const ShopItemPtr& good) {
            // Both lookups succeed, because goods holds only slots whose row was found just above.
            // The explicit this is needed since the lambda has the same name as the method.
            return this->makeCell(good, *g_data->market.find(slots.at(static_cast<int>(good->Id))));
        };
        for (int row = 0; row * columns < static_cast<int>(goods.size()); ++row)
            list.append(goodsRow(goods, row, columns, makeCell));
    }

    std::shared_ptr<ShopCommodity> makeCell(const ShopItemPtr& good, const data::Market& row) {
        ShopCommodity::Owner owner;
        // The other callbacks keep their defaults, since a change of the market data redraws the
        // whole window.
        owner.isBusy = [this] { return isBusy_; };
        auto cell = std::make_shared<ShopCommodity>(good, std::move(owner));
        const char* clip = clipOf(row);
        if (!clip) return cell;
        if (row.type == special) cell->showHot();
        // Has to follow the cell's construction, whose own drawing hides the old price.
        if (good->CostType == Consts::AllCurrencyType::Gem) cell->showFullPrice(fullPrice(row));
        const auto effect = gameTools::LoadVelaAni("Effect_112PxWaiKuangXuanZhuan");
        effect->setPosition(cell->icon().width() / 2, cell->icon().height() / 2);
        cell->icon().add(effect);
        effect->play(clip);
        return cell;
    }

    void showRefresh(int used) {
        constexpr int price = 4040;
        // May go below zero once refreshes have been paid for; showRefresh uses that to number
        // them.
        const int free = static_cast<int>(data::setting(data::Setting::market_refresh_free)) - used;
        ui("btn_free").setVisible(free > 0);
        ui("Panel_paid").setVisible(free <= 0);
        setText("Text_free", free > 0 ? g_tr("marketFreeRefreshTimes", {{"times", free}}) : "");
        // With 3 free refreshes and 3 used, the first price is asked for; with 5 used, free is -2
        // and the third is. If no price is found, an amount in gems stands in.
        const data::Amount cost =
            data::priceOf(price, 1 - free).value_or(data::Amount{.currency = Consts::AllCurrencyType::Gem});
        setText("Text_refresh", gameTools::groupedCount(cost.num));
        ui<Image>("Image_refresh").setPath(gameTools::getCurrencyIcon(cost.currency));
    }

    bool isBusy_ = false;
    int settling_ = 0;
};

}  // namespace

void ShopMarketLayer::open() {
    // Data already at hand is used as it is. Only without it is the server asked, and if that
    // fails too, no window opens.
    if (!g_shopMarketData->GetData() && !g_shopMarketData->RequestData()) return;
    openWindow<ShopMarketWindow>();
}
