#include "data/generals.h"

#include "data/fields.h"

namespace data {

template Fields fieldsOf<Gamble_general_soul>();
template Fields fieldsOf<General>();
template Fields fieldsOf<General_exp>();
template Fields fieldsOf<General_star>();
template Fields fieldsOf<General_condition_type>();
template Fields fieldsOf<General_total_stars>();
template Fields fieldsOf<Legion>();
template Fields fieldsOf<Pub>();
template Fields fieldsOf<General_recruit>();

}  // namespace data
