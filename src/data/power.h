#pragma once
#include "data/values.h"

namespace data {

// The power of a general at that level, including the worn equipment.
long long generalPower(int generalId, int level, const Ints& worn);

}  // namespace data
