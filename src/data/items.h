#pragma once
#include <utility>
#include <vector>

#include "data/values.h"

// Items that a player can own, and the contents of all rewards.
namespace data {

struct Tables;

struct DropEntry {
    int type{}, id{}, num{}, weight{};
};

struct Drop {  // res/data/Drop.json
    int id{}, drop_type{}, min_level{}, max_level{}, rate{}, drop_count{};
    std::vector<DropEntry> drop_data;
};

struct Item {  // res/data/Item.json
    int id{}, priority{};
    int item_original_id{};  // id of the family
    int item_name{}, item_num_show{};
    int item_type{};  // 1 resource, 2 usable, 3 material, 4 general token, 5 general soul, 6 equipment fragment
    int item_show_type{}, item_use_num{}, item_level_id{}, item_introduction{}, res_icon{}, rank{};
    Ints cash_in;
    int cash_out{}, button_type{};
    Ints drop;
    int item_acceleration{}, buff_type{}, duration{}, use_level{};
    int direct_price{};  // a tenth of the price in gems
    Ints get_path;
    int decomposition{};
};

struct Item_Combine {  // res/data/Item_Combine.json
    int id{};
    std::vector<DropTriple> consume;
    int target_equip{}, count{};
};

struct Use {  // res/data/Use.json
    int id{};
};

struct Item_acceleration {  // res/data/item_acceleration.json
    int id{}, type{}, item_num{};
};

struct Chest {  // res/data/Chest.json
    int id{}, chest_id{}, lv_min{}, lv_max{}, weight{};
    int type{};  // 1 a reward (`value` is a drop), 2 a multiplier
    int value{};
};

// The things in these drops at a level of the main building, in order. Throws for a drop without a row.
std::vector<DropTriple> expandDrops(const Ints& dropIds, int level);

// The resource (1 to 5) in a resource pack; 0 for other items.
int packedResource(const Item& item);

// Amount of stamina or experience in one potion.
int potionAmount(const Item& item);

// Seconds by which one item shortens a timer; 0 for other items.
int speedUpSeconds(const Item& item);

// Price in gems for a production boost without the item.
int boostGems(const Item& item);

// The items of some families, lowest priority first.
std::vector<const Item*> itemsOfFamilies(const Ints& families);

// Every level of a material, by id.
std::vector<const Item*> seriesOf(const Item& item);

// How many times a recipe can be made from the owned items.
int composeLimit(const Item_Combine& recipe, int owned);

// The total contents of these drops, each given as [drop id, times]. Equal things are added up, and limits on the level
// don't count. Used for decomposing and recasting.
std::vector<DropTriple> summedDrops(const std::vector<std::pair<int, int>>& drops);

// The cards of a pool, by rising id.
std::vector<const Chest*> cardsOf(int chestId);

void indexItems(const Tables& tables);

}  // namespace data
