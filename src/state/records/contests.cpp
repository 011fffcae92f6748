/*
 * Instantiates the field lists of the contest records for the linker.
 */
#include "data/fields.h"
#include "state/huangjinNpcData.h"
#include "state/timeLimitMatchData.h"

template data::Fields data::fieldsOf<HuangjinNpcInfo>();
template data::Fields data::fieldsOf<LimitMatch>();
