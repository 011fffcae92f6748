#pragma once

namespace stage {

// Pictures take half the memory from now on, at the price of visible steps between their colours; dithering hides
// those. What has been drawn already stays as it is.
void setPictureDepth(bool half, bool dithered = false);

}  // namespace stage
