#pragma once

// The shop, the alliance's store and the daily market.
//
// Every good on sale is a `ShopItemData`, whichever shop it comes from, and `ShopBuyAlertLayer` buys it. The models are
// state/PlayerShop.h, state/AllianceShop.h and state/ShopMarketData.h. The price of a good in the shop can rise with
// each purchase of the day.

#include <functional>
#include <string_view>

#include "state/ShopItemData.h"

// The shop, and the alliance's store for its members.
namespace ShopLayer {

// The tabs of the shop, with the numbers that the table of goods uses.
enum Tab { speedUps = 1, war, boosts, resources, merit, strategy };

// `shopType` is NORMAL for the shop, or ALLIANCE_PLAYER for the alliance's store.
void open(std::string_view shopType, Tab tab = speedUps, std::function<void()> closed = {});

}  // namespace ShopLayer

// The market. Its goods change every day, and when the player asks for others.
namespace ShopMarketLayer {
void open();
}

// The dialog that buys a good of any shop. The player chooses the number.
namespace ShopBuyAlertLayer {

void open(const ShopItemPtr& good, std::function<void()> bought = {});  // `bought` runs when the server has agreed

}  // namespace ShopBuyAlertLayer
