/*
 * Shows the army's or the country's research as a tree and opens a SciencePopup for a tapped node.
 * showTree() plans the kinds of the chosen tab, has makeNode() build their widgets and scrolls to
 * the research asked for or to the next sensible one. Changes in Science reach the nodes through
 * follow(), and a node redraws itself only if its stage differs from the one it last showed. The
 * window also triggers the regular check for finished research.
 */
#include "doors/research.h"

#include "core/Consts.h"
#include "core/localization.h"
#include "core/resManager.h"
#include "data/tables.h"
#include "doors/guide.h"
#include "game/research/SciencePopup.h"
#include "kit/BaseLayer.h"
#include "kit/Tabs.h"
#include "kit/gameTools.h"
#include "kit/growthTree.h"
#include "kit/researchLight.h"
#include "kit/resourcesInterface.h"
#include "state/Science.h"
#include "state/format.h"

namespace {

constexpr int firstNode = 1001110;  // the tutorial's number for it
constexpr int lastOfArmy = 83;
constexpr double nodeLightScale = 0.75;

// False at the last level, where no next row exists. A row without conditions passes all_of,
// leaving just the building's level to decide. Costs aren't considered.
bool mayGoOn(const ScienceItem& item) {
    const data::Science* next = item.getNextBaseInfo();
    return next && Science::getScienceBuildLevel() >= next->build_level &&
           std::ranges::all_of(data::conditionsOf(*next), [](int id) { return Science::instance().isLearned(id); });
}

// The kind that is being researched in this tree, else the first that can be; 0 without either.
int nextStep(const growthTree::Plan& plan) {
    const growthTree::Place* next = nullptr;
    for (const growthTree::Place& place : plan.places) {
        const ScienceItem& item = Science::instance().item(place.kind);
        if (item.isLearning()) return place.kind;
        // The lowest column wins, and on a tie the earlier place: candidates in columns 3, 1 and 1
        // give the second. The search still runs on after a hit, because a research in progress
        // further back takes precedence.
        if ((!next || place.column < next->column) && mayGoOn(item)) next = &place;
    }
    return next ? next->kind : 0;
}

// One kind of research in its tree.
class SciNode : public BaseWidget {
public:
    SciNode(int kind, std::function<void()> tapped) : kind_(kind) {
        LoadUI("tech_item");
        // Renamed so that the nodes of a tree can be told apart; the lookup below therefore has to
        // use the new name.
        ui("item").setName("research_" + std::to_string(kind));
        Bound::actOn(ui<Button>("research_" + std::to_string(kind)), std::move(tapped));
        update();
    }

    void update() {
        const ScienceItem& item = Science::instance().item(kind_);
        const data::Science* row = item.getBaseInfo();
        const ScienceItem::Stage before = std::exchange(shown_, item.stage());
        // update() runs for all nodes at a change of Science, so those whose stage is the same
        // stop here and keep their running animation and countdown.
        if (!row || before == shown_) return;
        ui<Label>("name").setText(g_tr(row->name));
        auto& picture = ui<Image>("pic");
        picture.setPath(resManager::getResPath(row->img));
        picture.setGrey(Science::getScienceBuildLevel() < row->build_level);
        auto& level = ui<Label>("level");
        level.setText(std::to_string(item.level()) + "/" + std::to_string(item.maxLevel()));
        level.setStyle(item.level() >= item.maxLevel() ? "good" : "small");
        // The former countdown would go on writing to the same label. A timer_ of 0 means that
        // none runs.
        if (timer_) stop(std::exchange(timer_, 0));
        // Has to come before the animations below, which are put into the same node. It also ends
        // a highlight from pointOut().
        ui("light").removeChildren();
        ui<Label>("time").setText("");
        // Celebrates a level gained since the last drawing; a negative former level doesn't count
        // as one.
        if (before.level >= 0 && shown_.level > before.level)
            researchLight::playLearnCompleteAnim(ui("light"), nodeLightScale);
        if (!item.isLearning()) return;
        researchLight::playLearningAnim(ui("light"), nodeLightScale);
        timer_ = countDown(item.getEndTime(), [this](std::int64_t left) {
            setText("time", gameTools::convertSecondToString(left, gameTools::ClockType::NODAY));
        });
    }

    void pointOut() { researchLight::playHighlightAnim(ui("light"), nodeLightScale); }

private:
    int kind_, timer_ = 0;
    ScienceItem::Stage shown_;
};

class ScienceWindow : public BaseLayer {
public:
    ScienceWindow(ScienceLayer::Tree tree, int scienceId) {
        const data::Science* focus = g_data->science.find(scienceId);
        // The id names a row of the table, while focus_ keeps its kind. An unknown id gives 0, so
        // `tree` chooses the tab. Otherwise kind 83 selects the first tab and kind 84 the second.
        focus_ = focus ? focus->science_type_id : 0;
        g_resourcesInterface->installResources(loadUI("tech_tree_main"));
        closeOn("btn_close");
        tabs_.wire(*this, {"Button_1", "Button_2"}, [this](int tab) { showTree(tab == 0); });
        // The research to point out decides, since tasks always ask for the country's tree.
        tabs_.select((focus_ ? focus_ > lastOfArmy : tree == ScienceLayer::country) ? 1 : 0);
        Science::instance().follow(life(), [this] {
            for (SciNode* node : nodes_) node->update();
        });
        every(0.25, [] { Science::instance().checkSciIsFinishAsync(); });
    }

private:
    void showTree(bool army) {
        // These are bare pointers to nodes of the former tree, so they are dropped before
        // makeNode() collects the new ones.
        nodes_.clear();
        const growthTree::Plan plan = army ? planOf(1, lastOfArmy) : planOf(lastOfArmy + 1, Science::types);
        auto& view = ui<stage::ScrollView>("ListView_1");
        growthTree::show(view, plan, [this](int kind) { return makeNode(kind); });
        if (focus_) return growthTree::lookAt(view, plan, focus_);
        constexpr double glide = 0.6;  // seconds; the view glides past all learnt research
        if (const int next = nextStep(plan)) growthTree::lookAt(view, plan, next, {}, glide);
    }

    static growthTree::Plan planOf(int first, int last) {
        std::vector<growthTree::Place> places;
        for (int kind = first; kind <= last; ++kind) {
            const data::Science* row = data::scienceAt(kind, 1);
            // Numbers without a first level are skipped, so the kinds may have gaps.
            if (!row) continue;
            const data::Ints conditions = data::conditionsOf(*row);
            places.push_back({.kind = kind});
            // The kind is the condition's id without its last two digits: 1203 / 100 gives 12.
            // Just the first condition becomes a parent in the drawing, though mayGoOn() tests all
            // of them.
            if (!conditions.empty()) places.back().parents = {conditions.front() / 100};
        }
        return growthTree::byLanes(std::move(places));
    }

    NodePtr makeNode(int kind) {
        // The popup receives a way to close this window too, for its jump to the institute.
        auto node = std::make_shared<SciNode>(
            kind, [this, kind] { openWindow<SciencePopup>(kind, bound([this] { close(); })); });
        nodes_.push_back(node.get());
        if (kind == focus_) {
            // Reset so that the research is pointed out once and not again when its tree is
            // rebuilt.
            focus_ = 0;
            node->pointOut();
        }
        if (kind == 1) {
            g_guideManager->registComponent(firstNode, *node);
            // Put off because the node joins the tree only after this method has returned it.
            later(0, [] { g_guideManager->execute(); });
        }
        return node;
    }

    int focus_;
    Tabs tabs_;
    std::vector<SciNode*> nodes_;  // of the shown tree
};

}  // namespace

void ScienceLayer::open(Tree tree, int scienceId) { openWindow<ScienceWindow>(tree, scienceId); }
