#pragma once
#include <functional>

#include "state/ShopItemData.h"

// Buys one good of any shop, as many as the player wants and can pay.
namespace ShopBuyAlertLayer {

void open(const ShopItemPtr& good, std::function<void()> bought = {});  // called back when the server has agreed

}  // namespace ShopBuyAlertLayer
