#include "core/sceneManager.h"
#include "game/city/homeMapHelper.h"
#include "game/city/homeMapLayer.h"
#include "game/city/homeMapState.h"
#include "host/clock.h"
#include "kit/ui.h"
#include "standin/records.h"
#include "tests/pictures/gallery.h"

namespace city_places_pictures {

// The order here is the order of the bubbles on the sheet in city_bubbles.
constexpr AirType types[] = {AirType::harvest, AirType::levelUp_help, AirType::levelUp_free, AirType::helpAll,
                             AirType::fire,    AirType::repair,       AirType::hospital,     AirType::institute,
                             AirType::bar,     AirType::mainCity,     AirType::canUse_god,   AirType::free_stars,
                             AirType::wudou,   AirType::pubNew,       AirType::spectacular,  AirType::wanqiangdouzhi};

// Bubbles, bars and effects after a while away.
SCREEN(city_places) {
    g_sceneManager->setScene(sceneMode::game);
    play.wait(2.5);
}

// One field is being raised, another one has an output bonus.
SCREEN(city_places_fields) {
    auto& buildings = play.server.players.begin()->second["PlayerBuild"];
    // Taken once, so that the times below fit each other.
    const auto now = static_cast<std::int64_t>(host::clock::wall());
    // Work began 2000 ago and ends in 5000, so 2000 of 7000 are done and the bar stands at about
    // 29 percent.
    standin::findBy(buildings, "position", 3002)
        ->update(
            {{"status", 2}, {"build_begin_time", now - 2000}, {"build_finish_time", now + 5000}, {"need_help", 1}});
    standin::findBy(buildings, "position", 3004)->update({{"ex_addition_end_time", now + 5000}});
    g_sceneManager->setScene(sceneMode::game);
    g_PlayerBuildMode->RequestData();
    play.wait(0.5);
    // Place 3003 lies between the two changed numbers, 3002 and 3004, and is centred to show both
    // fields.
    homeMapLayer::moveToCenterForGuide(3003);
    play.wait(2);
}

SCREEN(city_places_office) {
    const auto now = static_cast<std::int64_t>(host::clock::wall());
    // With 100 behind and 100 ahead the work is half done.
    standin::findBy(play.server.players.begin()->second["PlayerBuild"], "position", 1015)
        ->update({{"status", 2}, {"build_begin_time", now - 100}, {"build_finish_time", now + 100}});
    g_PlayerBuildMode->RequestData();
    g_sceneManager->setScene(sceneMode::game);
    homeMapLayer::moveToCenterForGuide(1015);
    play.wait(2);
}

SCREEN(city_places_wall) {
    g_sceneManager->setScene(sceneMode::game);
    play.wait(0.5);
    homeMapLayer::moveToCenterForGuide(1016);
    play.wait(2);
}

// All bubbles on the ground of the city.
SCREEN(city_bubbles) {
    g_sceneManager->setScene(sceneMode::game);
    play.wait(0.5);
    homeMapLayer::jumpToCenterWithPositionForGuide({900, 900});
    // The sheet hangs among the city's menus, so its coordinates move with the map. The corner is
    // therefore worked out from a screen point, after the jump above.
    auto* sheet = homeMap::state().menus->make<Node>();
    const Vec2 corner = sheet->toNode({270, 480});
    int count = 0;
    for (const AirType type : types)
        for (int kind = 1; kind <= 50; ++kind) {
            auto bubble = homeAir::create(type, kind);
            // Not every pair of type and kind has a bubble. Those without one are skipped before
            // count rises, so they leave no gap.
            if (!bubble) continue;
            // Seven to a row, going down. The tenth bubble, count 9, sits 2 * 110 = 220 to the
            // right of the corner and 110 below it.
            bubble->setPosition(corner + Vec2(count % 7 * 110, count / 7 * -110));
            sheet->add(bubble);
            ++count;
            // These two types stop at the first kind that has a bubble, while the others go
            // through all 50.
            if (type == AirType::levelUp_help || type == AirType::levelUp_free) break;
        }
    play.wait(0.5);
}

}  // namespace city_places_pictures
