#pragma once

// The shrine.
namespace GodGeneralEnhance {
void open(int generalId = 0);  // with that general chosen
}
