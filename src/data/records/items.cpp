#include "data/items.h"

#include "data/fields.h"

namespace data {

template Fields fieldsOf<Drop>();
template Fields fieldsOf<Item>();
template Fields fieldsOf<Item_Combine>();
template Fields fieldsOf<Use>();
template Fields fieldsOf<Item_acceleration>();
template Fields fieldsOf<Chest>();

}  // namespace data
