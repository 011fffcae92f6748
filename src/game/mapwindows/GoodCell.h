#pragma once
#include <functional>

#include "kit/BaseLayer.h"
#include "state/ShopItemData.h"

// A good of the shop that is wanted for use at once: taken from the bag where that holds one, else bought.
class GoodCell : public BaseWidget {
public:
    struct Actions {
        std::function<void()> use, buyAndUse;
    };
    GoodCell(ShopItemPtr good, const std::string& buyCaption, Actions actions);

    void refresh();  // after the bag or the price has changed

    // The shop's goods with these ids; one that it doesn't sell now is logged and left out.
    static std::vector<ShopItemPtr> onSale(const std::vector<int>& shopIds);

private:
    ShopItemPtr good_;
};
