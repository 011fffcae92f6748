#pragma once
#include "stage/node.h"

namespace data {
struct General;
}

// The generals' office: each of them with what he wears, what he is worth and where he serves.
namespace OfficeLayer {
void open(int generalConfigId = 0);  // with that general chosen
}

// The tavern, where generals are won over once their tokens are complete.
namespace PubLayer {
void open();
void openPubAndPositonGeneral(int generalConfigId);  // with that general chosen, when he is to be had
}  // namespace PubLayer

// A general who has just joined presents himself, until a tap sends him off.
namespace pubGeneralAnimation {
enum class From { left = 1, center, right };  // where he steps forth
enum class As { figure, card };               // a card has the ground and frame of his quality, and tells no talent
void playRecruitAnimation(const data::General& general, From type, stage::Node& parent, As look = As::figure);
bool isPubAnimOnShow();  // the tutorial waits meanwhile
}  // namespace pubGeneralAnimation
