/*
 * Explicitly instantiates data::fieldsOf for the three entry types of the rankings.
 */
#include "data/fields.h"
#include "game/rankings/RankMode.h"

template data::Fields data::fieldsOf<RankEntry>();
template data::Fields data::fieldsOf<CrossKillEntry>();
template data::Fields data::fieldsOf<CrossResultEntry>();
