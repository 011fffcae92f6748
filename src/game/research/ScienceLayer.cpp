#include "game/research/ScienceLayer.h"

#include <map>

#include "core/Consts.h"
#include "core/clock.h"
#include "core/localization.h"
#include "core/musicManager.h"
#include "data/tables.h"
#include "game/guide/guideManager.h"
#include "game/research/SciencePopup.h"
#include "kit/BaseLayer.h"
#include "kit/gameTools.h"
#include "kit/growthTree.h"
#include "kit/resourcesInterface.h"
#include "state/Science.h"
#include "state/format.h"

namespace {

constexpr int firstNode = 1001110;  // as the tutorial knows it
constexpr int lastOfArmy = 83;

// One kind of research in its tree.
class SciNode : public BaseWidget {
public:
    SciNode(int kind, std::function<void()> tapped, std::function<void()> ended)
        : kind_(kind), ended_(std::move(ended)) {
        LoadUI("tech_item");
        ui("item").setName("research_" + std::to_string(kind));
        Bound::actOn(ui<Button>("research_" + std::to_string(kind)), std::move(tapped));
        update();
    }

    void update() {
        const ScienceItem& item = Science::instance().item(kind_);
        const data::Science* row = item.getBaseInfo();
        if (!row) return;
        ui<Label>("name").setText(g_tr(row->name));
        auto& picture = ui<Image>("pic");
        picture.setPath(resManager::getResPath(row->img));
        picture.setGrey(Science::getScienceBuildLevel() < row->build_level);
        auto& level = ui<Label>("level");
        level.setText(std::to_string(item.level()) + "/" + std::to_string(item.maxLevel()));
        level.setStyle(item.level() >= item.maxLevel() ? "good" : "small");
        if (timer_) stop(std::exchange(timer_, 0));
        ui("light").removeChildren();
        ui<Label>("time").setText("");
        if (!item.isLearning()) return;
        shine("YanJiouSuo_KeJiShengJiZhong");
        timer_ = every(1, [this] { tick(); });
        tick();
    }

    void pointOut() { shine("Effect_XinShouYuanKuangXunHuan"); }

private:
    void tick() {
        const long long left = Science::instance().getNeedTimeMoney(Science::instance().item(kind_)).seconds;
        ui<Label>("time").setText(gameTools::convertSecondToString(left, gameTools::ClockType::NODAY));
        if (left > 0) return;
        stop(std::exchange(timer_, 0));
        later(0, ended_);
    }

    void shine(const char* animation) {
        const auto light = gameTools::LoadVelaAni(animation);
        light->setScale(0.75);
        ui("light").add(light);
        light->play("Animation1", stage::Armature::looped);
    }

    int kind_, timer_ = 0;
    std::function<void()> ended_;
};

class Window : public BaseLayer {
public:
    Window(int tree, int scienceId) {
        const data::Science* focus = g_data->science.find(scienceId);
        focus_ = focus ? focus->science_type_id : 0;
        g_resourcesInterface->installResources(loadUI("tech_tree_main"));
        closeOn("btn_close");
        actOn("Button_1", [this] { showTree(ScienceLayer::army); });
        actOn("Button_2", [this] { showTree(ScienceLayer::country); });
        showTree(tree);
    }

private:
    void showTree(int tree) {
        const bool army = tree != ScienceLayer::country;
        ui<Button>("Button_1").setEnabled(!army);
        ui<Button>("Button_2").setEnabled(army);
        nodes_.clear();
        const growthTree::Plan plan = army ? planOf(1, lastOfArmy) : planOf(lastOfArmy + 1, Science::types);
        auto& view = ui<stage::ScrollView>("ListView_1");
        growthTree::show(view, plan, [this](int kind) { return makeNode(kind); });
        if (focus_) growthTree::lookAt(view, plan, focus_);
    }

    static growthTree::Plan planOf(int first, int last) {
        std::vector<growthTree::Place> places;
        for (int kind = first; kind <= last; ++kind) {
            const data::Science* row = data::scienceAt(kind, 1);
            if (!row) continue;
            const data::Ints conditions = data::conditionsOf(*row);
            places.push_back({.kind = kind});
            if (!conditions.empty()) places.back().parents = {conditions.front() / 100};
        }
        return growthTree::byLanes(std::move(places));
    }

    NodePtr makeNode(int kind) {
        auto node = std::make_shared<SciNode>(
            kind, [this, kind] { openPopup(kind); }, [this, kind] { finish(kind); });
        nodes_[kind] = node.get();
        if (kind == focus_) {
            focus_ = 0;
            node->pointOut();
        }
        if (kind == 1) {
            g_guideManager->registComponent(firstNode, *node);
            later(0, [] { g_guideManager->execute(); });
        }
        return node;
    }

    void openPopup(int kind) {
        openWindow<SciencePopup>(kind, bound([this](int changed) { updateNodeItem(changed); }));
    }

    void updateNodeItem(int kind) {
        if (const auto node = nodes_.find(kind); node != nodes_.end()) node->second->update();
    }

    // Its time is up: the server says what was learnt.
    void finish(int kind) {
        post("Science/finish", Json::object(), [this, kind](const Reply& reply) {
            if (reply) updateNodeItem(kind);
        });
    }

    int focus_;
    std::map<int, SciNode*> nodes_;  // of the tree on show, by kind
};

}  // namespace

void ScienceLayer::open(int tree, int scienceId) { openWindow<Window>(tree, scienceId); }
