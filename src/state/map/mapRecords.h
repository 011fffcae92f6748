#pragma once
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "core/json.h"

// The server's records of a map: elements that stand on it, marches, and the players and alliances that own them. Maps
// hold them by id.

struct m_MapBuildStatus {
    enum { build = 0, normal = 1 };  // under construction; finished
};

// An element: a castle, field, monster or building on a map.
struct BuildServerData {
    long long id{};
    int map_element_id{}, map_element_origin_id{};  // row of Map_Element, and its kind (m_MapOriginType)
    int x{}, y{};                                   // origin: the lowest of its tiles
    long long player_id{}, guild_id{};              // owner, or 0
    int camp_id{};                                  // camp that owns it in the city battle
    int status{};                                   // m_MapBuildStatus
    long long durability{}, max_durability{};
    long long build_time{};  // when the present work on its durability began
    double resource{};       // amount left in a field
    long long rowversion{};  // grows with each change
    // The guards of a town in the war for the throne.
    struct Guard {
        int npc_id{};
        long long npc_num{};
    };
    std::optional<Guard> KingTown;
    // Only on battle maps:
    int area{}, section{}, player_num{};
    long long recover_time{}, attack_time{}, attack_cd{};
};

// A march: an army on its way, or at work where it stands.
struct QueueServerData {
    long long id{}, player_id{}, guild_id{};
    int camp_id{};
    long long army_id{}, parent_queue_id{};  // each may be 0; for a rally's member, the parent is the leader's march
    int type{};                              // QueueTypes, or BattleQueueTypes on a battle map
    int from_x{}, from_y{}, to_x{}, to_y{};
    long long from_map_id{}, to_map_id{};  // elements at both ends, or 0
    long long create_time{}, end_time{};   // start and end of this part of the way, in seconds
    long long rowversion{};
    std::map<int, int> army_type;  // general_original_id -> kind of soldiers

    struct SpeedUp {
        long long time{};
        int itemId{};
        double cutsecond{};
    };
    struct Accelerated {
        double second{};                          // duration of the way without items, in seconds
        std::optional<std::vector<SpeedUp>> log;  // used items in their order; may be an empty list
    };
    Accelerated accelerate_info;
    struct Work {
        double speed{};  // amount gathered each minute in a field, each hour in a stronghold
    };
    Work target_info;

    // Whether the army works at the place where it stands.
    bool isFixedPoint() const { return from_x == to_x && from_y == to_y; }
};

struct MapPlayer {
    long long id{};
    std::string nick;
    int x{}, y{};  // the player's castle
    int rank_title{}, job{}, hsb{};
    int avoid_battle{};  // 1 while shielded
    long long avoid_battle_time{};
    int is_in_cross{};  // 1 while away in the guild war
    long long fire_end_time{};
    long long wall_durability{}, wall_durability_max{};  // battle maps only
};

struct MapGuild {
    long long id{};
    std::string short_name;
    int icon_id{}, camp_id{};
};

// An element at one end of a march, which may stand far outside the view.
struct MapEnd {
    int map_element_id{};
    long long player_id{}, guild_id{};
    int camp_id{};
};

// The two halves of an answer about a map: elements, and marches.
struct AreaDatas {
    std::map<long long, BuildServerData> Map;
    std::map<long long, MapPlayer> Player;
    std::map<long long, MapGuild> Guild;
};
struct QueueDatas {
    std::map<long long, QueueServerData> Queue;
    std::map<long long, MapPlayer> Player;
    std::map<long long, MapGuild> Guild;
    std::map<long long, MapEnd> MapElement;

    bool touchesStronghold(const QueueServerData& march) const;  // the march starts or ends at a stronghold
};

// Row of Map_Element that shows the player's castle, by the level of the main hall; 0 if there is none.
int getMyHome_mapElementID();

// When the present work on an alliance building ends. `x` and `y` are its origin.
std::optional<long long> getBuildOrRepairTime(const QueueDatas& marches, int x, int y, int kind);
