/*
 * Instantiates data::fieldsOf for the records of activities, awards, lotteries and funds. The
 * compiler emits the functions here, so a file that only sees the template's declaration can still
 * link. When a record is removed, its line must go too, since an explicit instantiation needs the
 * complete type.
 */
#include "data/fields.h"
#include "state/ActSevenDayTarget.h"
#include "state/ActSign.h"
#include "state/ActivityData.h"
#include "state/LimitRewardData.h"
#include "state/LuckyDrawData.h"
#include "state/PlayerGrownFundData.h"
#include "state/ZhuanPanData.h"

template data::Fields data::fieldsOf<ActivityEntry>();
template data::Fields data::fieldsOf<PlayerNewbieActivityLogin>();
template data::Fields data::fieldsOf<NewbieCharge>();
template data::Fields data::fieldsOf<NewbieConsume>();
template data::Fields data::fieldsOf<CrossBasicInfo>();
template data::Fields data::fieldsOf<CrossArmyInfo>();
template data::Fields data::fieldsOf<OnlineAward>();
template data::Fields data::fieldsOf<LuckyDraw>();
template data::Fields data::fieldsOf<PlayerTarget>();
template data::Fields data::fieldsOf<SignAward>();
template data::Fields data::fieldsOf<PlayerLotteryInfo>();
template data::Fields data::fieldsOf<PlayerDrawCard>();
template data::Fields data::fieldsOf<PlayerGrowth>();
