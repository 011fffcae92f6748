/*
 * Instantiates fieldsOf for StationedPlayer here, so that other translation units can link to it.
 */
#include "data/fields.h"
#include "state/StationedPlayer.h"

template data::Fields data::fieldsOf<StationedPlayer>();
