#pragma once
#include <map>

#include "state/SoldierMode.h"

// Wounded soldiers of one type, and the costs of curing them before buffs.
struct Soldier {
    explicit Soldier(int soldierId);
    explicit Soldier(const PlayerSoldierInjured& wounded);

    long long id{};                 // id of the server's record
    const data::Soldier* config{};  // null for an unknown type
    long long count{};              // free for the window to use
    long long hurtCount{};

    long long getCureTime(long long n = 1) const;                  // seconds
    long long getFastCureCost(long long n = 1) const;              // gems for curing n at once
    std::map<int, long long> getCureCosts(long long n = 1) const;  // by currency, without those of which the cost is 0
    long long getMaxCureCount() const { return getMaxCureCount(hurtCount); }
    long long getMaxCureCount(long long n) const;  // the number, up to n, that the player can pay for
};
