// Outside the walls, and what others say.
#include "app/registry.h"
#include "core/Consts.h"
#include "data/worldmap.h"
#include "game/frame/changeMapScene.h"
#include "game/world/MapLayer.h"
#include "programs/tour/road.h"

namespace {

bool anyMarch(const std::function<bool(const QueueServerData&)>& wanted) {
    return std::ranges::any_of(g_worldMap->getCurrentQueueDatas().Queue,
                               [&](const auto& entry) { return wanted(entry.second); });
}

// The food field nearest to the castle where nobody is.
BuildServerData nearestField() {
    const auto lord = g_PlayerMode->GetData();
    std::optional<BuildServerData> nearest;
    const auto away = [&](const BuildServerData& at) { return std::abs(at.x - lord->x) + std::abs(at.y - lord->y); };
    for (const auto& [id, build] : g_worldMap->sync()->getCurrentAreaDatas().Map) {
        if (build.map_element_origin_id != data::m_MapOriginType::world_food) continue;
        if (anyMarch([id = build.id](const QueueServerData& march) { return march.to_map_id == id; })) continue;
        if (!nearest || away(build) < away(*nearest)) nearest = build;
    }
    require(nearest.has_value(), "there is a free field near the castle");
    return *nearest;
}

}  // namespace

void leaveTheCity(Walk& walk) {
    walk.tap("Button_dituanniu");
    walk.until("the world", [&] { return walk.shows("Button_dituanniu1") && !changeMapScene::isChanging(); });
}

void sendAnArmy(Walk& walk) {
    const BuildServerData field = nearestField();
    const Tile tile{field.x, field.y};
    g_worldMap->changeBigTileIndex_Manual(tile, true);
    walk.wait(1);
    const std::string gather = "order_103";
    // An army that marches over the field takes the tap.
    walk.until(
        "the ring of the field",
        [&] {
            g_worldMap->closeSmallMenu();
            g_worldMap->changeBigTileIndex_Manual(tile, false);
            walk.tapAt(g_worldMap->position_2_worldPosition(g_worldMap->grid.bigTileIndex_2_positionCenter(tile)));
            return walk.wait(1).shows(gather);
        },
        60);
    walk.picture("field");
    walk.tap(gather);
    walk.until("the armies", [&] { return walk.shows("btn_march"); });
    walk.wait(0.4);
    walk.picture("armies");
    walk.tap("btn_march");
    walk.until("the march", [&] {
        return anyMarch([&](const QueueServerData& march) {
            return march.player_id == g_PlayerMode->GetData()->id && march.to_map_id == field.id;
        });
    });
    walk.wait(1);
}

void comeHome(Walk& walk) {
    walk.tap("Button_dituanniu1");
    walk.until("the city", [&] { return walk.shows("Button_dituanniu") && !changeMapScene::isChanging(); });
}

void hearPushes(Walk& walk) {
    walk.until("the push channel", [] { return g_vhNet->isConnected(); });
    std::string heard;
    g_gameCommon->addEventHandler(
        Consts::CustomEvent::Chat, [&](const Value& line) { heard = line["content"].text(); }, &heard);
    g_vhNet->sendMessage(Consts::NetMsg::ChatSendReq, {{"Type", "world_chat"}, {"Data", {{"content", "有人在吗？"}}}});
    walk.until("a line of the chat", [&] { return heard == "有人在吗？"; });
    g_gameCommon->removeAllEventHandlers(&heard);
}
