#pragma once

// How maps and lists follow a finger.
namespace stage {

inline constexpr double dragStart = 10;     // points a finger may wander before its tap becomes a drag
inline constexpr double slowestGlide = 30;  // points a second at which gliding ends

}  // namespace stage
