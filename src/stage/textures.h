#pragma once
#include <string_view>

namespace stage {

// Takes from the graphics card those large pictures and sheets below that folder ("worldmap/") which weren't drawn
// since the call before. They stay what they are, and are read again when they are next drawn.
void releaseIdleTextures(std::string_view folder);

}  // namespace stage
