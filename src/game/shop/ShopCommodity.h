#pragma once
#include "kit/BaseLayer.h"
#include "state/ShopItemData.h"

class DropItemView;

// A good on sale. A tap opens the dialog that buys it, and a purchase shows in the cell.
class ShopCommodity : public BaseWidget {
public:
    struct Owner {
        std::function<void()> redrawn = [] {};                // the player may have paid
        std::function<void()> soldOut = [] {};                // the shop has no more of it
        std::function<bool()> isBusy = [] { return false; };  // taps don't count meanwhile
    };
    ShopCommodity(ShopItemPtr data, Owner owner);

    void updateView();
    DropItemView& icon() const { return *icon_; }
    void showFullPrice(long long price);  // struck through
    void showHot() { ui("hot").setVisible(true); }

private:
    void placePrice(double part);  // 0.5 in the middle, 1 at the right
    void tapped();
    void bought();

    ShopItemPtr data_;
    Owner owner_;
    DropItemView* icon_ = nullptr;
};

// Goods in rows of so many.
NodePtr goodsRow(const std::vector<ShopItemPtr>& goods, int row, int columns,
                 const std::function<std::shared_ptr<ShopCommodity>(const ShopItemPtr&)>& makeCell);
