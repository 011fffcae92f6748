#include <map>

#include "core/localization.h"
#include "core/musicManager.h"
#include "core/sceneManager.h"
#include "data/tables.h"
#include "game/lord/lordDialogs.h"
#include "kit/BaseLayer.h"
#include "kit/airBox.h"
#include "kit/msgBox.h"
#include "kit/playerIcon.h"
#include "state/PlayerMode.h"

namespace {

class Window : public BaseLayer {
public:
    explicit Window(std::function<void()> changed) : changed_(std::move(changed)) {
        constexpr int priceOfPortrait = 10900;
        const data::Cost* cost = g_data->cost.find(priceOfPortrait);
        price_ = cost ? cost->cost_num : 0;
        const int avatar = g_PlayerMode->GetData()->avatar_id;
        current_ = chosen_ = g_data->res_head.find(avatar) ? avatar : 1;

        loadUI("zhugong_ModifyAvatar_popup");
        closeOn("btn_close");
        actOn("btn_save", [this] { save(); });
        for (const data::Res_head& head : g_data->res_head) add(head.id);
        ui<Panel>("heads").arrange();
        ui<stage::ScrollView>("list").fitContent();
        choose(current_);
    }

private:
    void add(int avatar) {
        auto* cell = ui("heads").add(stage::loadLayout("zhugong_ModifyAvatar_head"));
        cells_[avatar] = cell;
        loadPlayerIcon(cell->get("icon"), avatar);
        cell->get<Button>("head").onClick([this, avatar](Button&) {
            g_musicManager->playEffect(g_SOUNDS_SURE_PATH());
            choose(avatar);
        });
    }

    void choose(int avatar) {
        cells_[chosen_]->get("chosen").setVisible(false);
        chosen_ = avatar;
        cells_[chosen_]->get("chosen").setVisible(true);
        loadPlayerIcon(ui("preview"), avatar);
        setText("price", std::to_string(avatar == current_ ? 0 : price_));
    }

    void save() {
        if (chosen_ == current_) return close();
        g_msgBox->showConsume(price_, g_tr("SureReHead"), bound([this](long long) { send(); }), "", g_tr("save"));
    }

    void send() {
        post(
            "player/alterPlayer", {{"type", 2}, {"avatar_id", chosen_}},
            [this](const Reply& reply) {
                if (!reply) return;
                g_airBox->show(g_tr("changeSuccess"), Ctp::good);
                changed_();
                close();
            },
            Busy::yes);
    }

    std::function<void()> changed_;
    int price_, current_, chosen_;
    std::map<int, Node*> cells_;
};

}  // namespace

void MasterCHeadView::createLayer(std::function<void()> changed) {
    if (g_PlayerMode->GetData()) g_sceneManager->addNodeForUI(std::make_shared<Window>(std::move(changed)));
}
