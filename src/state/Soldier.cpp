#include "state/Soldier.h"

#include "data/tables.h"
#include "state/money.h"

Soldier::Soldier(int soldierId) : config(SoldierMode::GetBasicInfo(soldierId)) {}

Soldier::Soldier(const PlayerSoldierInjured& wounded) : Soldier(wounded.soldier_id) {
    id = wounded.id;
    hurtCount = wounded.num;
}

long long Soldier::getCureTime(long long n) const { return config ? config->rescue_time * n : 0; }

long long Soldier::getFastCureCost(long long n) const {
    return config ? data::healingGems(*config, static_cast<int>(n)) : 0;
}

std::map<int, long long> Soldier::getCureCosts(long long n) const {
    std::map<int, long long> costs;
    if (config)
        for (const data::Pair& cost : config->rescue_cost)
            if (cost.value > 0) costs[cost.type] += cost.value * n;
    return costs;
}

long long Soldier::getMaxCureCount(long long n) const {
    for (const auto& [currency, each] : getCureCosts())
        n = std::min(n, gameTools::getPlayerCurrencyCount(currency) / each);
    return n;
}
