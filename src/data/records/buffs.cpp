/*
 * Instantiates rowsOf for the three buff records, for other files to link.
 */
#include "data/buffs.h"

#include "data/fields.h"

namespace data {

template Rows rowsOf<Buff>();
template Rows rowsOf<Buff_temp>();
template Rows rowsOf<Treasure_Buff>();

}  // namespace data
