/*
 * Shows one kind of trap and lets the player remove the whole stock. The constructor fills the
 * layout from the trap table and counts what the player holds; num_ then serves as the number
 * shown, the check before the question and the amount sent to the server. A removal that succeeds
 * sets the count to zero, tells the owner and closes the window.
 */
#include "game/barracks/TrapInfoView.h"

#include "core/localization.h"
#include "core/resManager.h"
#include "data/tables.h"
#include "kit/airBox.h"
#include "state/SoldierMode.h"
#include "state/format.h"

TrapInfoView::TrapInfoView(int trapId, std::function<void()> removed) : id_(trapId), removed_(std::move(removed)) {
    loadUI("trap_details");
    closeOn("mask", Taps::silent);
    actOn("btn_remove", [this] { askToRemove(); });
    if (const data::Trap* trap = g_data->trap.find(trapId)) {
        setText("name", g_tr(trap->trap_name));
        setText("description", g_tr(trap->description));
        ui<Image>("portrait").setPath(resManager::getResPath(trap->img_portrait));
        ui<Image>("level").setPath(resManager::getResPath(trap->img_level));
        // The decimals are fixed text after a whole number, so 12 reads 12.00.
        const auto show = [this](const char* line, int value) {
            ui(line).get<Label>("value").setText(gameTools::groupedCount(value) + ".00");
        };
        show("attack", trap->atk);
        show("range", trap->distance);
        show("power", trap->power);
    }
    // Several records can carry the same trap id, so their numbers are added up. Without trap data
    // the count stays 0, and askToRemove then refuses.
    long long held = 0;
    if (const auto traps = g_TrapMode->GetData())
        for (const PlayerTrap& some : *traps)
            if (some.trap_id == trapId) held += some.num;
    setNum(held);
}

void TrapInfoView::setNum(long long num) {
    num_ = num;
    ui("num").get<Label>("value").setText(gameTools::groupedCount(num));
}

void TrapInfoView::askToRemove() {
    if (num_ <= 0) return toast("TrapFiredNotEnougt", Ctp::error);
    g_msgBox->confirm(g_tr("TrapFiredStr"), bound([this] { removeAll(); }), Ctp::warning);
}

void TrapInfoView::removeAll() {
    // A failed request leaves the count and the window as they were, so the player can try again.
    if (!carriedOut(g_vhHttp->ask("trap/removeTrap", {{"trapId", id_}, {"num", num_}}))) return;
    toast("TrapFiredS", Ctp::good);
    setNum(0);
    if (removed_) removed_();
    close();
}
