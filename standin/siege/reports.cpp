// The reports of fights that the player reads.
#include "core/localization.h"
#include "data/tables.h"
#include "standin/battles.h"
#include "standin/siege/battle.h"
#include "state/format.h"

namespace standin::siege {
namespace {

// Finds an army as it is now by its copy from before the fight. Neither search is checked, so both
// the fighter and the army must still be in the battle.
const Army& armyNow(Battle& battle, const Fighter& fighter, const Army& before) {
    return *std::ranges::find(battle.fighter(fighter.id)->armies, before.id, &Army::id);
}

// The side is a copy from before the fight, and the battle already has the numbers after it: 500
// soldiers then and 320 now are 180 lost. Called before the fight is carried out, it would give 0.
long long lossesOf(Battle& battle, const Fighter& side) {
    long long lost = 0;
    for (const Army& army : side.armies) lost += army.soldiers() - armyNow(battle, side, army).soldiers();
    return lost;
}

// The troops of one side before a fight, with their losses. The kills are divided among them by their numbers.
std::vector<Troop> troopsOf(Battle& battle, const Fighter& side, long long kills) {
    std::vector<Troop> troops;
    long long soldiers = 0, counted = 0, shared = 0;
    // The sum has to be known before the first share can be worked out.
    for (const Army& army : side.armies) soldiers += army.soldiers();
    for (const Army& army : side.armies)
        for (std::size_t i = 0; i < army.units.size(); ++i) {
            const Unit& unit = army.units[i];
            Troop& troop = troops.emplace_back(troopOf(unit.general, unit.soldier, unit.num));
            troop.star = unit.star;
            // Units are matched by their index, so a fight may empty a unit but must not remove or
            // reorder any.
            troop.dead = unit.num - armyNow(battle, side, army).units[i].num;
            counted += unit.num;
            // Each troop gets the share up to and including itself, less what was given out
            // before, so rounding loses nothing. Ten kills among three troops of 100 give 3, 3 and
            // 4.
            troop.kills = soldiers ? kills * counted / soldiers - shared : 0;
            shared += troop.kills;
        }
    return troops;
}

Party partyOf(const Battle& battle, long long side, standin::Fighter lord, int x, int y) {
    Party party{{std::move(lord)}, x, y};
    const auto guild = std::ranges::find(battle.guilds, side, &Battle::Guild::id);
    if (guild != battle.guilds.end()) party.guild = guild->name, party.guildShort = guild->shortName;
    return party;
}

Party partyOf(Battle& battle, const Fighter& side, long long kills) {
    return partyOf(battle, side.side, {side.id, side.nick, side.avatar, troopsOf(battle, side, kills)}, side.x, side.y);
}

struct Wall {
    long long before{}, now{}, most{};
};

// Whether the fight was won is seen from the attacker. In a guild war a clash without engine, gate
// or base gives the attacker 70 if won and 71 if lost, and the defender 72 if they held out and 73
// if not. An engine adds 4.
void file(Battle& battle, long long reader, Clash clash, bool attacks, const standin::Battle& fought,
          long long defenders, Wall wall) {
    enum { guildWarReports = 70, cityBattleReports = 90, ofDefenders = 2, ofArmies = 4, ofGates = 8, ofBases };
    Json data = battleReport(fought, static_cast<int>(clash), attacks);
    // The walls are the defender's. They are the second player in the attacker's report and the
    // first in their own.
    Json& struck = data[attacks ? "player2" : "player1"];
    struck.update({{"oldDurability", wall.before}, {"newDurability", wall.now}, {"durabilityMax", wall.most}});
    int type = battle.war == War::guild ? guildWarReports : cityBattleReports;
    if (battle.war == War::city) struck["camp_id"] = defenders;
    if (clash == Clash::gate || clash == Clash::base)
        type += clash == Clash::gate ? ofGates : ofBases;
    else
        type += (clash == Clash::engine ? ofArmies : 0) + (attacks ? !fought.won : ofDefenders + fought.won);
    const Box box = battle.war == War::guild ? Box::crossFight : Box::cityBattle;
    battle.reports.push_back({{box, MailType(type), std::move(data)}, reader});
}

}  // namespace

Fighter rollCall(const Fighter& fighter, const std::vector<Army*>& armies) {
    Fighter part = fighter;
    part.armies.clear();
    for (const Army* army : armies) part.armies.push_back(*army);
    return part;
}

// Must come after the fight, with both fighters as rollCall copied them before it. Each side's
// kills are the losses of the other.
void report(Battle& battle, Clash clash, bool won, const Fighter& attacker, const Fighter& defender) {
    if (attacker.bot && defender.bot) return;
    const standin::Battle fought{partyOf(battle, attacker, lossesOf(battle, defender)),
                                 partyOf(battle, defender, lossesOf(battle, attacker)), won};
    for (const Fighter* reader : {&attacker, &defender})
        if (!reader->bot)
            file(battle, reader->id, clash, reader == &attacker, fought, defender.side,
                 {defender.wall, battle.fighter(defender.id)->wall, wallOf(defender)});
}

// The damage must already be taken off, because the durability before the blow is found by adding
// it again.
void reportBlow(Battle& battle, const Fighter& attacker, const Building& wall, long long damage) {
    if (attacker.bot) return;
    const long long holder = battle.defenders();
    const standin::Battle fought{partyOf(battle, attacker, 0),
                                 partyOf(battle, holder, {0, "", wall.elementId, {}}, wall.x, wall.y), true};
    file(battle, attacker.id, wall.role == SiegeRole::gate ? Clash::gate : Clash::base, true, fought, holder,
         {wall.durability + damage, wall.durability, wall.most});
    const std::string blow = attacker.nick + " 击中" + g_tr(g_data->map_element.find(wall.elementId)->name);
    // A wall that still stands is never told as 0%: 3 of 1000 would round down to 0 and is shown
    // as 1.
    const long long left = std::max(1LL, 100 * wall.durability / wall.most);
    battle.cheers.push_back(blow + (wall.durability ? "，还剩 " + std::to_string(left) + "%" : "，一举攻破！"));
}

}  // namespace standin::siege
