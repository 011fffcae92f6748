/*
 * Explicitly instantiates data::fieldsOf for the battle and scout report records, so that other
 * translation units can link against the definitions.
 */
#include "data/fields.h"
#include "game/mail/battleReport.h"
#include "game/mail/spyReport.h"

template data::Fields data::fieldsOf<BattleReportData>();
template data::Fields data::fieldsOf<BattleSideData>();
template data::Fields data::fieldsOf<BattleUnitData>();
template data::Fields data::fieldsOf<SpyReportData>();
template data::Fields data::fieldsOf<SpiedCount>();
