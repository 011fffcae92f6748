/*
 * Instantiates rowsOf for Mission, Score, Power and the Vip records, among others, for other files
 * to link.
 */
#include "data/tasks.h"

#include "data/fields.h"

namespace data {

template Rows rowsOf<Mission>();
template Rows rowsOf<Secretary>();
template Rows rowsOf<Score>();
template Rows rowsOf<Power>();
template Rows rowsOf<Vip>();
template Rows rowsOf<Vip_Exp_Daily>();
template Rows rowsOf<Vip_Privilege>();

}  // namespace data
