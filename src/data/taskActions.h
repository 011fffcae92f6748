#pragma once

namespace data {

// Kinds of main tasks (mission_type) that are done in a building of their own.
inline constexpr int fillArmy = 25, postGeneral = 26;

}  // namespace data
