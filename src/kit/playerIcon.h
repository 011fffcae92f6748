#pragma once
#include "kit/ui.h"

// Fills a place with the framed portrait of a lord (Player.avatar_id), instead of whatever was in it. An unknown one
// looks like the first; 0 is a plain soldier.
void loadPlayerIcon(Node& target, int avatarId);
