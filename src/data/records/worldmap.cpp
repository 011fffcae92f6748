#include "data/worldmap.h"

#include "data/fields.h"

namespace data {

template Fields fieldsOf<Map_Element>();
template Fields fieldsOf<Map_build_menu>();
template Fields fieldsOf<Marching_troops_menu>();
template Fields fieldsOf<Collection_drop>();
template Fields fieldsOf<Npc>();
template Fields fieldsOf<Resource_refresh>();
template Fields fieldsOf<Monster_cycle>();
template Fields fieldsOf<Boss_refresh>();
template Fields fieldsOf<Boss_npc_drop>();
template Fields fieldsOf<Robot_refresh>();
template Fields fieldsOf<Huangjin_Attack_Mob>();

}  // namespace data
