#include "core/Consts.h"
#include "core/sceneManager.h"
#include "doors/frame.h"
#include "game/city/homeMapArmyShow.h"
#include "game/city/homeMapLayer.h"
#include "game/city/homeMapState.h"
#include "standin/records.h"
#include "tests/pictures/gallery.h"

namespace city_pictures {

void enter(Play& play) {
    g_sceneManager->setScene(sceneMode::game);
    play.wait(1.5);
}

void look(Play& play, stage::Vec2 point) {
    enter(play);
    homeMapLayer::jumpToCenterWithPositionForGuide(point);
    play.wait(0.5);
}

// Starts with a new account.
void beginAnew(Play& play) {
    // Clearing alone would leave the running game with the old account; the restart makes it begin
    // with a new one.
    play.server.players.clear();
    play.restart();
}

SCREEN(city) { enter(play); }
SCREEN(city_right) { look(play, {2600, 700}); }
SCREEN(city_fields) { look(play, {700, 300}); }

SCREEN(city_harvest) {
    look(play, {1100, 300});
    harvestEffect_Fly::playAirText(5001, "+215");
    play.wait(1);  // the text has half faded
}

SCREEN(city_new) {
    beginAnew(play);
    enter(play);
}

SCREEN(city_new_fields) {
    beginAnew(play);
    look(play, {1100, 300});
}

SCREEN(city_far) {
    enter(play);
    // Zooms out around the middle of the screen. The jump comes afterwards, so that the point is
    // centred at the new scale.
    homeMap::state().view->setZoom(0.1, {640, 360});
    homeMapLayer::jumpToCenterWithPositionForGuide({1700, 750});
    play.wait(0.5);
}

SCREEN(city_menu) {
    enter(play);
    // The building is brought to the centre before its ring opens, so the ring has room on the
    // screen.
    homeMapLayer::moveToCenterAndScaleToConstForGuide(1015);
    homeMapLayer::openSmallBuildMenu(1015);
    play.wait(1.5);
}

SCREEN(city_field_menu) {
    g_sceneManager->setScene(sceneMode::game);
    play.wait(1);
    homeMapLayer::moveToCenterForGuide(5001);
    play.wait(1);
    homeMapLayer::openSmallBuildMenu(5001);
    play.wait(1);
}

// The ring of the westernmost building, which moves aside.
SCREEN(city_edge_menu) {
    constexpr int farm = 3004, quarry = 4001;
    // Turns the farm into a building on the other place. The values must agree: origin 31 and
    // level 5 make up build_id 31005. The farm must exist, as the search result is used unchecked.
    standin::findBy(play.player()["PlayerBuild"], "position", farm)
        ->update({{"position", quarry}, {"build_id", 31005}, {"build_level", 5}, {"origin_build_id", 31}});
    g_PlayerBuildMode->RequestData();
    enter(play);
    homeMapLayer::moveToCenterAndScaleToConstForGuide(quarry);
    homeMapLayer::openSmallBuildMenu(quarry);
    play.wait(1.5);
}

SCREEN(city_choice) {
    look(play, {700, 300});
    homeMapLayer::onClickPlace(2004);
    play.wait(2);
}

SCREEN(city_finger) {
    enter(play);
    homeMapLayer::moveToCenterAndOpenInterfaceForGuide(2004);
    homeMapLayer::showCitySoldierTips({500, 420}, 1, 60);
    play.wait(2);
}

SCREEN(city_burning) {
    // Read as Unix seconds this time falls in 2033, so the city burns in the picture until then.
    play.server.players.begin()->second["Player"]["fire_end_time"] = 2'000'000'000;
    look(play, {1900, 520});
    homeMapArmyShow::pushArmy(m_SoldierOriginType::cavalry);
    play.wait(2.6);
}

SCREEN(city_story) {
    enter(play);
    homeMapLayer::playGuide_1({});
    play.wait(1.5);
}

}  // namespace city_pictures
