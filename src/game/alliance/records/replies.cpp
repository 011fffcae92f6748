/*
 * Explicitly instantiates data::fieldsOf for four record types, so that their code is emitted
 * here.
 */
#include "data/fields.h"
#include "game/alliance/allianceReplies.h"

template data::Fields data::fieldsOf<FoundPlayer>();
template data::Fields data::fieldsOf<DonorRank>();
template data::Fields data::fieldsOf<PlayerGuildDonate>();
template data::Fields data::fieldsOf<DonateState>();
