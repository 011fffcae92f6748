/*
 * Each picture opens a window and lets time pass; the college ones request data only when open()
 * returned a window, as it can return null.
 */
#include "doors/workshop.h"
#include "game/study/CollegeView.h"
#include "tests/pictures/gallery.h"

namespace workshop_pictures {

SCREEN(workshop) {
    MillLayer::open();
    play.wait(1.2);
}

SCREEN(study_hall) {
    if (CollegeView* hall = CollegeView::open()) hall->getData();
    play.wait(0.2);
}

SCREEN(study_hall_times) {
    if (CollegeView* hall = CollegeView::open()) hall->getData();
    play.wait(0.2).tap("btn_option").tap("btn_right").wait(0.2);
}

}  // namespace workshop_pictures
