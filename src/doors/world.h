#pragma once
#include <functional>
#include <optional>

#include "stage/node.h"
#include "state/map/mapGrid.h"
#include "state/map/mapParams.h"
#include "state/map/mapSide.h"
#include "state/map/mapStatus.h"

// Choosing a place on the map that shows: a pale copy of what shall stand there is dragged about, and shows which tiles
// are free. It takes the place of whatever menu is open, and is gone by the time a callback runs.
namespace mapPlacement {

struct Placing {
    Tile start;
    std::function<void(Tile origin)> onOK;
    std::function<void()> onCancel{};
};

void openInputMenu_build(int elementId, Placing placing);

}  // namespace mapPlacement

// One of the maps that armies march over: the world's, or one of the two battle maps. Each always exists; while it
// isn't shown, nothing happens and nothing is given.
class ArmyMap {
public:
    virtual ~ArmyMap() = default;

    const MapParams& params;
    const MapGrid& grid;

    virtual stage::NodePtr create(Tile bigTileIndex) = 0;  // for the map root, with that tile in the middle
    virtual bool shown() const = 0;

    // ---- the camera. With isAnimation the view glides there
    virtual void changeBigTileIndex_Manual(Tile bigTileIndex, bool isAnimation) = 0;
    // And opens what stands there.
    virtual void changeBigTileIndexAndOpenInterface_Manual(Tile bigTileIndex, bool isAnimation) = 0;
    virtual void changePositionToQueue_Manual(const QueueServerData& march) = 0;  // to its figure
    virtual Tile getBigTileIndex_CurrentLookAt() const = 0;
    virtual int getCurrentShowCenterAreaID() const = 0;
    virtual stage::Vec2 position_2_worldPosition(stage::Vec2 position) const = 0;  // on the screen
    virtual void playGoHome() = 0;            // the player leaves for his city: the map sinks away
    virtual void playFromHomeComeBack() = 0;  // and comes back: it draws near
    virtual void playRebuild() = 0;           // the player's castle has moved here

    // ---- what is known
    virtual MapSide side() const = 0;
    virtual const AreaDatas& getCurrentAreaDatas() const = 0;
    virtual const QueueDatas& getCurrentQueueDatas() const = 0;
    // These give nothing where there is none; what they give holds until the next answer.
    virtual const BuildServerData* getBuildServerData_originBigTileIndex(Tile origin) const = 0;
    virtual const QueueServerData* getSelfQueueDoing_bigTileIndex_queueType(long long toMapId, int queueType) const = 0;
    virtual const QueueServerData* getQueueServerData_armyId(long long armyId) const = 0;
    virtual bool hasMapElement_bigTileIndex(Tile bigTileIndex) const = 0;
    virtual stage::Node* figureOf(long long march) const = 0;  // nothing for one that isn't drawn

    // ---- taps and what they open
    virtual void onClickBigTileIndex(Tile bigTileIndex) = 0;
    virtual void onClickTeam_queueServerData(const QueueServerData& march) = 0;
    virtual void closeSmallMenu() = 0;  // the menu of a tile, an element or a march
    virtual void closeInputMenu() = 0;  // that of something to be placed
    void goTo(Tile tile) {              // without either; the view glides there
        closeSmallMenu();
        closeInputMenu();
        changeBigTileIndex_Manual(tile, true);
    }
    // Points at such an element, so that it is found among its neighbours, until the player taps on the map.
    virtual void pointAt(Tile origin, int elementId) = 0;

    // Whoever changed something on the map has it asked anew. Without isAsync the map is in step when this returns.
    virtual void requestMapAllData_Manual(bool isAsync = false) = 0;

protected:
    explicit ArmyMap(int map) : params(mapParams(map)), grid(params.grid) {}
};

ArmyMap& armyMap(int map);  // of m_MapEnum
inline ArmyMap& worldMap() { return armyMap(m_MapEnum::world); }
ArmyMap& currentMap();  // the one that the player looks at; the world's while he is in his city
