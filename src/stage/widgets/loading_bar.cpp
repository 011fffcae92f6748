/*
 * Draws a track and over it the part of the filling that matches the percentage: a box is cut to
 * that length, while a picture keeps its full size and is uncovered by a clip. The look is
 * constant and shared between copies, so setLook() replaces it instead of changing it.
 */
#include "stage/widgets/loading_bar.h"

namespace stage {

void LoadingBar::setLook(Skin track, Skin fill, From from, double edge) {
    look_ = std::make_shared<const Look>(Look{std::move(track), std::move(fill), from, edge});
}

void LoadingBar::draw(Canvas& canvas) {
    const Look& look = *look_;
    stage::draw(canvas, look.track, {0, 0, width(), height()});
    if (percent_ <= 0) return;

    const Rect whole{look.edge, look.edge, width() - 2 * look.edge, height() - 2 * look.edge};
    const double part = percent_ / 100;
    const bool upright = look.from == From::bottom;
    Rect filled = whole;
    (upright ? filled.height : filled.width) *= part;
    // Keeps the right end fixed: an inner area 200 wide at x 5 gives, at 25 percent, a filling 50
    // wide at x 155.
    if (look.from == From::right) filled.x = whole.right() - filled.width;

    if (look.fill.box) {
        // Never so short that its round ends would be clipped.
        Rect place = filled;
        // A radius of 10 asks for a length of 20, but the inner area is the upper bound, so that
        // the box doesn't stick out of it.
        const double least = std::min({2 * look.fill.box->radius, whole.width, whole.height});
        double& length = upright ? place.height : place.width;
        if (length < least) length = least;
        if (look.from == From::right) place.x = whole.right() - place.width;
        canvas.box(*look.fill.box, place);
    }
    if (look.fill.picture) {
        canvas.clip(filled);
        drawStretched(canvas, look.fill.picture, whole, look.fill.fixed);
        canvas.unclip();
    }
}

NodePtr LoadingBar::copy() const {
    auto bar = std::make_shared<LoadingBar>();
    bar->look_ = look_;
    bar->percent_ = percent_;
    return bar;
}

}  // namespace stage
