/*
 * Shows the window of the main task and the daily tasks, with a list on the left and the details
 * of one task on the right. tasks_ and cells_ run in parallel, and their common index is the page:
 * 0 for the main task, then the daily ones. show() marks the cell of a page and gives its task to
 * the detail view. When g_TaskMode reports a change, the list is built anew and the page is found
 * again by the task's id.
 */
#include "doors/tasks.h"

#include <algorithm>
#include <cstdio>

#include "core/Consts.h"
#include "core/clock.h"
#include "core/localization.h"
#include "core/musicManager.h"
#include "data/prices.h"
#include "data/tables.h"
#include "kit/BaseLayer.h"
#include "kit/DropItemView.h"
#include "kit/airBox.h"
#include "kit/cellRows.h"
#include "kit/gameTools.h"
#include "kit/resourcesInterface.h"
#include "state/PlayerBuildMode.h"
#include "state/TaskMode.h"
#include "state/format.h"
#include "state/money.h"

namespace {

// Today on the server's calendar, written like the date of a daily task.
std::string today() {
    const auto day = g_clock->localFields(g_clock->getCurServerTime());
    char text[16];
    // The padding with zeros matters, because showButtons() compares the text as a whole: month 3
    // must be written 03. Ten characters and the final zero fit into the buffer.
    std::snprintf(text, sizeof text, "%04d-%02d-%02d", day.year, day.month, day.day);
    return text;
}

// The resource (1 gold to 5 iron) of a reward, which has a box of its own in the window; 0 for any other reward.
int resourceOf(const data::DropTriple& award) {
    if (award.type != Consts::DropType::Resource) return 0;
    const data::Item* item = g_data->item.find(award.id);
    // Item 103 gives 3, which lies within 1 to 5. Item 106 gives 6 and so 0, as does an id without
    // a row in the table.
    const int resource = item ? item->item_original_id - 100 : 0;
    return resource >= Consts::AllCurrencyType::Gold && resource <= Consts::AllCurrencyType::Iron ? resource : 0;
}

std::optional<data::Amount> refreshPrice() {
    constexpr int price = 110;
    return data::priceOf(price);
}

class TaskCell : public BaseWidget {
public:
    // A null task stands for the main tasks when all are done. It gets a caption of its own and
    // the status START, so that neither of the two marks shows.
    TaskCell(const TaskPtr& task, std::function<void()> chosen) {
        LoadUI("task_left_menu");
        const int status = task ? task->server.status : int(TaskStatusType::START);
        auto& button = ui<Button>("Button_1");
        button.setCaption(task ? g_tr(task->config->mission_name) : g_tr("taskAllMainTaskFinishTitle"));
        ui("finished").setVisible(status == TaskStatusType::FINISH);
        ui("claimable").setVisible(status == TaskStatusType::COMPLETE);
        Bound::actOn(button, std::move(chosen));
    }
    // The chosen cell is the one that isn't bright.
    void setChosen(bool chosen) { ui<Button>("Button_1").setBright(!chosen); }
};

// The details of the chosen task. `left` is called when the player goes to the place of the task.
class TaskDetailComponent : public BaseWidget {
public:
    explicit TaskDetailComponent(std::function<void()> left) {
        LoadUI("task_right_content");
        const auto price = refreshPrice();
        if (price) {
            ui<Image>("Image_price").setPath(gameTools::getCurrencyIcon(price->currency));
            ui<Label>("Text_price").setText(gameTools::groupedCount(price->num));
        }
        for (int resource = 1; resource <= 5; ++resource)
            box(resource).get<Image>("icon").setPath(gameTools::getCurrencyIcon(resource));
        // Remembers the place from the layout, since showButtons() moves the button and couldn't
        // find the way back.
        awardPlace_ = ui("btn_award").position();

        const auto claim = [this] {
            constexpr int claimed = 5000036;
            g_musicManager->playEffect(soundPath(claimed));
            // Keeps this view alive until the call returns, even if the window is closed while the
            // answer is awaited.
            const NodePtr alive = shared_from_this();
            g_TaskMode->getAward(TaskPtr(task_));  // a copy, because the answer replaces `task_`
        };
        actOn("btn_award", claim, Taps::silent);
        actOn("btn_refresh", [this, price] {
            // Without a price row the tap does nothing, as there would be no sum to ask for.
            if (price) askToRefresh(price->num);
        });
        actOn("btn_go", [this, left = std::move(left)] {
            const NodePtr alive = shared_from_this();
            // The guide must get the task before left() closes the window that this view belongs
            // to. `alive` holds the view until the handler has ended.
            g_TaskMode->guideToMainTask(task_);
            left();
        });
    }

    // Without a task the page is empty.
    void setData(TaskPtr task) {
        // A null task hides the content and leaves the old texts in place; the next task
        // overwrites them.
        task_ = std::move(task);
        ui("content").setVisible(task_ != nullptr);
        if (task_) updateView();
    }

private:
    Node& box(int resource) const { return ui("res_" + std::to_string(resource)); }

    void updateView() {
        const data::Mission& mission = *task_->config;
        ui<Label>("Text_name").setText(g_tr(mission.mission_name));
        ui<Label>("Text_desc").setText(g_tr(mission.description));
        ui("Panel_level").setVisible(mission.star_level > 0);
        for (int star = 1; star <= 5; ++star) ui("star_" + std::to_string(star)).setVisible(star <= mission.star_level);
        showAwards(gameTools::getDropGroupByDropIdArray(mission.drop));
        showProgress(task_->server.current_mission_number, task_->server.max_mission_number);
        showButtons();
    }

    void showAwards(const std::vector<data::DropTriple>& awards) {
        // The view is used for one task after another, so the boxes of the last one have to be
        // hidden first.
        for (int resource = 1; resource <= 5; ++resource) box(resource).setVisible(false);
        auto& list = ui<ListView>("ListView_awards");
        list.clear();
        for (const data::DropTriple& award : awards) {
            // Resources go into their fixed boxes, everything else becomes an icon in the list.
            if (const int resource = resourceOf(award)) {
                box(resource).get<Label>("count").setText("+ " + gameTools::shortCount(award.num));
                box(resource).setVisible(true);
                continue;
            }
            auto icon = std::make_shared<DropItemView>(award);
            icon->enableTip();
            list.append(icon);
        }
        // Has to follow the loop, which decides which boxes are visible.
        ui<Panel>("Panel_resources").arrange();
    }

    // A goal of 0 hides the panel. Otherwise 3/5 is red and 5/5 is green.
    void showProgress(int reached, int goal) {
        ui("Panel_progress").setVisible(goal > 0);
        auto& text = ui<Label>("Text_progress");
        text.setText(gameTools::groupedCount(reached) + "/" + gameTools::groupedCount(goal));
        text.setColor(reached < goal ? Consts::ColorType::Red : Consts::ColorType::Green);
    }

    // When the refresh button is hidden, the reward button takes the place in the middle.
    void showButtons() {
        const PlayerMission& record = task_->server;
        const bool main = task_->isMain(), runs = record.status == TaskStatusType::START,
                   taken = record.status == TaskStatusType::FINISH;
        // A daily task can be exchanged until its reward is taken, and just on the day it was
        // given for by the server's clock. A main task never can.
        const bool refreshable = !main && !taken && record.date_limit == today();
        auto& award = ui<Button>("btn_award");
        award.setCaption(g_tr(taken ? "taskGetAwarded" : "taskGetAward"));
        award.setEnabled(record.status == TaskStatusType::COMPLETE);
        // A main task that still runs hides this button; a daily one shows it in any state, but it
        // can be pressed only when the status is COMPLETE.
        award.setVisible(!main || !runs);
        // Without the refresh button it takes over the x of the go button and keeps its own
        // height.
        award.setPosition(refreshable ? awardPlace_ : Vec2{ui("btn_go").position().x, awardPlace_.y});
        ui("btn_refresh").setVisible(refreshable);
        ui("btn_go").setVisible(main && runs &&
                                !g_PlayerBuildMode->FindBuildCount_lv_more_ConfigID(task_->config->mission_number));
    }

    void askToRefresh(long long price) {
        // The id is copied now, so the request names the task that the player was asked about,
        // even if the view shows another one by the time he agrees.
        const auto pay = bound([this, id = task_->server.id](long long) {
            post("mission/refreshDailyMission", {{"current_id", id}}, {}, Busy::yes);
        });
        g_msgBox->showConsume(price, g_tr("taskRefreshTip"), pay, "", g_tr("taskRefresh"));
    }

    TaskPtr task_;
    Vec2 awardPlace_;
};

class TaskWindow : public BaseLayer {
public:
    TaskWindow() {
        g_resourcesInterface->installResources(loadUI("task_index"));
        closeOn("btn_close");
        // Runs before the handler below is set. A change reported by this call would otherwise
        // reach the handler while tasks_ is empty, and tasks_[page_] would be out of range.
        g_TaskMode->GetData();  // fetches the tasks if there are none yet
        // Must exist before the first show(), which passes a task to it.
        detail_ = ui("Panel_detail").make<TaskDetailComponent>([this] { close(); });
        g_TaskMode->changed.on(life(), [this](auto&, auto&) {
            // Copied before the rebuild, which replaces tasks_; show() then goes to the page where
            // the task is now.
            const TaskPtr chosen = tasks_[page_];
            buildLeftList();
            show(pageOf(chosen));
        });
        buildLeftList();
        show(0);
    }

private:
    // Builds both lists from scratch. The main task goes in first even if it is null, so tasks_ is
    // never empty and the daily tasks start at page 1. cells_ is replaced with it, as the old
    // cells are removed.
    void buildLeftList() {
        const TaskPtr main = g_TaskMode->getGuideMainTask();
        Node& place = ui("Panel_main");
        place.removeChildren();
        cells_ = {place.make<TaskCell>(main, [this] { tapMain(); })};
        tasks_ = {main};

        auto& list = ui<ListView>("ListView_left");
        int claimed = 0;
        refill(list, [&] {
            for (const TaskPtr& task : g_TaskMode->getAllDailyTasks()) {
                // The index that the task is about to get; the tap handler keeps it by value.
                const std::size_t page = tasks_.size();
                claimed += task->server.status == TaskStatusType::FINISH;
                tasks_.push_back(task);
                cells_.push_back(list.append(std::make_shared<TaskCell>(task, [this, page] { show(page); })));
            }
        });
        // The main task doesn't count: with four daily tasks, one of them taken, the text is 1/4.
        const std::string count = std::to_string(claimed) + "/" + std::to_string(tasks_.size() - 1);
        setText("Text_count", g_tr("taskDailyCnt", {{"cnt", count}}));
    }

    // The page of the same task after the list was sorted anew.
    std::size_t pageOf(const TaskPtr& chosen) const {
        const auto found = std::ranges::find_if(
            tasks_, [&](const TaskPtr& task) { return task && chosen && task->server.id == chosen->server.id; });
        // If the task is gone, the number of the page is kept, and show() cuts it to the new
        // length.
        return found == tasks_.end() ? page_ : static_cast<std::size_t>(found - tasks_.begin());
    }

    // The cell of the finished main tasks answers with a toast and leaves the page as it is, where
    // show(0) would jump to the first daily task.
    void tapMain() {
        if (!tasks_.front()) return toast("taskAllMainTaskFinish");
        show(0);
    }

    // Page 0 is the main task. When all main tasks are done, the first daily task shows in its place.
    void show(std::size_t page) {
        if (page == 0 && !tasks_.front() && tasks_.size() > 1) page = 1;
        // After the list has shrunk from 5 entries to 4, page 4 becomes page 3. The subtraction is
        // sound because there is at least the entry of the main task.
        page_ = std::min(page, tasks_.size() - 1);
        for (std::size_t i = 0; i < cells_.size(); ++i) cells_[i]->setChosen(i == page_);
        detail_->setData(tasks_[page_]);
    }

    TaskDetailComponent* detail_ = nullptr;
    // The first entry is null when no main task is left.
    std::vector<TaskPtr> tasks_;  // index: page
    // Same index as tasks_. The nodes in the window own the cells, so these pointers hold until
    // the next rebuild.
    std::vector<TaskCell*> cells_;
    std::size_t page_ = 0;
};

}  // namespace

void TaskMainLayer::open() { openWindow<TaskWindow>(); }
