/*
 * Collects the mill's finished products and reports the one in work. Collecting raises `collected`
 * from the reply and leaves the held block alone. The two queries read that block through
 * GetData(), and getWorkingInfo() also triggers the refetch once the end has passed.
 */
#include "state/MillData.h"

#include "core/Consts.h"
#include "core/clock.h"

void MillData::RequestCollect_Async(std::optional<stage::Vec2> startPos, Busy busy) {
    const auto answered = [this, startPos](const Reply& reply) {
        if (!reply) return;
        std::map<int, int> counts;
        // The reply names an item once per piece: 5, 5, 7 becomes two of item 5 and one of item 7.
        reply.data["items"].each([&](auto, const Value& item) { ++counts[static_cast<int>(item.integer())]; });
        std::vector<data::DropTriple> drops;
        for (const auto& [item, count] : counts) drops.push_back({Consts::DropType::Props, item, count});
        if (!drops.empty()) collected(drops, startPos);
    };
    g_vhHttp->post("mill/gain", {}, answered, busy);
}

bool MillData::isHaveCollectionRes() {
    const Ptr mill = GetData();
    return mill && std::ranges::find(mill->item_ids, PlayerMill::Product::Status::done, &PlayerMill::Product::status) !=
                       mill->item_ids.end();
}

std::optional<MillData::Working> MillData::getWorkingInfo() {
    const Ptr mill = GetData();
    if (!mill) return {};
    const auto product =
        std::ranges::find(mill->item_ids, PlayerMill::Product::Status::inWork, &PlayerMill::Product::status);
    if (product == mill->item_ids.end()) return {};
    const Working working{product->item_id, mill->begin_time, mill->begin_time + product->second};
    // With a start of 100 and 60 seconds the end is 160, so asking again starts at 161.
    g_clock->getCurServerTime() > working.finish_time ? askAgain() : retry_.reset();
    return working;
}

void MillData::askAgain() {
    // done() runs on a failed reply too, since the reply is not checked.
    if (retry_.begin()) request([this](const Reply&) { retry_.done(); });
}

void MillData::forget() {
    retry_.reset();
    Model::forget();
}
