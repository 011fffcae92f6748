#pragma once
#include <string_view>

#include "stage/picture.h"

namespace stage {

// Takes from the graphics card those large pictures and sheets below that folder ("worldmap/") which weren't drawn
// since the call before. They stay what they are, and are read again when they are next drawn.
void releaseIdleTextures(std::string_view folder);

// Takes all the room that small pictures and letters may ever need. Where a window opens it could be seen: getting it
// takes longer than a frame.
void reserveTextures();
// Reads a large picture now, and not when it is first drawn.
void makeReady(const PicturePtr& picture);

}  // namespace stage
