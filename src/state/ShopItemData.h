#pragma once
#include <memory>
#include <optional>
#include <string>

namespace data {
struct Shop;
}

// A good on sale in any shop.
class ShopItemData {
public:
    ShopItemData() = default;  // the caller fills the fields
    // A good of the shop table at the city's level, priced for the next purchase after `boughtToday`.
    ShopItemData(int shopId, std::string shopType, std::optional<int> boughtToday = {});

    long long Id{};      // id of the shop table's row, the market slot or the stock entry
    int Type{};          // Consts::DropType
    int ItemConfigId{};  // id in the table of its type
    int Count{};         // amount in one purchase; for alliance stock the remaining amount
    std::string ShopType;
    int CostType{};                      // Consts::AllCurrencyType
    const data::Shop* Config = nullptr;  // row of the shop table; null without one

    bool costs(int costId);  // takes the price from the first row of that cost; false if it has none

    // The price to show and to charge. It is ten times the amount given to the setters, because the tables hold a
    // tenth.
    int getPrice() const { return price_; }
    int getMaxPrice() const { return maxPrice_; }  // shown struck through if it is above the price
    void setPrice(int amount);
    void setMaxPrice(int amount);

    // Both read the tables again. A good without a row doesn't change.
    void updateGood();  // updates the contents, which may depend on the city's level
    void updatePirce(std::optional<int> boughtToday);

private:
    int price_ = 0, maxPrice_ = 0;
};

using ShopItemPtr = std::shared_ptr<ShopItemData>;
