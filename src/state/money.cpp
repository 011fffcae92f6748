/*
 * Counts the player's currencies, prices an immediate finish in gems and lists what drops can
 * contain. Most currencies are read from the player's record through a table of member pointers;
 * the others come from the guild or the board. A missing record counts as 0, so callers can't tell
 * it from an empty purse.
 */
#include "state/money.h"

#include <map>

#include "core/Consts.h"
#include "data/tables.h"
#include "host/log.h"
#include "state/AllianceMode.h"
#include "state/PlayerBuildMode.h"
#include "state/PlayerMode.h"
#include "state/ZhuanPanData.h"

namespace {

// Currencies that aren't part of the player's own record.
long long countElsewhere(int currency) {
    using namespace Consts::AllCurrencyType;
    if (currency == AllianceTechExp) return 0;  // players don't own this currency
    if (currency == AllianceHonor) {
        const auto guild = g_AllianceMode->GetData();
        return guild ? guild->coin : 0;
    }
    if (currency == Coin || currency == Gouyu) {
        const auto board = g_zhuanPanData->GetZhuanPanData();
        if (!board) return 0;
        return currency == Coin ? board->coin_num : board->jade_num;
    }
    host::warnOnce("invaild currency type " + std::to_string(currency));
    return 0;
}

}  // namespace

namespace gameTools {

// Gem is asked from the model itself. Move has no row in the table, so it must be let past the
// test for unknown currencies and read directly: its iterator is the end and mustn't be
// dereferenced.
long long getPlayerCurrencyCount(int currency) {
    using namespace Consts::AllCurrencyType;
    static const std::map<int, long long Player::*> fields = {
        {Gold, &Player::gold},
        {Food, &Player::food},
        {Wood, &Player::wood},
        {Stone, &Player::stone},
        {Iron, &Player::iron},
        {Silver, &Player::silver},
        {PlayerHonor, &Player::guild_coin},
        {PlayerExp, &Player::current_exp},
        {JinNang, &Player::point},
        {ZhanXun, &Player::feats},
        {XuanTie, &Player::xuantie},
        {JiangYin, &Player::jiangyin},
        {JunZi, &Player::junzi},
    };
    if (currency == Gem) return g_PlayerMode->getDiamonds();
    const auto field = fields.find(currency);
    if (field == fields.end() && currency != Move) return countElsewhere(currency);
    const auto player = g_PlayerMode->GetData();
    if (!player) return 0;
    return currency == Move ? player->move : *player.*field->second;
}

// Adding 5 before the division rounds up: 1 and 6 seconds cost 1 gem, 7 seconds give 12 / 6 = 2.
// Zero or negative time is free.
long long getGemCostBySeconds(std::int64_t seconds) { return seconds <= 0 ? 0 : (seconds + 5) / 6; }

std::vector<data::DropTriple> getDropGroupByDropIdArray(const data::Ints& dropIds, std::optional<int> level) {
    data::Ints known;
    // Unknown ids are left out with a warning, so one bad id doesn't cost the caller the other
    // drops.
    for (const int id : dropIds) {
        if (g_data->drop.find(id))
            known.push_back(id);
        else
            host::warnOnce("cannot found dropid:" + std::to_string(id));
    }
    return data::expandDrops(known, level ? *level : g_PlayerBuildMode->getMainCityBuilding_lv());
}

}  // namespace gameTools
