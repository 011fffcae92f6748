#pragma once
#include <functional>
#include <string_view>

#include "state/ShopItemData.h"

// The shop, and the alliance's store for its members.
namespace ShopLayer {

enum Tab { speedUps = 1, war, boosts, resources, merit, strategy };  // of the shop, as its goods name them

// `shopType` is one of Consts::ShopType: NORMAL, or ALLIANCE_PLAYER for the store.
void open(std::string_view shopType, Tab tab = speedUps, std::function<void()> closed = {});

}  // namespace ShopLayer

// The market: goods that change every day, and whenever the player asks for others.
namespace ShopMarketLayer {
void open();
}

// Buys one good of any shop, as many as the player wants and can pay.
namespace ShopBuyAlertLayer {

void open(const ShopItemPtr& good, std::function<void()> bought = {});  // called back when the server has agreed

}  // namespace ShopBuyAlertLayer
