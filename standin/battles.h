#pragma once
#include <vector>

#include "data/buffs.h"
#include "standin/server.h"

// Battles and their reports. The stronger side wins, and loses the more the closer the battle was.
namespace standin {

struct Troop {
    int general{}, star{};  // 0 without a general
    int soldier{};          // 0 for monsters
    long long num{};
    long long power{};  // of a single soldier, in ten thousandths
    long long dead{}, wounded{}, kills{};
    enum Kind { soldiers, traps, towers } kind = soldiers;  // for traps, `soldier` is a row of Trap
    // Bonuses from buffs, in ten thousandths. `might` always counts; `edge` counts as far as the foe's soldiers are of
    // the type `prey`.
    int might{}, prey{}, edge{};
    // `spared` lowers the losses, `rescued` the share of the dead among them.
    data::BuffValue load{}, spared{}, rescued{};
};
Troop troopOf(int general, int soldier, long long num);

struct Fighter {
    long long id{};
    std::string nick{};
    int avatar{};
    std::vector<Troop> troops{};
};

// One side of a battle. The first fighter leads it.
struct Party {
    std::vector<Fighter> fighters;
    int x{}, y{};
    std::string guild{}, guildShort{};
    Json buffs = Json::object();  // buffs as a report lists them
};
Party partyOf(Player& player, std::vector<Troop> troops);  // with the player's buffs
std::vector<Troop> trapsOf(Player& player);
// Adds a buff that counts in this battle alone, for the leader's soldiers.
void embolden(Party& party, data::BuffValue buff);
std::vector<Troop> troopsIn(Player& player, long long army);
// The troops of a made-up lord whose main building has that level. The same `chance` always gives the same troops.
std::vector<Troop> madeUpTroops(int hall, unsigned chance);

bool areMonsters(const Party& party);

struct Battle {
    Party attacker, defender;
    bool won{};  // the attacker has won
};
// In a battle against monsters only the monsters die.
Battle fight(Party attacker, Party defender);

// The `data` of a report of that kind (the client's BattleSubType), for the attacker or for the defender. The `detail`
// of a battle log is the attacker's report.
Json battleReport(const Battle& battle, int kind, bool forAttacker = true);

}  // namespace standin
