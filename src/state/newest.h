#pragma once
#include <string_view>

#include "host/http_order.h"

// Whether the answer with that place brings the block as it is now: a later answer may have brought it before.
bool isNewest(std::string_view block, long long order = host::http::answerOrder());
