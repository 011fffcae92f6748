/*
 * Draws the look of a control, first its box and then its picture, which is stretched as a whole
 * or, if any edge is fixed, in nine pieces.
 */
#include "stage/widgets/skin.h"

namespace stage {

void draw(Canvas& canvas, const Skin& skin, const Rect& place) {
    if (skin.box) canvas.box(*skin.box, place);
    if (skin.picture) drawStretched(canvas, skin.picture, place, skin.fixed);
}

void drawStretched(Canvas& canvas, const PicturePtr& picture, const Rect& place, const Insets& fixed) {
    const bool whole = fixed.left == 0 && fixed.right == 0 && fixed.top == 0 && fixed.bottom == 0;
    if (whole)
        canvas.picture(picture, place);
    else
        canvas.nine(picture, place, fixed);
}

}  // namespace stage
