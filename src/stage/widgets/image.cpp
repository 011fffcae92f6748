/*
 * Draws one picture in a box, with the fit deciding which adapts to the other. Paths are resolved
 * to pictures in setPath(), which goes through setPicture(), and draw() then works out the place
 * from the current sizes.
 */
#include "stage/widgets/image.h"

namespace stage {

void Image::setPath(std::string_view path) {
    // The same path is tried again if it gave no picture before.
    if (path == look_.path && (look_.picture || path.empty())) return;
    setPicture(path.empty() ? nullptr : stage::picture(path));
    // Must follow setPicture(), which empties the path when there is no picture.
    look_.path = path;
}

void Image::setPicture(PicturePtr picture) {
    look_.path = picture ? picture->path : "";
    look_.picture = std::move(picture);
    // Calls the base directly, because the override would end Fit::own.
    if (look_.fit == Fit::own && look_.picture) Node::setSize(look_.picture->size);
}

void Image::setSize(Size size) {
    Node::setSize(size);
    if (look_.fit == Fit::own) look_.fit = Fit::inside;
}

void Image::setFit(Fit fit) {
    look_.fit = fit;
    if (fit == Fit::own && look_.picture) Node::setSize(look_.picture->size);
}

void Image::setFixedEdges(const Insets& fixed) {
    look_.fixed = fixed;
    look_.fit = Fit::stretch;
}

void Image::setFlip(bool x, bool y) {
    look_.flipX = x;
    look_.flipY = y;
}

void Image::draw(Canvas& canvas) {
    const PicturePtr& picture = look_.picture;
    if (!picture || picture->size.width <= 0 || picture->size.height <= 0) return;
    // Fixed edges count only here; a flipped picture is stretched as a whole below.
    if (look_.fit == Fit::stretch && !look_.flipX && !look_.flipY)
        return drawStretched(canvas, picture, {0, 0, width(), height()}, look_.fixed);

    Size size = this->size();
    if (look_.fit == Fit::inside) {
        // A picture of 100 by 100 in an image of 200 by 100 gets scale 1 and starts at x = 50.
        const double scale = std::min(width() / picture->size.width, height() / picture->size.height);
        size = {picture->size.width * scale, picture->size.height * scale};
    }
    const Rect place{(width() - size.width) / 2, (height() - size.height) / 2, size.width, size.height};
    canvas.picture(picture, place, look_.flipX, look_.flipY);
}

NodePtr Image::copy() const {
    auto image = std::make_shared<Image>();
    image->look_ = look_;
    return image;
}

}  // namespace stage
