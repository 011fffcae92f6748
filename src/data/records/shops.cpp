/*
 * Instantiates rowsOf for the shop records, Wheel and Astrology included, for other files to link.
 */
#include "data/shops.h"

#include "data/fields.h"

namespace data {

template Rows rowsOf<Quick_money>();
template Rows rowsOf<Astrology>();
template Rows rowsOf<Wheel>();
template Rows rowsOf<Shop>();
template Rows rowsOf<Quick_bug>();
template Rows rowsOf<Market>();

}  // namespace data
