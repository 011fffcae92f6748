#pragma once
#include <memory>
#include <optional>
#include <string>

namespace data {
struct Shop;
}

// One good on sale in any shop.
class ShopItemData {
public:
    ShopItemData() = default;  // to be filled by hand
    // A good of the shop table at the city's level, priced for the next purchase after `boughtToday`.
    ShopItemData(int shopId, std::string shopType, std::optional<int> boughtToday = {});

    long long Id{};      // a row of the shop table, a market slot or a stock entry, as the shop has it
    int Type{};          // Consts::DropType
    int ItemConfigId{};  // in the table of its type
    int Count{};         // in one purchase; for alliance stock what is left
    std::string ShopType;
    int CostType{};                      // Consts::AllCurrencyType
    const data::Shop* Config = nullptr;  // its row, if it has one

    bool costs(int costId);  // priced by the first row of that cost; false when it has none

    // What is shown and charged: ten times the amount given to the setters, which take it as the tables have it.
    int getPrice() const { return price_; }
    int getMaxPrice() const { return maxPrice_; }  // struck through while above the price
    void setPrice(int amount);
    void setMaxPrice(int amount);

    // Both read the tables anew; a good without a row keeps what it has.
    void updateGood();  // what it is: that may change with the city's level
    void updatePirce(std::optional<int> boughtToday);

private:
    int price_ = 0, maxPrice_ = 0;
};

using ShopItemPtr = std::shared_ptr<ShopItemData>;
