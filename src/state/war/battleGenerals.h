#pragma once
#include "state/GeneralMode.h"

// The player's generals in the guild war and in the city battle. Each war keeps its own copy of their equipment and
// stars.
namespace battleGenerals {

GeneralMode::General getCrossGeneralById(int generalId);       // in the guild war; empty for a general who isn't there
GeneralMode::General getCityBattleGeneralById(int generalId);  // in the city battle

}  // namespace battleGenerals
