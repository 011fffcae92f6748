#pragma once
#include "data/values.h"

// The goods of the shops for the game's currencies, and the tables of the draws.
namespace data {

struct Quick_money {  // res/data/Quick_money.json
    int id{}, drop{}, cost_id{};
};

struct Astrology {  // res/data/Astrology.json
    int id{}, type{}, drop_group{}, drop_id{}, min_count{}, max_count{}, chance{}, Special_next_drop_group{},
        next_drop_group{};
};

struct Wheel {  // res/data/Wheel.json
    int id{}, grid_id{}, next_grid_id{}, type{}, drop{}, lv_min{}, lv_max{}, res_icon{};
};

struct Shop {  // res/data/Shop.json
    int id{}, shop_type{}, type{}, priority{}, commodity_data{}, buy_daily_limit{}, cost_id{}, show_price{},
        if_onsale{}, min_level{}, max_level{}, city_id{};
};

struct Quick_bug {  // res/data/Quick_bug.json
    int id{}, type{};
    Ints shop_id;
    int min_level{}, max_level{};
};

struct Market {  // res/data/market.json
    int id{}, type{}, type_chance{}, commodity_data{}, if_onsale{}, cost_id{}, show_price{}, min_level{}, max_level{},
        refresh_control_id{};
};

// The tables hold a tenth of the prices in shops, market and alliance shop.
inline constexpr int priceUnit = 10;

// Quick-buy lists for marches. All other lists belong to a currency.
inline constexpr int marchSpeedUp = 217, battleMarchSpeedUp = 218;

struct Price {
    int now{}, full{};  // `full` is shown struck through if it is above `now`
    int currency{};
};
// The price of the next purchase after `bought` purchases today; `bought` is empty if there were none. Empty for a good
// whose cost has no rows.
std::optional<Price> shopPrice(const Shop& good, std::optional<int> bought);

// Whether the good is on sale at this level of the main building.
bool isOnSale(const Shop& good, int mainCityLevel);

// The goods in the shop of a city in the war of the camps.
std::vector<const Shop*> cityShop(int city);

// The goods offered where a currency is short; null where no list fits the level.
const Quick_bug* quickBuy(int currency, int mainCityLevel);
// The goods that speed up a march.
const Quick_bug* marchGoods(int type);

// The cells 1 to 16 of the board for a lord of that level.
std::vector<const Wheel*> wheelBoard(int lordLevel);

// The chance that the next meteor draw gives a god's token, by the draw counter: from 1, hardly, to 4, very likely; 0
// shows no hint.
int meteorHint(int counter);

}  // namespace data
