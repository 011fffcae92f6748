#include "data/troops.h"

#include "data/fields.h"

namespace data {

template Fields fieldsOf<Equipment>();
template Fields fieldsOf<Equip_master>();
template Fields fieldsOf<Equip_skill>();
template Fields fieldsOf<Soldier>();
template Fields fieldsOf<Trap>();

}  // namespace data
