/*
 * Makes the field table through which areaTemplate fills an AreaTemplate from its file.
 */
#include "data/fields.h"
#include "data/land.h"

template data::Fields data::fieldsOf<AreaTemplate>();
