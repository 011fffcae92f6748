#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <unordered_map>
#include <vector>

#include "core/vhHttpEx.h"
#include "game/world/mapPacing.h"
#include "state/map/mapParams.h"
#include "state/map/mapSide.h"

// Draws what a MapSync tells it: records that come, change or go. A changed record is removed and added again, both
// times with its new fields, so `remove` has to find the old pictures by the id alone.
class MapDrawer {
public:
    virtual ~MapDrawer() = default;
    virtual MapSide side() const { return worldSide(); }
    virtual bool isOver() const { return false; }  // true: nothing changes any more, so regular requests stop
    virtual void refreshArmies() {}                // some of the player's marches have ended
    virtual void addSingleBuild_msgData(const BuildServerData&) {}
    virtual void removeSingleBuild_msgData(const BuildServerData&) {}
    // The element is unchanged, but others aren't. Draws those of its pieces that are missing.
    virtual void checkSingleBuild_msgData(const BuildServerData&) {}
    virtual void addSingleQueueDisplay(const QueueServerData&) {}
    virtual void removeSingleQueueDisplay(const QueueServerData&) {}
    virtual void showLoading(bool) {}          // a request is on its way
    virtual void onMapUpdate(const Value&) {}  // all records are drawn; battle maps read the rest of the answer
};

// Keeps a map up to date: asks the server for the elements and marches around the view, stores them, and tells the
// MapDrawer what has changed. Each map has one while it is shown.
class MapSync {
public:
    MapSync(const MapParams& params, MapDrawer& drawer);

    const MapParams& params;
    MapPacing pacing;

    // Sets the areas to ask for, and the one in their middle, around which marches are asked for. -1 is ignored.
    void look(std::vector<int> areaIds, int centreAreaId);
    void look(Tile centre);  // the 3 x 3 areas around the tile
    int centre() const { return centre_; }

    // Asks the server. Without isAsync it waits for the answer, and the map is up to date when it returns.
    void requestMapAllData(bool isAsync = false);
    void forceRequestMapAllDataAndUpdateShow();  // waits, and draws everything anew
    // Keeps a battle in view. For so many seconds the march and its rally's members stay as they are and the target
    // stays on the map, even if the server says that the battle is over. Another call for the same march replaces the
    // time.
    void holdBattle(const QueueServerData& march, long long target, double seconds);
    // Sends a request if one is due. Call it every half second.
    void update();
    // Takes an answer to a request for the areas `asked`. With `force` everything is drawn anew.
    void onMsgMapAllData(const Value& answer, const std::vector<int>& asked, bool force = false);

    // ---- the records
    const AreaDatas& getCurrentAreaDatas() const { return areas_; }
    const QueueDatas& getCurrentQueueDatas() const { return queues_; }
    // Null if there is none. The pointers are valid until the next answer.
    const BuildServerData* getBuildServerData_originBigTileIndex(Tile origin) const;
    const BuildServerData* getMyHomeBuildServerData() const;
    // One of the player's marches, by its target and type.
    const QueueServerData* getSelfQueueDoing_bigTileIndex_queueType(long long toMapId, int queueType) const;
    const QueueServerData* getQueueServerData_armyId(long long armyId) const;

private:
    void request(bool isAsync, bool force);
    void keepBattles(AreaDatas& answer) const;
    void keepBattles(QueueDatas& answer) const;
    void keepUnasked(AreaDatas& answer, const std::vector<int>& asked) const;
    void takeBuilds(AreaDatas areas, bool force);
    std::vector<std::function<void()>> takeMarches(QueueDatas queues, bool force);
    void onMarchCame(const QueueServerData& march);
    void onMarchGone(const QueueServerData& march);
    bool isOwn(long long player) const;
    void redrawEnds(const QueueServerData& march);

    MapDrawer& drawer_;
    std::vector<int> areaIds_;
    int centre_ = -1;
    int sent_ = 0, taken_ = 0;               // numbers of the last request sent and of the newest one answered
    std::optional<std::vector<int>> asked_;  // areas of the asynchronous request that waits for its answer
    std::vector<int> told_;                  // areas of the latest answer
    bool armiesChanged_ = false;             // some of the player's marches have ended, by the present answer
    AreaDatas areas_;
    QueueDatas queues_;
    struct Battle {
        long long target{};
        double until{};  // by host::clock::steady()
    };
    std::map<long long, Battle> battles_;          // battles in view, by the march that attacks
    std::unordered_map<int, long long> byOrigin_;  // elements by the drawing order of their origins
    std::shared_ptr<const void> life_ = std::make_shared<int>();
};
