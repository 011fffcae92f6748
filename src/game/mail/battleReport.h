#pragma once
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "data/value.h"
#include "data/values.h"
#include "state/mailTypes.h"

namespace data {
struct General;
}

// A battle as the server reports it, in a mail and in the alliance's battle log. Missing values read as 0 or empty.

// The troop of one general, the arrow tower, or one kind of trap. For a trap `soldier_id` is a row of Trap.
struct BattleUnitData {
    int general_id{}, general_star{}, soldier_id{};
    int soldier_num{}, live_num{}, injure_num{}, kill_num{}, killed_num{}, revive_num{};
    std::optional<double> attack, defend, life;  // of one soldier, with all bonuses
    std::optional<double> doDamage, takeDamage;
};

struct BattlePlayerData {
    long long player_id{};
    std::string nick;  // empty for monsters and garrisons
    int avatar{};
    double power{};
    data::Value unit;  // see battleReport::unitList
};

struct OpposedGeneral {
    int gid{};
    long long pid{};
    bool flag{};  // whether the skill succeeded
    int gid2{};
    long long pid2{};
};

struct GodSkillRecord {
    long long pid{};
    int gid{};
    std::optional<int> star;
    double para{};
    std::optional<double> damage;
    int num{};
    bool allDead{};
    std::optional<OpposedGeneral> oppGeneralInfo;
};

struct BattleSideData {
    std::string nick;
    int avatar{};  // id of a row of Res_head, Map_Element or Npc
    std::optional<int> x, y;
    double power{}, power_lost{};
    long long soldier_num{}, kill_num{}, killed_num{}, injure_num{}, live_num{}, trap_lost{};
    std::optional<double> oldDurability, newDurability;
    double durabilityMax{};
    data::Value noobProtect, protectOpen;  // only their presence counts
    std::optional<std::string> guild_name;
    std::string guild_short_name;
    int camp_id{};
    std::vector<BattlePlayerData> players;
    std::vector<GodSkillRecord> godGeneralSkillArr;
    data::Value buff;  // fractions by name
};

struct BattleReportData {
    int type{};  // BattleSubType
    bool all_dead{};
    std::optional<int> x, y;
    std::map<std::string, int> resource;  // won resources; negative when they were lost
    std::vector<data::DropTriple> item;
    BattleSideData player1, player2;  // in a mail, player1 is its owner
    std::optional<double> boss_lost_hp;
    double boss_left_hp{};
};

// Values that windows compute from a report.
namespace battleReport {

inline constexpr const char* resources[] = {"gold", "food", "wood", "stone", "iron"};  // currencies 1 to 5
inline constexpr int fortressElement = 101, towerElement = 201;

struct Unit : BattleUnitData {
    enum Kind { general, tower, trap } kind = general;
};
std::vector<Unit> unitList(const BattlePlayerData& player);       // generals first
std::vector<Unit> getDamageUnit(const BattlePlayerData& player);  // only units with both kinds of damage

struct Fate {
    long long live{}, injured{}, kills{}, dead{};
};
Fate fateOf(const BattleUnitData& unit);
Fate summary(const BattlePlayerData& player);  // for traps only the kills count
long long recallTotal(const BattleSideData& side);

struct Damage {
    double dealt{}, taken{};
};
Damage damageOf(const BattlePlayerData& player);
// The largest values of both sides, which scale the bars; never 0.
struct DamageScales {
    Damage unit{0.1, 0.1}, player{0.1, 0.1};
};
DamageScales damageScales(const BattleReportData& report);

long long resourceTotal(const BattleReportData& report);
std::vector<std::vector<GodSkillRecord>> godSkillGroups(const BattleSideData& side);  // one for each player
const BattlePlayerData* findPlayer(const BattleReportData& report, long long playerId);
const data::General* generalOf(int originalId);
std::string generalName(int originalId);  // "" for an unknown one

struct GodSkillText {
    std::string genName, desc;  // `desc` with markup
};
enum class ShownIn { mail, battleLog };  // each writes the strength of a skill in its own way
GodSkillText getGodGeneralSkilDesc(const GodSkillRecord& info, const BattleReportData& report,
                                   ShownIn where = ShownIn::mail);

long long whole(double number);          // rounds towards 0; accepts any number
std::string bonusText(double fraction);  // "+15%"

// A troop bonus: its field in a side's `buff`, and its name.
struct Bonus {
    std::string field, name;
};
std::vector<Bonus> kindBonuses();  // attack, defence and life of the four kinds of soldiers
std::vector<Bonus> allBonuses();   // also those of traps, and of city and field battles

}  // namespace battleReport
