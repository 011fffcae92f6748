#pragma once
#include "core/json.h"

// The announcement that a king was appointed.
namespace kingNoticeLayer {
void createLayer(const Value& push);
}
