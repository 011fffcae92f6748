#pragma once
#include <map>

#include "state/ShopItemData.h"
#include "state/model.h"

// How often a good was bought today, an entry of "PlayerShop".
struct ShopPurchase {
    int shop_id{}, num{};
};

// The shop: what it sells and at which price today.
class PlayerShop : public Model<std::vector<ShopPurchase>> {
public:
    PlayerShop() : Model("PlayerShop") {}

    Ptr GetData();                                     // fetched anew on a new day
    std::optional<int> boughtToday(int shopId) const;  // by what is held

    // The goods on sale at the city's level, of one tab or of all. A good that a window keeps follows its price.
    std::vector<ShopItemPtr> GetShopItemDataList(std::optional<int> tab = {});
    ShopItemPtr GetShopItemDataByShopId(int shopId);
    // Whether what an item of resources gives would lie unprotected in the warehouse: the player is asked first.
    bool IsShouldNoticeToBuyOrUse(int itemId);

    // How much of a resource (1 to 5) the warehouse protects, bonuses included; filled by wiring.
    std::function<long long(int resource)> protectedAmount = [](int) { return 0; };

protected:
    void rebuild(const std::vector<ShopPurchase>& purchases) override;

private:
    const std::vector<ShopItemPtr>& goods();

    std::map<int, int> bought_;
    std::vector<ShopItemPtr> goods_;
    std::int64_t storedAt_ = 0;
};

inline PlayerShop* g_playerShop = nullptr;
