#pragma once
#include <map>
#include <vector>

#include "game/world/MapLayer.h"
#include "state/war/WarMode.h"

class WarState;

// The map of the guild war or of the city battle: the engine of the world map with a siege on it. `changeBattleScene`
// opens it.
class BattleMap : public MapLayer {
public:
    explicit BattleMap(War war);

    const WarMode& mode;
    WarState& war() const;

    MapSide side() const override;
    int getCurrentMapType() const { return shown() ? m_currentMapType : 0; }  // 0 while not shown

    // ---- the elements on the map; pointers are valid until the next reply
    const BuildServerData* getSpBuildDataBy_xy(int x, int y) const;  // the element with this origin tile
    bool isBroken(const SiegePlace* gate) const;                     // also knows pushes that came after the last reply
    bool isHeld(const SiegePlace* ladder) const;                     // likewise; true once the ladder is climbed
    std::vector<const BuildServerData*> getSelfGuildPlayerBuilds() const;  // the homes of the player's side
    // The guild or camp of a player who has had a home on this map, even if it has fallen; 0 for any other player.
    long long sideOf(long long player) const;
    int getOccupationCampBySecionId(int section) const;                 // camp with the most homes there; 0 for a tie
    std::optional<long long> getYunTiProgressTime(int x, int y) const;  // end of the climb on that ladder

    // ---- effects that end by themselves. Each is shown at the middle of the element with this origin tile, or at the
    // middle of a home's ground if nothing stands there
    void play_fire_attack_effect(long long num, Tile target);  // a fireball, then its damage
    void play_reduce_effect(long long num, Tile target, bool byStone = false);
    void play_arrow(Tile origin);       // points at a building
    void play_area_guide(Tile origin);  // marks an area of the land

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
    std::map<long long, long long> sides_;  // guild or camp of each player who has had a home on this map
    std::vector<Tile> fallen_;              // gates and ladders that fell since the last reply, according to pushes
    bool knowsPlayer_ = false;              // a reply to this map has brought the player's record
    bool rereads_ = false;                  // a request for the battle's record is under way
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

// The picture of a whole map, drawn as a diamond and twice as wide as high. `out_bigTileIndex_2_position` places tiles
// on it.
std::string strategicMapPicture(War war, int mapType);

// The server of the player or guild with this id, as "S12 ".
std::string getServerPreName(long long id);
