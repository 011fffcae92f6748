#pragma once
#include "stage/node.h"

// The panels over the two battle maps, part of every game scene and shown with their map.
namespace battlePanel {
stage::NodePtr createGuildWar();
stage::NodePtr createCityBattle();
void viewChangeShow();           // of both
void updatePlayerInfo();         // the player's record has changed
void showBeacon(bool attacked);  // of the guild war's, while that map shows
}  // namespace battlePanel
