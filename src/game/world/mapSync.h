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

// Who draws a map: hears of each record that comes, changes or goes. A changed one is removed and added again, both
// with the new record: whatever was drawn for its id has to go.
class MapDrawer {
public:
    virtual ~MapDrawer() = default;
    virtual MapSide side() const { return worldSide(); }
    virtual bool isOver() const { return false; }  // nothing will change any more: nobody asks unless the player acts
    virtual void refreshArmies() {}                // one or more of the player's marches have ended
    virtual void addSingleBuild_msgData(const BuildServerData&) {}
    virtual void removeSingleBuild_msgData(const BuildServerData&) {}
    // It is unchanged, but not everything is: mends what is missing of it.
    virtual void checkSingleBuild_msgData(const BuildServerData&) {}
    virtual void addSingleQueueDisplay(const QueueServerData&) {}
    virtual void removeSingleQueueDisplay(const QueueServerData&) {}
    virtual void showLoading(bool) {}          // a request is on its way
    virtual void onMapUpdate(const Value&) {}  // everything is drawn; a battle map finds the rest of its news here
};

// Keeps one map in step with the server: what stands around the view and who marches there. There is one for each map
// that is built, made and ended with it.
class MapSync {
public:
    MapSync(const MapParams& params, MapDrawer& drawer);

    const MapParams& params;
    MapPacing pacing;

    // The areas that are shown, and the one in their middle whose marches are asked for. Areas off the map don't count.
    void look(std::vector<int> areaIds, int centreAreaId);
    void look(Tile centre);  // 3 x 3 areas around that tile's
    int centre() const { return centre_; }

    // Asks anew. Without isAsync it waits, and the map is in step when it returns.
    void requestMapAllData(bool isAsync = false);
    void forceRequestMapAllDataAndUpdateShow();  // waits, and has everything drawn anew
    // Call it every half second: asks when the pacing says so.
    void update();
    // Brings the map in step with an answer about these areas, and tells the drawer.
    void onMsgMapAllData(const Value& answer, const std::vector<int>& asked, bool force = false);

    // ---- what is known
    const AreaDatas& getCurrentAreaDatas() const { return areas_; }
    const QueueDatas& getCurrentQueueDatas() const { return queues_; }
    // All of these give nothing where there is none; what they give holds until the next answer.
    const BuildServerData* getBuildServerData_originBigTileIndex(Tile origin) const;
    const BuildServerData* getMyHomeBuildServerData() const;
    const QueueServerData* getSelfQueueDoing_bigTileIndex_queueType(long long toMapId,
                                                                    int queueType) const;  // at that element
    const QueueServerData* getQueueServerData_armyId(long long armyId) const;

private:
    void request(bool isAsync, bool force);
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
    int sent_ = 0, taken_ = 0;               // requests by number: the latest one, and the latest that was answered
    std::optional<std::vector<int>> asked_;  // the areas of an asynchronous request that waits for its answer
    std::vector<int> told_;                  // the areas of the latest answer
    bool armiesChanged_ = false;             // by the answer that is being taken
    AreaDatas areas_;
    QueueDatas queues_;
    std::unordered_map<int, long long> byOrigin_;  // elements by the place of their tile in the draw order
    std::shared_ptr<const void> life_ = std::make_shared<int>();
};
