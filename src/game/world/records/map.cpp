/*
 * Instantiates data::fieldsOf for the map's area and march records.
 */
#include "data/fields.h"
#include "state/map/mapRecords.h"

template data::Fields data::fieldsOf<AreaDatas>();
template data::Fields data::fieldsOf<QueueDatas>();
