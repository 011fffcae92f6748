/*
 * Instantiates the field list of SpyReport explicitly, in this one place.
 */
#include "game/battle/spyReport.h"

#include "data/fields.h"

template data::Fields data::fieldsOf<SpyReport>();
