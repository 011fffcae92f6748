#pragma once
#include <limits>
#include <unordered_map>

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
    std::function<long long(int resource)> protectedAmount = [](int) { return std::numeric_limits<long long>::max(); };

protected:
    void rebuild(const std::vector<ShopPurchase>& purchases) override;

private:
    const std::vector<ShopItemPtr>& goods(int level);

    std::unordered_map<int, int> bought_;  // by shop_id
    std::vector<ShopItemPtr> goods_;       // everything that is ever on sale, in the shop's order
    std::unordered_map<int, ShopItemPtr> byId_;
    int level_ = 0;  // of the city when the goods were looked up
    std::int64_t storedAt_ = 0;
};

inline PlayerShop* g_playerShop = nullptr;
