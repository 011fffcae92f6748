// The controller "market": eight goods, one of them today's special, which change every day.
#include "data/tables.h"
#include "standin/controllers.h"
#include "standin/morning.h"
#include "standin/rules.h"

namespace standin {
namespace {

void buy(Call& call) {
    Json& market = call.change("PlayerMarket");
    const std::string slot = call.text("id");
    const data::Market* row = g_data->market.find(numberIn(market["market_ids"], slot.c_str()));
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
    constexpr int special = 2;  // `type` of the goods that can be today's special
    std::vector<int> onSale, specials;
    for (const data::Market& row : g_data->market)
        if (row.if_onsale > 0) (row.type == special ? specials : onSale).push_back(row.id);
    if (onSale.empty() || specials.empty()) throw Refused{soldOut};
    const auto any = [&](const std::vector<int>& goods, int i) {
        return goods[static_cast<std::size_t>(now * 3 + i * 11) % goods.size()];
    };
    // The panel that shows the special has no button. So the first slot sells it.
    market["special_id"] = any(specials, 0);
    market["market_ids"]["1"] = market["special_id"];
    for (int slot = 2; slot <= 8; ++slot) market["market_ids"][std::to_string(slot)] = any(onSale, slot);
}

void addMarket(Methods& methods) {
    methods["market/buy"] = buy;
    methods["market/reload"] = reload;
}

}  // namespace standin
