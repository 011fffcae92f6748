#pragma once
#include "standin/server.h"

namespace standin {

// From 0 to below `sides`; an account's luck repeats exactly.
int roll(Call& call, std::size_t sides);

// The observatory's sacrifice; the activity's goes by the same method, without a camp.
void sacrificeAtAltar(Call& call);

}  // namespace standin
