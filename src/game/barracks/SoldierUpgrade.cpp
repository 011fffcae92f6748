/*
 * Lets the player turn idle soldiers of one kind into the kind named by its upgrade_id, for a
 * price per soldier. limit() finds the highest number, setCount() keeps the chosen one within it,
 * and showCosts() prices that number and notes what is lacking, so they must run in this order.
 * upgrade() relies on their results and sends the request. The two table rows are used by
 * reference and must outlive the dialog.
 */
#include "doors/barracks.h"

#include <algorithm>
#include <climits>

#include "core/Consts.h"
#include "core/localization.h"
#include "core/resManager.h"
#include "data/tables.h"
#include "doors/items.h"
#include "game/barracks/MilitaryCampData.h"
#include "game/barracks/costSlot.h"
#include "kit/BaseLayer.h"
#include "kit/CountControls.h"
#include "kit/airBox.h"
#include "kit/gameTools.h"
#include "kit/resourcesInterface.h"
#include "state/SoldierMode.h"
#include "state/format.h"
#include "state/money.h"

namespace {

class Dialog : public BaseLayer {
public:
    Dialog(const data::Soldier& now, const data::Soldier& next, std::function<void()> raised,
           std::function<void()> closed)
        : now_(now), raised_(std::move(raised)), closed_(std::move(closed)) {
        g_resourcesInterface->installResources(loadUI("Troop1_main"));
        showSoldier("Panel_now", now);
        showSoldier("Panel_next", next);
        limit(next);

        closeOn("btn_close", [this] { leave(); });
        actOn("btn_upgrade", [this] { upgrade(); });
        controls_.bind(*this, [this](int count) { setCount(count); });
        setCount(cap_);
        // The idle soldiers may have changed by then, so the limit is found anew before the chosen
        // number is fitted into it.
        whenCaughtUp([this, &next] {
            limit(next);
            setCount(num_);
        });
    }

private:
    void showSoldier(std::string_view panel, const data::Soldier& soldier) {
        Node& place = ui(panel);
        place.get<Image>("portrait").setPath(resManager::getResPath(soldier.img_portrait));
        place.get<Image>("level").setPath(resManager::getResPath(soldier.img_level));
        place.get<Label>("name").setText(g_tr(soldier.soldier_name));
        place.get("attack").get<Label>("value").setText(gameTools::groupedCount(soldier.attack));
        place.get("defense").get<Label>("value").setText(gameTools::groupedCount(soldier.defense));
        place.get("life").get<Label>("value").setText(gameTools::groupedCount(soldier.life));
    }

    // Limits the number to the idle soldiers, and to those whom the farms can feed after the upgrade.
    void limit(const data::Soldier& next) {
        const int held = static_cast<int>(g_SoldierMode->GetSoldierNumber(now_.id));
        const double food = MilitaryCampData::getLeftFarmOutput(), eatenNow = MilitaryCampData::getFoodCost(now_),
                     eatenThen = MilitaryCampData::getFoodCost(next);
        cap_ = data::upgradeLimit(held, food, eatenNow, eatenThen);
        // When the next kind eats more, INT_MAX replaces the held number. The result then depends
        // on food alone, and owning no soldiers is not reported as a lack of food.
        const bool hungry = data::upgradeLimit(eatenThen > eatenNow ? INT_MAX : held, food, eatenNow, eatenThen) <= 0;
        auto& button = ui<Button>("btn_upgrade");
        button.setCaption(g_tr(hungry ? "FoodOututNotEnough" : "SoldierLvPromptlyUp"));
        button.setEnabled(!hungry);
    }

    void setCount(int count) {
        // The lower bound is 1 but falls with cap_, because std::clamp needs its bounds in order.
        // With cap_ 50, 0 becomes 1 and 80 becomes 50; with cap_ 0 the number is 0.
        num_ = std::clamp(count, std::min(1, cap_), cap_);
        controls_.show(num_, cap_);
        showCosts();
    }

    void showCosts() {
        missing_ = 0;
        constexpr std::size_t slots = 5;
        for (std::size_t i = 0; i < slots; ++i) {
            Node& slot = ui("cost_" + std::to_string(i + 1));
            slot.setVisible(i < now_.upgrade_cost.size());
            if (!slot.visible()) continue;
            const data::Pair& cost = now_.upgrade_cost[i];
            // Widened before multiplying: 30000 each for 100000 soldiers makes 3000000000, too
            // much for a 32-bit int.
            const long long needed = static_cast<long long>(cost.value) * num_;
            // If several currencies run short, the last of them stays in missing_.
            if (!showCost(slot, cost.type, needed, gameTools::groupedCount(needed))) missing_ = cost.type;
        }
    }

    void upgrade() {
        if (num_ <= 0) return toast("SoldierLvUpNoNum", Ctp::warning);
        // The callback only checks the costs again; the upgrade needs another press.
        if (missing_) return UseResourceView::show(missing_, bound([this] { showCosts(); }));
        // On failure the dialog stays open with its number, and raised_ does not run.
        if (!g_vhHttp->ask("soldier/lvUpSoldier", {{"soldierId", now_.id}, {"num", num_}})) return;
        if (raised_) raised_();
        toast("SoldierLvUpCom", Ctp::good);
        leave();
    }

    // The close button and a finished upgrade both end here, so closed_ runs for either.
    void leave() {
        close();
        if (closed_) closed_();
    }

    const data::Soldier& now_;
    std::function<void()> raised_, closed_;
    CountControls controls_;
    int cap_ = 0, num_ = 0, missing_ = 0;  // missing_: a currency of which there is too little, or 0
};

}  // namespace

void SoldierUpgrade::createLayer(int soldierId, std::function<void()> raised, std::function<void()> closed) {
    const data::Soldier* now = g_data->soldier.find(soldierId);
    // A kind without a next one opens no dialog, and then neither callback runs.
    const data::Soldier* next = now ? g_data->soldier.find(now->upgrade_id) : nullptr;
    if (next) openWindow<Dialog>(*now, *next, std::move(raised), std::move(closed));
}
