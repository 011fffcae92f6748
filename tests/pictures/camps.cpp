#include "data/tables.h"
#include "doors/barracks.h"
#include "doors/buildings.h"
#include "doors/defence.h"
#include "standin/records.h"
#include "state/PlayerBuildMode.h"
#include "tests/pictures/gallery.h"

namespace camps_pictures {

// The player must own a building of this kind, as the result of the search is used unchecked.
void openCamp(Play& play, int kind) {
    SoldierTraningLayer::createLayer(g_PlayerBuildMode->FindBuild_OriginID(kind)->build_id);
    play.wait(0.5);
}

void openHospital(Play& play) {
    const auto hospital = g_PlayerBuildMode->FindBuild_OriginID(m_BuildOriginType::hospital);
    HospitalLayer::open(hospital->build_id, hospital);
    play.wait(0.3);
}

SCREEN(camp_order) { openCamp(play, m_BuildOriginType::archers); }
SCREEN(camp_job) { openCamp(play, m_BuildOriginType::infantry); }
SCREEN(camp_food) {
    openCamp(play, m_BuildOriginType::archers);
    play.tap("btn_food").wait(0.3);
}
SCREEN(camp_workshop) { openCamp(play, m_BuildOriginType::workshop); }
SCREEN(camp_trap) {
    openCamp(play, m_BuildOriginType::workshop);
    play.tap("btn_detail").wait(0.3);
}
SCREEN(camp_upgrade) {
    SoldierUpgrade::createLayer(10002);
    play.wait(0.3);
}
SCREEN(hospital) {
    openHospital(play);
    play.tap("btn_all").wait(0.1);
}
SCREEN(hospital_dismiss) {
    openHospital(play);
    play.tap("btn_dismiss").wait(0.3);
}
SCREEN(wall) {
    WallView::open();
    play.wait(0.3);
}
SCREEN(wall_burns) {
    // The end of the fire is counted from the player's own last durability update, 9000 after it,
    // so it always lies later than that update. It is set before the window opens.
    for (auto& [uuid, player] : play.server.players)
        player["Player"]["fire_end_time"] = standin::numberIn(player["Player"], "durability_last_update_time") + 9000;
    WallView::open();
    play.wait(0.3);
}
SCREEN(help_requests) {
    TunView::open();
    play.wait(0.5);
}
SCREEN(help_armies) {
    ArmyHelpView::open();
    play.wait(0.5);
}
SCREEN(help_army) {
    ArmyHelpView::open();
    play.wait(0.5).tap("btn_check").wait(0.3);
}
SCREEN(watchtower) {
    TowerView::open();
    play.wait(0.3);
}
SCREEN(garrison) {
    const auto hospital = g_PlayerBuildMode->FindBuild_OriginID(m_BuildOriginType::hospital);
    BuildingGrarrisonLayer::open(hospital->build_id, hospital);
    // The tap goes to a bare point of the screen, so it depends on the layout of the window.
    play.wait(0.3).tapAt({800, 300}).wait(0.2);
}

}  // namespace camps_pictures
