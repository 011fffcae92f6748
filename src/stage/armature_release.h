#pragma once
#include <string_view>

namespace stage {

// Removes a rarely shown animation from the cache. Its file is read again at its next use; nodes that play it keep it.
void releaseArmatureFile(std::string_view name);

}  // namespace stage
