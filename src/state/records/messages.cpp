/*
 * Instantiates the field lists of chat, block list, mail and mail group records.
 */
#include "data/fields.h"
#include "state/ChatData.h"
#include "state/MailMode.h"

template data::Fields data::fieldsOf<ChatItem>();
template data::Fields data::fieldsOf<BlackListEntry>();
template data::Fields data::fieldsOf<Mail>();
template data::Fields data::fieldsOf<GroupMember>();
