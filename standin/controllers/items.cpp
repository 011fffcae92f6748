// The controller "item" and the shop's goods: to use, to buy, and to buy and use at once.
#include "core/Consts.h"
#include "data/tables.h"
#include "data/tasks.h"
#include "standin/bonuses.h"
#include "standin/controllers.h"
#include "standin/encounters.h"
#include "standin/presence.h"
#include "standin/rules.h"

namespace standin {
namespace {

// Turns requests about goods into changes of the player's records. Using an item and buying with
// immediate use meet in `effect`, which chooses by item id between shield, wall repair, timed
// bonus and drop list. Rows from `g_data` decide what exists, what it costs and what it yields,
// and a request that cannot be met ends by throwing `Refused`. Handlers leave their answer in
// `call.data`.
constexpr int noEffect = 10047;
// `setNew` and `hasNewThings` both walk this list, so a part added here is reported and cleared
// alike.
constexpr const char* bag[] = {"PlayerItem", "PlayerEquipment", "PlayerEquipMaster"};

// An item that works for some hours.
struct Spell {
    // The hours count for one piece; `cast` multiplies them by the number used.
    int item, hours;
    std::vector<const char*> buffs;
    int value = 1;
};
// Built once, at the first call. `effect` takes the first row with a matching id, so a second row
// for the same item would have no effect.
const std::vector<Spell>& spells() {
    static const std::vector<const char*> attack = {"infantry_atk_plus", "cavalry_atk_plus", "archer_atk_plus",
                                                    "siege_atk_plus"};
    static const std::vector<const char*> defence = {"infantry_def_plus", "cavalry_def_plus", "archer_def_plus",
                                                     "siege_def_plus"};
    static const std::vector<const char*> gathering = {"collect_gold_speed", "collect_food_speed", "collect_wood_speed",
                                                       "collect_stone_speed", "collect_iron_speed"};
    // A longer spell is not always just longer: 22402 also doubles the value of 22401, while 22002
    // keeps that of 22001.
    static const std::vector<Spell> all = {
        {21900, 24, {"troop_max_plus_percent"}, 2500},
        {22001, 24, attack, 2000},
        {22002, 72, attack, 2000},
        {22101, 24, defence, 2000},
        {22102, 72, defence, 2000},
        {22201, 24, {"anti_spy"}},
        {22202, 72, {"anti_spy"}},
        {22300, 24, {"pretend_skill"}},
        {22401, 24, gathering, 2500},
        {22402, 72, gathering, 5000},
        {23001, 24, {"vip_active"}},
        {23002, 7 * 24, {"vip_active"}},
        {23003, 30 * 24, {"vip_active"}},
    };
    return all;
}

void cast(Call& call, const Spell& spell, long long num) {
    // Pieces lengthen the time and leave the value alone: two of item 22002 give 144 hours of each
    // attack buff. With `num` first, the product is computed in long long.
    for (const char* name : spell.buffs) grantFor(call, name, spell.value, num * spell.hours * hour);
    // Runs after the grants, and for spells of every kind, so it meets the new buffs already in
    // place.
    hastenGathering(call);
}

// The 0 for other items lets `effect` use the result as its condition.
int shieldHours(int item) {
    static const std::map<int, int> hours = {{21802, 8}, {21803, 24}, {21804, 72}};
    const auto found = hours.find(item);
    return found == hours.end() ? 0 : found->second;
}

void raiseShield(Call& call, int hours) {
    Json& lord = call.change("Player");
    if (numberIn(lord, "fresh_avoid_battle_time") > call.now) throw Refused{requirementMissing};
    // The new end counts from now and is not added to the old one: with 5 hours left, an 8-hour
    // shield leaves 8. One that would not end later is refused.
    if (numberIn(lord, "avoid_battle_time") >= call.now + hours * hour) throw Refused{noEffect};
    lord["avoid_battle_time"] = call.now + hours * hour;
}

void mendWall(Call& call, long long points) {
    constexpr int wallWhole = 10046;
    Json& lord = call.change("Player");
    const long long now = numberIn(lord, "wall_durability"), most = numberIn(lord, "wall_durability_max");
    if (now >= most) throw Refused{wallWhole};
    // Points above the maximum are lost: 950 of 1000 plus 100 gives 1000.
    lord["wall_durability"] = std::min(now + points, most);
}

// Whether a reward would have no effect, because experience counts only up to the last level.
bool isLost(const Json& lord, const data::DropTriple& reward) {
    constexpr int lordExp = 11000, vipExp = 11600;
    // Takes the last row as the highest level, so the table must be in rising order.
    if (reward.id == lordExp) return numberIn(lord, "current_exp") >= g_data->master.back().exp;
    return reward.id == vipExp && numberIn(lord, "vip_level") >= data::topVip;
}

// Applies `num` pieces of an item, which has been taken from the bag already.
std::vector<data::DropTriple> effect(Call& call, const data::Item& item, long long num) {
    // The comma runs the action and then returns an empty list, as nothing goes into the bag.
    if (const int hours = shieldHours(item.id)) return raiseShield(call, hours), std::vector<data::DropTriple>();
    constexpr int masonry = 22203;
    if (item.id == masonry) return mendWall(call, 100 * num), std::vector<data::DropTriple>();
    for (const Spell& spell : spells())
        if (spell.item == item.id) return cast(call, spell, num), std::vector<data::DropTriple>();
    std::vector<data::DropTriple> got = data::expandDrops(item.drop, std::max(1, levelOf(call.player, 1)));
    // Must precede the next check, since `all_of` is true for an empty list and would give the
    // other refusal.
    if (got.empty()) throw Refused{requirementMissing};
    const Json& lord = call.player["Player"];
    // One useful reward is enough; the item is refused only if all are lost.
    if (std::ranges::all_of(got, [&lord](const auto& reward) { return isLost(lord, reward); })) throw Refused{noEffect};
    for (data::DropTriple& reward : got) {
        // The drops are expanded once and then multiplied, so `use` reports the full amounts to
        // the client.
        reward.num *= static_cast<int>(num);
        give(call, reward);
    }
    return got;
}

void use(Call& call) {
    const data::Item* item = g_data->item.find(call.number("itemId"));
    const long long num = call.number("itemNum", 1);
    if (!item || num < 1 || num > 9999) throw Refused{noItem};
    takeItem(call, item->id, num);
    call.data = {{"dropItems", asRecords(effect(call, *item, num))}};
}

// Called when the player looks into the bag.
void setNew(Call& call) {
    for (const char* part : bag)
        if (findBy(call.player[part], "is_new", 1))
            for (Json& thing : call.change(part)) thing["is_new"] = 0;
}

// Buys one piece at the price of today's next purchase.
void buyOne(Call& call, const data::Shop& good) {
    Json& bought = call.change("PlayerShop");
    const Json* today = findBy(bought, "shop_id", good.id);
    // No record and a count of 0 are different inputs for the price. The number is copied out here
    // because `addCount` later changes the same array.
    const std::optional<int> before = today ? std::optional(int(numberIn(*today, "num"))) : std::nullopt;
    const std::optional<data::Price> price = data::shopPrice(good, before);
    if (!price) throw Refused{soldOut};
    pay(call, price->currency, price->now);
    // Raises the count, so the next piece of the same request is priced as a later purchase.
    addCount(bought, "shop_id", good.id, 1);
    const bool toUse = call.number("use") == 1;
    for (const data::DropTriple& thing : data::expandDrops({good.commodity_data}, std::max(1, levelOf(call.player, 1))))
        if (toUse && thing.type == Consts::DropType::Props)
            effect(call, *g_data->item.find(thing.id), thing.num);
        else
            give(call, thing);
}

void buyInShop(Call& call) {
    const data::Shop* good = g_data->shop.find(call.number("shopId"));
    const long long num = call.number("itemNum", 1);
    if (!good || !data::isOnSale(*good, levelOf(call.player, 1)) || num < 1 || num > 999) throw Refused{soldOut};
    // Piece by piece, because the price can change with each one.
    for (long long i = 0; i < num; ++i) buyOne(call, *good);
    call.data = Json::object();
}

// Gift codes, each valid once for every player.
void useCdk(Call& call) {
    static const std::map<std::string, std::vector<data::DropTriple>, std::less<>> codes = {
        {"QINGYUN", {{1, 10700, 200}, {2, 20702, 5}, {2, 22001, 1}}}, {"LIANHUAN", {{1, 10100, 50000}}}};
    const auto gift = codes.find(call.text("cdk"));
    if (gift == codes.end()) throw Refused{badGiftCode};
    Json& used = call.player.hidden["codes"];
    // A used code gets the same refusal as an unknown one. The key alone marks it as used; the
    // time is just its value.
    if (used.contains(gift->first)) throw Refused{badGiftCode};
    used[gift->first] = call.now;
    for (const data::DropTriple& reward : gift->second) give(call, reward);
    call.data = {{"dropData", asRecords(gift->second)}};
}

void sellEquipMaster(Call& call) {
    Json& treasures = call.change("PlayerEquipMaster");
    const Json* treasure = findBy(treasures, "id", call.number("id"));
    const data::Equip_master* row =
        treasure ? g_data->equip_master.find(numberIn(*treasure, "equip_master_id")) : nullptr;
    // A missing treasure also leaves `row` null, so the status is read only from one that exists.
    if (!row || numberIn(*treasure, "status") != 0) throw Refused{noEquipment};
    // The pointer's distance from the first element is the index to erase. `treasure` is invalid
    // afterwards, but `row` lies in the tables and still gives the price.
    treasures.erase(treasure - &treasures[0]);
    give(call, {Consts::DropType::Resource, Consts::AllCurrencyType::Silver, row->selldrop});
    call.data = Json::object();
}

}  // namespace

bool hasNewThings(Player& player) {
    return std::ranges::any_of(bag, [&](const char* part) { return findBy(player[part], "is_new", 1); });
}

void addItems(Methods& methods) {
    // Both spellings lead to the same handler.
    methods["Item/use"] = methods["item/use"] = use;
    methods["Item/setNew"] = setNew;
    methods["Player/shopBuy"] = buyInShop;
    methods["Player/useCdk"] = useCdk;
    methods["Player/sellEquipMaster"] = sellEquipMaster;
}

}  // namespace standin
