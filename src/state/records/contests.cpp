#include "data/fields.h"
#include "state/CityBattleMode.h"
#include "state/huangjinNpcData.h"
#include "state/timeLimitMatchData.h"

template data::Fields data::fieldsOf<FirstCityBattle>();
template data::Fields data::fieldsOf<HuangjinNpcInfo>();
template data::Fields data::fieldsOf<LimitMatch>();
