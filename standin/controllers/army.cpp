// The controller "army": the generals and soldiers of each army. Rallies stand in rallies.cpp.
#include "data/tables.h"
#include "standin/bonuses.h"
#include "standin/city.h"
#include "standin/controllers.h"
#include "standin/rules.h"

namespace standin {
namespace {

// Lets a player put generals and soldiers into the units of an army and keeps the figures derived
// from them. The handlers edit the call's records in place: a general is tied to an army by
// "army_id", and a soldier counts either as idle in PlayerSoldier or inside a unit, so each change
// moves numbers between the two. Handlers are registered through counted, which recounts the
// armies after a change that succeeded. A broken rule ends the handler by throwing Refused.
long long armiesAllowed(Call& call) {
    return numberIn(call.player["Player"], "army_num") + buff(call.player, "corps_in_control").value +
           vipArmies(call.player);
}

// The id follows from the position, so position 3 gets id 503. Leader and weight start at 0
// because tallyArmies derives them from the units.
Json& addArmy(Call& call, long long position) {
    const long long id = 500 + position;
    return call.change("PlayerArmy")[std::to_string(id)] = {
               {"id", id},    {"player_id", call.player.id}, {"position", position},
               {"status", 0}, {"leader_general_id", 0},      {"weight", 0}};
}

// Finds the army or creates it on first use. The returned reference points into PlayerArmy, so
// changes through it are changes to the record.
Json& armyAt(Call& call, long long position) {
    if (Json* army = findBy(call.change("PlayerArmy"), "position", position)) {
        if (numberIn(*army, "status") != 0) throw Refused{generalMarches};
        return *army;
    }
    // The limit applies only to creating an army. With a limit of 3, position 4 is refused, but an
    // army that already stands there was returned above.
    if (position < 1 || position > armiesAllowed(call)) throw Refused{requirementMissing};
    return addArmy(call, position);
}

// The pointer leads into the units array, so it must not be used after an element is added or
// erased.
Json* unitAt(Json& units, const Json& army, long long place) {
    for (Json& unit : units)
        if (unit["army_id"] == army["id"] && numberIn(unit, "unit") == place) return &unit;
    return nullptr;
}

// Puts a unit's soldiers back among the idle ones. Zeroing both fields afterwards means that a
// second call adds nothing.
void sendHome(Call& call, Json& unit) {
    if (numberIn(unit, "soldier_id") > 0)
        addCount(call.change("PlayerSoldier"), "soldier_id", numberIn(unit, "soldier_id"),
                 numberIn(unit, "soldier_num"));
    unit["soldier_id"] = unit["soldier_num"] = 0;
}

// Replaces whatever unit stands at the place. A generalId of 0 only empties it.
void setArmyGeneral(Call& call) {
    const Json& army = armyAt(call, call.number("armyPosition"));
    const long long place = call.number("unitPosition"), wanted = call.number("generalId");
    const long long most =
        std::llround(data::setting(data::Setting::army_general_num)) + buff(call.player, "deputy_per_corp").value;
    if (place < 1 || place > most) throw Refused{requirementMissing};
    Json& generals = call.change("PlayerGeneral");
    Json* general = wanted ? findBy(generals, "general_id", wanted) : nullptr;
    // A general with an army is refused, even if it is this one, so nobody leads two units.
    if (wanted && (!general || numberIn(*general, "army_id") != 0)) throw Refused{noGeneral};
    Json& units = call.change("PlayerArmyUnit");
    if (!units.is_array()) units = Json::array();
    if (Json* unit = unitAt(units, army, place)) {
        sendHome(call, *unit);
        // Without this reset the replaced general would still count as taken and be refused for
        // every other unit.
        if (Json* before = findBy(generals, "general_id", numberIn(*unit, "general_id"))) (*before)["army_id"] = 0;
        // The distance from the first element is the index that erase needs: the third unit gives
        // 2.
        units.erase(unit - &units[0]);
    }
    if (!general) return;
    (*general)["army_id"] = army["id"];
    // The id joins army and place: army 502 and place 3 give 502003.
    units.push_back({{"id", 1000 * numberIn(army, "id") + place},
                     {"army_id", army["id"]},
                     {"unit", place},
                     {"general_id", wanted},
                     {"soldier_id", 0},
                     {"soldier_num", 0}});
}

void setSoldier(Call& call) {
    const Json& army = armyAt(call, call.number("armyPosition"));
    Json* unit = unitAt(call.change("PlayerArmyUnit"), army, call.number("unitPosition"));
    if (!unit) throw Refused{noGeneral};
    const long long soldier = call.number("soldierId"), num = call.number("soldierNum");
    // The old soldiers go home before the stock is checked, so they count as available. With 300
    // in the unit and 200 idle of the same kind, a request for 450 succeeds and leaves 50 idle.
    sendHome(call, *unit);
    if (soldier == 0 || num == 0) return;
    Json& idle = call.change("PlayerSoldier");
    const Json* held = findBy(idle, "soldier_id", soldier);
    // A negative number must be stopped here, because the subtraction below would turn it into
    // extra idle soldiers.
    if (num < 0 || !held || numberIn(*held, "num") < num) throw Refused{tooFewSoldiers};
    addCount(idle, "soldier_id", soldier, -num);
    (*unit)["soldier_id"] = soldier;
    (*unit)["soldier_num"] = num;
}

// The number of soldiers that the unit's general can lead.
long long mostSoldiers(Player& player, const Json& unit) {
    const data::General* general = g_data->general.find(data::generalConfigId(numberIn(unit, "general_id")));
    // A general without a table row leads nobody, so fullfillSoldier finds no room in his unit.
    if (!general) return 0;
    // The extra capacity is added before the percentage, so the buff raises both parts.
    return buff(player, "troop_max_plus_percent").raised(general->max_soldier + capacity(player, Output::moreSoldiers));
}

// The kind of soldiers that fills a unit: its own while some are idle. A unit that has lost all its soldiers takes the
// best idle ones of the same type.
int kindToFillWith(const Json& unit, Json& idle) {
    const int own = static_cast<int>(numberIn(unit, "soldier_id"));
    const data::Soldier* row = g_data->soldier.find(own);
    // A unit that still has soldiers keeps its kind, since one record can hold only one.
    if (!row || numberIn(unit, "soldier_num") > 0 || findBy(idle, "soldier_id", own)) return own;
    const data::Soldier* best = nullptr;
    for (const Json& held : idle) {
        const data::Soldier* kind = g_data->soldier.find(numberIn(held, "soldier_id"));
        if (!kind || kind->soldier_type != row->soldier_type) continue;
        // The strict comparison keeps the first of several kinds with equal level.
        if (!best || kind->soldier_level > best->soldier_level) best = kind;
    }
    return best ? best->id : own;
}

// Fills an army with idle soldiers. This also works while the army is away, because a newcomer has only one army and
// tasks that want it full.
void fullfillSoldier(Call& call) {
    // If no army has the position, this stays 0, no unit matches and the call ends without a
    // refusal.
    long long army = 0;
    for (const auto& [id, record] : call.player["PlayerArmy"].items())
        if (numberIn(record, "position") == call.number("armyPosition")) army = numberIn(record, "id");
    Json& idle = call.change("PlayerSoldier");
    long long lacking = 0, joined = 0;
    for (Json& unit : call.change("PlayerArmyUnit")) {
        // A soldier_id of 0 means that no kind was chosen. A unit that lost its soldiers but kept
        // its kind is still filled.
        if (numberIn(unit, "army_id") != army || numberIn(unit, "soldier_id") == 0) continue;
        const int kind = kindToFillWith(unit, idle);
        const Json* held = findBy(idle, "soldier_id", kind);
        // A unit can hold more than its general leads now: 620 soldiers with a limit of 500 give
        // 0, not -120.
        const long long room = std::max(0LL, mostSoldiers(call.player, unit) - numberIn(unit, "soldier_num"));
        const long long more = held ? std::min(room, numberIn(*held, "num")) : 0;
        lacking += room, joined += more;
        if (more == 0) continue;
        // The stock shrinks before the next unit is looked at. With 300 idle of one kind and two
        // units with room for 200 each, the first gets 200 and the second 100.
        addCount(idle, "soldier_id", kind, -more);
        unit["soldier_id"] = kind;
        unit["soldier_num"] = numberIn(unit, "soldier_num") + more;
    }
    // Only an army with room that gained nobody is refused. A full army and a partly filled one
    // both pass.
    if (lacking > 0 && joined == 0) throw Refused{nobodyIdle};
}

// Runs `change`, then brings the armies' records up to date.
template <void (*change)(Call&)>
void counted(Call& call) {
    // If the change throws, the recount is skipped.
    change(call);
    recountArmies(call);
}

}  // namespace

void raiseArmies(Call& call) {
    constexpr long long most = 6;  // the most that the drill ground shows
    // Fills the gaps from the top down and leaves existing armies alone: with 4 allowed and
    // positions 1 and 2 present, it adds 4 and then 3.
    for (long long position = std::min(most, armiesAllowed(call)); position > 0; --position)
        if (!findBy(call.player["PlayerArmy"], "position", position)) addArmy(call, position);
}

void tallyArmies(Json& armies, Json& units) {
    // The totals are rebuilt from zero, so running this twice gives the same result as once.
    for (Json& army : armies) army["leader_general_id"] = army["weight"] = 0;
    for (Json& unit : units) {
        const long long soldiers = numberIn(unit, "soldier_num");
        const data::Soldier* kind = g_data->soldier.find(numberIn(unit, "soldier_id"));
        // Multiplying first keeps precision: 2000 soldiers of power 15000 give 3000. The integer
        // division drops any remainder.
        unit["power"] = kind ? soldiers * kind->power / 10000 : 0;
        Json* army = findBy(armies, "id", numberIn(unit, "army_id"));
        if (!army) continue;
        if (kind) (*army)["weight"] = numberIn(*army, "weight") + soldiers * kind->weight;
        // The leader is the first general in record order, which need not be the one at the lowest
        // place.
        if (numberIn(*army, "leader_general_id") == 0) (*army)["leader_general_id"] = unit["general_id"];
    }
}

void addArmy(Methods& methods) {
    methods["Army/setGeneral"] = counted<setArmyGeneral>;
    methods["Army/setSoldier"] = counted<setSoldier>;
    methods["Army/fullfillSoldier"] = counted<fullfillSoldier>;
}

}  // namespace standin
