/*
 * Instantiates rowsOf for what stands on the world map and its menus, and for the refresh and drop
 * records, so that other files can link to it.
 */
#include "data/worldmap.h"

#include "data/fields.h"

namespace data {

template Rows rowsOf<Map_Element>();
template Rows rowsOf<Map_build_menu>();
template Rows rowsOf<Marching_troops_menu>();
template Rows rowsOf<Collection_drop>();
template Rows rowsOf<Npc>();
template Rows rowsOf<Resource_refresh>();
template Rows rowsOf<Monster_cycle>();
template Rows rowsOf<Boss_refresh>();
template Rows rowsOf<Boss_npc_drop>();
template Rows rowsOf<Robot_refresh>();
template Rows rowsOf<Huangjin_Attack_Mob>();

}  // namespace data
