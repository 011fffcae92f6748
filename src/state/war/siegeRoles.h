#pragma once
#include "state/war/WarMode.h"

// The role of a kind of element on either battle map. No kind has different roles on the two maps.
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
