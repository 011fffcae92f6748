/*
 * Explicitly instantiates `data::fieldsOf` for the record types of kingReplies.h, so their
 * definitions are emitted in one place.
 */
#include "data/fields.h"
#include "game/king/kingReplies.h"

template data::Fields data::fieldsOf<GuildKingPoint>();
template data::Fields data::fieldsOf<KingTownInfo>();
template data::Fields data::fieldsOf<KingTownArmy>();
template data::Fields data::fieldsOf<PastKing>();
template data::Fields data::fieldsOf<JobHolder>();
template data::Fields data::fieldsOf<Candidate>();
