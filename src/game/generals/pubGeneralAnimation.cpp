#include "game/generals/pubGeneralAnimation.h"

#include "core/localization.h"
#include "core/musicManager.h"
#include "data/tables.h"
#include "game/generals/generalText.h"
#include "game/guide/guideManager.h"
#include "kit/BaseLayer.h"
#include "kit/gameTools.h"
#include "kit/richText.h"

namespace {

class Show : public BaseLayer {
public:
    Show(const data::General& general, Node& parent) : parent_(parent) {
        loadUI("Pub_general_info1");
        setText("name", g_tr(general.general_name));
        setText("description", g_tr(general.description));
        setText("arms", g_tr("betterArmy") + " " + generalText::arms(general));
        const int values[] = {general.general_force, general.general_intelligence, general.general_political,
                              general.general_governing, general.general_charm};
        for (int i = 0; i < 5; ++i) setText("value_" + std::to_string(i + 1), std::to_string(values[i]));
        gameTools::createRichText(ui<Label>("talent"), generalText::talent(general, 0));
        ui<Image>("portrait").setPath(resManager::getResPath(general.general_big_icon));
        enter();
        regBtnCallback("mask", [this] { leave(); });
    }
    static inline constinit int shown = 0;

private:
    void onEnter() override {
        ++shown;
        g_guideManager->clearGuideLayer();
    }
    void onExit() override { --shown; }

    // The light first, then he, then what is told of him.
    void enter() {
        using namespace stage;
        const auto light = gameTools::LoadVelaAni("Effect_LingQuTuBiaoBeiGuang");
        light->setScale(3.4);
        ui("light").add(light);
        light->play("Animation1", Armature::looped);
        Node& portrait = ui("portrait");
        portrait.setScale(0.4);
        portrait.setOpacity(0);
        portrait.run(together({eased(scaleTo(0.5, 1), backOut), fadeIn(0.3)}));
        double wait = 0.5;
        for (const char* part : {"name", "values", "description", "talent", "hint"}) {
            Node& node = ui(part);
            node.setOpacity(0);
            node.run(sequence({delay(wait += 0.2), fadeIn(0.5)}));
        }
        later(wait, [this] { done_ = true; });
    }

    void leave() {
        if (!done_) return;
        close();
        if (g_guideManager->execute()) parent_.remove();
    }

    Node& parent_;
    bool done_ = false;
};

}  // namespace

void pubGeneralAnimation::playRecruitAnimation(const data::General& general, Node& parent) {
    if (!isPubAnimOnShow()) parent.add(std::make_shared<Show>(general, parent), 100);
}
bool pubGeneralAnimation::isPubAnimOnShow() { return Show::shown > 0; }
