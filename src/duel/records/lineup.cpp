/*
 * Instantiates `data::fieldsOf` for `PkLineup`, so other sources can link to it.
 */
#include "duel/lineup.h"

#include "data/fields.h"

template data::Fields data::fieldsOf<duel::PkLineup>();
