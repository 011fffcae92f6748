/*
 * Runs the hospital window, where the player chooses how many wounded of each kind to heal, for
 * resources and time or at once for gems. A cell never settles its own number: it passes the wish
 * to the window, which limits it by the free beds and writes it back. Each change ends in
 * updateCommonShow(), which recomputes the costs, time and missing resource that heal() and
 * healForGems() later rely on. Both ways to heal end in send().
 */
#include "doors/barracks.h"

#include <algorithm>
#include <cmath>

#include "core/localization.h"
#include "core/resManager.h"
#include "data/tables.h"
#include "doors/items.h"
#include "game/barracks/HospitalAlertLayer.h"
#include "game/barracks/costSlot.h"
#include "kit/CountControls.h"
#include "kit/airBox.h"
#include "kit/cellRows.h"
#include "kit/gameTools.h"
#include "kit/icons.h"
#include "kit/resourcesInterface.h"
#include "state/BuffMode.h"
#include "state/Soldier.h"
#include "state/finishNow.h"
#include "state/format.h"
#include "state/money.h"

namespace {

using namespace Consts::AllCurrencyType;

// Ids in the buff table, looked up for this hospital's place.
enum Buff { moreBeds = 119, fasterCure = 122, cheaperCure = 123 };

// One kind of wounded soldiers, with the number that shall be healed.
class WoundedCell : public BaseWidget {
public:
    Soldier soldier;
    int count = 0;

    WoundedCell(const Soldier& wounded, std::function<void(WoundedCell&, int wanted)> asked,
                std::function<void(const Soldier&)> dismiss)
        : soldier(wounded) {
        LoadUI("TheMedicalCenter_TipInformation");
        showIcon(ui("Panel_icon"), {Consts::DropType::Soldier, soldier.config->id},
                 {.fits = false, .count = false, .tip = false});
        ui<Label>("name").setText(g_tr(soldier.config->soldier_name));
        ui<Image>("type").setPath(resManager::getResPath(soldier.config->img_type));
        ui<Label>("most").setText("/" + gameTools::groupedCount(soldier.hurtCount));
        controls_.bind(
            *this, [this, asked = std::move(asked)](int wanted) { asked(*this, wanted); }, true);
        actOn("btn_dismiss", [this, dismiss = std::move(dismiss)] { dismiss(soldier); });
        setCount(0);
    }

    // Takes the number unchecked; callers must have limited it already.
    void setCount(int number) {
        count = number;
        controls_.show(count, static_cast<int>(soldier.hurtCount));
    }

private:
    CountControls controls_;
};

class HospitalWindow : public BaseLayer {
public:
    HospitalWindow(const data::Build& row, int place) : place_(place) {
        constexpr int beds = 8;  // the hospital's output type for beds
        capacity_ =
            static_cast<int>(g_BuffMode->calculateFinalValueByBuffId(data::outputOf(row, beds), moreBeds, place));
        g_resourcesInterface->installResources(loadUI("TheMedicalCenter_Panel"));
        closeOn("btn_close");
        actOn("btn_all", [this] { selectAll(); });
        actOn("btn_fast", [this] { healForGems(); });
        actOn("btn_cure", [this] { heal(); });
        // The city fetches the wounded regularly. The player's choice stays as long as they are the same.
        g_PlayerSoldierInjuredMode->changed.on(life(), [this](auto& now, auto&) {
            // Compares the records themselves, so a fetch that brings the same wounded does not
            // rebuild the list.
            if (!listed_ || now != *listed_) updateView();
        });
        g_PlayerSoldierInjuredMode->GetData();
        updateView();
    }

private:
    Node& slotOf(int resource) const { return ui("cost_" + std::to_string(resource)); }

    // Lists the wounded anew. The chosen numbers stay, as far as they can still be healed.
    void updateView() {
        // Remembered by record id, because the cells that hold the numbers are about to be
        // replaced.
        std::map<long long, int> chosen;
        for (const WoundedCell* cell : cells_) chosen[cell->soldier.id] = cell->count;
        // The pointers are dropped before refill() replaces the cells they point to.
        cells_.clear();
        listed_ = g_PlayerSoldierInjuredMode->held();
        refill(ui<ListView>("ListView_1"), [&] {
            if (!listed_) return;
            for (const PlayerSoldierInjured& record : *listed_) {
                const Soldier soldier(record);
                if (!soldier.config || soldier.hurtCount <= 0) continue;
                WoundedCell* cell = addCell(soldier);
                // A kind that was not listed before gets 0 here.
                const int before = chosen[soldier.id];
                cell->setCount(std::min(before, static_cast<int>(soldier.getMaxCureCount())));
            }
        });
        updateCommonShow();
    }

    WoundedCell* addCell(const Soldier& soldier) {
        auto cell = std::make_shared<WoundedCell>(
            soldier, [this](WoundedCell& asking, int wanted) { choose(asking, wanted); },
            [this](const Soldier& kind) {
                add(std::make_shared<HospitalAlertLayer>(kind, bound([this] { updateView(); })));
            });
        addToRows(ui<ListView>("ListView_1"), cell, 2);
        // The list keeps the cell alive; cells_ holds a plain pointer to it.
        cells_.push_back(cell.get());
        return cells_.back();
    }

    int total() const {
        int sum = 0;
        for (const WoundedCell* cell : cells_) sum += cell->count;
        return sum;
    }

    void choose(WoundedCell& cell, int wanted) {
        // The beds that the other cells leave free. With 100 beds, 80 chosen in all and 30 of them
        // here, the others take 50, so a wish for 70 becomes 50.
        const int beds = std::max(capacity_ - (total() - cell.count), 0);
        cell.setCount(std::clamp(wanted, 0, std::min(beds, static_cast<int>(cell.soldier.hurtCount))));
        updateCommonShow();
    }

    // Chooses as many as there are beds and resources for. A second tap clears the choice.
    void selectAll() {
        // A tap counts as the second one when the total still equals what the last tap chose. If
        // that was 50 and the player lowered it to 40 by hand, the next tap chooses anew instead
        // of clearing.
        const bool again = total() > 0 && total() == allChosen_;
        int chosen = 0;
        for (WoundedCell* cell : cells_) {
            const int most = static_cast<int>(cell->soldier.getMaxCureCount());
            // Fills the beds in list order: with 100 beds and kinds of 70 and 60, the first gets
            // 70 and the second 30.
            cell->setCount(again ? 0 : std::min(capacity_ - chosen, most));
            chosen += cell->count;
        }
        if (!again) allChosen_ = chosen;
        updateCommonShow();
    }

    // Shows the costs and the time for the chosen soldiers.
    void updateCommonShow() {
        std::map<int, long long> costs;
        double seconds = 0;
        gems_ = 0;
        for (const WoundedCell* cell : cells_) {
            if (cell->count == 0) continue;
            gems_ += cell->soldier.getFastCureCost(cell->count);
            seconds += double(cell->soldier.getCureTime(cell->count));
            // Costs are summed over all kinds before the buff applies, so rounding up happens once
            // per resource and not once per cell.
            for (const auto& [resource, amount] : cell->soldier.getCureCosts(cell->count)) costs[resource] += amount;
        }
        const data::BuffValue faster = g_BuffMode->getFinalBuffValueByBuffId(fasterCure, place_),
                              cheaper = g_BuffMode->getFinalBuffValueByBuffId(cheaperCure, place_);
        seconds_ = std::max(0.0, faster.shortened(seconds));
        missing_ = 0;
        // Relies on the resource ids running without gaps from Gold to Iron, with a cost slot for
        // each. A resource nobody needs reads as 0.
        for (int resource = Gold; resource <= Iron; ++resource) {
            // Rounds up, but takes off a tiny amount first, so that a computed 70.0000000001 costs
            // 70 and not 71.
            const auto cost = static_cast<long long>(
                std::ceil(std::max(0.0, cheaper.lowered(static_cast<double>(costs[resource]))) - 1e-9));
            const bool enough = showCost(slotOf(resource), resource, cost, gameTools::groupedCount(cost));
            // Keeps the first resource that falls short; heal() offers to refill that one.
            if (!enough && !missing_) missing_ = resource;
        }
        setText("beds", gameTools::groupedCount(total()) + "/" + gameTools::groupedCount(capacity_));
        setText("gems", gameTools::groupedCount(gems_));
        setText("time", gameTools::convertSecondToString(static_cast<std::int64_t>(seconds_)));
        // With nobody chosen the button stays on, so that a tap can show the hint from
        // nobodyChosen(). A missing resource also keeps it on, however short the time.
        ui<Button>("btn_fast").setEnabled(total() == 0 || missing_ || isWorthGems(seconds_));
        ui("Panel_cure").setVisible(!cells_.empty());
        ui("hint").setVisible(cells_.empty());
    }

    bool nobodyChosen() const {
        if (total() > 0) return false;
        toast("hospitalSelectTip");
        return true;
    }

    void heal() {
        if (nobodyChosen()) return;
        // Healing waits until the resource is there; coming back refreshes the costs and the
        // missing resource.
        if (missing_) return UseResourceView::show(missing_, bound([this] { updateView(); }));
        constexpr double long_ = 4 * 3600;
        // Under four hours it starts without a question. The question names whole hours, rounded
        // down: 19,800 seconds are shown as 5.
        if (seconds_ < long_) return send(false);
        g_msgBox->confirm(g_tr("hospitalCureTip", {{"cost_time", static_cast<int>(seconds_ / 3600)}}),
                          bound([this] { send(false); }));
    }

    void healForGems() {
        if (nobodyChosen()) return;
        g_msgBox->showConsume(gems_, g_tr("hospitalFastCureMakeSure"), bound([this](long long) { send(true); }), "",
                              g_tr("fastCure"));
    }

    void send(bool forGems) {
        if (total() == 0) return;  // the wounded changed while the question was open
        Json chosen = Json::array();
        for (const WoundedCell* cell : cells_)
            if (cell->count > 0)
                chosen.push_back(
                    {{"id", cell->soldier.id}, {"soldier_id", cell->soldier.config->id}, {"num", cell->count}});
        const Json fields{{"gem_flag", forGems ? 1 : 0}, {"soldier_injured", std::move(chosen)}};
        // On failure the window stays open with the choice intact.
        if (!g_vhHttp->ask("soldier/cureInjuredSoldier", fields)) return;
        if (!forGems) toast("cureSuccess");
        GeneralPropsLayer::open(place_, GeneralPropsLayer::Health);
        close();
    }

    int place_, capacity_ = 0;
    // The records now shown in the list, kept to compare with newly fetched ones.
    PlayerSoldierInjuredMode::Ptr listed_;
    // Not owned; valid until updateView() refills the list.
    std::vector<WoundedCell*> cells_;
    int allChosen_ = 0;  // the last choice of selectAll()
    int missing_ = 0;    // a currency of which there is too little, or 0
    long long gems_ = 0;
    double seconds_ = 0;
};

}  // namespace

void HospitalLayer::open(int configId, PlayerBuildMode::Build record) {
    // An unknown building opens nothing, and without a record the place is 0.
    if (const data::Build* row = g_data->build.find(configId))
        openWindow<HospitalWindow>(*row, record ? record->position : 0);
}
