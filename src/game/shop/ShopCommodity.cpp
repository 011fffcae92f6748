/*
 * Draws one good as a cell, opens the purchase dialog on a tap, and sets cells side by side in
 * grid rows. After a purchase, bought() either leaves the cell alone, reports it as sold out, or
 * takes the new data and redraws it. Each redraw ends by telling the owner, which can then update
 * the money it shows.
 */
#include "game/shop/ShopCommodity.h"

#include "core/Consts.h"
#include "core/localization.h"
#include "doors/shop.h"
#include "kit/airBox.h"
#include "kit/gameTools.h"
#include "kit/icons.h"
#include "state/AllianceMode.h"
#include "state/AllianceShop.h"
#include "state/format.h"

ShopCommodity::ShopCommodity(ShopItemPtr data, Owner owner) : data_(std::move(data)), owner_(std::move(owner)) {
    LoadUI("alliance_store_goods");
    ui("hot").setVisible(false);
    actOn("Panel_goods", [this] { tapped(); });
    // This already calls owner_.redrawn, so the callback must work while the cell is still being
    // built.
    updateView();
}

void ShopCommodity::updateView() {
    const bool counted = data_->ShopType != Consts::ShopType::ALLIANCE;
    icon_ =
        showIcon(ui("Panel_icon"), {data_->Type, data_->ItemConfigId, data_->Count}, {.count = counted, .tip = false});
    showStock(*icon_, *data_);
    ui<Label>("Text_name").setText(icon_->getName());
    ui<Image>("Image_price").setPath(gameTools::getCurrencyIcon(data_->CostType));
    ui<Label>("Text_price").setText(gameTools::groupedCount(data_->getPrice()));
    // Goes back to the plain layout first, so an old price doesn't outlive the offer. A redraw
    // also drops one that was set from outside through showFullPrice.
    ui("Panel_full").setVisible(false);
    placePrice(0.5);
    if (data_->getMaxPrice() > data_->getPrice()) showFullPrice(data_->getMaxPrice());
    owner_.redrawn();
}

void ShopCommodity::placePrice(double part) {
    constexpr double edge = 12;
    Node& price = ui("Panel_price");
    // With a cell 200 wide and a price 80 wide, 96 are free between the edges: 0.5 puts the left
    // side at 60, and 1 at 108, which leaves 12 on the right.
    stage::putCorner(price, {edge + (width() - price.width() - 2 * edge) * part, edge});
}

void ShopCommodity::showFullPrice(long long price) {
    ui("Panel_full").setVisible(true);
    placePrice(1);
    ui<Label>("Text_full").setText(g_tr("marketOriginalPrice", {{"price", gameTools::groupedCount(price)}}));
}

void ShopCommodity::tapped() {
    constexpr int officer = 4;
    if (data_->ShopType == Consts::ShopType::ALLIANCE) {
        const auto self = g_AllianceMode->getSelfGuildPlayerInfo();
        // A player whose guild record can't be found is refused like one of too low a rank.
        if (!self || self->rank < officer) return toast("permissionDenied");
    }
    if (!owner_.isBusy()) ShopBuyAlertLayer::open(data_, bound([this] { bought(); }));
}

void ShopCommodity::bought() {
    if (data_->ShopType == Consts::ShopType::MARKET) return;  // the market's window redraws by itself
    if (data_->ShopType == Consts::ShopType::ALLIANCE_PLAYER) {
        const ShopItemPtr left = AllianceShop::getShopItemDataByItemId(data_->ItemConfigId);
        // Returns without a redraw, because the owner may rebuild the list and this cell with it.
        if (!left) return owner_.soldOut();
        data_ = left;
    }
    updateView();
}

void showStock(DropItemView& icon, const ShopItemData& good) {
    if (good.ShopType != Consts::ShopType::ALLIANCE_PLAYER) return;
    icon.setCount(g_tr("shopInStock", {{"count", gameTools::shortCount(good.Count)}}));
}

NodePtr goodsRow(const std::vector<ShopItemPtr>& goods, int row, int columns,
                 const std::function<std::shared_ptr<ShopCommodity>(const ShopItemPtr&)>& makeCell) {
    constexpr double gap = 30;
    auto line = std::make_shared<Node>();
    const auto first = static_cast<std::size_t>(row * columns);
    // The last row may be short: with 10 goods in 4 columns, row 2 holds goods 8 and 9.
    for (std::size_t i = first; i < std::min(first + static_cast<std::size_t>(columns), goods.size()); ++i) {
        auto cell = makeCell(goods[i]);
        cell->setPosition(static_cast<double>(i - first) * (cell->width() + gap), 0);
        // The line is as wide as a full row even when cells are lacking, so all rows line up.
        line->setSize({(cell->width() + gap) * columns - gap, cell->height()});
        line->add(std::move(cell));
    }
    return line;
}
