#include "data/settings.h"

#include "data/fields.h"

namespace data {

template Fields fieldsOf<Starting>();
template Fields fieldsOf<Error_code>();
template Fields fieldsOf<Android_Channel>();
template Fields fieldsOf<Sensitive_word>();

}  // namespace data
