/*
 * Shows a good from the shop with its price and a button either to use it or to buy it. The
 * constructor loads the layout, binds both buttons once and ends with refresh, which reads the bag
 * and the price again and rewrites whatever depends on them. onSale supplies the goods for such
 * cells from a list of shop ids.
 */
#include "game/mapwindows/GoodCell.h"

#include "core/localization.h"
#include "host/log.h"
#include "kit/gameTools.h"
#include "kit/icons.h"
#include "state/BagMode.h"
#include "state/PlayerShop.h"
#include "state/format.h"

GoodCell::GoodCell(ShopItemPtr good, const std::string& buyCaption, Actions actions) : good_(std::move(good)) {
    LoadUI("CityGain_list");
    setName("good_" + std::to_string(good_->Id));
    ui<Label>("buy").setText(buyCaption);
    const auto wire = [this](const char* button, std::function<void()> act) {
        Bound::actOn(ui<Button>(button), std::move(act));
    };
    wire("btn_use", std::move(actions.use));
    wire("btn_buy", std::move(actions.buyAndUse));
    refresh();
}

void GoodCell::refresh() {
    const long long held = g_BagMode->findItemNumberById(good_->ItemConfigId);
    const data::DropTriple thing{good_->Type, good_->ItemConfigId, static_cast<int>(held)};
    const DropItemView* icon = showIcon(ui("icon"), thing, {.count = held > 0, .tip = false});
    ui<Label>("name").setText(icon->getName());
    ui<Label>("desc").setText(icon->getDesc());
    // The number in the bag alone decides, so exactly one of the two buttons is visible.
    ui("btn_use").setVisible(held > 0);
    ui("btn_buy").setVisible(held <= 0);
    ui<Image>("currency").setPath(gameTools::getCurrencyIcon(good_->CostType));
    ui<Label>("price").setText(gameTools::groupedCount(good_->getPrice()));
    // A price of 80 with a maximum of 100 also shows the old price, but only while the good has to
    // be bought.
    ui("struck").setVisible(held <= 0 && good_->getPrice() < good_->getMaxPrice());
    ui<Label>("full").setText(g_tr("marketOriginalPrice", {{"price", gameTools::groupedCount(good_->getMaxPrice())}}));
}

std::vector<ShopItemPtr> GoodCell::onSale(const std::vector<int>& shopIds) {
    std::vector<ShopItemPtr> goods;
    for (const int id : shopIds) {
        if (ShopItemPtr good = g_playerShop->GetShopItemDataByShopId(id))
            goods.push_back(std::move(good));
        else
            host::warnOnce("the shop doesn't list the good " + std::to_string(id));
    }
    return goods;
}
