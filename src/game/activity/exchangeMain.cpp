/*
 * Lists the offers of the exchange activity and carries out exchanges. Each row keeps its own copy
 * of an offer with the counts held, next to the cell and icons that display them. A successful
 * exchange is booked into all rows at once, since several offers may use the same thing. The
 * catch-up handler instead rebuilds the rows from a fresh record.
 */
#include "game/activity/exchangeMain.h"

#include "core/localization.h"
#include "data/activities.h"
#include "game/activity/ActivityMode.h"
#include "game/activity/rewardCells.h"
#include "kit/airBox.h"
#include "kit/cellRows.h"
#include "kit/rewardStrip.h"
#include "kit/rewards.h"
#include "state/format.h"

using activity::Offer;

Value exchangeMode::getExchangeData() {
    const Reply reply = g_vhHttp->ask("activity/exchangeShow");
    return reply ? reply.data["activity"] : Value();
}

bool exchangeMode::exchange(long long offerId) {
    return g_vhHttp->ask("activity/doExchange", {{"exchangeId", offerId}}).ok;
}

exchangeMain::exchangeMain() : ActivityPage("activity4_mian3", data::ActivityId::exchange) {
    const Value record = exchangeMode::getExchangeData();
    // Without a record there is nothing to list, so the page leaves. The catch-up handler below is
    // milder: if its request fails, the old rows stay.
    if (!record.isObject()) {
        leave();
        return;
    }
    setText("Text_end", g_tr("exchange_end"));
    countDownTo(record["end_time"].integer(), g_tr("exchange_over"));
    showOffers(record);
    whenCaughtUp([this] {
        if (const Value fresh = exchangeMode::getExchangeData(); fresh.isObject()) showOffers(fresh);
    });
}

void exchangeMain::showOffers(const Value& record) {
    // Must be empty before addRow() runs, because each button finds its row by the index it got
    // while the vector was filled.
    rows_.clear();
    refill(ui<ListView>("ListView_offers"), [&] {
        for (const Offer& offer : ActivityMode::settingsOf(record)["reward"].as<std::vector<Offer>>()) addRow(offer);
    });
}

void exchangeMain::addRow(const Offer& offer) {
    Node* cell = ui<ListView>("ListView_offers").append(stage::loadLayout("activity4_mian3_list1"));
    cell->setName("offer_" + std::to_string(offer.exchangId));
    activity::Drops needs;
    // The count of 1 is provisional; showCounts() replaces it with the held and needed numbers.
    for (const Offer::Need& need : offer.consume) needs.push_back({need.type, need.id, 1});
    showRewardStrip(cell->get<ListView>("ListView_rewards"), offer.drop);
    // Captures the index, not a reference, since push_back may move the rows. The size before the
    // push is the position this row is about to get.
    actOn(cell->get("btn_exchange"), [this, index = rows_.size()] { exchange(rows_[index]); });
    rows_.push_back({offer, cell, showRewards(cell->get("Panel_needs"), needs)});
    showCounts(rows_.back());
}

void exchangeMain::showCounts(const Row& row) {
    constexpr Color lacking{230, 30, 30}, enough{30, 230, 30};
    const Offer& offer = row.offer;
    for (std::size_t i = 0; i < row.needs.size(); ++i) {
        const Offer::Need& need = offer.consume[i];
        row.needs[i]->setCount(gameTools::groupedCount(need.have) + "/" + gameTools::groupedCount(need.need));
        row.needs[i]->setCountColor(need.have < need.need ? lacking : enough);
    }
    row.cell->get("Panel_times").setVisible(offer.limit > 0);
    auto& times = row.cell->get<Label>("Text_times");
    // With a limit of 5 and 2 exchanges made this reads "3/5". The lower bound of 0 keeps a count
    // above the limit from showing as negative.
    times.setText(std::to_string(std::max(offer.limit - offer.has, 0)) + "/" + std::to_string(offer.limit));
    if (offer.usedUp()) times.setColor(lacking);
    row.cell->get<Button>("btn_exchange").setEnabled(!offer.usedUp());
}

void exchangeMain::exchange(Row& row) {
    if (row.offer.usedUp()) return toast("exchange_no_times");
    const std::vector<Offer::Need> given = row.offer.consume;
    if (std::ranges::any_of(given, [](const Offer::Need& need) { return need.have < need.need; }))
        return toast("exchange_no_item");
    // A refused or failed request ends here, before a count is touched.
    if (!exchangeMode::exchange(row.offer.exchangId)) return;

    toast("exchange_ok");
    ++row.offer.has;
    for (Row& other : rows_) {
        // Both loops run for each stock, because a thing can be paid and won in one exchange: 20
        // held, 5 paid and 2 won leaves 17. Type and id must both match, as an id alone doesn't
        // identify a thing.
        for (Offer::Need& stock : other.offer.consume) {
            const auto isIt = [&stock](const auto& thing) { return thing.type == stock.type && thing.id == stock.id; };
            for (const Offer::Need& need : given)
                if (isIt(need)) stock.have -= need.need;
            for (const data::DropTriple& reward : row.offer.drop)
                if (isIt(reward)) stock.have += reward.num;
        }
        showCounts(other);
    }
}
