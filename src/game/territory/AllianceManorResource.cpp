/*
 * Moves resources between the player and the alliance warehouse, with one window for both
 * directions. The limits are read first, then each of the five rows gets its own maximum. Sliders
 * and text boxes both lead to choose, which cuts a wish to what is allowed and writes the result
 * back to the row. When storing, all rows share a daily and a total limit in warehouse units, so a
 * choice in one row reduces what the others may take. Confirming sends the five amounts together.
 */
#include "doors/territory.h"

#include <charconv>
#include <climits>

#include "core/clock.h"
#include "data/tables.h"
#include "doors/world.h"
#include "game/alliance/allianceParts.h"
#include "game/territory/AllianceManorHelper.h"
#include "kit/gameTools.h"
#include "kit/resourcesInterface.h"
#include "state/BuffMode.h"
#include "state/PlayerMode.h"
#include "state/format.h"
#include "state/money.h"

namespace {

using namespace AllianceManorHelper;
using gameTools::shortCount;

// 99,999 is still written out in full; from 100,000 on the short form is used.
std::string amountText(long long amount) {
    return amount < 100'000 ? gameTools::groupedCount(amount) : shortCount(amount);
}

// The time doesn't depend on the army, because carts carry the goods.
long long transportTime(const BuildServerData& to) {
    constexpr int transport = 5;
    const Reply reply = g_vhHttp->ask("map/getGotoTime", {{"x", to.x}, {"y", to.y}, {"type", transport}});
    const auto times = reply.data["time"].as<std::map<long long, long long>>();
    // The map is sorted by key, so this is the time under the smallest key, or 0 if there is none.
    return times.empty() ? 0 : times.begin()->second;
}

class Warehouse : public alliance::Window {
public:
    Warehouse(bool stores, const BuildServerData& build, const PlayerGuild& own)
        : Window("alliance_resource"), stores_(stores) {
        g_resourcesInterface->installResources(*children().front());
        // Must come before the rows are filled, because fillRow and choose work with the room left
        // under the limits.
        readLimits(own);
        setText("time", gameTools::convertSecondToString(transportTime(build)));
        setText("head_to", g_tr(stores ? "allianceWarehouseStored" : "allianceWarehouseMyResource"));
        setText("head_from", g_tr(stores ? "allianceWarehouseMyResource" : "allianceWarehouseStored"));
        setText("head_choice", g_tr(stores ? "allianceWarehouseSelectInTip" : "allianceWarehouseSelectOutTip"));
        ui<Button>("btn_confirm").setCaption(g_tr(stores ? "allianceWarehouseInTip" : "allianceWarehouseOutTip"));
        actOn("btn_confirm", [this] { confirm(); });
        for (int type = 1; type <= resourceCount; ++type) fillRow(type, depositsOf(own)[type - 1]);
        whenCaughtUp([this] { close(); });  // its numbers are those from before the lost answer
    }

private:
    struct Limit {
        long long used = 0, most = 0;  // in warehouse units
        // Can be negative when more is used than allowed; convertToResourceSize then gives 0.
        long long room() const { return most - used; }
    };

    void rankChanged() override {}  // every member may use it

    void readLimits(const PlayerGuild& own) {
        constexpr int moreEachDay = 450;  // id of a buff
        // A last deposit on an earlier day leaves used at 0, so the whole daily allowance is open
        // again.
        if (g_clock->isSameDay(own.last_store_time, g_clock->getCurServerTime())) daily_.used = own.last_day_store;
        total_.used = unitsOf(depositsOf(own));
        const auto lord = g_PlayerMode->GetData();
        // Without the lord or a row for the level both maxima stay 0, and nothing can be stored.
        // The buff raises or lowers only the daily limit.
        if (const data::Master* level = lord ? g_data->master.find(lord->level) : nullptr) {
            daily_.most = std::llround(g_BuffMode->calculateFinalValueByBuffId(level->day_storage, moreEachDay));
            total_.most = level->max_warehouse;
        }
    }

    Node& rowOf(int type) const { return ui("row_" + std::to_string(type)); }

    void fillRow(int type, long long deposit) {
        Node& row = rowOf(type);
        const long long owned = gameTools::getPlayerCurrencyCount(type);
        // Storing is bounded by what the player owns and by the daily room: 1000 units left allow
        // 83 of type 4, which weighs 12. The total limit is applied later, in choose. Taking out
        // is bounded by the deposit alone.
        const long long most = stores_ ? std::min(owned, convertToResourceSize(type, daily_.room())) : deposit;
        // The slider's maximum is an int, hence the upper bound.
        most_[type - 1] = std::clamp<long long>(most, 0, INT_MAX);
        row.get<Image>("icon").setPath(gameTools::getCurrencyIcon(type));
        row.get<Label>("to").setText(stores_ ? std::to_string(deposit) : amountText(owned));
        row.get<Label>("from").setText(amountText(stores_ ? owned : deposit));
        Slider& slider = row.get<Slider>("slider");
        // The slider gets a range of at least 1 even when nothing can be moved; it is disabled
        // then, and choose still clamps to most_.
        slider.setMaximum(static_cast<int>(std::max(most_[type - 1], 1LL)));
        slider.setEnabled(most > 0);
        slider.changed.on([this, type, &slider] { choose(type, std::llround(slider.value())); });
        EditBox& box = row.get<EditBox>("edit");
        box.edited.on([this, type, &box](stage::EditEvent event) {
            // Reads the text only when editing ends, so choose doesn't rewrite the box while the
            // player is typing.
            if (event == stage::EditEvent::ended) typed(type, box.text());
        });
        // Fills the row's remaining texts and needs most_ to be set already.
        choose(type, 0);
    }

    void typed(int type, std::string text) {
        // Drops the separators, so 12,500 reads as 12500. Text that isn't a whole number, is empty
        // or overflows puts the previous amount back, and a negative number becomes 0 in choose.
        std::erase(text, ',');
        long long amount = 0;
        const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), amount);
        choose(type, error == std::errc() && end == text.data() + text.size() ? amount : chosen_[type - 1]);
    }

    void choose(int type, long long wish) {
        // amount refers into chosen_, so the sum below already includes the new wish.
        long long& amount = chosen_[type - 1] = std::clamp(wish, 0LL, most_[type - 1]);
        if (stores_) {
            const long long units = unitsOf(chosen_), others = units - convertToWarehouseSize(type, amount);
            const bool overDaily = units > daily_.room(), overTotal = !overDaily && units > total_.room();
            // Cuts this row to what the other rows leave. With a daily room of 1000, a larger
            // total room, others at 401 and a wish for 200 of type 3, 599 units remain, and at
            // weight 4 that makes 149.
            if (overDaily || overTotal)
                amount = convertToResourceSize(type, std::min(daily_.room(), total_.room()) - others);
            // Comes after the cut, since showLimit adds up chosen_ again. Only one of the two
            // limits is marked as reached, the daily one first.
            showLimit("daily", "allianceWarehouseTodayMax", daily_, overDaily);
            showLimit("total", "allianceWarehouseAllMax", total_, overTotal);
        }
        Node& row = rowOf(type);
        row.get<Slider>("slider").setValue(static_cast<double>(amount));
        row.get<EditBox>("edit").setText(amountText(amount));
        row.get<Label>("more").setText("+" + gameTools::groupedCount(amount));
    }

    void showLimit(const char* label, const char* caption, Limit limit, bool reached) {
        ui<Label>(label).setStyle(reached ? "warning" : "good");
        // A reached limit shows its maximum as used, because rounding down can leave the real sum
        // slightly lower, such as 997 of 1000.
        setText(label, g_tr(caption) + shortCount(reached ? limit.most : limit.used + unitsOf(chosen_)) + "/" +
                           shortCount(limit.most));
    }

    void confirm() {
        if (unitsOf(chosen_) == 0) return toast("allianceWarehouseSelectTip");
        Json amounts = Json::object();
        // All five types are sent under the keys 1 to 5, including those with an amount of 0.
        for (int type = 1; type <= resourceCount; ++type) amounts[std::to_string(type)] = chosen_[type - 1];
        // On failure the window stays open and keeps the choice.
        if (!g_vhHttp->ask(stores_ ? "guild/storeResource" : "guild/takeOutResource", {{"resourceArr", amounts}}))
            return;
        worldMap().requestMapAllData_Manual();
        close();
    }

    bool stores_;
    Limit daily_, total_;
    // Both are indexed by type - 1 and count resources, not warehouse units.
    Amounts chosen_{}, most_{};
};

}  // namespace

void AllianceManorResource::open(Page page, const BuildServerData& build) {
    // held() is dereferenced only after RequestData has succeeded; otherwise no window opens.
    if (g_playerGuildData->RequestData()) openWindow<Warehouse>(page == store, build, *g_playerGuildData->held());
}
