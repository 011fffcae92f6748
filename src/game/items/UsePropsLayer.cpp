/*
 * Lets the player pick a potion and a number of it, and uses them in one request. Choosing a
 * potion works out the largest useful number from the bag and the goal, and each change of the
 * number passes through `setCount`, which redraws the controls and the bar. After a use, `refresh`
 * reads the bag and the player again, so the window can stay open for the next one. It needs the
 * player's and the bag's data and doesn't open without them.
 */
#include "core/localization.h"
#include "data/tables.h"
#include "game/items/orders.h"
#include "kit/BaseLayer.h"
#include "kit/CountControls.h"
#include "kit/airBox.h"
#include "kit/icons.h"
#include "kit/richText.h"
#include "state/BagMode.h"
#include "state/PlayerMode.h"
#include "state/format.h"

namespace {

using UsePropsLayer::Potions, UsePropsLayer::MOVE;

// The value that the potions raise, and how much more of it is useful.
struct Goal {
    // `reached` and `target` fill the bar, while `missing` limits the number of items. They need
    // not agree: for experience, `missing` runs to the top level and `target` only to the next
    // one.
    long long reached = 0, target = 0, missing = 0;
};

Goal goalOf(Potions potions) {
    if (potions == MOVE) {
        const long long now = g_PlayerMode->getMove().points, most = g_PlayerMode->getLimitMove();
        // Points may lie above the limit; `missing` then stays at 0 instead of going negative.
        return {now, most, std::max(most - now, 0LL)};
    }
    const auto player = g_PlayerMode->GetData();
    if (!player) return {};
    const data::Master* level = g_data->master.find(player->level);
    const long long begin = level ? level->exp : 0;
    // The totals are made relative to the current level: with a level beginning at 1000, the next
    // at 1500 and 1200 gained, the bar shows 200 of 500.
    return {player->current_exp - begin, player->next_exp - begin,
            data::expToTopLevel(static_cast<int>(player->current_exp))};
}

// The number of items that reaches the goal. The last one may give more than is missing.
int mostUseful(const data::Item& item, const Goal& goal) {
    const long long owned = g_BagMode->findItemNumberById(item.id), value = data::potionAmount(item);
    // Rounds up: with 250 missing and 100 per item, (250 + 99) / 100 gives 3, or 2 if the player
    // owns only 2. An item that gives nothing yields 0, which also avoids a division by zero.
    return value > 0 ? static_cast<int>(std::min(owned, (goal.missing + value - 1) / value)) : 0;
}

class UsePropsCell : public BaseWidget {
public:
    UsePropsCell(const data::Item& item, std::function<void()> chosen) : item(item) {
        LoadUI("Time");
        showHeld();
        actOn("Panel_item", std::move(chosen));
    }
    void setChosen(bool chosen) { ui("chosen").setVisible(chosen); }
    void showHeld() {
        const int held = static_cast<int>(g_BagMode->findItemNumberById(item.id));
        // A potion the player lacks stays in the list, grey and with a count of 0, and can still
        // be chosen.
        DropItemView* icon =
            showIcon(ui("Panel_icon"), {Consts::DropType::Props, item.id, held}, {.fits = false, .tip = false});
        icon->setIconIsGray(held == 0);
        ui<Label>("Text_name").setText(icon->getName());
    }

    // A reference, so the table's row must outlive the cell; `choose` also compares its address to
    // find the chosen row.
    const data::Item& item;
};

class UsePropsWindow : public BaseLayer {
public:
    UsePropsWindow(Potions potions, std::function<void()> used) : potions_(potions), used_(std::move(used)) {
        loadUI("kuaishudaojulan");
        closeOn("btn_close");
        bar_ = gameTools::createRichText(ui<Label>("Text_bar"), "");
        controls_.bind(*this, [this](int wanted) { setCount(wanted); });
        actOn("btn_use", [this] { use(); });
        fillList();
        // Potions may have been used, though the answer was lost. The number falls back to 1, so that a repeated tap
        // wastes little.
        whenCaughtUp([this] {
            if (!item_) return;
            refresh();
            setCount(1);
        });
    }

private:
    void fillList() {
        auto& list = ui<ListView>("ListView_1");
        UsePropsCell* first = nullptr;  // first potion in the list that the player has
        for (const data::Item* item : data::itemsOfFamilies({potions_})) {
            auto* cell = list.append(std::make_shared<UsePropsCell>(*item, [this, item] { choose(*item); }));
            if (!first && g_BagMode->findItemNumberById(item->id) > 0) first = cell;
        }
        // Without rows nothing is chosen and `item_` stays null, which `use` and the catch-up
        // check for.
        if (list.count() == 0) return;
        later(0, [this, row = first ? list.indexOf(first) : 0] { ui<ListView>("ListView_1").showRow(row); });
        // Falls back to the first row when the player owns none of the potions, so that a potion
        // is still shown as chosen.
        choose(first ? first->item : static_cast<UsePropsCell*>(list.row(0))->item);
    }

    void choose(const data::Item& item) {
        item_ = &item;
        for (const NodePtr& row : ui<ListView>("ListView_1").rows()) {
            auto& cell = static_cast<UsePropsCell&>(*row);
            cell.setChosen(&cell.item == item_);
        }
        setUseCount();
    }

    void setUseCount() {
        most_ = mostUseful(*item_, goalOf(potions_));
        setCount(most_);
    }

    void setCount(int count) {
        // The range may be 0 to 0, when none is owned or none is needed. The controls can
        // therefore ask for any number without exceeding what is useful.
        count_ = std::clamp(count, 0, most_);
        controls_.show(count_, most_);
        setLoadingBar();
    }

    void setLoadingBar() {
        const Goal goal = goalOf(potions_);
        std::string text = gameTools::groupedCount(goal.reached);
        // `item_` is read only here, under a positive count. That can't occur before a potion is
        // chosen, since `most_` is still 0.
        if (count_ > 0) {
            const long long more = static_cast<long long>(count_) * data::potionAmount(*item_);
            text += "|<#0,255,0#>+" + gameTools::groupedCount(more) + "|";
        }
        // At the lord's last level there is no next one to fill the bar for.
        bar_->setRichText(goal.target > 0 ? text + "/" + gameTools::groupedCount(goal.target)
                                          : g_tr("MasterTalentNextLvMaxStr"));
        // The bar shows only what is already reached; the chosen potions appear as the green
        // number in the text. A target of 0 fills the bar and avoids dividing by zero.
        ui<LoadingBar>("LoadingBar_1")
            .setPercent(goal.target > 0 ? 100.0 * double(goal.reached) / double(goal.target) : 100);
    }

    void use() {
        if (!item_ || g_BagMode->findItemNumberById(item_->id) == 0) return toast("ItemUseNotEnough", Ctp::error);
        if (potions_ == MOVE && goalOf(potions_).missing == 0) return toast("MasterMoveMax", Ctp::error);
        // Keeps the window alive while the request waits, because `refresh` touches its rows
        // afterwards.
        const NodePtr alive = shared_from_this();
        if (count_ > 0 && UseActions::useItem(item_->id, count_)) refresh();
    }

    // Runs after potions were used.
    void refresh() {
        for (const NodePtr& row : ui<ListView>("ListView_1").rows()) static_cast<UsePropsCell&>(*row).showHeld();
        // Must follow the change in the bag: the old number may exceed what is left. It also
        // proposes the largest useful number again.
        setUseCount();
        if (used_) used_();
    }

    Potions potions_;
    int most_ = 0, count_ = 0;
    CountControls controls_;
    const data::Item* item_ = nullptr;
    std::function<void()> used_;
    gameTools::MarkupText* bar_ = nullptr;
};

}  // namespace

void UsePropsLayer::createLayer(Potions potions, std::function<void()> used) {
    if (g_PlayerMode->GetData() && g_BagMode->GetData()) openWindow<UsePropsWindow>(potions, std::move(used));
}
