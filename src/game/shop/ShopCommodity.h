#pragma once
#include "kit/BaseLayer.h"
#include "state/ShopItemData.h"

class DropItemView;

// A good on sale. A tap opens the dialog that buys it. The cell is redrawn after a purchase.
class ShopCommodity : public BaseWidget {
public:
    struct Owner {
        std::function<void()> redrawn = [] {};                // runs after each redraw, as the player may have paid
        std::function<void()> soldOut = [] {};                // runs when the good is sold out
        std::function<bool()> isBusy = [] { return false; };  // while true, taps do nothing
    };
    ShopCommodity(ShopItemPtr data, Owner owner);

    void updateView();
    DropItemView& icon() const { return *icon_; }
    void showFullPrice(long long price);  // shows the old price, struck through
    void showHot() { ui("hot").setVisible(true); }

private:
    void placePrice(double part);  // 0.5 puts it in the middle, 1 at the right
    void tapped();
    void bought();

    ShopItemPtr data_;
    Owner owner_;
    DropItemView* icon_ = nullptr;
};

// The number on a good's icon tells how many one buys. In the alliance's store it is what is in stock, and says so.
void showStock(DropItemView& icon, const ShopItemData& good);

// Makes row number `row` of a grid of goods.
NodePtr goodsRow(const std::vector<ShopItemPtr>& goods, int row, int columns,
                 const std::function<std::shared_ptr<ShopCommodity>(const ShopItemPtr&)>& makeCell);
