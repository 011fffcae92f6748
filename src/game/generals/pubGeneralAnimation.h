#pragma once
#include "stage/node.h"

namespace data {
struct General;
}

// A general who has just joined presents himself, until a tap sends him off.
namespace pubGeneralAnimation {
enum class From { left = 1, center, right };  // where he steps forth
enum class As { figure, card };               // a card has the ground and frame of his quality, and tells no talent
void playRecruitAnimation(const data::General& general, From type, stage::Node& parent, As look = As::figure);
bool isPubAnimOnShow();  // the tutorial waits meanwhile
}  // namespace pubGeneralAnimation
