/*
 * Instantiates the field lists of the player's own records in one place.
 */
#include "data/fields.h"
#include "state/PlayerInfoData.h"
#include "state/PlayerMode.h"

template data::Fields data::fieldsOf<Player>();
template data::Fields data::fieldsOf<PlayerCitybattleDonate>();
template data::Fields data::fieldsOf<PlayerInfo>();
