/*
 * Instantiates rowsOf for Item and the records around it, such as Drop, Use and Chest.
 */
#include "data/items.h"

#include "data/fields.h"

namespace data {

template Rows rowsOf<Drop>();
template Rows rowsOf<Item>();
template Rows rowsOf<Item_Combine>();
template Rows rowsOf<Use>();
template Rows rowsOf<Item_acceleration>();
template Rows rowsOf<Chest>();

}  // namespace data
