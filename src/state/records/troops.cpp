/*
 * Instantiates data::fieldsOf for generals, armies, soldiers, traps and equipment. The lines are
 * independent of each other, so their order has no effect on the result.
 */
#include "data/fields.h"
#include "state/ArmyMode.h"
#include "state/EquipmentlMode.h"
#include "state/GeneralMode.h"
#include "state/SoldierMode.h"

template data::Fields data::fieldsOf<PlayerGeneral>();
template data::Fields data::fieldsOf<PlayerArmy>();
template data::Fields data::fieldsOf<PlayerArmyUnit>();
template data::Fields data::fieldsOf<PlayerSoldier>();
template data::Fields data::fieldsOf<PlayerTrap>();
template data::Fields data::fieldsOf<PlayerSoldierInjured>();
template data::Fields data::fieldsOf<PlayerEquipment>();
