/*
 * Fills a tab from the activity's table row and passes taps on; the window decides which tab is
 * chosen and marked.
 */
#include "game/activity/ActivityTab.h"

#include "core/localization.h"
#include "data/tables.h"

ActivityTab::ActivityTab(int activityId, std::function<void()> tapped) : activityId_(activityId) {
    LoadUI("activity_parts");
    setName("tab_" + std::to_string(activityId));
    // Without a row the texts and the icon stay as the layout has them.
    if (const data::Activity* row = g_data->activity.find(activityId)) {
        setText("Text_name", g_tr(row->activity_name));
        // Both labels get the name here, as setChosen() only toggles a panel.
        setText("Text_chosen", g_tr(row->activity_name));
        setPicture("Image_icon", row->type_icon);
    }
    actOn(*this, std::move(tapped));
}

void ActivityTab::setChosen(bool chosen) { ui("Panel_chosen").setVisible(chosen); }

void ActivityTab::setMarks(bool redDot, bool isNew) {
    ui("Panel_dot").setVisible(redDot);
    ui("Panel_new").setVisible(isNew);
}
