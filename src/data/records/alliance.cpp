/*
 * Instantiates rowsOf for Alliance and the records whose names begin with it, from science and
 * shop to matches and their drops, so that other source files can link to it.
 */
#include "data/alliance.h"

#include "data/fields.h"

namespace data {

template Rows rowsOf<Alliance>();
template Rows rowsOf<Alliance_science>();
template Rows rowsOf<Alliance_build>();
template Rows rowsOf<Alliance_starting>();
template Rows rowsOf<Alliance_shop>();
template Rows rowsOf<Alliance_flag>();
template Rows rowsOf<Alliance_quest>();
template Rows rowsOf<Alliance_build_description>();
template Rows rowsOf<Alliance_Match>();
template Rows rowsOf<Alliance_Match_Type>();
template Rows rowsOf<Alliance_Match_Point_drop>();
template Rows rowsOf<Alliance_Match_chest_drop>();

}  // namespace data
