/*
 * Works out what the tavern offers the player from the buildings, the generals, the bag and the
 * account's claims. Two answers are asked for often and kept: the one about recruits until a
 * version of its three models changes, the one about star rewards until checkHaveStarReward marks
 * it as stale.
 */
#include "state/PlayerPubMode.h"

#include "data/tables.h"
#include "state/BagMode.h"
#include "state/BuffMode.h"
#include "state/GeneralMode.h"
#include "state/PlayerBuildMode.h"
#include "state/PlayerInfoData.h"

namespace {

constexpr int recruitableGenerals = 33;  // id of Output_type
constexpr int recruitLimitBuff = 442;

bool owned(int generalId) { return g_GeneralMode->getOwnedGeneralByOriginalId(generalId) != nullptr; }

// Goes through the whole table of generals, which is why isHaveGeneralToRecuite keeps the result.
bool canRecruit(int tavernLevel) {
    return std::ranges::any_of(g_data->general, [&](const data::General& general) {
        return data::tavernOffers(general, tavernLevel, owned) &&
               g_BagMode->findItemNumberById(general.piece_item_id) >= general.piece_required;
    });
}

}  // namespace

PlayerPubMode::RecruitCap PlayerPubMode::getMaxGeneralToRecruit() {
    const auto tavern = g_PlayerBuildMode->FindBuild_OriginID(m_BuildOriginType::bar);
    const data::Build* row = tavern ? g_data->build.find(tavern->build_id) : nullptr;
    // No tavern, or one without a row in the table, leaves both numbers at 0.
    if (!row) return {};
    const int base = data::outputOf(*row, recruitableGenerals);
    return {static_cast<int>(g_BuffMode->calculateFinalValueByBuffId(base, recruitLimitBuff, tavern->position)), base};
}

bool PlayerPubMode::isHaveGeneralToRecuite() {
    const int tavernLevel = PlayerBuildMode::levelOfKind(m_BuildOriginType::bar);
    // This comes before the kept answer is touched, so a "no" for lack of data isn't stored and
    // the next call looks again.
    if (tavernLevel == 0 || !g_GeneralMode->GetData() || !g_BagMode->GetData()) return false;
    const std::array state = {g_PlayerBuildMode->version(), g_GeneralMode->version(), g_BagMode->version()};
    // One changed version out of the three is enough to compute anew.
    if (state != recruitState_) {
        recruitState_ = state;
        recruitable_ = canRecruit(tavernLevel);
    }
    return recruitable_;
}

int PlayerPubMode::getCurrentTotalStar() {
    // Adds up what data::shownStars makes of each star_lv, not the raw levels.
    int stars = 0;
    if (const auto generals = g_GeneralMode->GetData())
        for (const PlayerGeneral& general : *generals) stars += data::shownStars(general.star_lv);
    return stars;
}

bool PlayerPubMode::isHaveStarReward() {
    if (!starsChanged_) return starReward_;
    const auto info = g_playerInfoData->GetData();
    // Without the account's block the claimed rows are unknown. The last answer stands, and the
    // flag stays set so that a later call tries again.
    if (!info) return starReward_;
    starsChanged_ = false;
    // The callback tells which rows have been claimed already.
    starReward_ = data::starRewardDue(getCurrentTotalStar(), [&](int row) {
        return std::ranges::find(info->general_star_reward, row) != info->general_star_reward.end();
    });
    return starReward_;
}

const data::General* PlayerPubMode::getGeneralInfoByPieceItemId(int itemId) { return data::generalByPiece(itemId); }

std::optional<int> PlayerPubMode::getGodGeneralOriginalIdBySoulItemId(int itemId) {
    const data::General* general = data::generalBySoul(itemId);
    return general ? std::optional(general->general_original_id) : std::nullopt;
}

void PlayerPubMode::reqBuyPrisoner(int generalId) { g_vhHttp->ask("Pub/buyPrisoner", {{"generalId", generalId}}); }
void PlayerPubMode::reqBuyGeneral(int generalId) { g_vhHttp->ask("Pub/buy", {{"generalId", generalId}}); }
// Unlike the two purchases above, this hands the server's reply to the caller.
Reply PlayerPubMode::reqRefresh(int type) { return g_vhHttp->ask("Pub/reload", {{"type", type}}); }
