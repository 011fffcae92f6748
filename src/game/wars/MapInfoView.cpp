/*
 * Opens the explanatory windows for the battlefields of the guild war and the city battle. The
 * guild war's map has two variants in one window: without help it offers a button that leads to a
 * choice of four plans, and with help the panels of its legend lead to help pages. A chosen plan
 * runs as an animation whose events bring up bubbles of text. One entry of the table of plans
 * names the button, the clip and the texts, so these names must agree with the layout and the
 * animation.
 */
#include "game/wars/MapInfoView.h"

#include "core/localization.h"
#include "kit/BaseLayer.h"
#include "kit/HelpInfoBox.h"
#include "kit/Tabs.h"
#include "kit/gameTools.h"
#include "stage/layout.h"

namespace {

struct Plan {
    const char *clip, *words;  // `words` begins the keys of the bubbles' texts, which end in _1 to _4
    const char* number;
};
constexpr Plan plans[] = {{"JingGongA", "attackA", "num1"},
                          {"JingGongB", "attackB", "num2"},
                          {"FangShouA", "defenseA", "num1"},
                          {"FangShouB", "defenseB", "num2"}};

// Plays a plan on the map, and closes when it ends.
class AnimationView : public BaseLayer {
public:
    // The view keeps a reference, so the plan must outlive it. The entries of `plans` do, because
    // they are static.
    explicit AnimationView(const Plan& plan) : plan_(plan) {
        loadUI("guildwar_fuhuodian_xin03");
        closeOn("btn_close", Taps::silent);
        Node& place = ui("Panel_dh");
        const auto moved = [this](stage::Movement movement, const std::string&) {
            if (movement != stage::Movement::start) close();
        };
        const auto told = [this](Node&, const std::string& event, int, int) { showBubble(event); };
        animation_ = place.add(gameTools::LoadVelaAni("Effect_ZhanLvTuZhiYingDongHua", moved, told));
        animation_->setPosition(place.width() / 2, place.height() / 2);
        // Starts last, because the events of the clip lead to showBubble, which needs animation_.
        animation_->play(plan.clip);
    }

private:
    // The event "QiPao02ChuXian" shows the second bubble, and "QiPao02XiaoShi" hides its words.
    void showBubble(std::string_view event) {
        constexpr std::string_view begin = "QiPao0";
        // Makes sure that a character follows the prefix, as the bubble's number is read there.
        // For the plan "attackA", the event "QiPao02ChuXian" has '2' at index 6, which gives the
        // key "attackA_2".
        if (!event.starts_with(begin) || event.size() == begin.size()) return;
        if (event.ends_with("ChuXian")) {
            bubble_ = stage::loadLayout("guildwar_plan_bubble");
            bubble_->setAnchor(0.5, 0.5);
            bubble_->get<Label>("words").setText(g_tr(std::string(plan_.words) + '_' + event[begin.size()]));
            animation_->dress("QiPao", bubble_);
        } else if (bubble_) {
            bubble_->get("words").setVisible(false);
        }
    }

    const Plan& plan_;
    stage::Armature* animation_;
    NodePtr bubble_;
};

class LineView : public BaseLayer {
public:
    LineView() {
        loadUI("guildwar_fuhuodian_xin02");
        closeOn("btn_close", Taps::silent);
        for (const Plan& plan : plans) {
            ui<Button>(plan.clip).setCaption(g_tr("lineVal", {{"val", g_tr(plan.number)}}));
            // The captured reference stays valid after the loop, because it refers to the element
            // of `plans` and not to a copy.
            actOn(plan.clip, [&plan] { openWindow<AnimationView>(plan); });
        }
    }
};

class Battlefield : public BaseLayer {
public:
    explicit Battlefield(bool withHelp) {
        loadUI("guildwar_fuhuodian_xin01");
        closeOn("btn_close", Taps::silent);
        ui("Text_2_0").setVisible(withHelp);
        ui("Button_ys").setVisible(!withHelp);
        actOn("Button_ys", [] { openWindow<LineView>(); });
        if (!withHelp) return;
        // The first entry has no help page. The others are base, catapult, ram, crossbow, ladder and gate.
        for (int entry = 1; const int help : {52, 51, 48, 49, 50, 47})
            actOn(ui("Panel_tis").get("Panel_" + std::to_string(++entry)), [help] { HelpInfoBox::show(help); });
    }
};

class CityBattlefields : public BaseLayer {
public:
    CityBattlefields() {
        loadUI("CityBattle_main1_xin01");
        closeOn("btn_close");
        tabs_.wire(*this, {"tab_outside", "tab_inside"}, [this](int tab) {
            ui("Panel_cwai").setVisible(tab == 0);
            ui("Panel_cn").setVisible(tab == 1);
        });
        tabs_.select(0);
    }

private:
    Tabs tabs_;
};

}  // namespace

void MapInfoView::open() { openWindow<Battlefield>(false); }
void CrossMapView::open() { openWindow<Battlefield>(true); }
void ReferenceMap::open() { openWindow<CityBattlefields>(); }
