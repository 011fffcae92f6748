#pragma once
#include <map>

#include "state/SoldierMode.h"

// Soldiers of one type in the hospital. Times and costs are those before buffs.
struct Soldier {
    explicit Soldier(int soldierId);
    explicit Soldier(const PlayerSoldierInjured& wounded);

    long long id{};                 // id of the server's record
    const data::Soldier* config{};  // null for a type that the tables lack
    long long count{};              // number chosen in the window
    long long hurtCount{};

    long long getCureTime(long long n = 1) const;                  // seconds
    long long getFastCureCost(long long n = 1) const;              // gems for curing n at once
    std::map<int, long long> getCureCosts(long long n = 1) const;  // by currency; those that cost nothing are absent
    long long getMaxCureCount() const { return getMaxCureCount(hurtCount); }
    long long getMaxCureCount(long long n) const;  // number of soldiers, at most n, that the player can pay for
};
