#pragma once
#include "kit/ui.h"

// The choice of what to build on an empty place of the home city.
namespace buildSelect {

// For the ui root. Shows first what a task asks for, unless something is wanted (a row of Build).
NodePtr create(int place, int wantConfigId = 0);
void setWantConfigID(int configId);  // turns the open one there

}  // namespace buildSelect
