/*
 * Instantiates the field lists of the arena's report and ranking types.
 */
#include "game/arena/replies.h"

#include "data/fields.h"

template data::Fields data::fieldsOf<arena::PkReport>();
template data::Fields data::fieldsOf<arena::PkRanked>();
