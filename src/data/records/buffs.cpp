#include "data/buffs.h"

#include "data/fields.h"

namespace data {

template Fields fieldsOf<Buff>();
template Fields fieldsOf<Buff_temp>();
template Fields fieldsOf<Treasure_Buff>();

}  // namespace data
