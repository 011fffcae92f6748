/*
 * Shows up to two waves of an invasion with their troops and the time until each arrives. The
 * window opens when RequestData returns true, and updateView fills it from the data that the
 * shared model holds. When a countdown ends, askAfter waits, requests the data again and calls
 * updateView with the outcome, which starts the next countdowns. The buttons lead to the battle
 * records, the fortress on the map and the contest page.
 */
#include "doors/contests.h"

#include "core/Consts.h"
#include "core/clock.h"
#include "core/localization.h"
#include "data/tables.h"
#include "doors/activity.h"
#include "doors/frame.h"
#include "doors/warhall.h"
#include "game/contests/contestParts.h"
#include "kit/airBox.h"
#include "kit/icons.h"
#include "kit/msgBox.h"
#include "kit/richText.h"
#include "state/AllianceMissionMode.h"
#include "state/AllianceMode.h"
#include "state/format.h"
#include "state/huangjinNpcData.h"

namespace {

// Rebuilds the list from nothing, so it can be called again for the same panel. An unknown wave
// leaves the panel empty, and at most four groups are shown.
void showTroops(Node& place, int waveId) {
    constexpr std::size_t slots = 4;
    place.removeChildren();
    const data::Huangjin_Attack_Mob* wave = g_data->huangjin_attack_mob.find(waveId);
    for (std::size_t i = 0; wave && i < slots && i < wave->type_and_count.size(); ++i) {
        const data::SoldierGroup& group = wave->type_and_count[i];
        const data::Soldier* soldier = g_data->soldier.find(group.soldier);
        if (!soldier) continue;
        BaseWidget& slot = *place.add(contests::cell("TheYellow_troop"));
        slot.setAnchor(0, 1);
        // The cell hangs from its top left corner, so the offset is taken from the panel's height:
        // in a panel of 200 with cells of 50, the third one (i = 2) starts at 100. A group whose
        // soldier is unknown leaves its place free.
        slot.setPosition(0, place.height() - slot.height() * static_cast<double>(i));
        const DropItemView* icon =
            showIcon(slot.ui("Image_k1"), {Consts::DropType::Soldier, group.soldier, 1}, {.count = false});
        slot.setText("Text_mb1", icon->getName());
        slot.setText("Text_mbs1", gameTools::groupedCount(group.count));
        slot.setPicture("Image_shiz1", soldier->img_type);
    }
}

class InvasionWindow : public BaseLayer {
public:
    InvasionWindow() {
        loadUI("TheYellow_main2");
        closeOn("btn_close");
        for (std::size_t i = 0; i < waves_.size(); ++i) {
            waves_[i].panel = &ui(contests::numbered("Panel_z", i + 1));
            // The rich text is made once for each wave; updateView only changes its content.
            waves_[i].time = gameTools::createRichText(waves_[i].panel->get<Label>("Text_4"), "");
        }
        regBtnCallback("Button_yq2", [] { BattleRecordView::open(BattleRecordView::invasion); });
        actOn("Button_1", [this] { goToFortress(); });
        actOn("Button_2", [this] {
            close();
            ActivityMainLayer::show(data::ActivityId::allianceMissions, AllianceMissionMode::yellow_turbans);
        });
        updateView();
    }

private:
    // The pointers refer to nodes of the loaded layout. The countdown is 0 until the first one
    // starts, since waves_ is zero-initialized.
    struct WavePanel {
        Node* panel;
        gameTools::MarkupText* time;
        int countdown;
    };

    void updateView() {
        const auto invasion = huangjinNpcData::model().held();
        if (!invasion) return;
        // Before an invasion there are no waves to list, so both panels show an example: the
        // troops of waves 1 and 2, with a text in place of the arrival time.
        const bool preview = invasion->npc.empty() && invasion->guildHuangjin.status == HuangjinNpcInfo::waits;
        ui("over").setVisible(invasion->npc.empty() && invasion->guildHuangjin.status == HuangjinNpcInfo::over);
        ui("arriving").setVisible(preview || !invasion->npc.empty());
        for (std::size_t i = 0; i < waves_.size(); ++i) {
            WavePanel& shown = waves_[i];
            // Stops the old countdown even for a panel that is hidden next; otherwise it would
            // still call askAfter for an arrival that no longer counts.
            stop(shown.countdown);
            shown.panel->setVisible(preview || i < invasion->npc.size());
            if (!shown.panel->visible()) continue;
            showTroops(shown.panel->get("Panel_troops"), preview ? static_cast<int>(i + 1) : invasion->npc[i].npcId);
            if (preview) {
                shown.time->setRichText(g_tr("huangjinqiyiUnopenArmyTip"));
                continue;
            }
            // Holding a reference works because waves_ is an array member and its elements don't
            // move while the window lives. The first wave has its own wording.
            const auto showLeft = [&shown, i](std::int64_t left) {
                shown.time->setRichText(g_tr(i == 0 ? "huangjinArmyArriveTip" : "huangjinArmyArriveTip1",
                                             {{"time", gameTools::convertSecondToString(left)}}));
            };
            const std::int64_t arrival = invasion->npc[i].arrive_time;
            shown.countdown = countDown(arrival, showLeft, [this, arrival] { askAfter(arrival); });
        }
    }

    void askAfter(std::int64_t arrival) {
        // Both waves may run out while a request is still pending. The flag lets the first one ask
        // and drops the others, because one answer refreshes both panels.
        if (std::exchange(asking_, true)) return;
        const auto answered = [this](const Reply&) {
            // Cleared before the redraw, because updateView may start a countdown that ends soon
            // and has to ask again. The reply isn't examined: after a failure the data already
            // held are shown.
            asking_ = false;
            updateView();
        };
        later(refetch_.pauseAfter(arrival),
              [this, answered] { huangjinNpcData::model().request(bound(answered), Busy::quiet); });
    }

    void goToFortress() {
        if (!g_AllianceMode->getSelfHaveAlliance()) return toast("noAllianceTip");
        const auto invasion = huangjinNpcData::model().held();
        if (!invasion || !invasion->hasBase) return toast("activityNoAllianceBase");
        // Copies the position, because the player may confirm later, when the model holds other
        // data.
        const auto go = [this, tile = invasion->pos] {
            close();
            changeMapScene::gotoWorldAndOpenInterface_BigTileIndex(tile.x, tile.y);
        };
        // On the world map the jump happens at once; from elsewhere the player is asked before the
        // scene changes.
        if (changeMapScene::getCurrentMapStatus() == m_MapEnum::world) return go();
        g_msgBox->confirm(g_tr("goToAllianceTip"), bound(go));
    }

    std::array<WavePanel, 2> waves_{};
    contests::Refetch refetch_;
    bool asking_ = false;
};

}  // namespace

void ActivityHuangJinQiYi::show() {
    // Opening only on success means that the constructor normally finds data; updateView still
    // returns early if none are held.
    if (huangjinNpcData::model().RequestData()) openWindow<InvasionWindow>();
}
