// The controller "market": eight goods and a special one, which change every day.
#include "data/tables.h"
#include "standin/controllers.h"
#include "standin/morning.h"
#include "standin/rules.h"

namespace standin {
namespace {

void buy(Call& call) {
    Json& market = call.change("PlayerMarket");
    const std::string slot = call.text("id");
    const long long id = slot == "0" ? numberIn(market, "special_id") : numberIn(market["market_ids"], slot.c_str());
    const data::Market* row = g_data->market.find(id);
    if (!row) throw Refused{soldOut};
    payGood(call, row->cost_id);
    giveDrops(call, {row->commodity_data});
    market["market_ids"].erase(slot);
}

void reload(Call& call) {
    Json& market = call.change("PlayerMarket");
    const int used = static_cast<int>(numberIn(market, "counter")),
              free = static_cast<int>(data::setting(data::Setting::market_refresh_free));
    constexpr int price = 4040;
    if (used >= free) payByCount(call, price, used - free + 1);
    stockMarket(market, call.now);
    market["counter"] = used + 1;
}

}  // namespace

void stockMarket(Json& market, std::int64_t now) {
    std::vector<int> onSale;
    for (const data::Market& row : g_data->market)
        if (row.if_onsale > 0) onSale.push_back(row.id);
    if (onSale.empty()) throw Refused{soldOut};
    const auto any = [&](int i) { return onSale[static_cast<std::size_t>(now * 3 + i * 11) % onSale.size()]; };
    market["special_id"] = any(0);
    for (int slot = 1; slot <= 8; ++slot) market["market_ids"][std::to_string(slot)] = any(slot);
}

void addMarket(Methods& methods) {
    methods["market/buy"] = buy;
    methods["market/reload"] = reload;
}

}  // namespace standin
