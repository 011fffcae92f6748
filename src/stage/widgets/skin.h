#pragma once
#include <optional>

#include "stage/canvas.h"

namespace stage {

constexpr const char* greyShader = "shader_gray";  // what can't be used now

// What a control is painted with: a box, a picture stretched over it, or one upon the other.
struct Skin {
    std::optional<Box> box{};
    PicturePtr picture{};
    Insets fixed{};  // the edges of the picture that keep their size; all 0: it is stretched whole

    bool empty() const { return !box && !picture; }
};

void draw(Canvas& canvas, const Skin& skin, const Rect& place);
// Draws a picture with its edges kept, or stretched whole when there are none.
void drawStretched(Canvas& canvas, const PicturePtr& picture, const Rect& place, const Insets& fixed);

}  // namespace stage
