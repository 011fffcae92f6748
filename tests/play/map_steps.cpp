#include "tests/play/map_steps.h"

#include "core/clock.h"
#include "doors/frame.h"
#include "standin/marches.h"
#include "standin/records.h"

namespace {
// The server must have a player already; the first one is the lord of these steps.
standin::Player& player(Play& play) { return play.server.players.begin()->second; }
}  // namespace

void mapSteps::travel(Play& play) {
    g_sceneManager->setScene(sceneMode::game);
    play.wait(0.01);
    changeMapScene::changeToWorld(true);
    play.wait(0.5);
}

void mapSteps::openOverview(Play& play) {
    // The list of marches also has a control of that name.
    play.tapAt(play.find("Image_search")->parent()->get("Image_3").toWorld({30, 30})).wait(1);
}

standin::Json mapSteps::asked(const Play& play, std::string_view method) {
    standin::Json fields = play.server.last(method);
    for (const char* common : {"game_version", "hashCode", "login_hashcode", "timeCollated", "timestamp", "uuid"})
        if (fields.is_object()) fields.erase(common);
    return fields;
}

void mapSteps::order(Play& play, const BuildServerData& build, int id) {
    g_worldMap->changeBigTileIndex_Manual({build.x, build.y}, false);
    play.wait(0.1);
    g_worldMap->onClickBuild_buildServerData(build);
    play.wait(0.5).tap("order_" + std::to_string(id)).wait(0.3);
}

QueueServerData mapSteps::sendOut(Play& play, int type, Tile to, long long element, int since) {
    standin::Player& lord = player(play);
    const long long army = standin::numberIn(lord["PlayerArmyUnit"].front(), "army_id");
    // The start is dated back: with `since` 60 the march has been under way for a minute.
    const long long id = standin::numberIn(
        standin::sendOut(lord, army, type, to.x, to.y, element, g_clock->getCurServerTime() - since), "id");
    g_worldMap->requestMapAllData_Manual();
    const auto& marches = g_worldMap->getCurrentQueueDatas().Queue;
    const auto march = marches.find(id);
    if (march == marches.end()) throw NotFound("the march isn't on the map");
    return march->second;
}

BuildServerData mapSteps::gather(Play& play, int seconds) {
    const BuildServerData field = element([](const BuildServerData& build) {
        return build.map_element_origin_id == data::m_MapOriginType::world_wood && build.player_id == 0;
    });
    const QueueServerData way = sendOut(play, QueueTypes::TYPE_COLLECT_GOTO, {field.x, field.y}, field.id);
    // sendOut has just added this march, so it is the last. An end before its start makes the
    // arrival lie in the past: created at 1000 with `seconds` 30, it ended at 970.
    standin::marchesOf(player(play)).back()["end_time"] = way.create_time - seconds;
    g_worldMap->requestMapAllData_Manual();
    return field;
}

Tile mapSteps::openLand() {
    const Tile at = g_worldMap->getBigTileIndex_CurrentLookAt();
    const auto open = [](Tile tile) {
        // Checks three columns and two rows: for {10, 20} these are x 9 to 11 with y 20 and 19.
        for (int i = 0; i < 6; ++i)
            if (g_worldMap->getTileData_bigTileIndex({tile.x - 1 + i % 3, tile.y - i / 3})) return false;
        return true;
    };
    // Squares grow around the view, from 3 by 3 up to 23 by 23. The inner tiles are tried again
    // but have failed before, so a find in a larger square lies on its rim.
    for (int far = 1; far < 12; ++far)
        for (int i = 0, side = 2 * far + 1; i < side * side; ++i)
            if (const Tile tile{at.x - far + i % side, at.y - far + i / side}; open(tile)) return tile;
    throw NotFound("no open land around the view");
}
