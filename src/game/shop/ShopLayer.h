#pragma once
#include <functional>
#include <string_view>

// The shop, and the alliance's store for its members.
namespace ShopLayer {

// `shopType` is one of Consts::ShopType: NORMAL, or ALLIANCE_PLAYER for the store.
void open(std::string_view shopType, int tab = 1, std::function<void()> closed = {});

}  // namespace ShopLayer
