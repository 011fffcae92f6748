#pragma once
#include "stage/node.h"

namespace data {
struct General;
}

// A general who has just joined presents himself, until a tap sends him off.
namespace pubGeneralAnimation {
void playRecruitAnimation(const data::General& general, stage::Node& parent);
bool isPubAnimOnShow();
}  // namespace pubGeneralAnimation
