/*
 * Instantiates the field lists of the wars' reply records, so that other files can link to them.
 */
#include "game/wars/warReplies.h"

#include "data/fields.h"

template data::Fields data::fieldsOf<CrossMatchRecord>();
template data::Fields data::fieldsOf<FormationSkillEntry>();
template data::Fields data::fieldsOf<FormationRecord>();
template data::Fields data::fieldsOf<CampScoreAward>();
