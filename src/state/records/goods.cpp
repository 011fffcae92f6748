/*
 * Instantiates data::fieldsOf for records of shops, missions, bookmarks and expedition opponents,
 * whose complete types come from the headers included here.
 */
#include "data/fields.h"
#include "state/ExpeditionData.h"
#include "state/MapCollectMode.h"
#include "state/PlayerShop.h"
#include "state/ShopMarketData.h"
#include "state/TaskMode.h"

template data::Fields data::fieldsOf<ShopPurchase>();
template data::Fields data::fieldsOf<PlayerMarket>();
template data::Fields data::fieldsOf<PlayerMission>();
template data::Fields data::fieldsOf<Bookmark>();
template data::Fields data::fieldsOf<PkPlayerInfo>();
