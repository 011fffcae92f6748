/*
 * Instantiates data::fieldsOf for the records of battles and city wars. These are definitions, not
 * declarations: each makes the compiler emit one function in this file, and the same line in a
 * second file would break the one-definition rule.
 */
#include "data/fields.h"
#include "state/CityBattleMode.h"
#include "state/war/warRecords.h"

template data::Fields data::fieldsOf<BattleInfo>();
template data::Fields data::fieldsOf<TopPlayer>();
template data::Fields data::fieldsOf<BattlePlayer>();
template data::Fields data::fieldsOf<BattleSide>();
template data::Fields data::fieldsOf<BattleMasterSkill>();
template data::Fields data::fieldsOf<CatapultInfo>();
template data::Fields data::fieldsOf<FirstCityBattle>();
template data::Fields data::fieldsOf<CityRoundInfo>();
template data::Fields data::fieldsOf<CitySignUp>();
template data::Fields data::fieldsOf<CitySignInfo>();
template data::Fields data::fieldsOf<CityOccupation>();
template data::Fields data::fieldsOf<CityBattleRank>();
template data::Fields data::fieldsOf<CityBattleScience>();
