#include "data/shops.h"

#include "data/fields.h"

namespace data {

template Fields fieldsOf<Quick_money>();
template Fields fieldsOf<Astrology>();
template Fields fieldsOf<Wheel>();
template Fields fieldsOf<Shop>();
template Fields fieldsOf<Quick_bug>();
template Fields fieldsOf<Market>();

}  // namespace data
