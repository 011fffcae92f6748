// The controller "mill": it makes one product after the other.
#include "core/Consts.h"
#include "data/prices.h"
#include "data/tables.h"
#include "standin/controllers.h"
#include "standin/jobs.h"
#include "standin/rules.h"
#include "state/MillData.h"

namespace standin {
namespace {

using MillStatus = PlayerMill::Product::Status;

// Ends products whose time has passed. Each product begins when the one before it ended.
Json& settledMill(Call& call) {
    Json& mill = call.change("PlayerMill");
    if (!mill.is_object()) mill = {{"begin_time", 0}, {"num", 1}, {"item_ids", Json::array()}};
    // begin_time is the start of the first product that is not done, so the loop carries it
    // forward from one end to the next. With begin 1000, products of 60 and 120 seconds and now at
    // 1100, the first is done at 1060, the second goes into work, and 1060 is stored.
    std::int64_t begin = numberIn(mill, "begin_time");
    for (Json& product : mill["item_ids"]) {
        // Done products wait for gain. Their seconds are already part of begin_time, so they must
        // not be added again.
        if (product["status"] == MillStatus::done) continue;
        if (product["status"] == MillStatus::waiting) product["status"] = MillStatus::inWork;
        const std::int64_t end = begin + numberIn(product, "second");
        // A product that ends exactly now is done. The break leaves the later ones waiting, so one
        // product at most is in work.
        if (end > call.now) break;
        product["status"] = MillStatus::done;
        begin = end;
    }
    mill["begin_time"] = begin;
    return mill;
}

void gain(Call& call) {
    Json& mill = settledMill(call);
    call.data = {{"items", Json::array()}};
    // Products that are not done move over in their old order. Their begin_time stays right,
    // because settledMill has set it to the start of the first of them.
    Json left = Json::array();
    for (Json& product : mill["item_ids"]) {
        if (product["status"] != MillStatus::done) {
            left.push_back(std::move(product));
            continue;
        }
        const int item = static_cast<int>(numberIn(product, "item_id"));
        give(call, {Consts::DropType::Props, item, 1});
        call.data["items"].push_back(item);
    }
    mill["item_ids"] = std::move(left);
}

void addItem(Call& call) {
    Json& mill = settledMill(call);
    const auto row = std::ranges::find(g_data->mill, int(call.number("itemId")), &data::Mill::item);
    Json& queue = mill["item_ids"];
    // Only unfinished products take up a position. Done ones that were not collected yet do not
    // block the queue.
    const auto waiting = std::ranges::count_if(queue, [](const Json& p) { return p["status"] != MillStatus::done; });
    if (row == g_data->mill.end()) throw Refused{badRequest};
    if (waiting >= numberIn(mill, "num")) throw Refused{queueFull};
    // With nothing in work, begin_time still holds the end of the last product. Without this line
    // the new one would be credited with the idle time.
    if (waiting == 0) mill["begin_time"] = call.now;
    queue.push_back(
        {{"item_id", row->item}, {"second", row->time}, {"status", waiting ? MillStatus::waiting : MillStatus::inWork}});
}

void delItem(Call& call) {
    Json& queue = settledMill(call)["item_ids"];
    const long long place = call.number("num");
    // The place counts from 1 and includes done products. Only a waiting product may go, so
    // begin_time needs no change.
    if (place < 1 || place > std::ssize(queue) || queue[place - 1]["status"] != MillStatus::waiting)
        throw Refused{nothingRuns};
    queue.erase(place - 1);
}

void buyPosition(Call& call) {
    constexpr int price = 308, most = 9;
    Json& mill = settledMill(call);
    for (long long i = 0; i < call.number("num", 1); ++i) {
        const long long held = numberIn(mill, "num");
        if (held >= most) throw Refused{requirementMissing};
        // The price follows the number held before each purchase: two positions bought with 3 held
        // look up steps 3 and 4.
        const data::Cost* row = data::costFor(price, static_cast<int>(held));
        if (row) pay(call, row->cost_type, data::goodsPrice(*row).num);
        mill["num"] = held + 1;
    }
}

void acceItem(Call& call) {
    Json& mill = settledMill(call);
    Json* product = findBy(mill["item_ids"], "status", int(MillStatus::inWork));
    if (!product) throw Refused{nothingRuns};
    // This is above zero, because settledMill leaves a product in work only if its end lies after
    // now.
    const std::int64_t left = numberIn(mill, "begin_time") + numberIn(*product, "second") - call.now;
    pay(call, Consts::AllCurrencyType::Gem, gemsFor(left));
    give(call, {Consts::DropType::Props, static_cast<int>(numberIn(*product, "item_id")), 1});
    // The distance from the first element is the index to erase. The product pointer must not be
    // used after this.
    mill["item_ids"].erase(product - &mill["item_ids"][0]);
    // The next product starts now, not at the start of the one paid for; the second settling then
    // puts it into work.
    mill["begin_time"] = call.now;
    settledMill(call);
}

}  // namespace

void settleMill(Call& call) {
    const auto mill = call.player.blocks.find("PlayerMill");
    if (mill == call.player.blocks.end() || !mill->is_object()) return;
    const auto isOver = [&](const Json& product) {
        return product["status"] == MillStatus::inWork &&
               numberIn(*mill, "begin_time") + numberIn(product, "second") <= call.now;
    };
    // Looks before it changes: call.change is reached through settledMill only if a product has
    // really ended.
    if (std::ranges::any_of((*mill)["item_ids"], isOver)) settledMill(call);
}

void addMill(Methods& methods) {
    methods["mill/gain"] = gain;
    methods["mill/addItem"] = addItem;
    methods["mill/delItem"] = delItem;
    methods["mill/buyPosition"] = buyPosition;
    methods["mill/acceItem"] = acceItem;
}

}  // namespace standin
