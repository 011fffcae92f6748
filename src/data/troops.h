#pragma once
#include <vector>

#include "data/buffs.h"
#include "data/values.h"

// Soldiers and traps, and the equipment of generals and of the lord.
namespace data {

struct Equipment {  // res/data/Equipment.json
    int id{};       // series * 100 + stars
    int priority{}, item_original_id{}, equip_name{}, description{};
    int equip_type{};  // 0 forge material, 1 weapon, 2 armour, 3 accessory, 4 mount
    int star_level{}, max_star_level{}, quality_id{};
    int force{}, intelligence{}, governing{}, charm{}, political{};
    int min_general_level{};
    Ints equip_skill_id;
    int equip_icon{}, recast{}, recast_cost{}, decomposition{};
    // kinds: 1 item, 2 equipment, 3 silver; for silver the second number is the amount.
    std::vector<DropTriple> consume;
    int target_equip{}, power{};
    Ints get_path;
    int target_unlock{}, combat_skill_id{}, battle_skill_id{}, skill_level{};
};

struct Equip_master {  // res/data/Equip_master.json
    int id{}, priority{}, item_original_id{}, equip_name{}, description{}, quality_id{}, min_master_level{};
    Ints equip_skill_id;
    int power{}, equip_icon{}, type{}, selldrop{};
};

struct Equip_skill {  // res/data/Equip_skill.json
    int id{};
    Ints skill_buff_id;
    int skill_description{}, num{}, min{}, max{};
    int equip_arm_type{};  // 1 to 4: the soldier type that it supports; 5: a garrison skill
    int equip_arm_description{};
    Ints equipment_active_on_build;
};

struct Soldier {  // res/data/Soldier.json
    int id{}, soldier_name{}, type_name{};
    int arm_type{};  // soldier type t has the sub-kinds 2t - 1 and 2t
    int soldier_level{}, soldier_type{};
    int img_level{}, img_head{}, img_portrait{}, img_type{}, soldier_introduction{}, soldier_intro{};
    int attack{}, defense{}, life{}, distance{}, speed{}, weight{};
    Ints add_buff;
    std::vector<Pair> cost, rescue_cost;
    int upgrade_id{};
    std::vector<Pair> upgrade_cost;
    int consumption{}, power{};  // per ten thousand
    int train_time{}, rescue_time{}, skill_1{}, skill_2{}, skill_3{}, need_build_id{};
    int gem_cost{};         // price for ten thousand soldiers
    int rescue_gem_cost{};  // price for two thousand soldiers
};

struct Trap {  // res/data/Trap.json
    int id{}, trap_type{}, trap_name{}, description{}, img_level{}, img_head{}, img_portrait{}, need_build_id{},
        level{};
    int atk{}, distance{};
    std::vector<Pair> cost;
    int cost_gem{}, train_time{}, power{};
};

// The strongest soldier of a sub-kind that a camp with that building config id trains, or nothing.
const Soldier* bestSoldier(int armType, int campBuildId);

// The strongest trap of a kind that a workshop with that building config id makes, or nothing.
const Trap* bestTrap(int trapType, int workshopBuildId);

// The soldier or trap that a building with that config id unlocks, or nothing.
const Soldier* soldierOpenedBy(int buildId);
const Trap* trapOpenedBy(int buildId);

// Seconds for building one trap. Includes the buff and the workshop's own speed, both in ten thousandths.
double trapSeconds(const Trap& trap, BuffValue speed, int workshopSpeed);

// The largest number of soldiers in one order. `food` is the farms' hourly surplus, `eaten` the hourly need of a
// soldier.
int trainingLimit(double food, double eaten, int campLimit);

// The largest number of traps in one order: they must fit, and take no more than four hours.
int trapLimit(int room, double secondsEach);

// Prices in gems for finishing an order of n at once, for healing n at once, and for the remaining seconds of a running
// order.
int trainingGems(int gemCost, int n);
int healingGems(const Soldier& soldier, int n);
int gemsForSecondsLeft(double seconds);

// The number of soldiers that can be upgraded. `food` is the farms' hourly surplus; `now` and `next` are the hourly
// needs of one soldier before and after.
int upgradeLimit(int held, double food, double now, double next);

// Price in silver of an upgrade, after two reductions (fractions of 1).
int silverToAdvance(const Equipment& equipment, double buffCut, double smithyCut);

// Silver from breaking a piece up, with two additions (fractions of 1).
int silverFromDecomposing(int amount, double buffExtra, double smithyExtra);

// The soldier type that a general's own weapon supports; 0 without one.
int favouredArm(int generalItemId);

}  // namespace data
