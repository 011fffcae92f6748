#include "data/fields.h"
#include "game/territory/StationedPlayer.h"

template data::Fields data::fieldsOf<StationedPlayer>();
