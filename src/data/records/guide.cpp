/*
 * Instantiates rowsOf for the guide records, for other files to link.
 */
#include "data/guide.h"

#include "data/fields.h"

namespace data {

template Rows rowsOf<Guide>();
template Rows rowsOf<GuideSteps>();
template Rows rowsOf<Guide_tigger>();

}  // namespace data
