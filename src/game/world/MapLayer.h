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

// One of the maps that armies march over: the world's, or one of the two battle maps. They differ in their MapParams
// and in what they show and open. Each always exists; while it isn't shown, nothing happens and nothing is given.
//
// A `position` is a point of the map in its own pixels, a `worldPosition` one of the screen.
class MapLayer : public ArmyMap, protected MapDrawer {
public:
    explicit MapLayer(int map);  // of m_MapEnum
    ~MapLayer() override;

    stage::NodePtr create(Tile bigTileIndex) override;  // for the map root, with that tile in the middle
    bool shown() const override { return m_Root; }
    MapSide side() const override { return MapDrawer::side(); }
    MapSync* sync() const { return sync_.get(); }  // what the map knows; nothing while it isn't shown

    // ---- the camera. With isAnimation the view glides there
    void changePosition_Manual(stage::Vec2 position, bool isAnimation);
    void changeBigTileIndex_Manual(Tile bigTileIndex, bool isAnimation) override;
    void changeAreaIndex_Manual(Tile areaIndex, bool isAnimation);
    void offsetAddPosition_Manual(stage::Vec2 delta);
    void offsetAddBigTileIndex_Manual(Tile delta);
    void changePositionToQueue_Manual(const QueueServerData& march) override;  // to its figure
    void changeBigTileIndexAndOpenInterface_Manual(Tile bigTileIndex,
                                                   bool isAnimation) override;  // and opens what stands there
    void showWhatHappensAt(stage::Vec2 position);  // glides there, unless he is busy or sees it already
    void setMapScrollViewTouchEnabled(bool on);
    void playGoHome() override;            // the player leaves for his city: the map sinks away
    void playFromHomeComeBack() override;  // and comes back: it draws near
    void playRebuild() override;           // the player's castle has moved here

    // ---- where things are
    stage::Vec2 getPosition_CurrentLookAt() const;
    Tile getBigTileIndex_CurrentLookAt() const override;
    int getCurrentShowCenterAreaID() const override { return m_CurrentAreaIDs[centre]; }
    stage::Vec2 worldPosition_2_position(stage::Vec2 worldPosition) const;
    stage::Vec2 position_2_worldPosition(stage::Vec2 position) const override;
    stage::Vec2 getWorldPointInMapScrollView(stage::Vec2 worldPosition) const;  // in the view, not on the map
    stage::Size getMapScrollViewSize() const;
    struct TileData {
        long long element = 0;           // whose piece stands there; 0 where the land itself takes the tile
        stage::Node* display = nullptr;  // that piece
    };
    std::optional<TileData> getTileData_bigTileIndex(Tile bigTileIndex) const;  // nothing for open land
    std::optional<TileData> getTileData_areaId_areaTileIndex(int areaId, Tile areaTileIndex) const;
    std::optional<TileData> getTileData_Position(stage::Vec2 position) const;
    std::optional<TileData> getTileData_WorldPosition(stage::Vec2 worldPosition) const;
    bool hasMapElement_bigTileIndex(Tile bigTileIndex) const override;
    bool isInSight(stage::Vec2 position, double reach) const;  // or at most that far outside the screen
    MarchFigure* getTeamInterface(long long march) const;
    stage::Node* figureOf(long long march) const override;
    const BuildServerData* getBuildServerData_originBigTileIndex(Tile origin) const override;
    const QueueServerData* getSelfQueueDoing_bigTileIndex_queueType(long long toMapId, int queueType) const override;
    const QueueServerData* getQueueServerData_armyId(long long armyId) const override;
    stage::Node* getBuildTopEffectNode(long long element) const;
    stage::Node* getBuildTitleNode(long long element) const;

    // ---- what is drawn, from below; children find their place by name or, on the map, by position
    enum Layer {
        m_BuildNode,
        m_BuildEffectNode,
        m_BuildEffectMidNode,
        m_BuildTitleNode,
        m_QueueMoveNode,
        m_BuildEffectTopNode,
        m_AutoEffectNode,
        m_FogNode,
        m_TouchMaskNode,
        m_MenuNode,
        m_InputNode,
        layers
    };
    stage::Node* layer(Layer layer) const { return shown() ? m_Layers[layer] : nullptr; }
    void addAutoEffect(stage::NodePtr node, int z = 0);  // one that removes itself when it is done
    void setOthersArmyShow(bool visible);  // the marches that aren't the player's or aimed at him; it outlasts the map

    // ---- for a march that has arrived
    virtual bool decidesBattles() const { return true; }  // else nobody asks how one has ended
    virtual void onBattleUntold() {}                      // the server wouldn't say

    virtual stage::Rect noticesPlace() const { return {}; }  // on the screen; the buttons of a ring stay clear of it

    // ---- taps and what they open
    void onClickBigTileIndex(Tile bigTileIndex) override;
    void onClickBuild_buildServerData(const BuildServerData& build);
    void onClickTeam_queueServerData(const QueueServerData& march) override;
    // Each closes what is open.
    void openInputMenu_building(const BuildServerData& build);
    void openInputMenu_team(const QueueServerData& march);
    void openInputMenu_null(Tile bigTileIndex);
    void closeSmallMenu() override;  // the menu of a tile, an element or a march
    void closeInputMenu() override;  // that of something to be placed
    stage::Node* getSmallMenu() const;
    void pointAt(Tile origin, int elementId) override;

    // ---- news from the server
    void requestMapAllData_Manual(bool isAsync = false) override;
    void forceRequestMapAllDataAndUpdateShow_Manual();
    const AreaDatas& getCurrentAreaDatas() const override;
    const QueueDatas& getCurrentQueueDatas() const override;

protected:
    // ---- what each map does in its own way. Left alone, it shows bare elements and marches and opens nothing
    virtual std::string land() const { return "world"; }  // its table of templates in worldmap/mapRes
    virtual void onCreate(stage::Node& /*root*/) {}
    virtual void onCreated() {}  // and has had its first answer
    virtual void onLookAt(Tile /*bigTileIndex*/, stage::Vec2 /*position*/) {}
    virtual stage::NodePtr createBody(int piece, const BuildServerData& build, const data::Map_Element& row);
    virtual ElementDress createDress(const BuildServerData& build, const data::Map_Element& row);
    virtual stage::NodePtr createLine(const QueueServerData& march, const MarchWay& way);
    virtual MarchTroops createTroops(const QueueServerData& march, const MarchWay& way);
    virtual stage::NodePtr createMenu(const BuildServerData&) { return nullptr; }
    virtual stage::NodePtr createMenu(const QueueServerData&) { return nullptr; }
    virtual stage::NodePtr createMenu(Tile) { return nullptr; }

    void flash(Tile origin, const data::Map_Element* row);  // lights up what was tapped and has no menu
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
    double m_DefaultScale = params.zoom;  // the zoom at which the player left the map
    stage::Node *m_Root = nullptr, *m_ChangeScaleNode = nullptr;
    MapLoading* m_LoadingImage = nullptr;
    stage::TiltedPlane* m_PerspectiveNode = nullptr;
    stage::MapView* m_MapScroll = nullptr;
    std::array<stage::Node*, layers> m_Layers{};
    std::array<int, 9> m_CurrentAreaIDs{};
    std::unordered_map<int, AreaMap*> areas_;
    // What stands on the map. It is drawn only while it is near the view.
    struct Element {
        stage::Vec2 middle;
        double reach = 0;  // how far around that something of it may be seen
        bool drawn = false;
    };
    std::unordered_map<long long, Element> m_Elements;
    stage::Rect m_Sight;     // the part of the map that holds all that the screen shows
    bool m_HasNews = false;  // elements have come that nobody has looked at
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
    int m_RebuildTries = 0;      // answers that may still bring the moved castle, whose rise is to be seen
    long long m_ShownRange = 0;  // the tower or catapult whose menu is open
    double boundaryToldAt_ = 0;
    std::optional<Tile> pointedAt_;  // where an arrow shows the player a target
    bool othersShown_ = true;
    bool followsTeam_ = false;  // the menu of a march is open, and the view moves with it
    bool scrolled_ = false;     // since the latest finger came down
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

    HomeArrow* m_HomeArrow = nullptr;  // while the map is shown
};
inline WorldMap* g_worldMap = nullptr;
