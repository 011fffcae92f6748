/*
 * Presents a newly recruited general: his portrait is dressed into an entrance animation, and a
 * panel with his data fades in over it. A call adds the window to the given parent unless one is
 * already in the scene, which a shared flag records from the window's entering to its leaving. Two
 * things then run side by side: a fixed timer brings the panel, and the animation's own signal
 * unlocks closing. Closing hands control to the tutorial, which may take the parent window away
 * too.
 */
#include "doors/generals.h"

#include "core/localization.h"
#include "core/resManager.h"
#include "data/tables.h"
#include "doors/guide.h"
#include "game/gods/godEffects.h"
#include "host/fresh.h"
#include "kit/BaseLayer.h"
#include "kit/gameTools.h"
#include "kit/generalText.h"
#include "kit/richText.h"
#include "stage/armature_release.h"

namespace pubGeneralAnimation {
namespace {

struct State {
    bool onShow = false;
};
constinit host::Fresh<State> m;

// A value that is neither left nor center gets the clip for the right side.
const char* clipOf(From type) {
    if (type == From::left) return "Effect_JiuGuanZhaoMuYinXiongLeft";
    return type == From::center ? "Effect_JiuGuanZhaoMuYinXiongCenter" : "Effect_JiuGuanZhaoMuYinXiongRight";
}

// The quality picks the ground and the frame by offset: quality 4 gives sprites 1005004 and
// 1005104. The order of the three layers matters, with the ground first and the frame last.
NodePtr cardOf(const data::General& general) {
    constexpr int qualityGround = 1005000, qualityFrame = 1005100;
    auto picture = std::make_shared<Node>();
    const auto lay = [&](int sprite) {
        auto* layer = picture->make<Image>(resManager::getResPath(sprite));
        layer->setSize({400, 400});
        layer->setAnchor(0.5, 0.5);
    };
    lay(qualityGround + general.general_quality);
    lay(general.general_big_icon);
    lay(qualityFrame + general.general_quality);
    return picture;
}

class Show : public BaseLayer {
public:
    Show(const data::General& general, From type, As look) {
        constexpr double untilPanel = 2.5;
        loadUI("Pub_general_info1");
        describe(general);
        ui("part_4").setVisible(look == As::figure);
        stepForth(look == As::card ? cardOf(general) : godEffects::bustOf(general), type);
        later(untilPanel, [this] { showPanel(); });
        closeOn("mask", [this] { leave(); });
    }

private:
    void onEnter() override { m->onShow = true; }
    void onExit() override {
        m->onShow = false;
        stage::releaseArmatureFile(entranceAnimation);
    }

    void describe(const data::General& general) {
        setText("name", g_tr(general.general_name));
        setText("description", g_tr(general.description));
        setText("arms", generalText::arms(general));
        const int values[] = {general.general_force, general.general_intelligence, general.general_political,
                              general.general_governing, general.general_charm};
        for (int i = 0; i < 5; ++i) setText("value_" + std::to_string(i + 1), std::to_string(values[i]));
        gameTools::createRichText(ui<Label>("talent"), generalText::talent(general, 0));
    }

    void stepForth(const NodePtr& portrait, From type) {
        const auto entrance = gameTools::LoadVelaAni(entranceAnimation, [this](stage::Movement movement, auto&) {
            // The first signal other than the start both shows the hint and unlocks leave(). Until
            // then taps on the mask do nothing.
            if (movement != stage::Movement::start) ui("hint").setVisible(completed_ = true);
        });
        entrance->dress("Layer5", portrait);
        ui("entrance").add(entrance);
        entrance->play(clipOf(type), stage::Armature::once);
    }

    void showPanel() {
        using namespace stage;
        ui("info").setVisible(true);
        // The parts come in one after another: part_1 starts after 0.2 seconds, part_4 after 0.8,
        // and each takes a second to fade in.
        for (int i = 1; i <= 4; ++i) {
            Node& part = ui("part_" + std::to_string(i));
            part.setOpacity(0);
            part.run(sequence({delay(0.2 * i), fadeIn(1)}));
        }
        later(1, [this] { godEffects::addTextAnim(ui("part_4"), "Effect_TianFuCHuXian"); });
    }

    void leave() {
        if (!completed_) return;
        // The parent is fetched before close(), and afterwards only this local pointer and the
        // global guide are used, so nothing depends on the closed window.
        Node* window = parent();
        close();
        if (g_guideManager->execute()) window->remove();
    }

    static constexpr const char* entranceAnimation = "Effect_JiuGuanZhaoMu";
    bool completed_ = false;
};

}  // namespace

void playRecruitAnimation(const data::General& general, From type, Node& parent, As look) {
    // A refused call returns before the guide layer is cleared, so it leaves the running show and
    // the tutorial alone.
    if (isPubAnimOnShow()) return;
    g_guideManager->clearGuideLayer();
    parent.add(std::make_shared<Show>(general, type, look), 100);
}

bool isPubAnimOnShow() { return m->onShow; }

}  // namespace pubGeneralAnimation
