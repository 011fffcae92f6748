#pragma once
#include "data/research.h"
#include "kit/ui.h"

// The pictures of a lord with that avatar (Player.avatar_id). An unknown one looks like the first; an empty table has
// no pictures.
const data::Res_head& looksOf(int avatarId);

// Shows the framed portrait of a lord in a place, and removes the former one. Avatar 0 is a plain soldier.
void loadPlayerIcon(Node& target, int avatarId);
