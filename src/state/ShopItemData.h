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
    ShopItemData() = default;  // the caller fills the fields
    // A good of the shop table at the city's level, priced for the next purchase after `boughtToday`.
    ShopItemData(int shopId, std::string shopType, std::optional<int> boughtToday = {});

    long long Id{};      // a row of the shop table, a market slot or a stock entry, as the shop has it
    int Type{};          // Consts::DropType
    int ItemConfigId{};  // in the table of its type
    int Count{};         // pieces in one purchase; in the alliance's store the remaining stock
    std::string ShopType;
    int CostType{};                      // Consts::AllCurrencyType
    const data::Shop* Config = nullptr;  // row of the shop table, or null

    bool costs(int costId);  // takes the price from the first row of that cost; false when there is none

    // Prices as shown and charged. The setters take the number from the tables, which is a tenth of that.
    int getPrice() const { return price_; }
    int getMaxPrice() const { return maxPrice_; }  // struck through while above the price
    void setPrice(int amount);
    void setMaxPrice(int amount);

    // Both read the tables anew. A good without a row stays as it is.
    void updateGood();  // updates the thing itself, which may change with the city's level
    void updatePirce(std::optional<int> boughtToday);

private:
    int price_ = 0, maxPrice_ = 0;
};

using ShopItemPtr = std::shared_ptr<ShopItemData>;
