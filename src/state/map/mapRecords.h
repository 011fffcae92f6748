#pragma once
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "core/json.h"

// What the server tells of a map: what stands on it and who marches over it, with the players and alliances that these
// belong to. All of it is known by its id.

struct m_MapBuildStatus {
    enum { build = 0, normal = 1 };  // under construction; done
};

// What stands on a map.
struct BuildServerData {
    long long id{};
    int map_element_id{}, map_element_origin_id{};  // row of Map_Element, and its kind
    int x{}, y{};                                   // origin tile: of a large one the bottom tile
    long long player_id{}, guild_id{};              // 0: nobody's
    int camp_id{};                                  // whose it is in the city battle
    int status{};                                   // m_MapBuildStatus
    long long durability{}, max_durability{};
    long long build_time{};  // from here on the work on it adds durability
    double resource{};       // what is left in a field
    long long rowversion{};  // grows with each change
    // A town of the war for the throne: who guards it.
    struct Guard {
        int npc_id{};
        long long npc_num{};
    };
    std::optional<Guard> KingTown;
    // Battle maps only.
    int area{}, section{}, player_num{};
    long long recover_time{}, attack_time{}, attack_cd{};
};

// An army on its way or at work.
struct QueueServerData {
    long long id{}, player_id{}, guild_id{};
    int camp_id{};
    long long army_id{}, parent_queue_id{};  // 0: none; a rally's member names the leader's march
    int type{};                              // QueueTypes, or those of the battle maps
    int from_x{}, from_y{}, to_x{}, to_y{};
    long long from_map_id{}, to_map_id{};  // elements at both ends, or 0
    long long create_time{}, end_time{};   // of this stretch of the march
    long long rowversion{};
    std::map<int, int> army_type;  // general_original_id -> kind of soldiers he leads

    struct SpeedUp {
        long long time{};
        int itemId{};
        double cutsecond{};
    };
    struct Accelerated {
        double second{};                          // how long the march took before anybody sped it up
        std::optional<std::vector<SpeedUp>> log;  // in their order; an empty one counts as a log, too
    };
    Accelerated accelerate_info;
    struct Work {
        double speed{};  // of gathering: each minute in a field, each hour in a stronghold
    };
    Work target_info;

    // It works where it stands.
    bool isFixedPoint() const { return from_x == to_x && from_y == to_y; }
};

struct MapPlayer {
    long long id{};
    std::string nick;
    int x{}, y{};  // the castle
    int rank_title{}, job{}, hsb{};
    int avoid_battle{};  // 1: shielded until then
    long long avoid_battle_time{};
    int is_in_cross{};  // 1: away in the guild war
    long long fire_end_time{};
    long long wall_durability{}, wall_durability_max{};  // battle maps only
};

struct MapGuild {
    long long id{};
    std::string short_name;
    int icon_id{}, camp_id{};
};

// What a march starts from or heads for; it may stand far outside the view.
struct MapEnd {
    int map_element_id{};
    long long player_id{}, guild_id{};
    int camp_id{};
};

// The two halves of what a map knows.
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

    bool touchesStronghold(const QueueServerData& march) const;  // it starts at one or heads for one
};

// The castle that the player's main hall shows on the map, or 0.
int getMyHome_mapElementID();

// When the work on an alliance building on that tile ends; nothing when nobody works on it.
std::optional<long long> getBuildOrRepairTime(const QueueDatas& marches, int x, int y, int kind);
