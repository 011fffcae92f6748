/*
 * Instantiates data::fieldsOf for the contest records in one place, so that other sources can link
 * to it.
 */
#include "game/contests/replies.h"

#include "data/fields.h"

template data::Fields data::fieldsOf<contests::Archer>();
template data::Fields data::fieldsOf<contests::ArcheryRules>();
template data::Fields data::fieldsOf<contests::Shot>();
template data::Fields data::fieldsOf<contests::FoundItemEntry>();
template data::Fields data::fieldsOf<contests::MatchPlayer>();
