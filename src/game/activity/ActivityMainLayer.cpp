/*
 * Shows the window of activities: a list of tabs and, next to it, the page of the chosen one. Both
 * entry points end in open(); showType() leaves the tab to the window, while show() first checks
 * the activity and passes it on as the target. The tabs are built only once the activity data has
 * been requested and answered. From then on changePage() is the single place that sets chosen_ and
 * swaps the page, whether the call comes from a tap, a target or a reload.
 */
#include "game/activity/openList.h"

#include "core/localization.h"
#include "data/tables.h"
#include "doors/guide.h"
#include "game/activity/ActivityTab.h"
#include "game/activity/activityPages.h"
#include "kit/airBox.h"
#include "kit/resourcesInterface.h"

namespace ActivityMainLayer {
namespace {

struct Target {
    data::ActivityId activity;
    int para;
};

class ActivityWindow : public BaseLayer {
public:
    ActivityWindow(ActivityType type, std::optional<Target> target) {
        setName("ActivityMainLayer");
        g_resourcesInterface->installResources(loadUI("activity_main"));
        // A type below Normal gets the title of Normal; entriesOf() still receives the type as it
        // was passed.
        setText("title", g_tr("activityTitleStr" + std::to_string(std::max(type, Normal))));
        closeOn("btn_close", [this] {
            g_activityData->SetInActivity(false);  // a page that leads elsewhere doesn't reset this
            close(true);
        });
        g_activityData->request(bound([=, this](const Reply&) { buildTabs(type, target); }), Busy::yes);
        whenCaughtUp([this] {
            if (chosen_ && ui("container").children().empty()) changePage(*chosen_);  // the page had failed to load
        });
    }

private:
    void buildTabs(ActivityType type, std::optional<Target> target) {
        for (const ActivityEntry& entry : entriesOf(type)) {
            if (entry.status == 0) continue;
            // Taken before push_back, so it equals the position that the new tab gets in tabs_.
            // While nothing is chosen, chosen_ differs from every index; later a second tap on the
            // same tab doesn't rebuild its page.
            const std::size_t index = tabs_.size();
            const auto tapped = [this, index] {
                if (index != chosen_) changePage(index);
            };
            tabs_.push_back(
                ui<ListView>("ListView_tabs").append(std::make_shared<ActivityTab>(entry.activity_id, tapped)));
        }
        showMarks();
        every(0.5, [this] { showMarks(); });  // a dot goes out as soon as its reward is claimed
        if (target)
            doGotoPage(*target);
        else if (!tabs_.empty())
            changePage(0);
    }

    void showMarks() {
        for (ActivityTab* tab : tabs_)
            tab->setMarks(isTipByActivityId(tab->activityId()), isNewByActivityId(tab->activityId()));
    }

    void doGotoPage(Target target) {
        const auto found = std::ranges::find(tabs_, target.activity, &ActivityTab::activityId);
        // Without a tab for the target, nothing is chosen and the container stays empty until the
        // player taps a tab.
        if (found == tabs_.end()) return;
        const int index = static_cast<int>(found - tabs_.begin());
        // Keeps up to two tabs visible before the target: index 5 scrolls to row 3, index 1 to row
        // 0.
        ui<ListView>("ListView_tabs").showRow(std::max(index - 2, 0));
        changePage(index, target.para);
    }

    void changePage(std::size_t index, int para = 0) {
        // Set before the page is created, so that a page that couldn't be made is tried again by
        // the whenCaughtUp handler, which looks for a choice with an empty container.
        chosen_ = index;
        for (ActivityTab* tab : tabs_) tab->setChosen(tab == tabs_[index]);
        Node& container = ui("container");
        container.removeChildren();
        const int id = tabs_[index]->activityId();
        if (NodePtr page = createSubActivityLayer(id, {.para = para, .closeWindow = bound([this] { close(); })}))
            container.add(std::move(page));
        if (id == data::ActivityId::sevenDayTargets) g_guideManager->execute();
    }

    // In the order of the list's rows, because doGotoPage() uses a position in here as a row
    // number.
    std::vector<ActivityTab*> tabs_;
    std::optional<std::size_t> chosen_;
};

void open(ActivityType type, std::optional<Target> target) {
    g_guideManager->registGameFeature(*openOnly<ActivityWindow>(type, target), gameFeatures::ACTIVITY);
}

}  // namespace

void showType(ActivityType type) { open(type, {}); }

void show(data::ActivityId activity, int para) {
    if (g_activityData->held()) updateActivityOpenList();  // activities that the client opens may have ended
    // The row supplies path_type, which decides the type of window to open. An activity without a
    // row is treated like one that isn't open.
    const data::Activity* row = g_data->activity.find(activity);
    if (!checkIsVaildActivity(activity) || !row) return toast("activityNotVaild");
    open(static_cast<ActivityType>(row->path_type), Target{activity, para});
}

void close() {
    if (auto* window = theOpen<ActivityWindow>()) window->remove();
}

}  // namespace ActivityMainLayer
