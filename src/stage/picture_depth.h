#pragma once

namespace stage {

// Halves the memory of pictures that are loaded from now on. The cost is visible steps between colours, which dithering
// hides. Pictures that were drawn before stay as they are.
void setPictureDepth(bool half, bool dithered = false);

}  // namespace stage
