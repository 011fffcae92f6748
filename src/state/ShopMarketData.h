#pragma once
#include <map>

#include "state/model.h"

// The market's slots of the day, "PlayerMarket".
struct PlayerMarket {
    int special_id{};
    std::map<int, int> market_ids;  // slot -> row of the market table
    int counter{};                  // refreshes used today
};

class ShopMarketData : public Model<PlayerMarket> {
public:
    ShopMarketData() : Model("PlayerMarket") {}

    Ptr GetData();  // fetched anew on a new day

protected:
    void rebuild(const PlayerMarket& market) override;

private:
    std::int64_t storedAt_ = 0;
};

inline ShopMarketData* g_shopMarketData = nullptr;
