#include "doors/buildings.h"
#include "core/sceneManager.h"
#include "data/tables.h"
#include "game/buildings/BuildingInformationLayer.h"
#include "game/buildings/BuildingUpgradeLayer.h"
#include "game/city/homeMapLayer.h"
#include "state/PlayerBuildMode.h"
#include "tests/pictures/gallery.h"

namespace buildings_pictures {

void showUpgrade(Play& play, int place) {
    // The record is used unchecked here and in showInformation, so the place must have a building
    // on it.
    const auto record = g_PlayerBuildMode->FindBuild_Place(place);
    openWindow<BuildingUpgradeLayer>(record->build_id, BuildingUpgradeLayer::Callbacks{}, true, record);
    play.wait(0.5);
}

void showInformation(Play& play, int place) {
    const auto record = g_PlayerBuildMode->FindBuild_Place(place);
    openWindow<BuildingInformationLayer>(record->build_id, record);
    play.wait(0.5);
}

SCREEN(building_upgrade) { showUpgrade(play, 1015); }
SCREEN(building_upgrade_camp) { showUpgrade(play, 1001); }
SCREEN(building_upgrade_field) { showUpgrade(play, 3004); }
SCREEN(building_upgrade_free) {  // so short that it is free
    // The id and the level change together: 26002 ends in the 2 that build_level holds. Without
    // the RequestData below, the window would still show the old field.
    for (auto& building : play.player()["PlayerBuild"])
        if (building["position"] == 3004) building.update({{"build_id", 26002}, {"build_level", 2}});
    g_PlayerBuildMode->RequestData();
    showUpgrade(play, 3004);
}
SCREEN(building_new) {
    // Nothing stands there yet, so the window gets a bare build_id, false and no record.
    openWindow<BuildingUpgradeLayer>(26001, BuildingUpgradeLayer::Callbacks{}, false, nullptr);
    play.wait(0.5);
}
SCREEN(building_information) { showInformation(play, 1015); }
SCREEN(building_information_rising) { showInformation(play, 1016); }
SCREEN(building_information_workshop) { showInformation(play, 1009); }
SCREEN(building_levels) { openWindow<BuildingDetailListLayer>(g_PlayerBuildMode->FindBuild_Place(1003)->build_id); }
SCREEN(building_levels_tower) {
    openWindow<BuildingDetailListLayer>(g_PlayerBuildMode->FindBuild_Place(1010)->build_id);
}
SCREEN(building_choice_of_three) {
    // The players go before the restart, so that the game comes up with a new account.
    play.server.players.clear();  // a new player has none of the three
    play.restart();
    g_sceneManager->setScene(sceneMode::game);
    play.wait(1.5);
    homeMapLayer::onClickPlace(1001);
    play.wait(1.5);
}
SCREEN(building_choice) {
    g_sceneManager->setScene(sceneMode::game);
    play.wait(1.5);
    // The view moves to the place first, so the choice opens around a spot that is on the screen.
    homeMapLayer::moveToCenterForBuildSelect(3005);
    buildSelect::create(3005);
    play.wait(1.5);
}

}  // namespace buildings_pictures
