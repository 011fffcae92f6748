/*
 * Instantiates the field descriptions of the reply structs, the nested bonus included.
 */
#include "data/fields.h"
#include "game/defence/defenceReplies.h"

template data::Fields data::fieldsOf<SeenUnit>();
template data::Fields data::fieldsOf<IncomingMarch>();
template data::Fields data::fieldsOf<IncomingMarch::Bonus>();
template data::Fields data::fieldsOf<HelpArmy>();
