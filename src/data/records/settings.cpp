/*
 * Instantiates rowsOf for four unrelated records, from Starting to Sensitive_word, for other files
 * to link.
 */
#include "data/settings.h"

#include "data/fields.h"

namespace data {

template Rows rowsOf<Starting>();
template Rows rowsOf<Error_code>();
template Rows rowsOf<Android_Channel>();
template Rows rowsOf<Sensitive_word>();

}  // namespace data
