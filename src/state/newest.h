#pragma once
#include <string_view>

// Whether the answer that is being handled brings that block as it is now: a later answer may have brought it before.
bool isNewest(std::string_view block);
