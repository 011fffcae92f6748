#pragma once
#include "standin/server.h"

namespace standin {

// A number from 0 to below `sides`. An account's luck repeats exactly.
int roll(Call& call, std::size_t sides);

// The sacrifice of the observatory. The activity uses the same method, without a camp.
inline constexpr int priceOfSacrifice = 10023, priceOfTenSacrifices = 10024;  // ids of rows of the cost table
void sacrificeAtAltar(Call& call);

}  // namespace standin
