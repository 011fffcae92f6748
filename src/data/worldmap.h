#pragma once
#include <string>
#include <vector>

#include "data/values.h"

// The elements of the world map and of the two battle maps, the ring menus over them, the monsters, and the rules by
// which the server places things.
namespace data {

struct Tables;

// The kinds of map elements (`origin_id`) on the world map and the guild-war map.
struct m_MapOriginType {
    enum : int {
        guild_fort = 1,
        guild_tower = 2,
        guild_gold = 3,
        guild_food = 4,
        guild_wood = 5,
        guild_stone = 6,
        guild_iron = 7,
        guild_cache = 8,
        world_gold = 9,
        world_food = 10,
        world_wood = 11,
        world_stone = 12,
        world_iron = 13,
        monster_small = 14,
        player_home = 15,
        king_castle = 16,
        monster_boss = 17,
        camp_middle = 18,
        camp_low = 19,
        scenery = 20,
        heshibi = 21,
        stronghold = 22,
        guild_war_gongchengchui = 301,
        guild_war_gate = 302,
        guild_war_chuangnu = 303,
        guild_war_yunti = 304,
        guild_war_toushiche = 305,
        guild_war_base_camp = 306,
        guild_war_wall = 307,
        guild_war_fuhuodian = 308,
    };
};

// The kinds that have other numbers on the city-battle maps. 306 to 308 are the same there.
struct CityBattleOriginType {
    enum : int {
        guild_war_gate = 401,
        guild_war_gongchengchui = 402,
        guild_war_yunti = 403,
        guild_war_toushiche = 404,
        guild_war_chuangnu = 405,
        player_home = 406,
    };
};

// Ids of map elements.
enum : int {
    kFortElement = 101,
    kTowerElement = 201,
    kFirstCastleElement = 1501,
    kBossElements = 1700,  // + the boss level
    kJadeElement = 1901,
    kStrongholdElement = 2001,
    kRespawnElement = 30801,
};
constexpr int kBossNpcs = 40000;  // + the boss level

// A tile relative to the element's origin tile.
struct TileOffset {
    int dx{}, dy{};
    bool operator==(const TileOffset&) const = default;
};

struct Map_Element {  // res/data/Map_Element.json
    int id{}, name{}, origin_id{}, level{}, max_count{};
    int alliance_type{};  // 1 to 4: page of the alliance buildings; 6 monster, 12 boss, 13 jade seal
    int lattice{}, need_level{};
    std::vector<TileOffset> x_y;
    int range{};
    Ints img, img_self, img_enemy;  // a sprite for each tile of x_y; for a monster the frames of its resting animation
    int img_atk{}, img_death{};
    Ints alliance_death;
    int image_lv_back{};
    std::string element_lv_show;  // "least,most,sprite,..." by the remaining amount
    Ints lv_xy;
    int alliance_img{}, img_mail{};
    Ints imy_help, desc_help;
    int help_type_id{}, img_boss_head{};
    int starting_num{}, max_num{}, max_res{}, collection{};
    int description{}, max_stationed{}, max_construction{};
    int build_atk{};
    Ints build_skill;
    int npc_id{};
    double build_zoom = 1;
    int anim_time = 2;  // number of rounds in an attack
    int anim_reversal{};
    std::string anim_reversal_name;
};

struct Map_build_menu {  // res/data/Map_build_menu.json
    int id{};            // kind of an element, or kBattleHomeMenu
    Ints build_menu_1, build_menu_2, build_menu_3, build_menu_4, build_menu_5, build_menu_6, build_menu_7, build_menu_8,
        build_menu_9, build_menu_10;
};

struct Marching_troops_menu {  // res/data/Marching_troops_menu.json
    int id{};                  // 1 an empty tile, 2 a march
    Ints build_menu_1, build_menu_2, build_menu_3, build_menu_4, build_menu_5, build_menu_6, build_menu_7, build_menu_8,
        build_menu_9, build_menu_10, build_menu_11, build_menu_12, build_menu_13;
};

struct Collection_drop {  // res/data/Collection_drop.json
    int id{}, collection_min{}, collection_max{};
    Ints collection_drop;
};

// The kinds of rewards that a monster leaves, without their amounts.
struct DropKind {
    int type{}, id{};
    bool operator==(const DropKind&) const = default;
};

struct Npc {  // res/data/Npc.json
    int id{}, monster_type{}, monster_name{}, monster_desc{}, monster_lv{}, attack{}, defense{};
    int life{}, number{};
    Ints drop;
    int img{}, img_mail{}, precondition{}, power{}, hp_ratio{};
    std::vector<DropKind> drop_show;
    int recommand_power{};
};

struct Resource_refresh {  // res/data/Resource_refresh.json
    int id{}, distance_max{}, map_element_id{}, weight{};
};

struct Monster_cycle {  // res/data/Monster_cycle.json
    int id{}, day{}, monster_id{}, weight{}, ifrespawn{};
};

struct Boss_refresh {  // res/data/Boss_refresh.json
    int id{}, day{}, boss_id{}, weight{}, ifrespawn{};
};

struct Boss_npc_drop {  // res/data/Boss_npc_drop.json
    int id{}, npc_id{}, damage_min{}, damage_max{};
    Ints boss_drop;
};

struct Robot_refresh {  // res/data/Robot_refresh.json
    int id{}, build_level{};
    std::vector<Pair> troop;
    int day_start{}, day_end{};
};

struct SoldierGroup {
    int soldier{}, count{};
    bool operator==(const SoldierGroup&) const = default;
};

struct Huangjin_Attack_Mob {  // res/data/Huangjin_Attack_Mob.json
    int id{};                 // number of the wave
    std::vector<SoldierGroup> type_and_count;
    int power_score_rate{}, drop{};
};

// The castle on the map for a main hall of that level, or nothing.
const Map_Element* castleElement(int hallLevel);

// The sprite behind the level number. `resource` is the remaining amount of a resource field.
int levelPlate(const Map_Element& element, double resource);

// Number of tiles along one side of the element's square.
int footprintSide(const Map_Element& element);

// Number of tiles by which a territory extends from the origin tile, towards smaller and towards larger coordinates.
struct Reach {
    int down{}, up{};
    bool operator==(const Reach&) const = default;
};
Reach territory(const Map_Element& element);

// The monster level that a player must have beaten before this monster or boss can be attacked.
int levelToBeatFirst(const Map_Element& element, const Npc& npc);

// Power of a town garrison with that number of monsters.
long long garrisonPower(const Npc& npc, long long count);

// The remaining life of a boss, in whole percent.
int bossLife(const Npc& boss, long long durability);

// The buttons of a ring menu; empty for an unknown kind or key.
constexpr int kBattleHomeMenu = 99999;  // key for castles of players on both battle maps
const Ints& elementMenu(int kind, int key);
const Ints& emptyTileMenu(bool allianceManager);
const Ints& marchMenu(int key);

}  // namespace data
