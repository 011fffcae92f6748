#include "data/fields.h"
#include "state/PlayerMode.h"
#include "state/playerInfoData.h"

template data::Fields data::fieldsOf<Player>();
template data::Fields data::fieldsOf<PlayerCitybattleDonate>();
template data::Fields data::fieldsOf<PlayerInfo>();
