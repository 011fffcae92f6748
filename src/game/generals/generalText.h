#pragma once
#include <string>

namespace data {
struct General;
}

// What windows say about a general.
namespace generalText {
std::string arms(const data::General& general);                   // the soldiers whom he leads best
std::string talent(const data::General& general, int starLevel);  // with markup
}  // namespace generalText
