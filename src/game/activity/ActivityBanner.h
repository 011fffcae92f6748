/*
 * Lets other code ask whether a banner popup is open, and close it.
 */
#pragma once
#include "doors/activity.h"

namespace ActivityBanner {
bool isShown();
void close();
}  // namespace ActivityBanner
