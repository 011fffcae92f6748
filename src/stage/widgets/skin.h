#pragma once
#include <optional>

#include "stage/canvas.h"

namespace stage {

constexpr const char* greyShader = "shader_gray";  // look of controls that can't be used

// The look of a control: a box, a picture stretched over it, or both.
struct Skin {
    std::optional<Box> box{};
    PicturePtr picture{};
    Insets fixed{};  // edges of the picture that keep their size; with 0 the whole picture is stretched

    bool empty() const { return !box && !picture; }
};

void draw(Canvas& canvas, const Skin& skin, const Rect& place);
// Draws a picture with fixed edges, or stretched as a whole when it has none.
void drawStretched(Canvas& canvas, const PicturePtr& picture, const Rect& place, const Insets& fixed);

}  // namespace stage
