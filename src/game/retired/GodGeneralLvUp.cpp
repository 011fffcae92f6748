/*
 * Lets the player feed experience items to one general and previews the level they lead to.
 * Choosing an item, changing the count and finishing a use all pass through addGeneralExp, which
 * limits the count, stores it in count_ and redraws the preview; use then sends exactly that
 * count. Whether anything was used is remembered until the close button reports it to the opener.
 */
#include "game/retired/GodGeneralLvUp.h"

#include <limits>

#include "core/Consts.h"
#include "core/localization.h"
#include "data/tables.h"
#include "kit/BaseLayer.h"
#include "kit/CountControls.h"
#include "kit/airBox.h"
#include "kit/icons.h"
#include "kit/richText.h"
#include "state/BagMode.h"
#include "state/GeneralMode.h"
#include "state/GodGeneralMode.h"
#include "state/format.h"

namespace {

class GodGeneralLvUpWindow : public BaseLayer {
public:
    GodGeneralLvUpWindow(int generalId, std::function<void(bool)> closed) : generalId_(generalId) {
        loadUI("general_01");
        closeOn("btn_close", [this, closed = std::move(closed)] {
            if (closed) closed(changed_);
            close(true);
        });
        actOn("btn_use", [this] { use(); });
        level_ = gameTools::createRichText(ui<Label>("Text_degjibh"), "");
        controls_.bind(ui("Panel_2"), [this](int wanted) { addGeneralExp(wanted); });
        loadList();
        whenCaughtUp([this] { addGeneralExp(least); });  // the chosen items may have been used
    }

private:
    // These are wishes handed to addGeneralExp rather than final counts: "all" is cut down to what
    // the bag holds and the top level still needs.
    static constexpr int least = 1, all = std::numeric_limits<int>::max();

    struct Row {
        GodGeneralMode::ExpItem item;
        Node* cell;
        DropItemView* icon;
    };

    void loadList() {
        auto& list = ui<ListView>("ListView_1");
        for (const GodGeneralMode::ExpItem& item : GodGeneralMode::levelUpMats()) {
            // Items without experience are left out, because addGeneralExp divides by this value.
            if (item.exp <= 0) continue;
            const int index = list.count();
            Node* cell = list.append(stage::loadLayout("Time"));
            cell->setName("item_" + std::to_string(item.id));
            DropItemView* icon = showIcon(cell->get("Panel_icon"), {Consts::DropType::Props, item.id}, {.tip = false});
            cell->get<Label>("Text_name").setText(icon->getName());
            actOn(cell->get("Panel_item"), [this, index] {
                // The exchange stores the new row and returns the old one, so tapping the row
                // already chosen keeps the count the player has set.
                if (std::exchange(chosen_, index) != index) addGeneralExp(all);
            });
            rows_.push_back({item, cell, icon});
        }
        addGeneralExp(all);
    }

    void addGeneralExp(int wanted) {
        const auto general = g_GeneralMode->getGeneralById(generalId_);
        // If this leaves early from the start, count_ stays 0 and use sends nothing.
        if (!general || rows_.empty()) return;
        for (const Row& row : rows_) {
            row.cell->get("chosen").setVisible(&row == &rows_[chosen_]);
            row.icon->setCount(gameTools::groupedCount(g_BagMode->findItemNumberById(row.item.id)));
        }
        const GodGeneralMode::ExpItem& item = rows_[chosen_].item;
        // The last row of the table holds the total for the top level. A general already beyond it
        // needs 0, not a negative amount.
        const long long toTop =
            std::max<long long>(0, std::prev(g_data->general_exp.end())->general_exp - general->exp);
        // Rounds up, so the last item may overshoot: 250 missing at 100 each gives (250 + 99) /
        // 100 = 3. With only 2 in the bag the limit is 2.
        const int most =
            static_cast<int>(std::min((toTop + item.exp - 1) / item.exp, g_BagMode->findItemNumberById(item.id)));
        // The upper limit is applied last, so that an empty bag or a full level gives 0 despite
        // the minimum of 1. A clamp would not allow a lower bound above the upper one.
        count_ = std::min(std::max(wanted, least), most);
        controls_.show(count_, most);
        showExpAndLv(*general, count_ * item.exp);
    }

    void showExpAndLv(const PlayerGeneral& general, long long added) {
        const int target = data::generalLevel(general.exp + added);
        const bool rises = target > general.lv;
        ui<LoadingBar>("LoadingBar_1").setPercent(100 * data::generalLevelShare(general.exp));
        // Both bars measure a share of one level, so a preview that reaches a higher level simply
        // fills the second bar.
        ui<LoadingBar>("LoadingBar_2").setPercent(rises ? 100 : 100 * data::generalLevelShare(general.exp + added));
        setText("Text_8", added > 0 ? g_tr("godGeneralGetExpStr", {{"exp", gameTools::groupedCount(added)}}) : "");
        level_->setRichText("Lv." + std::to_string(general.lv) +
                            (rises ? "  |<#79,138,107#>→ Lv." + std::to_string(target) + "|" : ""));
    }

    void use() {
        if (count_ == 0) return;
        post(
            "Pub/generalAddExp", {{"generalId", generalId_}, {"itemId", rows_[chosen_].item.id}, {"num", count_}},
            [this](const Reply& reply) {
                if (!reply) return;
                changed_ = true;
                toast("godGeneralItemUseOk");
                // Wishes for the same count again, so the player can repeat the use; the limits
                // cut it if less is possible now.
                addGeneralExp(count_);
            },
            Busy::yes);
    }

    int generalId_, chosen_ = 0, count_ = 0;
    bool changed_ = false;
    std::vector<Row> rows_;
    CountControls controls_;
    gameTools::MarkupText* level_ = nullptr;
};

}  // namespace

void GodGeneralLvUp::open(const data::General& god, std::function<void(bool)> closed) {
    openWindow<GodGeneralLvUpWindow>(god.general_original_id, std::move(closed));
}
