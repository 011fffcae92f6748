/*
 * Lets the player spend speed-up items on a building's running job. Both entry points at the end
 * find the building, describe the job as a `Task`, collect the fitting items and open the same
 * window with a different planner. The window starts from the planned numbers in `counts_`; cells
 * change them through `choose`, and `confirm` sends them through the job's `Service`. The time is
 * measured anew in each frame, and the window closes when the job is over.
 */
#include "core/clock.h"
#include "core/localization.h"
#include "core/resManager.h"
#include "data/tables.h"
#include "doors/guide.h"
#include "game/items/QuickPropsLayer.h"
#include "game/items/orders.h"
#include "kit/BaseLayer.h"
#include "kit/CountControls.h"
#include "kit/airBox.h"
#include "kit/cellRows.h"
#include "kit/icons.h"
#include "kit/richText.h"
#include "state/BagMode.h"
#include "state/PlayerBuildMode.h"
#include "state/PlayerMode.h"
#include "state/format.h"
#include "state/speedUpPlan.h"

namespace {

using namespace speedUpPlan;
using enum GeneralPropsLayer::Job;
constexpr int common = Consts::UseItemType::Common;  // family of the items that fit every job

// The order needs the type of the science, which is found through the institute's current work. An
// unknown science gives false, as a failed order does.
bool useForStudy(const Counts& items, const PlayerBuild& institute) {
    const data::Science* science = g_data->science.find(institute.work_content.science_id);
    return science && UseActions::useStudyItem(items, science->science_type_id);
}

// Ties a job to its title and its order. The result of `use` decides whether the window's callback
// runs.
struct Service {
    GeneralPropsLayer::Job job;
    const char* title;
    bool (*use)(const Counts& items, const PlayerBuild& building);
};
// A job that `open` is to accept needs an entry here. The lambdas capture nothing, so they convert
// to plain function pointers.
constexpr Service services[] = {
    {Build, "buildAccelerate", [](auto& items, auto& b) { return UseActions::useBuildItem(items, b.position); }},
    {Soldier, "soldierAccelerate", [](auto& items, auto& b) { return UseActions::useSoldierItem(items, b.position); }},
    {Trap, "trapAccelerate", [](auto& items, auto& b) { return UseActions::useTrapItem(items, b.position); }},
    {Study, "studyAccelerate", useForStudy},
    {Health, "healthAccelerate", [](auto& items, auto&) { return UseActions::useHealthItem(items); }},
};

std::vector<Choice> fittingItems(GeneralPropsLayer::Job job) {
    std::vector<Choice> choices;
    // The job's value doubles as an item family. Items the player doesn't own are listed too, with
    // `owned` 0, and common ones are marked for the planner.
    for (const data::Item* item : data::itemsOfFamilies({job, common}))
        choices.push_back({item->id, data::speedUpSeconds(*item),
                           static_cast<int>(g_BagMode->findItemNumberById(item->id)),
                           item->item_original_id == common});
    return choices;
}

// The job that is sped up, with the building's record from when the window opened.
struct Task {
    const Service* service;
    PlayerBuildMode::Build building;
    const data::Build* row;

    bool isUpgrade() const { return service->job == Build; }
    // A building's record keeps separate times for its upgrade and for its work, so begin and end
    // must both follow `isUpgrade`.
    long long begin() const { return isUpgrade() ? building->build_begin_time : building->work_begin_time; }
    long long end() const { return isUpgrade() ? building->build_finish_time : building->work_finish_time; }
    long long left() const { return end() - g_clock->getCurServerTime(); }
    // Seconds at the end of an upgrade that the player can skip for free. Items need not cover them.
    long long free() const { return isUpgrade() ? g_PlayerMode->getReduceBuildTime() : 0; }
    // With 500 seconds left and 300 free, items need to cover 200; with 200 left it is 0, not
    // -100.
    long long leftToCover() const { return std::max(left() - free(), 0LL); }
};

class GeneralPropsWindow;

// One kind of item with controls for its number.
class GeneralPropsCell : public BaseWidget {
public:
    GeneralPropsCell(GeneralPropsWindow& window, const Choice& choice, int count);

private:
    void show(int count);

    Choice choice_;
    CountControls controls_;
};

class GeneralPropsWindow : public BaseLayer {
public:
    using Planner = Counts (*)(std::int64_t seconds, std::span<const Choice> choices);
    GeneralPropsWindow(const Task& task, std::vector<Choice> choices, std::function<void()> callback,
                       Planner plan = GetPropsPlan)
        : task_(task), choices_(std::move(choices)), callback_(std::move(callback)) {
        loadUI("PropsAccelerated_main");
        setText("title", g_tr(task_.service->title));
        ui<Image>("Image_build").setPath(resManager::getResPath(task_.row->img));
        setText("Text_name", g_tr(task_.row->build_name));
        setText("Text_level", "Lv." + std::to_string(task_.row->build_level));
        closeOn("btn_close");
        closeOn("btn_cancel");
        actOn("btn_ok", [this] { confirm(); });
        time_ = gameTools::createRichText(ui<Label>("Text_time"), "");
        // The plan must stand before `fillList`, whose cells start with its numbers, and `time_`
        // must exist before `showTime` writes to it.
        counts_ = plan(task_.leftToCover(), choices_);
        fillList();
        showTime();
        eachFrame([this](double) { showTime(); });
    }

    // Sets the number of one kind, limited to what is useful. Returns the number that was set.
    int choose(int item, int count) {
        // The limit is worked out from the numbers chosen so far, so it comes before the new
        // number is stored. The result may be lower than asked, and the cell has to show what is
        // returned.
        count = std::min(count, mostUseful(item, task_.leftToCover(), counts_, choices_));
        counts_[item] = count;
        showTime();
        return count;
    }

private:
    void fillList() {
        // A kind that the plan left out gets an entry of 0 through the index operator.
        for (const Choice& choice : choices_)
            addToRows(ui<ListView>("ListView_1"),
                      std::make_shared<GeneralPropsCell>(*this, choice, counts_[choice.item]), 2);
    }

    void showTime() {
        const long long left = task_.left(), whole = task_.end() - task_.begin();
        // The job may end while the window is open; then there is nothing left to speed up.
        if (left <= 0) return close();
        const long long saved = secondsOf(counts_, choices_);
        std::string text = gameTools::convertSecondToString(left);
        if (saved > 0) text += "|<#72,255,98#>(-" + gameTools::convertSecondToString(saved) + ")|";
        // This runs in each frame, so the rich text is rebuilt just when the words differ.
        if (text != shownTime_) time_->setRichText(shownTime_ = text);
        // With 300 of 1200 seconds left the bar stands at 75. The lower bound of 1 avoids a
        // division by zero.
        ui<LoadingBar>("LoadingBar_1").setPercent(100 - 100.0 * double(left) / double(std::max(whole, 1LL)));
    }

    void confirm() {
        // Works on a copy, because kinds set back to 0 stay in `counts_`, and the window remains
        // in use after the toast.
        Counts chosen = counts_;
        std::erase_if(chosen, [](const auto& entry) { return entry.second <= 0; });
        if (chosen.empty()) return toast("noUseItem");
        const NodePtr alive = shared_from_this();
        // The callback needs a successful order, but the window closes either way.
        if (task_.service->use(chosen, *task_.building) && callback_) callback_();
        close();
    }

    Task task_;
    std::vector<Choice> choices_;
    std::function<void()> callback_;
    Counts counts_;
    gameTools::MarkupText* time_ = nullptr;
    std::string shownTime_;
};

GeneralPropsCell::GeneralPropsCell(GeneralPropsWindow& window, const Choice& choice, int count) : choice_(choice) {
    LoadUI("PropsAccelerated_list1");
    DropItemView* icon =
        showIcon(ui("Panel_icon"), {Consts::DropType::Props, choice.item, choice.owned}, {.tip = false});
    icon->setIconIsGray(choice.owned == 0);
    setText("Text_name", icon->getName());
    controls_.bind(*this, [this, &window](int wanted) {
        // Two limits in turn: with 5 owned and 9 wanted, the clamp gives 5, and if 3 are useful,
        // `choose` returns 3, which is shown.
        show(window.choose(choice_.item, std::clamp(wanted, 0, choice_.owned)));
    });
    show(count);
}

void GeneralPropsCell::show(int count) {
    controls_.show(count, choice_.owned);
    auto& field = ui<EditBox>("TextField_1");
    stage::TextStyle style = field.style();
    style.color = count > 0 ? Consts::ColorType::Green : Consts::ColorType::Normal;
    field.setStyle(style, style);
}

bool ownsAny(const std::vector<Choice>& choices) {
    return std::ranges::any_of(choices, [](const Choice& choice) { return choice.owned > 0; });
}

}  // namespace

void QuickPropsLayer::create(int place, bool isPD) {
    const auto building = g_PlayerBuildMode->FindBuild_Place(place);
    const data::Build* row = building ? g_data->build.find(building->build_id) : nullptr;
    if (!row) return;
    std::vector<Choice> choices = fittingItems(Build);
    // With `isPD` the window stays shut if the player owns no fitting item; without it, it opens
    // with grey icons.
    if (isPD && !ownsAny(choices)) return;
    const Task task{std::ranges::find(services, Build, &Service::job), building, row};
    if (task.left() <= 0) return;
    openWindow<GeneralPropsWindow>(task, std::move(choices), std::function<void()>(), GetQuickPropsPlan);
}

void GeneralPropsLayer::open(int place, Job job, std::function<void()> callback, bool ispddj) {
    const auto service = std::ranges::find(services, job, &Service::job);
    // Nothing opens while the guide reports a last shown step.
    if (g_guideManager->getLastShowStep()) return;
    const auto building = g_PlayerBuildMode->FindBuild_Place(place);
    const data::Build* row = building ? g_data->build.find(building->build_id) : nullptr;
    if (!row) return;
    const Task task{service, building, row};
    constexpr long long soon = 60;  // seconds; the window doesn't open by itself for less
    // Without `ispddj`, a job with 45 seconds left opens nothing; with it, the window still comes.
    if (!ispddj && task.left() <= soon) return;
    // An upgrade that fits wholly into the free time needs no items: 240 seconds in all against
    // 300 free. It is the full length that counts here, so a longer upgrade still opens the window
    // near its end.
    if (task.left() <= 0 || (task.isUpgrade() && task.end() - task.begin() <= task.free())) return;
    std::vector<Choice> choices = fittingItems(job);
    if (!ownsAny(choices)) {
        // The reason is told just when `ispddj` is set; otherwise the call ends silently.
        if (ispddj) toast("noAccelerateItem");
        return;
    }
    openWindow<GeneralPropsWindow>(task, std::move(choices), std::move(callback));
}
