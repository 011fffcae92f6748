#pragma once
#include <vector>

#include "game/world/MapLayer.h"
#include "state/war/WarMode.h"

class WarState;

// The map of the guild war or of the city battle: the world map's engine with a siege on it. `changeBattleScene` leads
// there.
class BattleMap : public MapLayer {
public:
    explicit BattleMap(War war);

    const WarMode& mode;
    WarState& war() const;

    MapSide side() const override;
    int getCurrentMapType() const { return shown() ? m_currentMapType : 0; }  // that it was built for

    // ---- what stands on it now; all of it holds until the next reply
    const BuildServerData* getSpBuildDataBy_xy(int x, int y) const;  // by origin tile
    bool isBroken(const SiegePlace* gate) const;                     // both also know what was pushed since
    bool isHeld(const SiegePlace* ladder) const;
    std::vector<const BuildServerData*> getSelfGuildPlayerBuilds() const;  // the homes of the player's side
    int getOccupationCampBySecionId(int section) const;                    // who has most homes there; 0 for a tie
    std::optional<long long> getYunTiProgressTime(int x, int y) const;     // when those on that ladder will be up

    // ---- what passes by itself. Each lies on the middle of what has its origin on the tile, or of a home there
    void play_fire_attack_effect(long long num, Tile target);  // a fireball, then its damage
    void play_reduce_effect(long long num, Tile target, bool byStone = false);
    void play_arrow(Tile origin);       // points at a building
    void play_area_guide(Tile origin);  // marks a stretch of land

private:
    std::string land() const override;
    void onCreate(stage::Node& root) override;
    void onCreated() override;
    void onLookAt(Tile bigTileIndex, stage::Vec2 position) override;
    void onMapUpdate(const Value& answer) override;
    bool isOver() const override;
    void refreshArmies() override;
    bool decidesBattles() const override;
    void onBattleUntold() override;
    stage::Rect noticesPlace() const override;

    stage::NodePtr createBody(int piece, const BuildServerData& build, const data::Map_Element& row) override;
    ElementDress createDress(const BuildServerData& build, const data::Map_Element& row) override;
    MarchTroops createTroops(const QueueServerData& march, const MarchWay& way) override;
    stage::NodePtr createMenu(const BuildServerData& build) override;
    stage::NodePtr createMenu(const QueueServerData& march) override;

    void placeNewcomer();
    void onMapEvent(const Value& event);
    void updateFog();
    stage::Vec2 middleOf(Tile origin) const;

    int m_currentMapType = 0;
    std::vector<Tile> fallen_;  // gates and ladders that were told of since the last reply
    bool knowsPlayer_ = false;  // a reply to this map has told of him
    bool rereads_ = false;      // the battle's record is being asked for
};

struct GuildWarMap : BattleMap {
    GuildWarMap() : BattleMap(War::guild) {}
};
struct CityBattleMap : BattleMap {
    CityBattleMap() : BattleMap(War::city) {}
};
inline GuildWarMap* g_guildWarMap = nullptr;
inline CityBattleMap* g_cityBattleMap = nullptr;

BattleMap& battleMap(War war);

// The whole of a map as a diamond in a picture twice as wide as high, for `out_bigTileIndex_2_position`.
std::string strategicMapPicture(War war, int mapType);

// "S12 ": the server that a player or guild of that id comes from.
std::string getServerPreName(long long id);
