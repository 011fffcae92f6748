/*
 * Instantiates rowsOf for Soldier, Trap and the equipment records; generalPower looks up
 * Equipment.
 */
#include "data/troops.h"

#include "data/fields.h"

namespace data {

template Rows rowsOf<Equipment>();
template Rows rowsOf<Equip_master>();
template Rows rowsOf<Equip_skill>();
template Rows rowsOf<Soldier>();
template Rows rowsOf<Trap>();

}  // namespace data
