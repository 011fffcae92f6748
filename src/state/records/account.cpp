/*
 * Instantiates the field lists of the account records for other files to link against.
 */
#include "data/fields.h"
#include "state/Account.h"

template data::Fields data::fieldsOf<SavedAccounts>();
template data::Fields data::fieldsOf<ServerListEntry>();
template data::Fields data::fieldsOf<PlayerServerHistory>();
