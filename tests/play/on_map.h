#pragma once
#include "core/clock.h"
#include "data/tables.h"
#include "doors/frame.h"
#include "game/world/MapLayer.h"
#include "tests/play/in_game.h"

// The world map with elements and marches that the test defines.
namespace onMap {

using standin::Json;

constexpr Tile home{618, 602};  // the grown player's castle

// Fields in `more` win over those in `record`. A null `more`, the default of the builders, is
// skipped because update takes only objects.
inline Json with(Json record, const Json& more) {
    if (!more.is_null()) record.update(more);
    return record;
}

inline Json element(long long id, int row, Tile at, const Json& more = {}) {
    // A row that the table lacks still gives a record, with 77 as its origin.
    const data::Map_Element* kind = g_data->map_element.find(row);
    return with({{"id", id},
                 {"map_element_id", row},
                 {"map_element_origin_id", kind ? kind->origin_id : 77},
                 {"x", at.x},
                 {"y", at.y},
                 {"status", 1},
                 {"rowversion", 1}},
                more);
}

// A stranger's march, which began 10 seconds ago and ends in 100 seconds.
inline Json march(long long id, int type, Tile from, Tile to, const Json& more = {}) {
    // The times are fixed when the record is built: 10 of 110 seconds have passed, about 9 percent
    // of the way.
    const long long now = g_clock->getCurServerTime();
    return with({{"id", id},
                 {"type", type},
                 {"player_id", 9},
                 {"from_x", from.x},
                 {"from_y", from.y},
                 {"to_x", to.x},
                 {"to_y", to.y},
                 {"create_time", now - 10},
                 {"end_time", now + 100},
                 {"rowversion", 1}},
                more);
}

// Records with the same id replace each other, the last one staying. An empty list gives an empty
// object, not null.
inline Json byId(const std::vector<Json>& records) {
    Json all = Json::object();
    for (const Json& record : records) all[record["id"].dump()] = record;
    return all;
}

struct Told {
    std::vector<Json> elements{}, marches{}, players{}, guilds{};
};

// Replaces everything on the map.
inline void tell(Play& play, const Told& told) {
    const Json answer = {
        {"block", {{"Map", byId(told.elements)}, {"Player", byId(told.players)}, {"Guild", byId(told.guilds)}}},
        {"queue", {{"Queue", byId(told.marches)}, {"MapElement", byId(told.elements)}}}};
    // The handler owns a copy of the answer, so later requests get the same records until the next
    // `tell`.
    play.server.answers["map/showblocknqueue"] = [answer](standin::Call& call) { call.data = answer; };
    g_worldMap->requestMapAllData_Manual();
    play.wait(0.1);
}

inline void goOut(Play& play) {
    g_sceneManager->setScene(sceneMode::game);
    play.wait(0.2);
    changeMapScene::changeToWorld(true);
    play.wait(1.2);
}

// The place of a tile on the screen.
inline stage::Vec2 pointOf(Tile tile) {
    return g_worldMap->position_2_worldPosition(g_worldMap->grid.bigTileIndex_2_positionCenter(tile));
}

// All visible nodes of that class, including the given node.
template <class T>
std::vector<T*> shownIn(stage::Node* node) {
    // A hidden node ends its whole branch, and parents come before their children.
    std::vector<T*> found;
    if (!node || !node->visible()) return found;
    if (auto* one = dynamic_cast<T*>(node)) found.push_back(one);
    for (const stage::NodePtr& child : node->children())
        for (T* below : shownIn<T>(child.get())) found.push_back(below);
    return found;
}

}  // namespace onMap
