/*
 * Instantiates rowsOf for the Build records, for single buildings such as Embassy and Mill, and
 * for Cost, whose rows the price functions turn into amounts.
 */
#include "data/buildings.h"

#include "data/fields.h"

namespace data {

template Rows rowsOf<Build>();
template Rows rowsOf<Build_position>();
template Rows rowsOf<Build_info>();
template Rows rowsOf<Build_buff_type>();
template Rows rowsOf<Build_skill>();
template Rows rowsOf<Build_menu>();
template Rows rowsOf<Build_menu_type>();
template Rows rowsOf<Output_type>();
template Rows rowsOf<Cost>();
template Rows rowsOf<Embassy>();
template Rows rowsOf<Hoard>();
template Rows rowsOf<Library>();
template Rows rowsOf<Mill>();
template Rows rowsOf<Warehouse>();

}  // namespace data
