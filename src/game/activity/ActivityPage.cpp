/*
 * Gives activity pages their common start, with the optional banner and title, and a single
 * countdown that can be restarted.
 */
#include "game/activity/ActivityPage.h"

#include "core/localization.h"
#include "data/tables.h"
#include "state/format.h"

ActivityPage::ActivityPage(std::string_view layout, int activityId) {
    LoadUI(layout);
    if (find("Image_banner"))
        ui<Image>("Image_banner").setPath("activity/banner_" + std::to_string(activityId) + ".png");
    const data::Activity* row = g_data->activity.find(activityId);
    if (row && find("Text_title")) setText("Text_title", g_tr(row->activity_name));
}

void ActivityPage::countDownTo(std::int64_t end, std::string over, std::function<void()> ended) {
    if (Node* ground = find("Panel_time")) ground->setVisible(true);
    const auto show = [label = &ui<Label>("Text_time"), over = std::move(over)](std::int64_t left) {
        // With an empty `over` the label goes on showing the time, also at zero.
        label->setText(left > 0 || over.empty() ? gameTools::convertSecondToString(left) : over);
    };
    // Stopped first, or two countdowns would write to the same label.
    stop(countdown_);
    countdown_ = countDown(end, show, std::move(ended));
}

void ActivityPage::leave() {
    setVisible(false);
    // The removal is put off because a page that calls this in its constructor isn't in the
    // container yet.
    later(0, [this] { remove(); });
}
