#pragma once
#include <array>
#include <functional>
#include <memory>
#include <optional>
#include <unordered_map>

#include "doors/world.h"
#include "game/world/mapSync.h"
#include "stage/tilt.h"
#include "stage/widgets/map_view.h"

class AreaMap;
class HomeArrow;
class MapLoading;
class MarchFigure;
struct ElementDress;
struct MarchTroops;
struct MarchWay;

// The engine of all three maps. The world map and the battle maps derive from it; they differ in their MapParams, in
// how things look and in what a tap opens. While a map isn't shown, its functions do nothing and return nothing.
//
// A `position` is a point of the map, in the map's pixels. A `worldPosition` is a point of the screen.
class MapLayer : public ArmyMap, protected MapDrawer {
public:
    explicit MapLayer(int map);  // m_MapEnum
    ~MapLayer() override;

    stage::NodePtr create(Tile bigTileIndex) override;  // the map as a node, with that tile in the middle
    bool shown() const override { return m_Root; }
    MapSide side() const override { return MapDrawer::side(); }
    MapSync* sync() const { return sync_.get(); }  // the map's records; null while it isn't shown

    // ---- the camera. With isAnimation the view glides to its goal, otherwise it jumps
    void changePosition_Manual(stage::Vec2 position, bool isAnimation);
    void changeBigTileIndex_Manual(Tile bigTileIndex, bool isAnimation) override;
    void changeAreaIndex_Manual(Tile areaIndex, bool isAnimation);
    void offsetAddPosition_Manual(stage::Vec2 delta);
    void offsetAddBigTileIndex_Manual(Tile delta);
    void changePositionToQueue_Manual(const QueueServerData& march) override;  // to the march's figure
    // Also opens the element there.
    void changeBigTileIndexAndOpenInterface_Manual(Tile bigTileIndex, bool isAnimation) override;
    void showWhatHappensAt(stage::Vec2 position);  // glides there unless the player is busy or sees it already
    void setMapScrollViewTouchEnabled(bool on);
    void playGoHome() override;            // the map shrinks as the player leaves for the city
    void playFromHomeComeBack() override;  // the map grows as the player comes back
    void playRebuild() override;           // shows the light where the player's castle has just moved to

    // ---- where things are
    stage::Vec2 getPosition_CurrentLookAt() const;
    Tile getBigTileIndex_CurrentLookAt() const override;
    int getCurrentShowCenterAreaID() const override { return m_CurrentAreaIDs[centre]; }
    stage::Vec2 worldPosition_2_position(stage::Vec2 worldPosition) const;
    stage::Vec2 position_2_worldPosition(stage::Vec2 position) const override;
    stage::Vec2 getWorldPointInMapScrollView(stage::Vec2 worldPosition) const;  // a point inside the scrolled view
    stage::Size getMapScrollViewSize() const;
    struct TileData {
        long long element = 0;           // the element that has the tile; 0 for scenery
        stage::Node* display = nullptr;  // the element's piece on that tile; null while it isn't drawn
    };
    std::optional<TileData> getTileData_bigTileIndex(Tile bigTileIndex) const;  // empty for open land
    std::optional<TileData> getTileData_areaId_areaTileIndex(int areaId, Tile areaTileIndex) const;
    std::optional<TileData> getTileData_Position(stage::Vec2 position) const;
    std::optional<TileData> getTileData_WorldPosition(stage::Vec2 worldPosition) const;
    bool hasMapElement_bigTileIndex(Tile bigTileIndex) const override;
    bool isInSight(stage::Vec2 position, double reach) const;  // on the screen, or at most `reach` outside it
    MarchFigure* getTeamInterface(long long march) const;
    stage::Node* figureOf(long long march) const override;
    const BuildServerData* getBuildServerData_originBigTileIndex(Tile origin) const override;
    const QueueServerData* getSelfQueueDoing_bigTileIndex_queueType(long long toMapId, int queueType) const override;
    const QueueServerData* getQueueServerData_armyId(long long armyId) const override;
    stage::Node* getBuildTopEffectNode(long long element) const;
    stage::Node* getBuildTitleNode(long long element) const;

    // ---- the layers in which everything is drawn, from the lowest to the highest
    enum Layer {
        m_BuildNode,
        m_BuildEffectNode,
        m_BuildEffectMidNode,
        m_QueueMoveNode,
        m_BuildTitleNode,  // above the marches, so that names and levels can always be read
        m_BuildEffectTopNode,
        m_AutoEffectNode,
        m_FogNode,
        m_TouchMaskNode,
        m_MenuNode,
        m_InputNode,
        layers
    };
    stage::Node* layer(Layer layer) const { return shown() ? m_Layers[layer] : nullptr; }
    void addAutoEffect(stage::NodePtr node, int z = 0);  // an effect that removes itself when it ends
    void setOthersArmyShow(bool visible);  // shows or hides marches that don't concern the player, from now on

    // ---- when a march has arrived
    virtual bool decidesBattles() const { return true; }  // whether the figure asks the server how its battle ended
    virtual void onBattleUntold() {}                      // the server didn't answer that question

    virtual stage::Rect noticesPlace() const { return {}; }  // part of the screen that the buttons of a ring keep clear

    // ---- taps and what they open
    void onClickBigTileIndex(Tile bigTileIndex) override;
    void onClickBuild_buildServerData(const BuildServerData& build);
    void onClickTeam_queueServerData(const QueueServerData& march) override;
    // Each of these first closes what is open.
    void openInputMenu_building(const BuildServerData& build);
    void openInputMenu_team(const QueueServerData& march);
    void openInputMenu_null(Tile bigTileIndex);
    void closeSmallMenu() override;  // the ring of a tile, an element or a march
    void closeInputMenu() override;  // the copy of an element that is being placed
    stage::Node* getSmallMenu() const;
    void pointAt(Tile origin, int elementId) override;

    // ---- news from the server
    void requestMapAllData_Manual(bool isAsync = false) override;
    void forceRequestMapAllDataAndUpdateShow_Manual();
    const AreaDatas& getCurrentAreaDatas() const override;
    const QueueDatas& getCurrentQueueDatas() const override;

protected:
    // ---- for each map's own class. Without these, the map shows bare elements and marches, and taps open nothing
    virtual std::string land() const { return "world"; }  // name of its table of areas in res/worldmap/mapRes
    virtual void onCreate(stage::Node& /*root*/) {}
    virtual void onCreated() {}  // after the first answer of the server
    virtual void onLookAt(Tile /*bigTileIndex*/, stage::Vec2 /*position*/) {}
    virtual stage::NodePtr createBody(int piece, const BuildServerData& build, const data::Map_Element& row);
    virtual ElementDress createDress(const BuildServerData& build, const data::Map_Element& row);
    virtual stage::NodePtr createLine(const QueueServerData& march, const MarchWay& way);
    virtual MarchTroops createTroops(const QueueServerData& march, const MarchWay& way);
    virtual stage::NodePtr createMenu(const BuildServerData&) { return nullptr; }
    virtual stage::NodePtr createMenu(const QueueServerData&) { return nullptr; }
    virtual stage::NodePtr createMenu(Tile) { return nullptr; }

    void flash(Tile origin, const data::Map_Element* row);  // lights up tiles that were tapped and have no ring
    void onMapUpdate(const Value& answer) override;

private:
    static constexpr int centre = 4;

    void addSingleBuild_msgData(const BuildServerData& build) override;
    void removeSingleBuild_msgData(const BuildServerData& build) override;
    void checkSingleBuild_msgData(const BuildServerData& build) override;
    void addSingleQueueDisplay(const QueueServerData& march) override;
    void removeSingleQueueDisplay(const QueueServerData& march) override;
    void showLoading(bool loading) override;

    void buildTree();
    void listenToTouches();
    void onScroll();
    void meetBoundary(stage::Vec2 beyond);
    void checkAndChangeArea(Tile bigTileIndex);
    void lookAround();
    void show(const BuildServerData& build);
    void hide(long long element);
    AreaMap* area(int areaId) const;
    void addRange(const BuildServerData& build, const data::Map_Element& row);
    void removeRange(long long element);
    void drawRange(long long element, const RangeData& range, bool own);
    Tile tappedTile(stage::Vec2 worldPosition) const;
    void processAutoOpenInterface();
    void countAnswer();
    bool showRebuilt();
    void openWhatIsOn(Tile bigTileIndex);
    void openMenu(stage::NodePtr menu, stage::NodePtr mask);
    stage::Vec2 makeRoomForMenu(stage::Vec2 lookAt);
    stage::Vec2 endOf(long long element, Tile tile) const;
    stage::Vec2 offsetFor(stage::Vec2 position) const;
    void forget();

    std::unique_ptr<MapSync> sync_;
    double m_DefaultScale = params.zoom;  // zoom that the player has chosen; kept for the next time
    stage::Node *m_Root = nullptr, *m_ChangeScaleNode = nullptr;
    MapLoading* m_LoadingImage = nullptr;
    stage::TiltedPlane* m_PerspectiveNode = nullptr;
    stage::MapView* m_MapScroll = nullptr;
    std::array<stage::Node*, layers> m_Layers{};
    std::array<int, 9> m_CurrentAreaIDs{};
    std::unordered_map<int, AreaMap*> areas_;
    // An element on the map. It is drawn only while it is near the view.
    struct Element {
        stage::Vec2 middle;
        double reach = 0;  // its pictures reach at most that far from its middle
        bool drawn = false;
    };
    std::unordered_map<long long, Element> m_Elements;
    stage::Rect m_Sight;     // the part of the map that the screen shows
    bool m_HasNews = false;  // elements have been added since lookAround() last ran
    struct Range {
        RangeData data;
        bool own;
    };
    std::unordered_map<long long, Range> m_CurrentRanges;
    struct Pending {
        Tile bigTileIndex;
        int wantTryCount;
    };
    std::optional<Pending> m_WillOpenSmallMenuData;
    int m_RebuildTries = 0;      // number of answers in which to look for the player's moved castle
    long long m_ShownRange = 0;  // tower or catapult whose ring is open and whose reach shows, or 0
    double boundaryToldAt_ = 0;
    std::optional<Tile> pointedAt_;  // tile of the element that an arrow points at
    bool othersShown_ = true;
    bool followsTeam_ = false;  // the ring of a march is open, and the view moves with the march
    bool scrolled_ = false;     // the view has moved since the last finger came down
};

class WorldMap : public MapLayer {
public:
    WorldMap();

private:
    void refreshArmies() override;
    void onCreate(stage::Node& root) override;
    void onLookAt(Tile bigTileIndex, stage::Vec2 position) override;
    ElementDress createDress(const BuildServerData& build, const data::Map_Element& row) override;
    stage::NodePtr createMenu(const BuildServerData& build) override;
    stage::NodePtr createMenu(const QueueServerData& march) override;
    stage::NodePtr createMenu(Tile bigTileIndex) override;

    HomeArrow* m_HomeArrow = nullptr;  // null while the map isn't shown
};
inline WorldMap* g_worldMap = nullptr;
