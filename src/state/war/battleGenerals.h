#pragma once
#include "state/GeneralMode.h"

// The player's generals as they stand in a war between servers or cities: with equipment and stars of their own.
namespace battleGenerals {

GeneralMode::General getCrossGeneralById(int generalId);       // in the guild war; nothing for one who isn't there
GeneralMode::General getCityBattleGeneralById(int generalId);  // in the city battle

}  // namespace battleGenerals
