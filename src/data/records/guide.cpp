#include "data/guide.h"

#include "data/fields.h"

namespace data {

template Fields fieldsOf<Guide>();
template Fields fieldsOf<GuideSteps>();
template Fields fieldsOf<Guide_tigger>();

}  // namespace data
