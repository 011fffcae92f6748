// The methods by which the player forms and fills the two armies during a battle.
#include "data/prices.h"
#include "data/tables.h"
#include "standin/rules.h"
#include "standin/siege/schedule.h"

namespace standin::siege {
namespace {

constexpr int mostUnits = 6;

Army& askedArmy(Call& call, Battle& battle) {
    Fighter& own = battle.player();
    const long long position = call.number("armyPosition");
    if (position < 1 || position > std::ssize(own.armies)) throw Refused{badRequest};
    Army& army = own.armies[position - 1];
    if (battle.marchOf(army)) throw Refused{generalMarches};
    return army;
}

// The number of soldiers that the player may still get in this battle.
long long room(Battle& battle) {
    long long soldiers = battle.player().reserve;
    for (const Army& army : battle.player().armies) soldiers += army.soldiers();
    return std::max(0LL, battle.mode().settings().troopCap - soldiers);
}

void setGeneral(Call& call, Battle& battle) {
    Fighter& own = battle.player();
    Army& army = askedArmy(call, battle);
    const int place = static_cast<int>(call.number("unitPosition")),
              general = static_cast<int>(call.number("generalId"));
    if (!battle.mode().buysSoldiers || place < 1 || place > mostUnits) throw Refused{badRequest};
    if (const auto unit = std::ranges::find(army.units, place, &Unit::place); unit != army.units.end()) {
        own.reserve += unit->num;
        army.units.erase(unit);
    }
    if (general == 0) return;
    const auto serves = [&](const Army& one) { return std::ranges::count(one.units, general, &Unit::general) > 0; };
    const Json* owned = findBy(call.player["PlayerGeneral"], "general_id", general);
    if (!owned || !std::ranges::count(own.generals, general) || std::ranges::any_of(own.armies, serves))
        throw Refused{noGeneral};
    army.units.push_back({place, general, static_cast<int>(numberIn(*owned, "star_lv"))});
    std::ranges::sort(army.units, {}, &Unit::place);
}

// In the city battle only the kind of soldiers can be changed.
void setSoldier(Call& call, Battle& battle) {
    Fighter& own = battle.player();
    Army& army = askedArmy(call, battle);
    const auto unit = std::ranges::find(army.units, call.number("unitPosition"), &Unit::place);
    if (unit == army.units.end()) throw Refused{noGeneral};
    const int soldier = static_cast<int>(call.number("soldierId"));
    const long long num = battle.mode().buysSoldiers ? call.number("soldierNum") : unit->num;
    if (num < 0 || (soldier ? !g_data->soldier.find(soldier) : num > 0)) throw Refused{badRequest};
    if (num > unit->num + own.reserve) throw Refused{tooFewSoldiers};
    if (num > unitSize(own, unit->general)) throw Refused{tooMany};
    own.reserve += unit->num - num;
    unit->soldier = soldier;
    unit->num = num;
}

// In the guild war the soldiers come from the reserve. The city battle gives new ones, and the army then has to wait
// before it can be filled again.
void fullfillSoldier(Call& call, Battle& battle) {
    Fighter& own = battle.player();
    Army& army = askedArmy(call, battle);
    if (std::ranges::all_of(army.units, [&](const Unit& unit) { return unit.num >= unitSize(own, unit.general); }))
        throw Refused{armyFull};
    if (battle.mode().buysSoldiers) return refill(own, army);
    const double wait = battle.mode().settings().soldierRefill - battle.science(own.side, recruits);
    if (call.now < army.filledAt + wait) throw Refused{coolingDown};
    own.reserve = room(battle);
    refill(own, army);
    own.reserve = 0;
    army.filledAt = call.now;
}

void buySoldier(Call& call, Battle& battle) {
    constexpr int forGems = 1, batch = 28;  // `batch` is a row of the war's settings
    const data::WarSettings& settings = battle.mode().settings();
    const data::Amount price = data::priceOfRow(call.number("type") == forGems ? settings.gemCost : settings.honorCost);
    if (!battle.mode().buysSoldiers || !price.currency) throw Refused{badRequest};
    if (room(battle) == 0) throw Refused{armyFull};
    pay(call, price.currency, price.num);
    battle.player().reserve += std::min(room(battle), std::llround(data::warfareSetting(batch)));
}

}  // namespace

void addArmies(Methods& methods) {
    addToBoth<setGeneral>(methods, "Cross/setGeneral");
    addToBoth<setSoldier>(methods, "Cross/setSoldier");
    addToBoth<fullfillSoldier>(methods, "Cross/fullfillSoldier");
    addToBoth<buySoldier>(methods, "Cross/buySoldier");
}

}  // namespace standin::siege
