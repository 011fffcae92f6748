/*
 * Instantiates data::fieldsOf for the three records of the server's replies.
 */
#include "data/fields.h"
#include "game/mapwindows/mapReplies.h"

template data::Fields data::fieldsOf<FoundNpc>();
template data::Fields data::fieldsOf<MarchingArmy>();
template data::Fields data::fieldsOf<ItemBuff>();
