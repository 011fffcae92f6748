#include "data/fields.h"
#include "game/world/mapRecords.h"

template data::Fields data::fieldsOf<AreaDatas>();
template data::Fields data::fieldsOf<QueueDatas>();
