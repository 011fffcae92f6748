/*
 * Instantiates rowsOf for Shoot and the Time_Limit_Match records, for other files to link.
 */
#include "data/contests.h"

#include "data/fields.h"

namespace data {

template Rows rowsOf<Shoot>();
template Rows rowsOf<Time_Limit_Match>();
template Rows rowsOf<Time_Limit_Match_Type>();
template Rows rowsOf<Time_Limit_Match_Point_drop>();

}  // namespace data
