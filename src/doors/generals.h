#pragma once

// The generals' office, where the player equips generals, and the tavern, where the player recruits them.
//
// The owned generals and the rules for their attributes are in state/GeneralMode.h. The tables are in data/generals.h.
// A general is recruited with pieces, which are items of the bag. Some generals can become a god general, who then
// takes their place in the player's list.

#include "stage/node.h"

namespace data {
struct General;
}

// The generals' office: all generals with their equipment, attributes and posts.
namespace OfficeLayer {
void open(int generalConfigId = 0);  // `generalConfigId` is selected; 0 selects the first
}

// The tavern, where the player recruits generals whose pieces are complete.
namespace PubLayer {
void open();
void openPubAndPositonGeneral(int generalConfigId);  // selects that general if the tavern offers them
}  // namespace PubLayer

// Shows a general who has just joined, until the player taps.
namespace pubGeneralAnimation {
enum class From { left = 1, center, right };  // place on the screen
enum class As { figure, card };  // a card has the frame of the general's quality and no text about the talent
void playRecruitAnimation(const data::General& general, From type, stage::Node& parent, As look = As::figure);
bool isPubAnimOnShow();  // the tutorial waits while this is true
}  // namespace pubGeneralAnimation
