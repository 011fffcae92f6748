#pragma once
#include <string>

#include "stage/node.h"

namespace data {
struct General;
}

// What windows say about a general.
namespace generalText {
std::string arms(const data::General& general);                   // the soldiers whom he leads best
std::string talent(const data::General& general, int starLevel);  // with markup
std::string getWay(const data::General& general);                 // where his pieces come from, with markup

// Fills the lines attr_1 to attr_5 below `page`, of the style `attribute`: his own values and what equipment adds.
void showAttributes(stage::Node& page, int generalId);
void showStars(stage::Node& page, int lit);  // of the places star_1 to star_4
}  // namespace generalText
