#pragma once
#include <string>

#include "stage/node.h"

namespace data {
struct General;
}

// Texts about a general.
namespace generalText {
std::string arms(const data::General& general);                   // the kinds of soldiers that the general leads best
std::string talent(const data::General& general, int starLevel);  // with markup
std::string getWay(const data::General& general);                 // sources of the general's pieces, with markup

// Fills the lines attr_1 to attr_5 below `page` (style `attribute`) with the general's own values and the additions of
// the equipment.
void showAttributes(stage::Node& page, int generalId);
void showStars(stage::Node& page, int lit);  // lights `lit` of the places star_1 to star_4
}  // namespace generalText
