#include "data/research.h"

#include "data/fields.h"

namespace data {

template Fields fieldsOf<Master>();
template Fields fieldsOf<Master_attribute>();
template Fields fieldsOf<Res_head>();
template Fields fieldsOf<Master_skill>();
template Fields fieldsOf<Science>();
template Fields fieldsOf<Talent>();

}  // namespace data
