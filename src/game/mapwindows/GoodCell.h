#pragma once
#include <functional>

#include "kit/BaseLayer.h"
#include "state/ShopItemData.h"

// A good that the player uses at once. It offers to use one from the bag, or to buy one if the bag has none.
class GoodCell : public BaseWidget {
public:
    struct Actions {
        std::function<void()> use, buyAndUse;
    };
    GoodCell(ShopItemPtr good, const std::string& buyCaption, Actions actions);

    void refresh();  // call it after the bag or the price has changed

    // The shop's goods with these ids. An id that the shop doesn't sell now is logged and left out.
    static std::vector<ShopItemPtr> onSale(const std::vector<int>& shopIds);

private:
    ShopItemPtr good_;
};
