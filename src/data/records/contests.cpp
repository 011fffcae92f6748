#include "data/contests.h"

#include "data/fields.h"

namespace data {

template Fields fieldsOf<Shoot>();
template Fields fieldsOf<Time_Limit_Match>();
template Fields fieldsOf<Time_Limit_Match_Type>();
template Fields fieldsOf<Time_Limit_Match_Point_drop>();

}  // namespace data
