#pragma once
#include "data/values.h"

namespace data {

// What a general of that level is worth, with all that he wears.
long long generalPower(int generalId, int level, const Ints& worn);

}  // namespace data
