/*
 * Runs the page of the flash sale. refresh() asks for the record, take() picks the first round
 * that hasn't ended, show() builds the page from it, and tick() updates the times four times a
 * second. When the clock has overtaken what is shown, tick() calls refresh() again, which closes
 * the circle. take() sets day_, round_ and onSale_ together, and the other methods rely on them
 * matching; renewal_ limits how often the server is asked.
 */
#include "game/activity/PanicView.h"

#include "core/clock.h"
#include "core/localization.h"
#include "data/activities.h"
#include "game/activity/ActivityMode.h"
#include "kit/airBox.h"
#include "kit/icons.h"
#include "kit/richText.h"
#include "state/ActivityData.h"
#include "state/format.h"

namespace {

using activity::SaleRound;

constexpr std::size_t shownRounds = 3;

// Rows count from 0, panels from 1: row 0 is Panel_round1.
std::string rowName(std::size_t row) { return "Panel_round" + std::to_string(row + 1); }

// A good of the shown round. Its stock is derived from the limit and the number sold, both at the
// start and after a purchase: with a limit of 100 and 97 sold it shows 3 of 100. Before the round
// begins, neither the buy button nor the sold-out text is visible.
class PanicItemView : public BaseWidget {
public:
    PanicItemView(const activity::SaleGood& good, bool onSale) : limit_(good.limit), onSale_(onSale) {
        LoadUI("activity4_mian2_list1");
        setName("good_" + std::to_string(good.id));
        if (!good.drop.empty()) setText("Text_name", showIcon(ui("Panel_icon"), good.drop.front())->getName());
        setText("Text_price", gameTools::groupedCount(good.price));
        update(good.num);
        actOn("btn_buy", [this, id = good.id] {
            // Bound, because show() may clear the list of goods before the reply arrives.
            g_activityData->doPanic(id, bound([this](const Value& reply) { update(reply["panicNum"].integer()); }));
        });
    }

private:
    void update(long long sold) {
        setText("Text_stock", g_tr("panicNum", {{"cur", gameTools::groupedCount(std::max(limit_ - sold, 0LL))},
                                                {"tol", gameTools::groupedCount(limit_)}}));
        ui("btn_buy").setVisible(onSale_ && sold < limit_);
        ui("Text_soldOut").setVisible(onSale_ && sold >= limit_);
    }

    long long limit_;
    bool onSale_;
};

}  // namespace

PanicView::PanicView() : ActivityPage("activity4_mian2", data::ActivityId::flashSale) {
    ui("Panel_sale").setVisible(false);
    // Created once, empty, and named so that show() can find it and replace its text after each
    // refresh.
    gameTools::createRichText(ui<Label>("Text_info"), "")->setName("Rich_info");
    whenCaughtUp([this] {
        // Forgets earlier attempts, so that the refresh after catching up isn't held back by them.
        renewal_.reset();
        refresh();
    });
    refresh();
}

void PanicView::tellOfPurchase(const activity::Drops& bought) {
    std::string things;
    // The view is made only to get the thing's name. Two things are joined like "Ax2,Bx1".
    for (const data::DropTriple& thing : bought)
        things += (things.empty() ? "" : ",") + std::make_shared<DropItemView>(thing)->getName() + "x" +
                  gameTools::groupedCount(thing.num);
    g_airBox->show(g_tr("panicSuc") + things);
}

void PanicView::refresh() {
    if (!renewal_.begin()) return;
    g_activityData->RequestPanicShow(bound([this](const Value& reply) {
        // Called before the content is checked, so a reply without an activity also ends the
        // attempt.
        renewal_.done();
        if (reply["activity"].isObject()) take(reply["activity"]);
    }));
}

void PanicView::take(const Value& record) {
    const std::int64_t now = g_clock->getCurServerTime();
    if (record["end_time"].integer() < now) return end();
    for (const auto& day : ActivityMode::settingsOf(record)["reward"].as<std::vector<activity::SaleDay>>()) {
        // The last second still belongs to a round, which matches `over` in tick(). With rounds
        // that end at 100, 200 and 300, time 150 gives index 1. A day whose rounds have all ended
        // is skipped.
        const auto round = std::ranges::find_if(day.ar, [now](const SaleRound& round) { return now <= round.endTime; });
        if (round == day.ar.end()) continue;
        // The parsed days live only as long as the loop, so the day is copied and the round is
        // kept as an index instead of an iterator.
        day_ = day;
        round_ = static_cast<std::size_t>(round - day.ar.begin());
        onSale_ = round->beginTime <= now;
        countDownTo(record["end_time"].integer());
        return show();
    }
    end();
}

void PanicView::end() {
    // Without the timer tick() no longer asks for new data.
    stop(timer_);
    toast("actEndTIme");
}

void PanicView::show() {
    const SaleRound& round = day_.ar[round_];
    ui("Panel_sale").setVisible(true);
    ui<gameTools::MarkupText>("Rich_info").setRichText(g_tr("panicInfo", {{"time", gameTools::literal(day_.time)}}));
    setText("Text_rounds", std::to_string(day_.ar.size()));
    setText("Text_length", std::to_string((round.endTime - round.beginTime) / 60) + g_tr("minute"));
    setText("Text_entry", g_tr(day_.gem > 0 ? "canEnter" : "cannotEnter"));
    for (std::size_t row = 0; row < shownRounds; ++row) {
        // Hides the rows after the day's last round: with four rounds and round_ 2, two rows
        // remain, for rounds 3 and 4.
        ui(rowName(row)).setVisible(round_ + row < day_.ar.size());
        ui(rowName(row)).get<Label>("Text_round").setText(g_tr("panicRound", {{"round", round_ + row + 1}}));
    }
    ListView& goods = ui<ListView>("ListView_goods");
    goods.clear();
    for (const activity::SaleGood& good : round.items) goods.append(std::make_shared<PanicItemView>(good, onSale_));

    // show() runs after each successful refresh, so the old timer must go first. The direct call
    // of tick() fills the times without waiting for the timer.
    stop(timer_);
    timer_ = every(0.25, [this] { tick(); });
    tick();
}

void PanicView::tick() {
    constexpr Color waiting{253, 208, 110}, selling{72, 255, 98};
    const std::int64_t now = g_clock->getCurServerTime();
    const auto until = [now](std::int64_t time) {
        return gameTools::convertSecondToString(std::max<std::int64_t>(time - now, 0));
    };
    bool stale = false;
    for (std::size_t row = 0; row < shownRounds && round_ + row < day_.ar.size(); ++row) {
        const SaleRound& round = day_.ar[round_ + row];
        // Only the first row can be running or over; the others count down to their start.
        const bool begun = round.beginTime <= now, runs = row == 0 && begun, over = row == 0 && now > round.endTime;
        auto& status = ui(rowName(row)).get<Label>("Text_status");
        status.setText(over   ? ""
                       : runs ? g_tr("panicIng") + " " + until(round.endTime)
                              : g_tr("backTime") + until(round.beginTime));
        status.setColor(runs ? selling : waiting);
        // The page is out of date when the first round has ended, when a later one has begun, or
        // when the first has begun while its goods were built as not yet on sale. The last case is
        // what brings up the buy buttons.
        stale = stale || over || (begun && (row > 0 || !onSale_));
    }
    if (stale)
        refresh();
    else
        renewal_.reset();
}
