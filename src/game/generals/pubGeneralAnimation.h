#pragma once
#include "stage/node.h"

namespace data {
struct General;
}

// A general who has just joined presents himself, until a tap sends him off.
namespace pubGeneralAnimation {
enum class From { left = 1, center, right };  // where he steps forth
void playRecruitAnimation(const data::General& general, From type, stage::Node& parent);
bool isPubAnimOnShow();  // the tutorial waits meanwhile
}  // namespace pubGeneralAnimation
