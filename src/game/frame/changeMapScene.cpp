#include "game/frame/changeMapScene.h"

#include "core/musicManager.h"
#include "core/sceneManager.h"
#include "doors/battle.h"
#include "doors/city.h"
#include "doors/world.h"
#include "game/frame/overlay.h"
#include "host/fresh.h"
#include "kit/changeCloudEffect.h"
#include "state/PlayerMode.h"
#include "state/kingInfoData.h"
#include "state/map/mapGrid.h"
#include "state/war/WarMode.h"

namespace {

using Callback = std::function<void()>;

struct Change {
    bool changing = false;
    int way = 0;       // number of the latest change; an older one that is still running builds no map
    host::Life cover;  // the clouds or the effect that hide the map during the change
};
constinit host::Fresh<Change> change;

Tile castle() {
    const auto player = g_PlayerMode->GetData();
    return player ? Tile{player->x, player->y} : Tile{};
}

// A change to another map: which one, and what is called on the way.
struct Way {
    int map;
    int music;
    Callback leave;  // animates the old map while the clouds close
    std::function<NodePtr()> build;
    Callback arrive;         // animates the new map while the clouds open
    Callback look = {};      // moves the new map to the place that the player wants to see
    Callback callback = {};  // runs when the change is complete
};

void replaceMap(const Way& way) {
    g_sceneManager->clearAllNodeForMap();
    g_sceneManager->addNodeForMap(way.build());
    mainSurfaceModeShow::mainScrfaceChangeView();
}

void settle(const Way& way) {
    change->changing = false;
    g_musicManager->playMusic(soundPath(way.music), true);
    if (way.callback) way.callback();
}

void buildAtOnce(const Way& way) {
    changeMapScene::setCurrentMapStatus(way.map);
    ++change->way;
    replaceMap(way);
    settle(way);
}

void cover(NodePtr effect) {
    change->cover = effect->life();
    g_sceneManager->addNodeForTopEffect(std::move(effect));
}

void goBehindClouds(Way way) {
    using namespace changeCloudEffect;
    changeMapScene::setCurrentMapStatus(way.map);
    cover(changeCloudEffect::create([way = std::move(way), number = ++change->way](m_EnevtEnum step) {
        if (number != change->way) return;
        switch (step) {
            case close_start:
                change->changing = true;
                return way.leave();
            case close_complete:
                return replaceMap(way);
            case open_start:
                return way.arrive();
            case open_complete:
                if (way.look) way.look();
                return settle(way);
        }
    }));
}

void goBehindEnterEffect(War war, Way way) {
    changeMapScene::setCurrentMapStatus(way.map);
    change->changing = true;
    g_sceneManager->clearInterfaceForGuide();
    cover(enterEffect::create(war, [way = std::move(way), number = ++change->way] {
        if (number != change->way) return;
        replaceMap(way);
        way.arrive();
        settle(way);
    }));
}

Way toHome(Callback callback, Callback look = {}) {
    return {m_MapEnum::home,
            5000002,
            [&left = currentMap()] { left.playGoHome(); },
            homeMapLayer::create,
            homeMapLayer::playFromWorldComeBack,
            std::move(look),
            std::move(callback)};
}

void leaveForWorld() {
    homeMapLayer::playGoWorld();
    g_kingInfo->RequestData_Async();  // the world map shows whether the war for the throne is fought
}

Way toWorld(Tile tile, Callback callback, Callback look = {}) {
    return {m_MapEnum::world,
            5000003,
            leaveForWorld,
            [tile] { return worldMap().create(tile); },
            [] { worldMap().playFromHomeComeBack(); },
            std::move(look),
            std::move(callback)};
}

// Without a tile it leads to the player's home. The home may have moved by the time the map is built.
Way toBattle(War war, std::optional<Tile> tile, Callback callback, Callback look = {}) {
    ArmyMap& map = armyMap(warMode(war).map);
    return {map.params.map,
            5000003,
            leaveForWorld,
            [&map, tile] { return map.create(tile.value_or(map.side().home)); },
            [&map] { map.playFromHomeComeBack(); },
            std::move(look),
            std::move(callback)};
}

// Whether that map shows or is about to. When the cover of a change was removed too early, the map was never built, and
// the player may go there again.
bool isOn(const ArmyMap& map) {
    return changeMapScene::getCurrentMapStatus() == map.params.map && (map.shown() || !change->cover.expired());
}

void run(const Callback& callback) {
    if (callback) callback();
}

// Runs `look` on the home city: at once when the city shows, else after the change to it.
void lookHome(Callback look, Callback callback) {
    if (changeMapScene::getCurrentMapStatus() != m_MapEnum::home)
        return goBehindClouds(toHome(std::move(callback), std::move(look)));
    look();
    run(callback);
}

void closeMenus() {
    currentMap().closeSmallMenu();
    currentMap().closeInputMenu();
}

}  // namespace

bool changeMapScene::isChanging() { return change->changing && !change->cover.expired(); }

void changeMapScene::changeToHome(bool isInit, Callback callback) {
    if (isInit) return buildAtOnce(toHome(std::move(callback)));
    if (changeMapScene::getCurrentMapStatus() == m_MapEnum::home) return run(callback);
    goBehindClouds(toHome(std::move(callback)));
}

void changeMapScene::changeToWorld(bool isInit, Callback callback) {
    if (isInit) return buildAtOnce(toWorld(castle(), std::move(callback)));
    if (changeMapScene::getCurrentMapStatus() == m_MapEnum::world) return run(callback);
    goBehindClouds(toWorld(castle(), std::move(callback)));
}

void changeMapScene::changeToChange(Callback callback) {
    goBehindClouds(changeMapScene::getCurrentMapStatus() == m_MapEnum::home ? toWorld(castle(), std::move(callback))
                                                                            : toHome(std::move(callback)));
}

void changeMapScene::gotoWorld_BigTileIndex(int x, int y, Callback callback) {
    if (changeMapScene::getCurrentMapStatus() != m_MapEnum::world)
        return goBehindClouds(toWorld({x, y}, std::move(callback)));
    closeMenus();
    worldMap().changeBigTileIndex_Manual({x, y}, true);
    run(callback);
}

void changeMapScene::gotoWorldAndOpenInterface_BigTileIndex(int x, int y, Callback callback) {
    const auto open = [x, y] { worldMap().changeBigTileIndexAndOpenInterface_Manual({x, y}, true); };
    if (changeMapScene::getCurrentMapStatus() != m_MapEnum::world)
        return goBehindClouds(toWorld({x, y}, std::move(callback), open));
    closeMenus();
    open();
    run(callback);
}

void changeMapScene::gotoHome_Place(int place, Callback callback) {
    lookHome([place] { homeMapLayer::moveToCenterForGuide(place); }, std::move(callback));
}

void changeMapScene::gotoHomeAndOpenInterface_Place(int place, Callback callback) {
    lookHome([place] { homeMapLayer::moveToCenterAndOpenInterfaceForGuide(place); }, std::move(callback));
}

// ---- changes to the battle maps

void changeBattleScene::changeToWorld(War war, bool isInit, Callback callback) {
    if (isInit) return buildAtOnce(toBattle(war, {}, std::move(callback)));
    if (isOn(armyMap(warMode(war).map))) return run(callback);
    goBehindEnterEffect(war, toBattle(war, {}, std::move(callback)));
}

void changeBattleScene::reloadMap(War war, Callback callback) {
    goBehindEnterEffect(war, toBattle(war, {}, std::move(callback)));
}

void changeBattleScene::gotoWorld_BigTileIndex(War war, int x, int y, Callback callback) {
    if (!isOn(armyMap(warMode(war).map)))
        return goBehindEnterEffect(war, toBattle(war, Tile{x, y}, std::move(callback)));
    closeMenus();
    armyMap(warMode(war).map).changeBigTileIndex_Manual({x, y}, true);
    run(callback);
}

void changeBattleScene::gotoWorldAndOpenInterface_BigTileIndex(War war, int x, int y, Callback callback) {
    const auto open = [war, x, y] {
        armyMap(warMode(war).map).changeBigTileIndexAndOpenInterface_Manual({x, y}, true);
    };
    if (!isOn(armyMap(warMode(war).map))) return goBehindClouds(toBattle(war, Tile{x, y}, std::move(callback), open));
    closeMenus();
    open();
    run(callback);
}
