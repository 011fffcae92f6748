#pragma once
#include "state/war/WarMode.h"

// The role of an element of that kind on either battle map. The two wars never use one number for different roles.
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
