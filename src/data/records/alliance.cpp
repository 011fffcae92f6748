#include "data/alliance.h"

#include "data/fields.h"

namespace data {

template Fields fieldsOf<Alliance>();
template Fields fieldsOf<Alliance_science>();
template Fields fieldsOf<Alliance_build>();
template Fields fieldsOf<Alliance_starting>();
template Fields fieldsOf<Alliance_shop>();
template Fields fieldsOf<Alliance_flag>();
template Fields fieldsOf<Alliance_quest>();
template Fields fieldsOf<Alliance_build_description>();
template Fields fieldsOf<Alliance_Match>();
template Fields fieldsOf<Alliance_Match_Type>();
template Fields fieldsOf<Alliance_Match_Point_drop>();
template Fields fieldsOf<Alliance_Match_chest_drop>();

}  // namespace data
