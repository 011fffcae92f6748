/*
 * Supplies the rules of the guild war and the city war: timings, revival, sign-up, reachable
 * cities, camp sciences and rewards. indexWars turns rows of text settings into two WarSettings
 * and sorts the sciences by type and level; warSettings and the science functions read that index,
 * so it must run first and again after the tables change. The other lookups go to g_data directly.
 * Callers pass the WarSettings from warSettings on to reviveWait, revivePrice and ladderHeld,
 * which lets the same formulas serve both wars.
 */
#include "data/wars.h"

#include <algorithm>
#include <charconv>
#include <map>

#include "data/tables.h"

namespace data {
namespace {

struct WarIndexes {
    WarSettings guild, city;
    std::map<std::pair<int, int>, const Country_science*> sciences;  // by type and level
};
WarIndexes& warIndexes() {
    static WarIndexes all;
    return all;
}

constexpr int kDay = 86400, kHour = 3600, kMinute = 60;
constexpr int kCostRows = 10000;

// Settings are stored as text. A missing row, or text that doesn't begin with a number, gives 0.
template <class Row>
double number(const Table<Row>& table, int id) {
    const Row* row = table.find(id);
    double value = 0;
    if (row) std::from_chars(row->data.data(), row->data.data() + row->data.size(), value);
    return value;
}

// Converts a time such as "20:30:00" to seconds.
int secondsOfDay(std::string_view clock) {
    // Takes two digits at a time and skips the separator: "20:30:00" gives (20 * 60 + 30) * 60 =
    // 73800. The seconds are required, as "20:30" would give 1230.
    int seconds = 0;
    for (std::size_t at = 0; at + 2 <= clock.size(); at += 3)
        seconds = seconds * 60 + static_cast<int>(toInteger(clock.substr(at, 2)).value_or(0));
    return seconds;
}

std::string_view countryText(int id) {
    const Country_basic_setting* row = g_data->country_basic_setting.find(id);
    return row ? std::string_view(row->data) : std::string_view();
}

// Both wars have the same settings, with different row numbers.
struct SettingRow {
    int WarSettings::*field;
    int guild, city;
    // The stored number is multiplied by `times`, then `plus` is added.
    int times = 1, plus = 0;
};
using W = WarSettings;
constexpr SettingRow kSettingRows[] = {
    {&W::siegeTime, 3, 12, kMinute},  {&W::meleeTime, 0, 14, kMinute},  {&W::catapultReload, 9, 35},
    {&W::ramRepair, 36, 57},          {&W::ladderRepair, 19, 45},       {&W::ladderFull, 16, 42},
    {&W::troopCap, 21, 47},           {&W::soldierRefill, 0, 53},       {&W::relocation, 30, 54},
    {&W::attackerRevive, 49, 63},     {&W::attackerReviveStep, 50, 64}, {&W::defenderRevive, 25, 51},
    {&W::defenderReviveStep, 51, 65}, {&W::reviveGems, 26, 52},         {&W::gemCost, 41, 62, 1, kCostRows},
};
constexpr int kHonorCostRow = 29;

}  // namespace

void indexWars(const Tables& tables) {
    WarIndexes fresh;
    for (const SettingRow& row : kSettingRows) {
        // The fraction is cut off before multiplying, so 2.5 minutes become 120 seconds, not 150.
        const auto value = [&](double number) { return static_cast<int>(number) * row.times + row.plus; };
        fresh.guild.*row.field = value(number(tables.warfare_service_config, row.guild));
        fresh.city.*row.field = value(number(tables.country_basic_setting, row.city));
    }
    // Both wars take this cost from the guild war's table.
    fresh.guild.honorCost = fresh.city.honorCost =
        kCostRows + static_cast<int>(number(tables.warfare_service_config, kHonorCostRow));
    // A later row with the same type and level replaces the earlier one. The index keeps pointers,
    // so `tables` must outlive it.
    for (const Country_science& row : tables.country_science) fresh.sciences[{row.science_type, row.level}] = &row;
    warIndexes() = std::move(fresh);
}

double warfareSetting(int row) { return number(g_data->warfare_service_config, row); }
double countrySetting(int row) { return number(g_data->country_basic_setting, row); }

const WarSettings& warSettings(War war) { return war == War::guild ? warIndexes().guild : warIndexes().city; }

int reviveWait(const WarSettings& war, bool attacker, int earlierDeaths) {
    // Each earlier death adds a step: a base of 30 and a step of 10 give 50 after two deaths.
    return attacker ? war.attackerRevive + war.attackerReviveStep * earlierDeaths
                    : war.defenderRevive + war.defenderReviveStep * earlierDeaths;
}

int revivePrice(const WarSettings& war, int secondsLeft) {
    // The price falls with the time left, rounded down: at 20 gems for a wait of 30 seconds, 10
    // seconds cost 6. The check also prevents a division by zero.
    return war.defenderRevive > 0 ? secondsLeft * war.reviveGems / war.defenderRevive : 0;
}

bool ladderHeld(const WarSettings& war, double progress) { return progress >= war.ladderFull; }

SignUp nextSignUp(long long localTime) {
    constexpr int kDays = 6, kOpen = 7, kLordsBefore = 8, kClose = 9;
    const Ints weekdays = toIntegers(countryText(kDays));
    const long long open = secondsOfDay(countryText(kOpen)), close = secondsOfDay(countryText(kClose));
    const long long lords = static_cast<long long>(countrySetting(kLordsBefore)) * kHour;
    const long long today = localTime / kDay;
    // Today is tried again as day 7, so that a war held once a week is still found after today's
    // sign-up has closed.
    for (long long day = today; day <= today + 7; ++day) {
        // Sunday is 0: day 3 gives (3 + 4) % 7 = 0.
        const int weekday = static_cast<int>((day + 4) % 7);  // day 0 was a Thursday
        const long long start = day * kDay;
        // The closing second itself still belongs to this sign-up; after it the search moves on to
        // the next listed weekday.
        if (std::ranges::count(weekdays, weekday) && localTime <= start + close)
            return {start + open - lords, start + open, start + close};
    }
    return {};
}

bool canAttackCity(const Country_city_map& city, int camp, std::span<const int> held) {
    // One linked city is enough, either held now or assigned to the camp by default in the table.
    // Camp 0 has no default cities, so only `held` counts for it.
    return std::ranges::any_of(city.link, [&](int id) {
        const Country_city_map* beside = g_data->country_city_map.find(id);
        return std::ranges::count(held, id) || (camp > 0 && beside && beside->default_belong == camp);
    });
}

std::vector<const Country_city_map*> citiesBeside(const Country_city_map& city) {
    constexpr int kCapital = 1;
    std::vector<const Country_city_map*> cities;
    for (int id : city.link) {
        const Country_city_map* beside = g_data->country_city_map.find(id);
        if (beside && beside->city_type != kCapital) cities.push_back(beside);
    }
    return cities;
}

const Country_science* campScience(int type, int level) {
    // Levels below 1 read as level 1, so a science not yet learned still has a row to show.
    const auto found = warIndexes().sciences.find({type, std::max(level, 1)});
    return found == warIndexes().sciences.end() ? nullptr : found->second;
}

std::vector<int> campScienceTypes() {
    std::vector<int> types;
    // The map is sorted by type first, so all levels of a type are adjacent and comparing with the
    // last entry removes repeats.
    for (const auto& [key, science] : warIndexes().sciences)
        if (types.empty() || types.back() != key.first) types.push_back(key.first);
    return types;
}

double scienceValue(const Country_science& science) {
    // With num_type 1 the table holds hundredths: 250 means 2.5.
    return science.num_type == 1 ? science.num_value / 100.0 : science.num_value;
}

long long citySupplies(long long count, int scienceLevel) {
    constexpr int kSupplyScience = 20;
    // Level 0 is handled here because campScience would raise it to 1 and grant a bonus.
    const Country_science* science = scienceLevel > 0 ? campScience(kSupplyScience, scienceLevel) : nullptr;
    // num_value is in ten thousandths: 500 turns 1000 supplies into 1050. Multiplying first keeps
    // the bonus from being lost in the whole-number division.
    return science ? count * (10000 + science->num_value) / 10000 : count;
}

bool isLord(double recharged) {
    constexpr int kLordRecharge = 17;
    return recharged >= countrySetting(kLordRecharge);
}

std::vector<const Country_battle_drop*> cityBattleRewards(int type) {
    std::vector<const Country_battle_drop*> rewards;
    for (const Country_battle_drop& row : g_data->country_battle_drop)
        if (row.type == type) rewards.push_back(&row);
    return rewards;
}

int battleTitle(int rank) {
    // The first row with this rank decides; a rank without a title gives 0.
    for (const Country_battle_title& row : g_data->country_battle_title)
        if (row.rank == rank) return row.title_name;
    return 0;
}

}  // namespace data
