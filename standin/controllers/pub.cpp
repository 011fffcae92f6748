// The controller "pub": the tavern, where generals are found and grow.
#include "core/Consts.h"
#include "data/tables.h"
#include "standin/controllers.h"
#include "standin/rules.h"

namespace standin {
namespace {

constexpr int Gold = Consts::AllCurrencyType::Gold;

// Matches on the original id, so a caller that holds a config row must pass `general_original_id`,
// not `id`.
bool owns(Call& call, int general) { return findBy(call.player["PlayerGeneral"], "general_id", general) != nullptr; }

// Takes an original id and turns it into a config id for the drop. It checks neither ownership nor
// price; both callers do that first.
void join(Call& call, int general) {
    give(call, {Consts::DropType::General, data::generalConfigId(general), 1});
    boast(call, Feat::recruited, general);
}

// Here `generalId` is the id of a config row, since the offer holds row ids; the other two
// purchases read it as an original id. A bought general stays in the offer, so the test with
// `owns` is what stops a second purchase.
void buyRecruit(Call& call) {
    const data::General* row = g_data->general.find(call.number("generalId"));
    Json& pub = call.change("PlayerPub");
    const auto offered = row ? std::ranges::find(pub["generals"], Json(row->id)) : pub["generals"].end();
    if (!row || offered == pub["generals"].end() || owns(call, row->general_original_id)) throw Refused{noGeneral};
    pay(call, Gold, row->cost_gold);
    join(call, row->general_original_id);
}

void buyPrisoner(Call& call) {
    const data::General* row = data::generalByOriginalId(static_cast<int>(call.number("generalId")));
    if (!row || owns(call, row->general_original_id)) throw Refused{noGeneral};
    const Json* pieces = findBy(call.player["PlayerItem"], "item_id", row->piece_item_id);
    if (!pieces || numberIn(*pieces, "num") < row->piece_required) throw Refused{tooFewPieces};
    takeItem(call, row->piece_item_id, row->piece_required);
    join(call, row->general_original_id);
}

// With an active VIP a player may buy the missing tokens of a general, once they have found one.
void buyFragment(Call& call) {
    const data::General* row = data::generalByOriginalId(static_cast<int>(call.number("generalId")));
    if (!row || row->sell_price <= 0 || owns(call, row->general_original_id)) throw Refused{noGeneral};
    const Json* pieces = findBy(call.player["PlayerItem"], "item_id", row->piece_item_id);
    // No record counts as zero tokens, and zero is refused below: holding at least one is what
    // shows that the general was found.
    const long long held = pieces ? numberIn(*pieces, "num") : 0, num = call.number("num");
    if (held <= 0 || buff(call.player, "vip_active").value <= 0 ||
        numberIn(call.player["Player"], "vip_level") < data::setting(data::Setting::buy_general_vip_lv_open))
        throw Refused{requirementMissing};
    // Sells no more than what is missing: with 30 required and 12 held, 18 pass and 19 are
    // refused. Once enough are held the limit is zero or less, so no number passes.
    if (num <= 0 || num > row->piece_required - held) throw Refused{tooMany};
    // At a sell price of 3, five tokens cost 10 * 3 * 5 = 150 gems.
    pay(call, Consts::AllCurrencyType::Gem, 10 * row->sell_price * num);
    give(call, {Consts::DropType::Props, row->piece_item_id, static_cast<int>(num)});
}

// Offers three common generals that the player lacks, others at each call.
void drawRecruits(Call& call) {
    constexpr int free = 1;
    Json& pub = call.change("PlayerPub");
    if (!pub.is_object()) pub = Json::object();
    if (call.number("type") == free) {
        if (numberIn(pub, "next_free_time") > call.now) throw Refused{requirementMissing};
        pub["next_free_time"] = call.now + std::llround(data::setting(data::Setting::pub_reset_time));
    } else {
        const data::Pub* row = g_data->pub.empty() ? nullptr : g_data->pub.begin();
        // Counts this draw in: from a stored 2, `payByCount` gets 3. The new count is stored after
        // payment, so an exception there leaves the old one.
        const long long paid = numberIn(pub, "pay_day_counter") + 1;
        if (row) payByCount(call, row->cost, static_cast<int>(paid));
        pub["pay_day_counter"] = paid;
    }
    std::vector<int> missing;
    for (const data::General& general : g_data->general)
        if (general.general_quality < data::godQuality && !owns(call, general.general_original_id))
            missing.push_back(general.id);
    // Starting afresh voids the old offer, since `buyRecruit` accepts only what is listed. If the
    // player lacks no common general, the list stays empty.
    pub["generals"] = Json::array();
    for (std::size_t i = 0; i < std::min<std::size_t>(3, missing.size()); ++i)
        pub["generals"].push_back(missing[(static_cast<std::size_t>(call.now) * 5 + i * 7) % missing.size()]);
}

void starReward(Call& call) {
    const data::General_total_stars* row = g_data->general_total_stars.find(call.number("id"));
    Json& claimed = call.change("PlayerInfo")["general_star_reward"];
    if (!claimed.is_array()) claimed = Json::array();
    long long stars = 0;
    for (const Json& general : call.player["PlayerGeneral"])
        stars += data::shownStars(int(numberIn(general, "star_lv")));
    if (!row || stars < row->total_stars) throw Refused{requirementMissing};
    // Stands before the drops, so a claim that is refused here by an exception gives nothing.
    claimOnce(claimed, row->id);
    giveDrops(call, {row->drop_id});
}

}  // namespace

void addPub(Methods& methods) {
    methods["Pub/buy"] = buyRecruit;
    methods["Pub/buyPrisoner"] = buyPrisoner;
    methods["Pub/buyFragment"] = buyFragment;
    methods["Pub/reload"] = drawRecruits;
    methods["Pub/starReward"] = starReward;
}

}  // namespace standin
