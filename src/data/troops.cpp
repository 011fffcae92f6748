/*
 * Finds the soldiers and traps that a building gives, and works out limits and prices for
 * training, healing and equipment. Apart from lookups in g_data it is arithmetic without state.
 * Unit counts are rounded down to whole units, while prices in gems and silver are rounded up.
 */
#include "data/troops.h"

#include <algorithm>
#include <cmath>

#include "data/tables.h"

namespace data {
namespace {
constexpr int silver = 3;  // a kind of `consume`
}  // namespace

const Soldier* bestSoldier(int armType, int campBuildId) {
    // The last match wins, so the table must list each sub-kind from weakest to strongest.
    const Soldier* best = nullptr;
    for (const Soldier& soldier : g_data->soldier)
        if (soldier.arm_type == armType && soldier.need_build_id > 0 && soldier.need_build_id <= campBuildId)
            best = &soldier;
    return best;
}

const Trap* bestTrap(int trapType, int workshopBuildId) {
    const Trap* best = nullptr;
    for (const Trap& trap : g_data->trap)
        if (trap.trap_type == trapType && trap.need_build_id <= workshopBuildId) best = &trap;
    return best;
}

const Soldier* soldierOpenedBy(int buildId) {
    const auto found = std::ranges::find(g_data->soldier, buildId, &Soldier::need_build_id);
    return found == g_data->soldier.end() ? nullptr : &*found;
}

const Trap* trapOpenedBy(int buildId) {
    const auto found = std::ranges::find(g_data->trap, buildId, &Trap::need_build_id);
    return found == g_data->trap.end() ? nullptr : &*found;
}

double trapSeconds(const Trap& trap, BuffValue speed, int workshopSpeed) {
    // Only a rate takes in the workshop's speed, and a negative buff then counts as 0.
    if (speed.type == BuffKind::rate) speed.value = std::max(speed.value, 0) + workshopSpeed;
    return speed.shortened(trap.train_time);
}

int trainingLimit(double food, double eaten, int campLimit) {
    if (eaten <= 0) return campLimit;
    // With a surplus of 100 and a need of 3 each, 33 soldiers can be fed. A negative surplus gives
    // 0.
    return static_cast<int>(std::clamp(std::floor(food / eaten), 0.0, std::max(campLimit, 0) * 1.0));
}

int trapLimit(int room, double secondsEach) {
    // At 100 seconds each, four hours allow 144 traps, but room for 50 lowers that to 50. Without
    // a building time only the room counts.
    const double inTime = secondsEach > 0 ? std::floor(4 * 3600 / secondsEach) : room;
    return static_cast<int>(std::clamp(inTime, 0.0, std::max(room, 0) * 1.0));
}

// Adding 9999 rounds up: 1000 soldiers at 15 make 15000, so 2 gems. The product is formed in long
// long because it can exceed an int.
int trainingGems(int gemCost, int n) { return static_cast<int>((static_cast<long long>(gemCost) * n + 9999) / 10000); }

int healingGems(const Soldier& soldier, int n) {
    return static_cast<int>((static_cast<long long>(soldier.rescue_gem_cost) * n + 1999) / 2000);
}

int gemsForSecondsLeft(double seconds) {
    // The exponent below 1 makes long waits cheaper per second; 3600 seconds cost 148 gems.
    return seconds <= 0 ? 0 : static_cast<int>(std::ceil(std::pow(seconds, 0.911) * 0.085));
}

int upgradeLimit(int held, double food, double now, double next) {
    const double eaten = next <= now ? next : next - now;
    if (eaten <= 0) return held;
    return static_cast<int>(std::clamp(std::floor(food / eaten), 0.0, static_cast<double>(held)));
}

// Fractions such as 0.18 aren't exact; this keeps exact results from being rounded.
constexpr double rounding = 1e-6;

int silverToAdvance(const Equipment& equipment, double buffCut, double smithyCut) {
    double amount = 0;
    for (const DropTriple& entry : equipment.consume)
        if (entry.type == silver) amount += entry.id;
    if (buffCut <= 0 && smithyCut <= 0) return static_cast<int>(amount);
    // The cuts are added up first: 0.1 and 0.2 turn 1000 into 700. Without subtracting `rounding`,
    // a product a hair above 700 would become 701.
    return static_cast<int>(std::ceil(amount * std::max(0.0, 1 - buffCut - smithyCut) - rounding));
}

int silverFromDecomposing(int amount, double buffExtra, double smithyExtra) {
    return static_cast<int>(std::floor(amount * (1 + buffExtra + smithyExtra) + rounding));
}

int favouredArm(int generalItemId) {
    // The own weapon is the piece with 0 stars in the series numbered like the general's item: 123
    // leads to 12300.
    const Equipment* weapon = g_data->equipment.find(generalItemId * 100LL);
    if (!weapon || weapon->equip_skill_id.empty()) return 0;
    const Equip_skill* skill = g_data->equip_skill.find(weapon->equip_skill_id.front());
    return skill ? skill->equip_arm_type : 0;
}

}  // namespace data
