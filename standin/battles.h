#pragma once
#include <vector>

#include "data/buffs.h"
#include "standin/server.h"

// Battles and their reports. The stronger side wins, and the closer it was the more it loses.
namespace standin {

struct Troop {
    int general{}, star{};  // 0: none
    int soldier{};          // 0: monsters
    long long num{};
    long long power{};  // of one of them, in ten thousandths
    long long dead{}, wounded{}, kills{};
    enum Kind { soldiers, traps, towers } kind = soldiers;  // of traps, `soldier` is a row of Trap
    // What buffs add, in ten thousandths: to their strength, and more of it against the type of soldiers that is their
    // prey.
    int might{}, prey{}, edge{};
    data::BuffValue load{}, spared{}, rescued{};  // fewer fall, and fewer of the fallen die
};
Troop troopOf(int general, int soldier, long long num);

struct Fighter {
    long long id{};
    std::string nick{};
    int avatar{};
    std::vector<Troop> troops{};
};

// One side; the first fighter leads it.
struct Party {
    std::vector<Fighter> fighters;
    int x{}, y{};
    std::string guild{}, guildShort{};
    Json buffs = Json::object();  // as a report lists them
};
Party partyOf(Player& player, std::vector<Troop> troops);  // with his buffs
std::vector<Troop> trapsOf(Player& player);
// A buff that counts in this battle alone, for the leader's soldiers.
void embolden(Party& party, data::BuffValue buff);
std::vector<Troop> troopsIn(Player& player, long long army);
// Troops as a lord with a main building of that level has them; the same for the same `chance`.
std::vector<Troop> madeUpTroops(int hall, unsigned chance);

bool areMonsters(const Party& party);

struct Battle {
    Party attacker, defender;
    bool won{};  // by the attacker
};
// Against monsters nobody dies but they.
Battle fight(Party attacker, Party defender);

// The `data` of a report of that kind (BattleSubType of the client), for the attacker or for the defender. A battle
// log's `detail` is the attacker's.
Json battleReport(const Battle& battle, int kind, bool forAttacker = true);

}  // namespace standin
