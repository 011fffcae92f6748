#pragma once
#include "state/war/WarMode.h"

// What an element of that kind is in a siege, on whichever map it stands: no number means two things.
inline SiegeRole siegeRoleOf(int kind) {
    const SiegeRole role = warMode(War::guild).roleOf(kind);
    return role != SiegeRole::none ? role : warMode(War::city).roleOf(kind);
}

inline bool isGate(int kind) { return siegeRoleOf(kind) == SiegeRole::gate; }

inline bool isSiegeEngine(int kind) {
    using enum SiegeRole;
    const SiegeRole role = siegeRoleOf(kind);
    return role == ram || role == ladder || role == catapult || role == crossbow;
}
