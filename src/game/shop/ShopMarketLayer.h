#pragma once

// The market: goods that change every day, and whenever the player asks for others.
namespace ShopMarketLayer {
void open();
}
