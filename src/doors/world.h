#pragma once
#include <functional>
#include <optional>

#include "stage/node.h"
#include "state/map/mapGrid.h"
#include "state/map/mapParams.h"
#include "state/map/mapSide.h"
#include "state/map/mapStatus.h"

// The maps that armies march over: the world map and the two battle maps. One engine draws all three
// (src/game/world/, docs/worldmap.md); other features see each map as an `ArmyMap`.
//
// - `mapParams(map)` holds the numbers in which the maps differ: `MapGrid` knows the geometry, `MarchKinds` the
//   types of marches. Each map has a class of its own that decides how things look there and what a tap opens.
// - A `MapSync` asks the server for news of the map and tells the map what to draw anew. After changing something on
//   the map, call `currentMap().requestMapAllData_Manual()`.
// - Elements are drawn only while they are near the view. `hasMapElement_bigTileIndex` also knows those that aren't.
// - The windows that open over the world map stand in src/game/mapwindows/ (see mapwindows.h).

// Lets the player choose a place on the map that shows. A pale copy of the element is dragged over the map, green on
// free tiles and red on taken ones. It closes any open menu, and it is gone before a callback runs.
namespace mapPlacement {

struct Placing {
    Tile start;
    std::function<void(Tile origin)> onOK;
    std::function<void()> onCancel{};
};

void openInputMenu_build(int elementId, Placing placing);

}  // namespace mapPlacement

// One of the three maps. All of them always exist. While a map isn't shown, its functions do nothing and return
// nothing.
class ArmyMap {
public:
    virtual ~ArmyMap() = default;

    const MapParams& params;
    const MapGrid& grid;

    virtual stage::NodePtr create(Tile bigTileIndex) = 0;  // the map as a node, with that tile in the middle
    virtual bool shown() const = 0;

    // ---- the camera. With isAnimation the view glides to its goal, otherwise it jumps
    virtual void changeBigTileIndex_Manual(Tile bigTileIndex, bool isAnimation) = 0;
    // Also opens the ring or window of the element on that tile.
    virtual void changeBigTileIndexAndOpenInterface_Manual(Tile bigTileIndex, bool isAnimation) = 0;
    virtual void changePositionToQueue_Manual(const QueueServerData& march) = 0;  // to the march's figure
    virtual Tile getBigTileIndex_CurrentLookAt() const = 0;
    virtual int getCurrentShowCenterAreaID() const = 0;
    virtual stage::Vec2 position_2_worldPosition(stage::Vec2 position) const = 0;  // from the map to the screen
    virtual void playGoHome() = 0;            // the map shrinks as the player leaves for the city
    virtual void playFromHomeComeBack() = 0;  // the map grows as the player comes back
    virtual void playRebuild() = 0;           // shows the light where the player's castle has just moved to

    // ---- what the map knows
    virtual MapSide side() const = 0;
    virtual const AreaDatas& getCurrentAreaDatas() const = 0;
    virtual const QueueDatas& getCurrentQueueDatas() const = 0;
    // Null if there is none. The pointers are valid until the server's next answer.
    virtual const BuildServerData* getBuildServerData_originBigTileIndex(Tile origin) const = 0;
    virtual const QueueServerData* getSelfQueueDoing_bigTileIndex_queueType(long long toMapId, int queueType) const = 0;
    virtual const QueueServerData* getQueueServerData_armyId(long long armyId) const = 0;
    virtual bool hasMapElement_bigTileIndex(Tile bigTileIndex) const = 0;
    virtual stage::Node* figureOf(long long march) const = 0;  // null if the march isn't drawn

    // ---- taps and what they open
    virtual void onClickBigTileIndex(Tile bigTileIndex) = 0;
    virtual void onClickTeam_queueServerData(const QueueServerData& march) = 0;
    virtual void closeSmallMenu() = 0;  // the ring of a tile, an element or a march
    virtual void closeInputMenu() = 0;  // the copy of an element that is being placed
    void goTo(Tile tile) {              // closes both, and glides to the tile
        closeSmallMenu();
        closeInputMenu();
        changeBigTileIndex_Manual(tile, true);
    }
    // Shows an arrow over an element, so that the player finds it among its neighbours. The next tap removes the arrow.
    virtual void pointAt(Tile origin, int elementId) = 0;

    // Asks the server for news of the map. Call it after changing something there. Without isAsync it waits for the
    // answer, and the map is up to date when it returns.
    virtual void requestMapAllData_Manual(bool isAsync = false) = 0;

protected:
    explicit ArmyMap(int map) : params(mapParams(map)), grid(params.grid) {}
};

ArmyMap& armyMap(int map);  // of m_MapEnum
inline ArmyMap& worldMap() { return armyMap(m_MapEnum::world); }
ArmyMap& currentMap();  // the map that shows; the world map while the player is in the city
