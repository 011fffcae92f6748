#include "data/tasks.h"

#include "data/fields.h"

namespace data {

template Fields fieldsOf<Mission>();
template Fields fieldsOf<Secretary>();
template Fields fieldsOf<Score>();
template Fields fieldsOf<Power>();
template Fields fieldsOf<Vip>();
template Fields fieldsOf<Vip_Exp_Daily>();
template Fields fieldsOf<Vip_Privilege>();

}  // namespace data
