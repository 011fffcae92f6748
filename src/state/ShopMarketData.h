#pragma once
#include <map>

#include "state/model.h"

// Today's slots of the market, from "PlayerMarket".
struct PlayerMarket {
    int special_id{};
    std::map<int, int> market_ids;  // slot -> id of the market table
    int counter{};                  // number of refreshes used today
};

class ShopMarketData : public Model<PlayerMarket> {
public:
    ShopMarketData() : Model("PlayerMarket") {}

    Ptr GetData();  // fetched again on a new day

protected:
    void rebuild(const PlayerMarket& market) override;

private:
    std::int64_t storedAt_ = 0;
};

inline ShopMarketData* g_shopMarketData = nullptr;
