/*
 * Instantiates rowsOf for the Master, Science and Talent records, among others, which research.cpp
 * looks up.
 */
#include "data/research.h"

#include "data/fields.h"

namespace data {

template Rows rowsOf<Master>();
template Rows rowsOf<Master_attribute>();
template Rows rowsOf<Res_head>();
template Rows rowsOf<Master_skill>();
template Rows rowsOf<Science>();
template Rows rowsOf<Talent>();

}  // namespace data
