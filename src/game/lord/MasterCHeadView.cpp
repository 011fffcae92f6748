/*
 * Lets the player pick a portrait from the rows of res_head, previews it and orders the change.
 * The mark, the preview and the price are all set in choose(), which runs at the start, on a tap
 * and when the player's data changes. A confirmed save() ends in alter() of the base class, which
 * closes the window on success.
 */
#include <map>

#include "core/localization.h"
#include "data/tables.h"
#include "game/lord/AlterLordDialog.h"
#include "game/lord/lordDialogs.h"
#include "kit/BaseLayer.h"
#include "kit/msgBox.h"
#include "kit/playerIcon.h"
#include "state/PlayerMode.h"
#include "state/format.h"

namespace {

constexpr int priceOfPortrait = 10900;

// An avatar without a row in res_head counts as 1, because choose() needs a cell for it. The
// player's data must be present; createLayer() checks that before it opens the window.
int worn() {
    const int avatar = g_PlayerMode->GetData()->avatar_id;
    return g_data->res_head.find(avatar) ? avatar : 1;
}

class MasterCHeadWindow : public AlterLordDialog {
public:
    explicit MasterCHeadWindow(std::function<void()> changed) : AlterLordDialog(priceOfPortrait, std::move(changed)) {
        loadUI("zhugong_ModifyAvatar_popup");
        closeOn("btn_close");
        actOn("btn_save", [this] { save(); });
        for (const data::Res_head& head : g_data->res_head) add(head.id);
        ui<Panel>("heads").arrange();
        ui<stage::ScrollView>("list").fitContent();
        choose(chosen_);
        g_PlayerMode->changed.on(life(), [this](auto&, auto&) { choose(chosen_); });
    }

private:
    void add(int avatar) {
        auto* cell = ui("heads").add(stage::loadLayout("zhugong_ModifyAvatar_head"));
        cells_[avatar] = cell;
        loadPlayerIcon(cell->get("icon"), avatar);
        Bound::actOn(cell->get<Button>("head"), [this, avatar] { choose(avatar); });
    }

    void choose(int avatar) {
        // The old mark is hidden before the new one is shown, since both are the same cell when
        // only the player's data has changed.
        cells_[chosen_]->get("chosen").setVisible(false);
        chosen_ = avatar;
        cells_[chosen_]->get("chosen").setVisible(true);
        loadPlayerIcon(ui("preview"), avatar);
        setText("price", gameTools::groupedCount(avatar == worn() ? 0 : price_));
    }

    void save() {
        if (!knowsPrice()) return;
        // Comes after knowsPrice(), which may have fetched the player anew: if the portrait turns
        // out to be worn already, nothing is ordered.
        if (chosen_ == worn()) return close();
        g_msgBox->showConsume(price_, g_tr("SureReHead"), bound([this](long long) { send(); }), "", g_tr("save"));
    }

    void send() { alter({{"type", 2}, {"avatar_id", chosen_}}); }

    int chosen_ = worn();
    std::map<int, Node*> cells_;
};

}  // namespace

void MasterCHeadView::createLayer(std::function<void()> changed) {
    if (g_PlayerMode->GetData()) openWindow<MasterCHeadWindow>(std::move(changed));
}
