/*
 * Explicitly instantiates `data::fieldsOf` for `BattleLogEntry`, so other sources can link to it.
 */
#include "game/warhall/battleLog.h"

#include "data/fields.h"

template data::Fields data::fieldsOf<BattleLogEntry>();
