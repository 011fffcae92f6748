// The activities at which the lord pays or trades: the wheel, the god of wealth, the sacrifice, the exchange and the
// flash sale.
#include "data/activities.h"
#include "data/prices.h"
#include "data/tables.h"
#include "standin/activities.h"
#include "standin/luck.h"

namespace standin {
namespace {

using Id = data::ActivityId;

// Gives 0 when the player has no record of the item, so callers can compare amounts without first
// asking whether a record exists.
long long held(Call& call, int item) {
    const Json* record = findBy(call.player["PlayerItem"], "item_id", item);
    return record ? numberIn(*record, "num") : 0;
}

// The counts are a JSON object whose keys are ids written as text, so the count of offer 3 stands
// under "3". doExchange and doPanic write their counts in the same form.
long long counted(const Json& counts, long long id) { return numberIn(counts, std::to_string(id).c_str()); }

// An activity sells for three tenths less than the rest of the game.
long long reduced(long long price) { return price * 7 / 10; }

// What one piece of an item costs in gems in the shop, or else in the market on an ordinary day.
long long shopPriceOf(int item) {
    // Judges a good by the first entry of its drop alone and gives 0 when that is another item,
    // which makes the loops below pass over the good. It relies on the drop having a row and at
    // least one entry.
    const auto piecesIn = [item](int drop) {
        const data::DropEntry& thing = g_data->drop.find(drop)->drop_data.front();
        return thing.type == Consts::DropType::Props && thing.id == item ? thing.num : 0;
    };
    // The first good that is priced in gems decides, and goods in another currency are skipped.
    // The division is whole: 100 gems for 3 pieces make 33 a piece.
    for (const data::Shop& good : g_data->shop)
        if (const int pieces = piecesIn(good.commodity_data))
            if (const auto price = data::shopPrice(good, {}); price && price->currency == Gem)
                return price->now / pieces;
    // show_price counts in units of data::priceUnit, so it is multiplied before it is divided; the
    // other order would lose more to rounding. Goods without a positive price are skipped, or the
    // item would come out as free.
    for (const data::Market& good : g_data->market)
        if (const int pieces = piecesIn(good.commodity_data))
            if (good.show_price > 0) return good.show_price * data::priceUnit / pieces;
    // An item that neither table sells for gems has no price to reckon with, so the whole request
    // is refused instead of going on with 0.
    throw Refused{soldOut};
}

// ---- the wheel
constexpr int wheelTicket = 52003, wheelPrice = 100;
// The order matters: wheel sends the prizes in this order and wheelPlay answers with an index into
// it, so the slot the client stops at and the prize given agree.
constexpr data::DropTriple wheelPrizes[] = {{1, 10700, 200}, {2, 20802, 2},       {2, 20202, 2}, {2, 40105, 5},
                                            {2, 20701, 5},   {2, wheelTicket, 1}, {2, 20902, 2}, {2, 51001, 1},
                                            {2, 20302, 2},   {2, 22501, 1}};

// The key is the number of turns in a round that opens the chest. wheelReward also notes a claim
// under that number, so a changed key no longer matches the claims made before.
std::map<int, Drops> wheelChests() {
    return {{10, {{2, wheelTicket, 2}, {2, 20803, 2}}},
            {20, {{2, 40105, 10}, {2, 20804, 2}}},
            {30, {{2, 41001, 1}, {1, 10700, 300}}}};
}

// Shows the prizes, the chests and how far the lord has got, without turning anything. The flag
// lists the chests already claimed and is an empty array while there are none.
void wheel(Call& call) {
    Json settings = {
        {"memo", "转一次消耗一支转盘签，没有签时消耗元宝；转十次只消耗元宝。累计转动达到次数，还可开启宝箱。"},
        {"gem", wheelPrice}};
    for (const auto& prize : wheelPrizes) settings["wheel"].push_back(asTriples({prize}));
    for (const auto& [turns, rewards] : wheelChests())
        settings["reward"][std::to_string(turns)]["drop"] = asTriples(rewards);
    // A copy is enough here because nothing is written back to the round.
    const Json round = openRound(call);
    call.data = {{"activity", activityRecord(call, Id::bigWheel, settings)},
                 {"charge", {{"counter", numberIn(round, "turns")}, {"flag", round.value("chests", Json::array())}}}};
}

// A single turn uses up a ticket if the lord holds one and costs gems otherwise. Ten turns cost 10
// * 100 = 1000 gems, however many tickets the lord has.
void wheelPlay(Call& call) {
    const long long turns = call.number("num");
    // The number sets both the price and the length of the loop, so anything but 1 and 10 is
    // turned away before it can reach either.
    if (turns != 1 && turns != 10) throw Refused{badRequest};
    Json& round = openRound(call);
    if (turns == 1 && held(call, wheelTicket) > 0)
        takeItem(call, wheelTicket, 1);
    else
        pay(call, Gem, turns * wheelPrice);
    // Counted after the payment, so that a payment that throws adds no turns towards the chests.
    round["turns"] = numberIn(round, "turns") + turns;
    for (int turn = 0; turn < turns; ++turn) {
        // The slot goes into "key" and its prize into "drop" on the same pass, so entries at the
        // same position belong to the same turn.
        const int slot = roll(call, std::size(wheelPrizes));
        give(call, wheelPrizes[slot]);
        call.data["key"].push_back(slot);
        call.data["drop"].push_back(asRecords({wheelPrizes[slot]}));
    }
}

// Opens one chest per request. The counter must be exactly one of the keys of wheelChests: with 12
// turns made, 10 is accepted, while 12 and 20 are refused.
void wheelReward(Call& call) {
    const auto chests = wheelChests();
    const auto chest = chests.find(static_cast<int>(call.number("counter")));
    Json& round = openRound(call);
    if (chest == chests.end() || chest->first > numberIn(round, "turns")) throw Refused{requirementMissing};
    // The claim is noted before the rewards are given, so a repeated request stops here and gives
    // nothing.
    claimOnce(round["chests"], chest->first);
    for (const auto& reward : chest->second) give(call, reward);
    call.data = {{"drop", asRecords(chest->second)}};
}

// ---- the god of wealth

void checkQuickMoneyTimes(Call& call) {
    const Json& round = roundOf(call);
    // A player who doesn't see the activities is sent the round's start as its end, so that for
    // them the round has no length.
    call.data = {{"times", numberIn(round, "draws")},
                 {"end_time", timeText(numberIn(round, seesActivities(call.player) ? "end" : "start"))}};
}

// Each draw of a round has its own row in quick_money with its own cost. The next row is the
// number of draws so far plus one, and once the rows run out the draws are sold out.
void quickMoney(Call& call) {
    Json& round = openRound(call);
    const data::Quick_money* row = g_data->quick_money.find(numberIn(round, "draws") + 1);
    if (!row) throw Refused{soldOut};
    payByCount(call, row->cost_id, row->id);
    round["draws"] = row->id;
    // The roll lies between 0 and 10, so draw n brings 20n to 30n gems; the third draw brings 60
    // to 90.
    const int gems = row->id * (20 + roll(call, 11));  // at least twice the price
    give(call, {Consts::DropType::Resource, 10700, gems});
    call.data = {{"gem_num", gems}};
}

// ---- the sacrifice
// As good as what the altars of the observatory give, because the same offering is burnt at both.
constexpr data::DropTriple sacrificePool[] = {{2, 61093, 5}, {2, 41093, 1}, {2, 61098, 5},
                                              {2, 61101, 5}, {2, 51011, 2}, {2, 51012, 1},
                                              {2, 51021, 5}, {2, 51022, 3}, {1, 12100, 200}};

// Ten sacrifices have a price row of their own instead of ten times the single price. Both are
// reduced alike, so a row of 100 gems costs 70. The display and the payment both ask here and
// therefore agree.
long long sacrificePrice(bool ten) {
    return reduced(data::priceOfRow(ten ? priceOfTenSacrifices : priceOfSacrifice).num);
}

void getSacrificeGM(Call& call) {
    call.data = {{"end_time", openRound(call)["end"]},
                 {"itemId", offering},
                 {"gem", sacrificePrice(false)},
                 {"gemMulti", sacrificePrice(true)},
                 {"memo", "祭天一次消耗一支祭天签，没有签时消耗元宝；祭天十次只消耗元宝，并享九折。"}};
    for (const auto& prize : sacrificePool) call.data["wheel"].push_back({{"drop", asTriples({prize})}});
}

// One request serves two places. A camp_id other than 0 is handed on to the altar, and the rest of
// this method deals with the activity alone.
void sacrificeToHeaven(Call& call) {
    if (call.number("camp_id") != 0) return sacrificeAtAltar(call);
    // This sacrifice keeps no count in the round, so the returned record is dropped.
    openRound(call);
    const bool ten = call.number("multi_flag") == 1;
    // The offering is used only for a single sacrifice and only when the client asks for it;
    // unlike at the wheel, merely holding one isn't enough. Ten at once ignore the flag and cost
    // gems.
    if (!ten && call.number("use_item_flag") == 1)
        takeItem(call, offering, 1);
    else
        pay(call, Gem, sacrificePrice(ten));
    Drops won(ten ? 10 : 1);
    // The assignment inside the call stores each prize in `won` while it is given, so the answer
    // lists exactly what was handed out.
    for (data::DropTriple& prize : won) give(call, prize = sacrificePool[roll(call, std::size(sacrificePool))]);
    call.data = asRecords(won);
}

// ---- the exchange
struct Offer {
    // The id is the key of the count in the round, so it must be unique. The limit holds for one
    // round, and 0 means that the offer can be taken without end.
    int id, limit;
    // `consume` may hold items only, because doExchange ignores the type of an entry. An item
    // should stand there once, as each entry is checked by itself against the whole stock.
    Drops consume, drop;
};

// What the lord gives is worth at least half of what the lord gets, at the prices elsewhere.
std::vector<Offer> offers() {
    return {
        {1, 3, {{2, 20701, 5}}, {{2, wheelTicket, 1}}},
        {2, 2, {{2, 20701, 5}, {2, 20702, 18}}, {{2, offering, 1}, {2, 20202, 2}}},
        {3, 0, {{2, 20901, 4}}, {{2, 20801, 3}}},
        {4, 1, {{2, 20702, 8}, {2, 22501, 2}, {2, wheelTicket, 2}}, {{2, 40105, 20}, {2, 51021, 3}, {1, 10700, 100}}}};
}

void exchangeShow(Call& call) {
    Json list = Json::array();
    for (const Offer& offer : offers()) {
        Json consume = asTriples(offer.consume);
        // Adds the number the lord holds as a fourth element, with need[1] being the item's id. A
        // need of 5 pieces of item 20701 becomes [2, 20701, 5, 12] for a lord who has 12.
        for (Json& need : consume) need.push_back(held(call, need[1]));
        list.push_back({{"exchangId", offer.id},
                        {"limit", offer.limit},
                        {"has", counted(openRound(call)["exchanges"], offer.id)},
                        {"consume", consume},
                        {"drop", asTriples(offer.drop)}});
    }
    call.data = {{"activity", activityRecord(call, Id::exchange, {{"reward", list}})}};
}

void doExchange(Call& call) {
    const std::vector<Offer> all = offers();
    const auto offer = std::ranges::find(all, call.number("exchangeId"), &Offer::id);
    if (offer == all.end()) throw Refused{badRequest};
    Json& made = openRound(call)["exchanges"];
    if (offer->limit > 0 && counted(made, offer->id) >= offer->limit) throw Refused{soldOut};
    // Everything is checked before anything is taken. Offer 4 wants three items, and a lord
    // without the last would otherwise have handed over the first two already.
    for (const auto& need : offer->consume)
        if (held(call, need.id) < need.num) throw Refused{noItem};
    for (const auto& need : offer->consume) takeItem(call, need.id, need.num);
    for (const auto& reward : offer->drop) give(call, reward);
    // Offers without a limit are counted too, because exchangeShow reports the number as "has".
    const long long times = counted(made, offer->id) + 1;
    made[std::to_string(offer->id)] = times;
}

// ---- the flash sale, whose rounds follow each other all day long
constexpr std::int64_t saleRound = 2 * hour;
struct PanicGood {
    // The limit counts purchases in one round and not pieces: good 1 sells 5 pieces at a time up
    // to 20 times, which makes 100 pieces.
    int id, item, num, limit;
    // The whole bundle is reduced at once, so rounding down happens once. Five pieces at 9 gems
    // cost 45 * 7 / 10 = 31, where reducing each piece first would give 30.
    long long price() const { return reduced(shopPriceOf(item) * num); }
};
constexpr PanicGood panicGoods[] = {{1, 20702, 5, 20}, {2, 21804, 1, 1}, {3, 52002, 1, 10}, {4, 22502, 2, 30}};

// Gives the purchases of the running round. Rounds are numbered by dividing the time by their
// length, and when the stored number is another one the counts are replaced by a fresh object. The
// key "round" can't clash with the goods, whose keys are numbers.
Json& boughtInThisRound(Call& call) {
    Json& bought = call.player.hidden["panic"];
    if (numberIn(bought, "round") != call.now / saleRound) bought = {{"round", call.now / saleRound}};
    return bought;
}

void panicShow(Call& call) {
    const std::int64_t midnight = lastMidnight(call.now);
    Json days = Json::array();
    // Lists today and tomorrow, each cut into twelve rounds of two hours.
    for (const std::int64_t first : {midnight, midnight + day}) {
        Json rounds = Json::array();
        for (std::int64_t begin = first; begin < first + day; begin += saleRound) {
            // `begin` counts on from midnight, while the round number comes from the time itself,
            // so the two agree only if lastMidnight falls on a multiple of saleRound.
            const bool runs = begin / saleRound == call.now / saleRound;
            Json items = Json::array();
            for (const PanicGood& good : panicGoods)
                items.push_back({{"id", good.id},
                                 {"drop", asTriples({{2, good.item, good.num}})},
                                 {"price", good.price()},
                                 {"limit", good.limit},
                                 {"num", runs ? counted(boughtInThisRound(call), good.id) : 0}});
            rounds.push_back({{"beginTime", begin}, {"endTime", begin + saleRound}, {"items", std::move(items)}});
        }
        days.push_back({{"ar", std::move(rounds)}, {"time", dateText(first)}, {"gem", 100}});
    }
    call.data = {{"activity", activityRecord(call, Id::flashSale, {{"reward", std::move(days)}})}};
}

void doPanic(Call& call) {
    const auto good = std::ranges::find(panicGoods, call.number("buyId"), &PanicGood::id);
    if (good == std::end(panicGoods)) throw Refused{soldOut};
    // The number already includes this purchase, so with a limit of 10 the tenth goes through and
    // the eleventh is refused.
    const long long bought = counted(boughtInThisRound(call), good->id) + 1;
    if (bought > good->limit) throw Refused{soldOut};
    pay(call, Gem, good->price());
    const data::DropTriple reward{Consts::DropType::Props, good->item, good->num};
    give(call, reward);
    // Stored only once the lord has paid and received the good, so a payment that throws doesn't
    // use up the limit.
    boughtInThisRound(call)[std::to_string(good->id)] = bought;
    call.data = {{"drop", asRecords({reward})}, {"panicNum", bought}};
}

}  // namespace

// Gathers the contents of chests that were reached but not claimed: after 25 turns with chest 10
// claimed, those of chest 20. It marks nothing as claimed, so a caller who hands them out must
// make sure that they can't be claimed as well.
Drops untakenChests(Call& call) {
    const Json& round = openRound(call);
    Drops left;
    for (const auto& [turns, rewards] : wheelChests())
        if (turns <= numberIn(round, "turns") && !isClaimed(round.value("chests", Json::array()), turns))
            left.insert(left.end(), rewards.begin(), rewards.end());
    return left;
}

void addActivityFair(Methods& methods) {
    methods["activity/wheel"] = wheel;
    methods["activity/wheelPlay"] = wheelPlay;
    methods["activity/wheelReward"] = wheelReward;
    methods["Lottery/checkQuickMoneyTimes"] = checkQuickMoneyTimes;
    methods["Lottery/quickMoney"] = quickMoney;
    methods["player/getSacrificeGM"] = getSacrificeGM;
    // The two names differ only in the case of a letter and lead to the same handler.
    methods["Player/sacrificeToHeaven"] = methods["player/sacrificeToHeaven"] = sacrificeToHeaven;
    methods["activity/exchangeShow"] = exchangeShow;
    methods["activity/doExchange"] = doExchange;
    methods["activity/panicShow"] = panicShow;
    methods["activity/doPanic"] = doPanic;
}

}  // namespace standin
