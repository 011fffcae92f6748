/*
 * Opens a one-button window once per player when total_rmb has reached the limit, and keeps a flag
 * for each player id in the save cache.
 */
#include "game/entry/ChargeTipOnce.h"

#include "core/localization.h"
#include "core/saveCache.h"
#include "doors/guide.h"
#include "state/PlayerMode.h"

ChargeTipOnce::ChargeTipOnce() {
    loadUI("CityBattle_panel_zhugong1");
    setText("Text_nr", g_tr("rmbChargeTips"));
    ui<Button>("Button_jr").setCaption(g_tr("confirm"));
    closeOn("Button_jr");
}

void ChargeTipOnce::check() {
    constexpr long long enough = 5000;
    const auto player = g_PlayerMode->GetData();
    if (!player || g_guideManager->getLastShowStep()) return;
    const std::string key = "rmb_charge_tip_once_" + std::to_string(player->id);
    if (!g_saveCache->has(key)) g_saveCache->set(key, 0);
    if (player->total_rmb < enough || g_saveCache->number(key) != 0) return;
    // Set before the window opens, so the next check already finds it.
    g_saveCache->set(key, 1);
    openWindow<ChargeTipOnce>();
}
