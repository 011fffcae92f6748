#pragma once
#include <string>

#include "kit/BaseLayer.h"

struct Player;

// What the lord's own page and that of another lord both tell.
namespace lordPage {

// Fills bust, head, code, nick, camp, job, guild, power, kills, level, level_bar and level_text. `guild` is the name of
// his alliance, or empty.
void show(BaseLayer& window, const Player& lord, const std::string& guild);

}  // namespace lordPage
