#pragma once
#include <functional>
#include <span>
#include <string>
#include <vector>

#include "data/values.h"

// The home city: buildings by kind and level, their places and menus, their output, and every price.
namespace data {

struct Tables;

// Something that a new level unlocks. Kinds: 1 a soldier, 2 a trap, 3 a research, 4 a study slot, 5 a text.
struct Unlock {
    int kind{}, show_type{}, value{};
};

struct Build {  // res/data/Build.json
    int id{};   // kind * 1000 + level
    int build_name{}, origin_build_id{};
    int build_type{};  // 1 inside the walls, 2 a resource field
    int build_lv_sign{}, build_level{}, construction_time{};
    Ints pre_build_id;
    std::vector<Pair> cost;  // currency, amount
    int cost_item_id{}, cost_item_num{};
    int gem_cost{};  // a tenth of the price in gems
    int description{}, power{}, img{}, img_1{}, img_2{}, choose_img{};
    Ints build_drop;
    int hammer_img{}, cost_general{}, cost_general_open_level{}, general_exp{};
    std::vector<Pair> output;  // output type, value
    std::vector<Unlock> unlock;
    std::string x_y;
    Ints general_sort, build_menu_1, build_menu_2, build_menu_101, build_menu_3, need_buff_id;
    double build_zoom{};
    int storage_max{}, output_buff_id{}, need_general_attribute{};
    double ratio{};
    int build_lv_show{}, upgrade_soldier_id{}, original_soldier_id{};
};

struct Build_position {  // res/data/Build_position.json
    int id{};
    Ints build_id;
    int build_type{};
    Ints lvup_build_effect;
};

struct Build_info {  // res/data/Build_info.json
    int id{}, build_type{};
    Ints description;
};

struct Build_buff_type {  // res/data/Build_buff_type.json
    int id{};
    Ints buff_id;
    int name{}, dec{}, dec_start{}, res_up{}, res{}, res_down{};
    Ints link;
};

struct Build_skill {  // res/data/Build_skill.json
    int id{};
};

struct Build_menu {  // res/data/Build_menu.json
    int id{}, img{}, name{};
};

struct Build_menu_type {  // res/data/Build_menu_type.json
    int id{}, img{}, name{};
};

struct Output_type {  // res/data/Output_type.json
    int id{}, output_type{};
    int num_type{};  // 1: shown as a percentage
    int buff_id{};
    std::string buff_name;
    int plus_type{};  // how the buff raises a value: 1 by a fraction, 2 by a rate, 3 by a fixed amount
    int desc{}, information_title{}, need_general_attribute{};
};

struct Cost {  // res/data/Cost.json
    int id{}, cost_id{}, min_count{}, max_count{}, cost_type{}, cost_num{};
};

struct Embassy {  // res/data/Embassy.json
    int id{};
};

struct Hoard {  // res/data/Hoard.json
    int id{};
};

struct Library {  // res/data/Library.json
    int id{}, time{}, cost{}, rate{}, clear_time{};
};

struct Mill {  // res/data/Mill.json
    int id{}, item{}, time{}, level_min{}, level_max{};
};

struct Warehouse {  // res/data/Warehouse.json
    int id{}, build_id{}, gold{}, grain{}, wood{}, iron{}, stone{};
};

// The highest level of the player's buildings of a kind; 0 without one.
using LevelOfKind = std::function<int(int kind)>;

// The building of that kind and level, or null.
const Build* buildAt(int kind, int level);

// The same kind one level higher, or nothing at the top level.
const Build* nextLevel(const Build& build);

// The row for the construction of a kind, or nothing.
const Build* firstConstruction(int kind);

// The row with the prices for constructing `first`. A resource field is built at the main building's level.
const Build* constructionRow(const Build& first, int mainCityLevel);

// Whether the player owns the building that a building config id requires. An unknown id is never fulfilled.
bool ownsBuild(int configId, const LevelOfKind& levelOf);
bool ownsAllBuilds(const Ints& configIds, const LevelOfKind& levelOf);

// Whether something can be built on an empty place: the first condition of each possible building is fulfilled.
bool canBuildAt(const Build_position& place, const LevelOfKind& levelOf);

// The buttons of the ring menu in a menu status (1, 2, 3 or 101). At the top level there is no level-up button.
Ints ringMenu(const Build& build, int menuStatus);

// Price in gems for finishing a level at once.
int instantGems(const Build& build);

// The building's value of an output type; 0 without one.
int outputOf(const Build& build, int outputType);

// The addition of a buff with the value `buff` to an output of that size.
double outputBonus(const Output_type& type, double value, double buff);

// The addition of a stationed general to one output. `attribute` is the general's value that counts for this building,
// `equipSkills` are the skills of the general's equipment.
double stationedBonus(const Build& build, const Pair& output, double attribute, const Ints& equipSkills);

// The building level that an unlock belongs to, that of a camp or workshop; 0 for anything except soldiers and traps.
int unlockedBy(const Unlock& unlock);

// The rows of a cost, ordered by the number of the purchase; empty for an unknown cost.
std::span<const Cost* const> costRows(int costId);

// The row with the price of the purchase of that number, or nothing.
const Cost* costFor(int costId, int count);

// A group of eight products of the mill, available from a level of the main building on.
struct MillTier {
    int level_min{};
    std::vector<const Mill*> products;
};

// The tiers, lowest level first.
std::span<const MillTier> millTiers();

void indexBuildings(const Tables& tables);

}  // namespace data
