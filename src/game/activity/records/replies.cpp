/*
 * Explicitly instantiates the field lists of the reply records, so that the code of data::fieldsOf
 * for them is generated here.
 */
#include "game/activity/replies.h"

#include "data/fields.h"

template data::Fields data::fieldsOf<activity::Prize>();
template data::Fields data::fieldsOf<activity::Progress>();
template data::Fields data::fieldsOf<activity::Wheel>();
template data::Fields data::fieldsOf<activity::Offer>();
template data::Fields data::fieldsOf<activity::Sacrifice>();
template data::Fields data::fieldsOf<activity::SaleDay>();
