/*
 * Builds the window of the player's own lord: it wires the buttons to other dialogs, fills in the
 * figures and shows what is worn at each place for a treasure. Two subscriptions keep it current.
 * A change of the player's data reruns show(), and a change of the equipment list reruns
 * showTreasures(). The tutorial cuts across this: three controls are registered with the guide,
 * and while the guide reports a last shown step, a tapped place opens only after the treasure list
 * was fetched again.
 */
#include "doors/lord.h"

#include <algorithm>
#include <cmath>

#include "core/Consts.h"
#include "core/Retry.h"
#include "core/localization.h"
#include "core/sceneManager.h"
#include "data/tables.h"
#include "doors/advisor.h"
#include "doors/guide.h"
#include "doors/items.h"
#include "doors/login.h"
#include "game/lord/MasterEquipView.h"
#include "game/lord/lordDialogs.h"
#include "kit/BaseLayer.h"
#include "kit/gameTools.h"
#include "kit/icons.h"
#include "kit/itemTips.h"
#include "kit/resourcesInterface.h"
#include "state/AllianceMode.h"
#include "state/MasterMode.h"
#include "state/PlayerMode.h"

namespace {

// The layout needs a place_N and a treasure_N for each N from 1 to this number, because the loops
// below build the control names from it.
constexpr int places = 6;                                                            // number of places for treasures
constexpr int firstPlace = 9999990, talentButton = 9999602, renameButton = 9999989;  // ids of the tutorial's components

class MasterWindow : public BaseLayer {
public:
    MasterWindow() {
        g_resourcesInterface->installResources(loadUI("zhugong_bg"));
        closeOn("btn_close");
        actOn("btn_info", [] { MasterInfoView::createLayer(); });
        actOn("btn_talent", [] {
            g_guideManager->execute();
            MasterTalentView::createLayer();
        });
        actOn("btn_setting", [] { g_sceneManager->addNodeForUI(settingLayer::create()); });
        actOn("btn_rename", [this] {
            g_guideManager->execute();
            MasterCNameView::createLayer(bound([this] { show(); }));
        });
        actOn("btn_avatar", [this] { MasterCHeadView::createLayer(bound([this] { show(); })); });
        actOn("btn_help", [] { FaqView::open(); });
        actOn("btn_exp", [] { UsePropsLayer::createLayer(UsePropsLayer::EXP); });
        actOn("btn_move", [] { UsePropsLayer::createLayer(UsePropsLayer::MOVE); });
        for (int place = 1; place <= places; ++place)
            actOn("place_" + std::to_string(place), [this, place] { openPlace(place); });
        g_guideManager->registComponent(firstPlace, ui("place_1"));
        g_guideManager->registComponent(talentButton, ui("btn_talent"));
        g_guideManager->registComponent(renameButton, ui("btn_rename"));
        // Must be set before show() runs, because show() writes the number of unspent talents
        // through this pointer.
        talentPoints_ = gameTools::addRedPoint(&ui("btn_talent"));
        // Tied to the window's life, since the callback holds a bare `this`.
        g_PlayerMode->changed.on(life(), [this](auto&, auto&) { show(); });
        g_MasterEquipMode->changed.on(life(), [this](auto&, auto&) { showTreasures(); });
        showTreasures();
        show();
    }

private:
    void onEnter() override {
        if (g_guideManager->execute()) fetchTreasures({});
    }

    // In the tutorial the server gives the lord a treasure without sending the new list, so the list is fetched. `then`
    // runs in any case, also when no attempt succeeds.
    void fetchTreasures(const std::function<void()>& then) {
        // Reports to `done` whether the try succeeded, which decides if another follows. After a
        // success `then` runs from here, and the copy handed to Retry::until covers the case in
        // which the tries run out.
        const auto attempt = [this, then](std::function<void(bool)> done) {
            g_MasterEquipMode->request(bound([done, then](const Reply& reply) {
                done(static_cast<bool>(reply));
                if (reply && then) then();
            }));
        };
        Retry::until(life(), attempt, then, {.first = 0.25, .longest = 1, .tries = 4});
    }

    void openPlace(int place) {
        // The exchange sets the flag and returns its old value, so a second tap during the fetch
        // ends here instead of opening the equipment window twice. `open` clears the flag again.
        if (std::exchange(opening_, true)) return;
        const auto open = [this, place] {
            opening_ = false;
            // The worn treasure is looked up at this moment and not at the tap, so a list fetched
            // in between is taken into account.
            MasterEquipView::open(worn(place), place, bound([this] { showTreasures(); }));
        };
        g_guideManager->getLastShowStep() ? fetchTreasures(open) : open();
    }

    void show() {
        const auto lord = g_PlayerMode->GetData();
        if (!lord) return;
        // A lord without an alliance, or one whose alliance data is absent, passes an empty name,
        // for which lordPage::show() puts in its own text.
        const auto guild = g_AllianceMode->getSelfHaveAlliance() ? g_AllianceMode->getBaseData() : nullptr;
        lordPage::show(*this, *lord, guild ? guild->name : "");
        showStamina();
        talentPoints_->setString(lord->talent_num_remain);
    }

    void showStamina() {
        const auto stamina = g_PlayerMode->getMove();
        const int most = g_PlayerMode->getLimitMove();
        // 30 points of 120 give 25 percent. A limit of 0 gives an empty bar instead of a division
        // by zero.
        ui<stage::LoadingBar>("move_bar").setPercent(most > 0 ? 100.0 * stamina.points / most : 0);
        setText("move_text", std::to_string(stamina.points) + "/" + std::to_string(most));
        // Rounded up to whole seconds before it is split: 350.4 becomes 351, which the tip gives
        // as 5 minutes and 51 seconds.
        const int seconds = static_cast<int>(std::ceil(stamina.secondsPerPoint));
        g_itemTips->tipStr(ui("move_bar"), g_tr("MasterMoveBackTipsTitle"),
                           g_tr("MasterMoveBackTipsStr", {{"m", seconds / 60 % 60}, {"s", seconds % 60}}));
    }

    // Returns a copy, so the result doesn't depend on the list staying unchanged. It is empty when
    // there is no list or nothing is worn at the place. The loop doesn't stop at a match, so the
    // last of several would win.
    static std::optional<PlayerEquipMaster> worn(int place) {
        std::optional<PlayerEquipMaster> found;
        if (const auto all = g_MasterEquipMode->GetData())
            for (const PlayerEquipMaster& treasure : *all)
                if (treasure.status == 1 && treasure.position == place) found = treasure;
        return found;
    }

    void showTreasures() {
        for (int place = 1; place <= places; ++place) {
            Node& slot = ui("place_" + std::to_string(place));
            Node& holder = slot.get("holder");
            // This runs again after each change, so the old icon and name go first. A place whose
            // treasure was taken off then stays blank.
            holder.removeChildren();
            const auto treasure = worn(place);
            setText("treasure_" + std::to_string(place), "");
            if (!treasure) continue;
            const auto* icon = showIcon(holder, {Consts::DropType::MasterEquipment, treasure->equip_master_id},
                                        {.count = false, .tip = false});
            setText("treasure_" + std::to_string(place), icon->getName());
        }
    }

    gameTools::RedPoint* talentPoints_ = nullptr;
    bool opening_ = false;  // a place was tapped, and the treasures are being fetched
};

}  // namespace

void MasterView::createLayer() {
    const auto window = std::make_shared<MasterWindow>();
    // Registered before the window joins the scene, so that the guide knows it by the time
    // onEnter() runs the guide.
    g_guideManager->registGameFeature(*window, gameFeatures::MASTER_DETAIL);
    g_sceneManager->addNodeForUI(window);
}
