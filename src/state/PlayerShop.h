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
    std::optional<int> boughtToday(int shopId) const;  // as far as the client knows

    // The goods on sale at the city's level, of one tab or of all. A good that a window keeps follows its price.
    std::vector<ShopItemPtr> GetShopItemDataList(std::optional<int> tab = {});
    ShopItemPtr GetShopItemDataByShopId(int shopId);
    // Whether the warehouse wouldn't protect the resources that an item gives. The player is asked first then.
    bool IsShouldNoticeToBuyOrUse(int itemId);

    // How much of a resource (1 to 5) the warehouse protects, bonuses included; filled by wiring.
    std::function<long long(int resource)> protectedAmount = [](int) { return std::numeric_limits<long long>::max(); };

protected:
    void rebuild(const std::vector<ShopPurchase>& purchases) override;

private:
    const std::vector<ShopItemPtr>& goods(int level);

    std::unordered_map<int, int> bought_;  // by shop_id
    std::vector<ShopItemPtr> goods_;       // all goods of the shop table, in the shop's order
    std::unordered_map<int, ShopItemPtr> byId_;
    int level_ = 0;  // level of the city when the goods were last updated
    std::int64_t storedAt_ = 0;
};

inline PlayerShop* g_playerShop = nullptr;
