#pragma once
#include <string_view>

#include "stage/picture.h"

namespace stage {

// Removes from the graphics card the large pictures and sheets below a folder ("worldmap/") that weren't drawn since
// the previous call. They stay usable, and are read again when they are next drawn.
void releaseIdleTextures(std::string_view folder);

// Reserves all the memory that small pictures and letters may ever need. This takes longer than a frame, so it is done
// where the player doesn't notice.
void reserveTextures();
// Reads a large picture now instead of when it is first drawn.
void makeReady(const PicturePtr& picture);

}  // namespace stage
