#include "state/money.h"

#include <map>

#include "core/Consts.h"
#include "data/tables.h"
#include "host/log.h"
#include "state/PlayerBuildMode.h"
#include "state/PlayerMode.h"

namespace gameTools {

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
    const auto player = g_PlayerMode->GetData();
    if (!player) return 0;
    if (currency == Gem) return player->rmb_gem + player->gift_gem;
    if (currency == Move) return player->move;
    if (currency == AllianceTechExp) return 0;  // nobody holds it
    if (const auto found = fields.find(currency); found != fields.end()) return *player.*found->second;
    host::warn("invaild currency type ", currency);
    return 0;
}

long long getGemCostBySeconds(std::int64_t seconds) { return seconds <= 0 ? 0 : (seconds + 5) / 6; }

std::vector<data::DropTriple> getDropGroupByDropIdArray(const data::Ints& dropIds, std::optional<int> level) {
    data::Ints known;
    for (const int id : dropIds) {
        if (g_data->drop.find(id))
            known.push_back(id);
        else
            host::warnOnce("cannot found dropid:" + std::to_string(id));
    }
    return data::expandDrops(known, level ? *level : g_PlayerBuildMode->getMainCityBuilding_lv());
}

}  // namespace gameTools
