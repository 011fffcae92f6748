#pragma once
#include <string_view>

namespace stage {

// Lets go of an animation that is seldom shown: its file is read again when next wanted. What plays it keeps it.
void releaseArmatureFile(std::string_view name);

}  // namespace stage
