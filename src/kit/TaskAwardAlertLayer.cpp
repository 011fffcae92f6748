/*
 * Fills the list with one row per reward group, and has the button close the window before the
 * caller's callback runs.
 */
#include "kit/TaskAwardAlertLayer.h"

#include "core/localization.h"
#include "kit/RewardRow.h"

TaskAwardAlertLayer::TaskAwardAlertLayer(const std::vector<data::DropTriple>& dropGroups, Options options) {
    loadUI("task_rewards");
    setText("title", g_tr("taskAwardTitle"));
    ui<Button>("btn_off").setCaption(options.buttonText.empty() ? g_tr("confirm") : options.buttonText);
    ui<Button>("btn_off").setEnabled(options.buttonEnabled);
    for (const data::DropTriple& drop : dropGroups)
        ui<ListView>("ListView_1").append(std::make_shared<RewardRow>(drop));
    closeOn("mask", Taps::silent);
    ui<Button>("btn_off").onClick([this, callback = std::move(options.callback)](Button&) {
        // Closing may drop the last owner of the window, so this pointer keeps it alive until the
        // callback has returned.
        const NodePtr alive = shared_from_this();
        close(true);
        if (callback) callback();
    });
}
