/*
 * Shows the lord's talents as three trees, one for each tab, with the points left and a way to
 * take all points back. showTree() turns the table into places with parents, lets growthTree lay
 * them out and has makeCell() build each cell. A tap on a cell opens MasterTalentUpgrade, which
 * reports back through learnt(). When the models change, the cells are redrawn in place through
 * cells_, so the tree isn't laid out again.
 */
#include "doors/lord.h"

#include <map>

#include "core/localization.h"
#include "core/resManager.h"
#include "data/prices.h"
#include "data/tables.h"
#include "doors/guide.h"
#include "game/lord/MasterTalentUpgrade.h"
#include "kit/Tabs.h"
#include "kit/airBox.h"
#include "kit/gameTools.h"
#include "kit/growthTree.h"
#include "kit/msgBox.h"
#include "kit/resourcesInterface.h"
#include "state/BagMode.h"
#include "state/MasterMode.h"
#include "state/PlayerMode.h"

namespace {

constexpr int guidedTalent = 8000000;  // ids of the tutorial's components; the talent's kind is added
constexpr growthTree::Spacing spacing{.column = 200, .row = 120};

class MasterTalentWindow : public BaseLayer {
public:
    explicit MasterTalentWindow(int talentId) {
        const data::Talent* focus = g_data->talent.find(talentId);
        g_resourcesInterface->installResources(loadUI("skill_tree_main"));
        closeOn("btn_close");
        actOn("btn_reset", [this] { reset(); });
        // Tabs count from 0 and the types of talents from 1, so tab 0 shows tree 1. A change of
        // tab looks at no particular talent.
        tabs_.wire(*this, {"Button_1", "Button_2", "Button_3"}, [this](int tab) { showTree(tab + 1, 0); });
        tabs_.mark(focus ? focus->type - 1 : 0);
        g_MasterTalentMode->changed.on(life(), [this](auto&, auto&) { refresh(); });
        g_PlayerMode->changed.on(life(), [this](auto&, auto&) { showPoints(); });
        showPoints();
        // The view moves to the talent only if the given row is the one now shown for its kind.
        // For a row of another level just the right tree is opened, with 0 for no focus.
        const bool inTree = focus && talents::shownOf(focus->talent_type_id).row == focus;
        showTree(focus ? focus->type : 1, inTree ? focus->talent_type_id : 0);
    }

private:
    void showPoints() {
        if (const auto lord = g_PlayerMode->GetData()) setText("points", std::to_string(lord->talent_num_remain));
    }

    void showTree(int tree, int focus) {
        // The pointers belong to the tree that is about to be replaced; refresh() must not reach
        // them afterwards.
        cells_.clear();
        std::map<int, growthTree::Place> places;
        for (const data::Talent& row : g_data->talent) {
            // A talent has a row for each level. Only those of level 1 are taken, so each kind
            // gets one place.
            if (row.type != tree || row.level_id != 1) continue;
            growthTree::Place& place = places[row.talent_type_id];
            place.kind = row.talent_type_id;
            // Conditions are ids of rows, while the tree links kinds, so each id is translated; an
            // id without a row gives no link.
            for (const int id : row.condition_talent)
                if (const data::Talent* before = g_data->talent.find(id))
                    place.parents.push_back(before->talent_type_id);
        }
        std::vector<growthTree::Place> sorted;
        for (auto& [kind, place] : places) sorted.push_back(std::move(place));
        const growthTree::Plan plan = growthTree::spread(std::move(sorted));
        // Set before growthTree::show(), because makeCell() counts it down: with 12 places the
        // 12th cell starts the tutorial.
        missing_ = plan.places.size();
        auto& view = ui<stage::ScrollView>("tree");
        growthTree::show(
            view, plan, [this](int kind) { return makeCell(kind); }, spacing);
        if (focus) growthTree::lookAt(view, plan, focus, spacing);
    }

    NodePtr makeCell(int kind) {
        NodePtr cell = stage::loadLayout("skill_tree_item");
        cells_[kind] = cell.get();
        auto& button = cell->get<Button>("item");
        button.setName("talent_" + std::to_string(kind));
        Bound::actOn(button, [this, kind] { openWindow<MasterTalentUpgrade>(kind, bound([this] { learnt(); })); });
        // Kind 101, for example, is registered as 8000101.
        g_guideManager->registComponent(guidedTalent + kind, button);
        showCell(kind, *cell);
        // The swirl goes to talents whose first row shares its id with a row of master_skill.
        if (const data::Talent* row = data::firstTalent(kind); row && g_data->master_skill.find(row->id))
            cell->get("swirl").add(gameTools::LoadVelaAni("YanJiouSuo_KeJiXuanWo"))->play("Animation1");
        // A step of the tutorial can point at a talent only when the tree is complete.
        if (--missing_ == 0) later(0, [] { g_guideManager->execute(); });
        return cell;
    }

    // Serves new cells and refresh() alike, so it sets each part that depends on the level or the
    // state, and sets the grey both ways.
    static void showCell(int kind, Node& cell) {
        const talents::Shown talent = talents::shownOf(kind);
        if (!talent.row) return;
        auto& icon = cell.get<Image>("icon");
        icon.setPath(resManager::getResPath(talent.row->img));
        icon.setGrey(talent.state == talents::State::locked);
        cell.get<Label>("name").setText(g_tr(talent.row->talent_name));
        auto& level = cell.get<Label>("level");
        level.setText(std::to_string(talent.level) + "/" + std::to_string(talent.row->max_level));
        level.setStyle(talent.level == talent.row->max_level ? "good" : "small");
    }

    void refresh() {
        for (const auto& [kind, cell] : cells_) showCell(kind, *cell);
        showPoints();
    }

    // Called by MasterTalentUpgrade after a learnt level. Outside the tutorial the tree stays
    // open, and the handlers of the models update it.
    void learnt() {
        if (!g_guideManager->getLastShowStep()) return;
        close();
        g_guideManager->execute();
    }

    void reset() {
        // The first is an item in the bag, the second a row of Cost.
        constexpr int resetItem = 23601, priceOfReset = 30601;
        const auto lord = g_PlayerMode->GetData();
        // Equal numbers mean that no point is spent: with 10 in total and 10 left there is nothing
        // to take back.
        if (!lord || lord->talent_num_total == lord->talent_num_remain) return toast("ReTalentNoNeed", Ctp::warning);
        // The item goes first; the price is asked only when the bag holds none. Both ways send the
        // same empty request.
        if (g_BagMode->findItemNumberById(resetItem) > 0)
            return g_msgBox->confirm(g_tr("ReTalentPoint"), bound([this] { sendReset(); }), Ctp::warning);
        g_msgBox->showConsume(data::priceOfRow(priceOfReset).num, g_tr("ReTalentPoint"),
                              bound([this](long long) { sendReset(); }));
    }

    void sendReset() {
        post(
            "Player/talentReset", Json::object(),
            [](const Reply& reply) {
                // Only the message is shown here. The cells and the points follow from the changed
                // handlers set in the constructor.
                if (reply) toast("ReTalentPointS", Ctp::good);
            },
            Busy::yes);
    }

    Tabs tabs_;
    std::size_t missing_ = 0;     // number of cells that are still to be made
    std::map<int, Node*> cells_;  // cells of the shown tree, by the talent's kind
};

}  // namespace

void MasterTalentView::createLayer(int talentId) {
    if (g_PlayerMode->GetData() && g_MasterTalentMode->GetData()) openWindow<MasterTalentWindow>(talentId);
}
