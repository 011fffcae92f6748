/*
 * Instantiates data::fieldsOf for the records of the alliance and its features, so that other
 * files can link against these functions without instantiating them. The headers are needed
 * because a record must be a complete type here. A record may be explicitly instantiated only once
 * in the program.
 */
#include "data/fields.h"
#include "state/AllianceCommentData.h"
#include "state/AllianceManorData.h"
#include "state/AllianceMissionData.h"
#include "state/AllianceMode.h"
#include "state/AllianceShop.h"
#include "state/BattleHallData.h"
#include "state/PlayerGuildData.h"
#include "state/PlayerHelpMode.h"
#include "state/kingInfoData.h"

template data::Fields data::fieldsOf<Guild>();
template data::Fields data::fieldsOf<GuildMember>();
template data::Fields data::fieldsOf<GuildScience>();
template data::Fields data::fieldsOf<GuildShopEntry>();
template data::Fields data::fieldsOf<PlayerGuild>();
template data::Fields data::fieldsOf<AllianceMission>();
template data::Fields data::fieldsOf<HelpRequest>();
template data::Fields data::fieldsOf<BoardEntry>();
template data::Fields data::fieldsOf<AllianceManor>();
template data::Fields data::fieldsOf<WarArmyInfo>();
template data::Fields data::fieldsOf<King>();
