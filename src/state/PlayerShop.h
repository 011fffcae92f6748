#pragma once
#include <limits>
#include <unordered_map>

#include "state/ShopItemData.h"
#include "state/model.h"

// The number of purchases of a good today, an entry of "PlayerShop".
struct ShopPurchase {
    int shop_id{}, num{};
};

// The goods in the shop and their prices today.
class PlayerShop : public Model<std::vector<ShopPurchase>> {
public:
    PlayerShop() : Model("PlayerShop") {}

    Ptr GetData();                                     // fetched again on a new day
    std::optional<int> boughtToday(int shopId) const;  // looks only at the held block

    // The goods on sale at the city's level, on one tab or on all tabs. The price of a good is updated as long as a
    // window keeps it.
    std::vector<ShopItemPtr> GetShopItemDataList(std::optional<int> tab = {});
    ShopItemPtr GetShopItemDataByShopId(int shopId);
    // Whether the resources in an item would exceed the amount that the warehouse protects. The player is then asked
    // first.
    bool IsShouldNoticeToBuyOrUse(int itemId);

    // The amount of a resource (1 to 5) that the warehouse protects, with bonuses. Filled by app/wiring.cpp.
    std::function<long long(int resource)> protectedAmount = [](int) { return std::numeric_limits<long long>::max(); };

protected:
    void rebuild(const std::vector<ShopPurchase>& purchases) override;

private:
    const std::vector<ShopItemPtr>& goods(int level);

    std::unordered_map<int, int> bought_;  // by shop_id
    std::vector<ShopItemPtr> goods_;       // all goods that can ever be on sale, in the shop's order
    std::unordered_map<int, ShopItemPtr> byId_;
    int level_ = 0;  // level of the city when the goods were looked up
    std::int64_t storedAt_ = 0;
};

inline PlayerShop* g_playerShop = nullptr;
