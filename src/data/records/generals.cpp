/*
 * Instantiates rowsOf for General, whose rows generalPower reads, and for the records around it,
 * such as Legion and Pub.
 */
#include "data/generals.h"

#include "data/fields.h"

namespace data {

template Rows rowsOf<Gamble_general_soul>();
template Rows rowsOf<General>();
template Rows rowsOf<General_exp>();
template Rows rowsOf<General_star>();
template Rows rowsOf<General_condition_type>();
template Rows rowsOf<General_total_stars>();
template Rows rowsOf<Legion>();
template Rows rowsOf<Pub>();
template Rows rowsOf<General_recruit>();

}  // namespace data
