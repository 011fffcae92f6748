#pragma once
#include <functional>

// Items of the bag and the shop, used where a currency has run short.
namespace UseResourceView {

void show(int currency, std::function<void()> gained = {});  // Consts::AllCurrencyType

}  // namespace UseResourceView
