// The observatory: draws from the pools of the tables, the sacrifice, and the exchange of god armour.
#include <numeric>

#include "data/prices.h"
#include "data/settings.h"
#include "data/tables.h"
#include "standin/controllers.h"
#include "standin/luck.h"
#include "standin/rules.h"

namespace standin {
namespace {

using Rewards = std::vector<data::DropTriple>;
// Both ends belong to the range, so a full set is six pieces.
constexpr int firstPiece = 51001, lastPiece = 51006, meteorTicket = 52002;
enum Pool { smallGifts = 230002, generals = 230004, armour = 230005, tokens = 230006, soldWithMeteors = 230009 };

// Refuses an unknown or empty drop, so callers may use front() and drawFrom gets at least one
// entry. The result refers to the table itself and must be copied before it is altered.
const std::vector<data::DropEntry>& entriesOf(int drop) {
    const data::Drop* row = g_data->drop.find(drop);
    if (!row || row->drop_data.empty()) throw Refused{badRequest};
    return row->drop_data;
}

// Draws one entry by weight, and a weight below 1 counts as 1. Weights 3, 0 and 6 make a total of
// 10; a roll of 3 leaves 0 after the first entry and -1 after the second, so the second wins. The
// pool must not be empty.
data::DropTriple drawFrom(Call& call, const std::vector<data::DropEntry>& pool) {
    const auto weightOf = [](const data::DropEntry& entry) { return std::max(entry.weight, 1); };
    int left = roll(call, std::transform_reduce(pool.begin(), pool.end(), 0, std::plus(), weightOf));
    const auto won = std::ranges::find_if(pool, [&](const auto& entry) { return (left -= weightOf(entry)) < 0; });
    return {won->type, won->id, won->num};
}

// The rare pool of a group, or 0 for a miss. The chance grows with every miss.
int rarePool(Call& call, int group, Json& misses) {
    constexpr int certain = 10000;
    // A counter that was never written is null and counts as zero misses.
    const long long count = misses.is_number() ? misses.get<long long>() : 0;
    // Takes the last row of the group whose min_count is reached, so the rows must stand in rising
    // order. With steps at 0, 10 and 20 and a count of 12, the step at 10 applies. The group's
    // first row serves even below its own min_count.
    const data::Astrology* step = nullptr;
    for (const data::Astrology& row : g_data->astrology)
        if (row.drop_group == group && (!step || row.min_count <= count)) step = &row;
    // The chance is in ten-thousandths, so 500 means 5 percent. A group without rows never hits,
    // yet the miss is still counted.
    const bool hit = step && roll(call, certain) < step->chance;
    misses = hit ? 0 : count + 1;
    return hit ? step->drop_id : 0;
}

// A price without a currency is refused, so a missing price cannot turn into a free purchase.
void payRow(Call& call, int cost) {
    const data::Amount price = data::priceOfRow(cost);
    if (!price.currency) throw Refused{badRequest};
    pay(call, price.currency, price.num);
}

// Gives the rewards and also lists them in the reply. Whatever is given outside this function does
// not show up in that list.
void handOver(Call& call, const Rewards& rewards) {
    for (const data::DropTriple& reward : rewards) give(call, reward);
    call.data = asRecords(rewards);
}

bool isPauseOver(Call& call, const char* last, data::Setting pause) {
    constexpr int grace = 5;  // seconds by which the client may offer the draw too early
    // With a pause of 300 seconds and the last draw at 1000, the draw opens at 1295, since 295
    // plus the grace of 5 makes 300.
    return static_cast<double>(call.now - numberIn(call.player["PlayerInfo"], last) + grace) >= data::setting(pause);
}

void readTheStars(Call& call) {
    constexpr int rareGroup = 1, aDay = 3;
    Json& info = call.change("PlayerInfo");
    const long long drawn = numberIn(info, "bowl_type1_cnt_cur_day");
    if (call.number("multi_flag")) throw Refused{badRequest};
    if (call.number("free_flag")) {
        // The first draw of the day is free without a look at the pause; after that the pause must
        // be over.
        if (drawn > 0 && !isPauseOver(call, "bowl_type1_last_time", data::Setting::astrology_free_time))
            throw Refused{requirementMissing};
        info.update({{"bowl_type1_last_time", call.now}, {"bowl_type1_cnt_cur_day", 1}});
    } else {
        if (drawn >= aDay) throw Refused{soldOut};
        // Counts 0 and 1 cost 200 and count 2 costs 500; at 3 the check above refuses.
        pay(call, Gem, drawn <= 1 ? 200 : 500);
        info["bowl_type1_cnt_cur_day"] = drawn + 1;
    }
    // The misses of this bowl are counted apart from those of catchMeteors, so draws in one do not
    // raise the chance in the other.
    const int rare = rarePool(call, rareGroup, call.player.hidden["starMisses"]);
    const data::DropTriple won = drawFrom(call, entriesOf(rare ? rare : smallGifts));
    if (rare) boast(call, Feat::won, won.id);
    handOver(call, {won});
}

void catchMeteors(Call& call) {
    constexpr int tokenGroup = 12, priceOfOne = 10004, priceOfTen = 10005;
    const int times = call.number("multi_flag") ? 10 : 1;
    Json& info = call.change("PlayerInfo");
    // The free draw and the ticket hold for a single draw only. A request for ten goes on to the
    // price for ten, whatever other flags it carries.
    if (times == 1 && call.number("free_flag")) {
        if (!isPauseOver(call, "bowl_type2_last_time", data::Setting::high_astrology_free_time))
            throw Refused{requirementMissing};
        info["bowl_type2_last_time"] = call.now;
    } else if (times == 1 && call.number("use_item_flag")) {
        takeItem(call, meteorTicket, 1);
    } else {
        payRow(call, times == 1 ? priceOfOne : priceOfTen);
    }
    Rewards won;
    for (int i = 0; i < times; ++i) {
        // The counter moves with each draw, so the chance can rise within one set of ten and a hit
        // starts it again from zero.
        const int rare = rarePool(call, tokenGroup, info["bowl_counter_drop_group_12"]);
        // After a miss, a second roll chooses between generals and armour.
        won.push_back(drawFrom(call, entriesOf(rare ? rare : roll(call, 2) ? generals : armour)));
        if (rare) boast(call, Feat::won, won.back().id);
    }
    // Ten draws bring an eleventh reward from the armour pool. It leaves the miss counter alone.
    if (times > 1) won.push_back(drawFrom(call, entriesOf(armour)));
    // The item that comes with each draw is multiplied by the number of draws: 5 for one make 50
    // for ten. It is not among the rewards in the reply.
    const data::DropEntry& sold = entriesOf(soldWithMeteors).front();
    give(call, {sold.type, sold.id, sold.num * times});
    handOver(call, won);
}

void treasureBowl(Call& call) { call.number("type") == 2 ? catchMeteors(call) : readTheStars(call); }

bool hasGodOrToken(Call& call, int token) {
    const auto god = std::ranges::find(g_data->general, token, &data::General::piece_item_id);
    // The token is found as the piece item of a general. Dividing by 100 cuts the last two digits
    // of that row's id: 1000105 would match general_id 10001.
    return findBy(call.player["PlayerItem"], "item_id", token) ||
           (god != g_data->general.end() && findBy(call.player["PlayerGeneral"], "general_id", god->id / 100));
}

// Only checks and takes nothing, so callers can test all items before the first one is spent.
void requireItem(Call& call, int item, long long num) {
    const Json* held = findBy(call.player["PlayerItem"], "item_id", item);
    if (!held || numberIn(*held, "num") < num) throw Refused{noItem};
}

void combineGodArmor(Call& call) {
    // This is a copy, because the next line removes entries and the shared table must stay whole.
    auto lacking = entriesOf(tokens);
    std::erase_if(lacking, [&](const data::DropEntry& token) { return hasGodOrToken(call, token.id); });
    if (lacking.empty()) throw Refused{soldOut};
    // The pieces are checked in a loop of their own. In a single loop, a missing last piece would
    // be noticed only after the others were taken.
    for (int piece = firstPiece; piece <= lastPiece; ++piece) requireItem(call, piece, 1);
    for (int piece = firstPiece; piece <= lastPiece; ++piece) takeItem(call, piece, 1);
    const data::DropTriple token = drawFrom(call, lacking);
    give(call, token);
    call.data["itemIds"].push_back({token.type, token.id, token.num});
}

void smeltingGodArmor(Call& call) {
    constexpr int most = 99;
    const Json chosen = call.fields.value("itemList", Json::object());
    std::map<int, int> counts;
    for (int piece = firstPiece; piece <= lastPiece; ++piece) {
        const long long num = numberIn(chosen, std::to_string(piece).c_str());
        if (num < 0 || num > most) throw Refused{badRequest};
        // The count is stored in the same step that checks it. Pieces with a count of zero stay
        // out of the map, so an empty map means that nothing was chosen.
        if (num > 0) requireItem(call, piece, counts[piece] = static_cast<int>(num));
    }
    if (counts.empty()) throw Refused{badRequest};
    for (const auto& [piece, num] : counts) {
        takeItem(call, piece, num);
        // Smelting does not draw: every entry of the piece's drop is given, multiplied by the
        // number of pieces. An entry of 20 yields 60 for three pieces.
        for (const data::DropEntry& gain : entriesOf(g_data->item.find(piece)->decomposition))
            give(call, {gain.type, gain.id, gain.num * num});
    }
}

}  // namespace

void sacrificeAtAltar(Call& call) {
    constexpr int halfPrice = 10022;
    const data::Gamble_general_soul* altar = g_data->gamble_general_soul.find(call.number("camp_id"));
    if (!altar) throw Refused{badRequest};
    const bool ten = call.number("multi_flag");
    Json& info = call.change("PlayerInfo");
    // The ways to pay are tried in a fixed order: ten at once, free, offering, price. The first
    // that fits is used, so ten at once leaves the free sacrifice and the half price untouched.
    if (ten) {
        payRow(call, priceOfTenSacrifices);
    } else if (call.number("free_flag")) {
        if (numberIn(info, "sacrifice_free_flag") != 1) throw Refused{requirementMissing};
        info["sacrifice_free_flag"] = 0;
    } else if (call.number("use_item_flag")) {
        takeItem(call, offering, 1);
    } else {
        // The half price holds for one paid sacrifice, because the flag is cleared afterwards in
        // either case.
        payRow(call, numberIn(info, "sacrifice_flag") == 1 ? halfPrice : priceOfSacrifice);
        info["sacrifice_flag"] = 0;
    }
    Rewards won(ten ? 10 : 1);
    // Each soul is drawn on its own from the full pool, so the same one can come up more than
    // once.
    for (data::DropTriple& soul : won) soul = drawFrom(call, entriesOf(altar->drop_id));
    handOver(call, won);
}

void addObservatory(Methods& methods) {
    methods["Player/treasureBowl"] = treasureBowl;
    methods["Pub/combineGodArmor"] = combineGodArmor;
    methods["pub/smeltingGodArmor"] = smeltingGodArmor;
}

}  // namespace standin
