#pragma once
#include "state/GeneralMode.h"

// The player's generals in the guild war and the city battle, where they have other equipment and stars.
namespace battleGenerals {

GeneralMode::General getCrossGeneralById(int generalId);       // in the guild war; null for a general who isn't there
GeneralMode::General getCityBattleGeneralById(int generalId);  // in the city battle

}  // namespace battleGenerals
