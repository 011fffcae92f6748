// The controller "smithy": equipment advances or is melted, and materials are combined.
#include "data/tables.h"
#include "data/troops.h"
#include "standin/controllers.h"
#include "standin/rules.h"

namespace standin {
namespace {

// Refuses an unknown id, so callers can use the row without a test. The reference points into the
// table and not to a copy.
const data::Equipment& pieceOf(long long id) {
    const data::Equipment* row = g_data->equipment.find(id);
    if (!row) throw Refused{noEquipment};
    return *row;
}

// Takes pieces from the stock. The count is compared first, so a request for more than is held is
// refused before anything is subtracted.
void takeIdle(Call& call, int id, int num) {
    Json& idle = call.change("PlayerEquipment");
    const Json* held = findBy(idle, "item_id", id);
    if (!held || numberIn(*held, "num") < num) throw Refused{noEquipment};
    addCount(idle, "item_id", id, -num);
}

// The bonuses from a buff of the player and from an output of the smithy, as fractions of 1.
std::pair<double, double> bonus(Call& call, const char* name, int outputType) {
    constexpr int smithy = 9;
    const Json* forge = findBy(call.player["PlayerBuild"], "origin_build_id", smithy);
    const data::Build* row = forge ? g_data->build.find(numberIn(*forge, "build_id")) : nullptr;
    // Both values are stored in ten-thousandths: 1500 becomes 0.15. Without a smithy, or without a
    // table row for it, the second fraction is 0.
    return {buff(call.player, name).value / 10000.0, (row ? data::outputOf(*row, outputType) : 0) / 10000.0};
}

void levelUp(Call& call) {
    // The first two values are kinds of ingredients in consume, so equipment is 2. The third is
    // the smithy output passed to bonus.
    enum { item = 1, equipment, cheaperAdvance = 17 };
    const data::Equipment& piece = pieceOf(call.number("itemId"));
    if (piece.target_equip <= 0 || piece.target_unlock <= 0) throw Refused{topLevel};
    // A general's id means that the piece is worn: it is exchanged in the slot and the stock stays
    // untouched. Without one, a piece from the stock is replaced.
    if (const long long wearer = call.number("generalId")) {
        Json* general = findBy(call.change("PlayerGeneral"), "general_id", wearer);
        // The type of the piece picks the slot: type 3 gives horse_id. A type beyond 4 makes at()
        // throw.
        const char* slot = std::array{"", "weapon_id", "armor_id", "horse_id", "zuoji_id"}.at(piece.equip_type);
        if (!general || numberIn(*general, slot) != piece.id) throw Refused{noEquipment};
        (*general)[slot] = piece.target_equip;
    } else {
        takeIdle(call, piece.id, 1);
        give(call, {Consts::DropType::Equipment, piece.target_equip, 1});
    }
    // The piece itself is already gone from the stock at this point, so a recipe that asks for the
    // same id needs further copies.
    for (const data::DropTriple& need : piece.consume) {
        if (need.type == item) takeItem(call, need.id, need.num);
        if (need.type == equipment) takeIdle(call, need.id, need.num);
    }
    const auto [ofBuff, ofForge] = bonus(call, "silver_reduce", cheaperAdvance);
    pay(call, Consts::AllCurrencyType::Silver, data::silverToAdvance(piece, ofBuff, ofForge));
    countDeed(call, deed::advance);
    boast(call, Feat::advanced, piece.target_equip);
}

void rebuild(Call& call) {
    const data::Equipment& piece = pieceOf(call.number("itemId"));
    // A piece without a positive recast id cannot be rebuilt. That id leads to the drops handed
    // out below, once the piece and the gems are taken.
    if (piece.recast <= 0) throw Refused{badRequest};
    takeIdle(call, piece.id, 1);
    pay(call, Consts::AllCurrencyType::Gem, piece.recast_cost);
    for (const data::DropTriple& yield : data::summedDrops({{piece.recast, 1}})) give(call, yield);
}

void split(Call& call) {
    constexpr int silverItem = 10600, richerDecompose = 18;
    const auto [ofBuff, ofForge] = bonus(call, "decomposition_equipment_silver_plus", richerDecompose);
    // Repeated ids are added up, so each kind is checked against the stock once with its full
    // number: 7, 7, 9 becomes two of 7 and one of 9. An entry that is not a number counts as id 0.
    std::map<long long, int> counts;
    for (const Json& id : call.fields.value("itemId", Json::array()))
        ++counts[id.is_number() ? id.get<long long>() : 0];
    for (const auto& [id, num] : counts) {
        const data::Equipment& piece = pieceOf(id);
        takeIdle(call, piece.id, num);
        // The drops are worked out for all num pieces together. Each yield is a copy, because the
        // bonuses change the amount of silver before it is given; other yields pass unchanged.
        for (data::DropTriple yield : data::summedDrops({{piece.decomposition, num}})) {
            if (yield.id == silverItem) yield.num = data::silverFromDecomposing(yield.num, ofBuff, ofForge);
            give(call, yield);
        }
    }
}

void materialCombine(Call& call) {
    constexpr int most = 100;
    const data::Item_Combine* recipe = g_data->item_combine.find(call.number("itemId"));
    const long long times = call.number("num");
    // The bounds also keep a zero or negative number from reaching the subtraction below, and keep
    // the later cast to int within range.
    if (!recipe || times < 1 || times > most) throw Refused{badRequest};
    for (const data::DropTriple& need : recipe->consume) takeItem(call, need.id, need.num * times);
    // The recipe's id is also the id of the product. A recipe that yields 2, made 5 times, gives
    // 10.
    give(call, {Consts::DropType::Props, recipe->id, recipe->count * static_cast<int>(times)});
}

}  // namespace

void addSmithy(Methods& methods) {
    methods["Smithy/levelUp"] = levelUp;
    methods["Smithy/rebuild"] = rebuild;
    methods["Smithy/split"] = split;
    methods["Smithy/materialCombine"] = materialCombine;
}

}  // namespace standin
