/*
 * Shows the player's current targets in four cells, and how many pieces of a featured general have
 * been collected. The page stays hidden until g_actSevenDayTarget reports a change; each report
 * runs show(), which fills the cells, the bar and the countdowns. processTime() then updates the
 * remaining times and asks for new targets when one has run out. Claiming a reward also ends in
 * refresh(). The cells are created once and reused, so each update must overwrite everything that
 * the previous target left behind.
 */
#include "game/activity/actSevenDayView.h"

#include "core/clock.h"
#include "core/localization.h"
#include "core/resManager.h"
#include "data/activities.h"
#include "data/tables.h"
#include "doors/items.h"
#include "game/activity/ActivityMode.h"
#include "game/activity/rewardCells.h"
#include "game/activity/targetWays.h"
#include "kit/TaskAwardAlertLayer.h"
#include "kit/airBox.h"
#include "kit/gameTools.h"
#include "kit/icons.h"
#include "kit/rewardStrip.h"
#include "state/ActSevenDayTarget.h"
#include "state/BagMode.h"
#include "state/GeneralMode.h"
#include "state/PlayerInfoData.h"
#include "state/format.h"

namespace {

constexpr int cellCount = 4;
constexpr int featuredGeneral = 20106, featuredPiece = 40106, piecesNeeded = 150;

PlayerInfo accountInfo() {
    const auto info = g_playerInfoData->GetData();
    // Without held data callers get a default record and needn't check for it.
    return info ? *info : PlayerInfo{};
}

// The reward depends on the player's sub_day as well as on the target.
std::vector<data::DropTriple> dayReward(const data::Target& row) {
    return contentsOf({data::targetDrop(row, accountInfo().sub_day)});
}

}  // namespace

// A cell for one target or none. show() keeps an entry only if the table has its row, so row() may
// be dereferenced whenever entry_ is set; the button handlers of the page rely on this.
class SevenDayItemView : public BaseWidget {
public:
    SevenDayItemView() {
        LoadUI("NoviceTarget_list1");
        actOn("Panel_icon", [this] {
            if (reward_) showThing(*reward_);
        });
    }

    const std::optional<PlayerTarget>& getData() const { return entry_; }
    const data::Target* row() const { return entry_ ? g_data->target.find(entry_->target_id) : nullptr; }

    void show(std::optional<PlayerTarget> entry) {
        entry_ = entry;
        if (!row()) entry_.reset();
        // An empty cell is hidden if lastTargets() holds for the player's sub_day; otherwise it
        // stays, with the text that there is no task.
        setVisible(entry_ || !data::lastTargets(accountInfo().sub_day));
        setText("Text_desc", entry_ ? g_tr(row()->target_desc) : g_tr("noTaskInfo"));
        setText("Text_count", entry_ ? gameTools::groupedCount(entry_->current_value) + "/" +
                                           gameTools::groupedCount(entry_->target_value)
                                     : "");
        const bool claimable = entry_ && entry_->claimable();
        ui("btn_claim").setVisible(claimable);
        ui("Panel_claimable").setVisible(claimable);
        // An unreached target offers the way to it. A reached one shows the claim button or, if it
        // isn't claimable, the claimed mark.
        ui("btn_go").setVisible(entry_ && !entry_->reached());
        ui("Panel_claimed").setVisible(entry_ && entry_->reached() && !claimable);
        showReward();
        showTime();
    }

    void showTime() {
        const std::int64_t left =
            entry_ ? std::max<std::int64_t>(entry_->date_end - g_clock->getCurServerTime(), 0) : 0;
        setText("Text_left", entry_ ? gameTools::convertSecondToString(left, gameTools::ClockType::NODAY) : "");
    }

    // Becomes true in the same second in which showTime() reaches zero. An empty cell never runs
    // out and so never causes a request.
    bool ranOut() const { return entry_ && entry_->date_end <= g_clock->getCurServerTime(); }

private:
    void showReward() {
        constexpr int emptyFrame = 1018050;
        const auto rewards = entry_ ? dayReward(*row()) : std::vector<data::DropTriple>{};
        // Only the first reward has room in the cell. It is kept because a tap on the icon opens
        // it.
        reward_ = rewards.empty() ? std::nullopt : std::optional(rewards.front());
        Node& place = ui("Panel_icon");
        // Removes the icon of the previous target, since the cell is reused.
        place.removeChildren();
        if (reward_)
            showIcon(place, *reward_, {.fits = false, .tip = false});
        else
            place.make<Image>(resManager::getResPath(emptyFrame))->setSize(place.size());
    }

    std::optional<PlayerTarget> entry_;
    std::optional<data::DropTriple> reward_;
};

actSevenDayView::actSevenDayView(const PageContext& context)
    : ActivityPage("NoviceTarget_main1", data::ActivityId::sevenDayTargets), closeWindow_(context.closeWindow) {
    setText("Text_end", g_tr("timeTip"));
    // The table's key is the general's number followed by 01: 20106 * 100 + 1 = 2010601.
    if (const data::General* general = g_data->general.find(featuredGeneral * 100 + 1)) {
        setText("Text_general", g_tr(general->general_name));
        setPicture("Image_general", general->general_icon);
    }
    for (int i = 1; i <= cellCount; ++i) {
        auto* cell = cells_.emplace_back(ui("Panel_" + std::to_string(i)).make<SevenDayItemView>());
        cell->actOn("btn_claim", [this, cell] { getReward(*cell); });
        cell->actOn("btn_go", [this, cell] { gotoView(cell->row()->jump); });
    }
    setVisible(false);
    // Subscribed before the request is made, so that its answer can't be missed.
    g_actSevenDayTarget->changed.on(life(), [this](auto&, auto&) { show(); });
    g_actSevenDayTarget->request({}, Busy::yes);
}

void actSevenDayView::show() {
    setVisible(true);
    // Relies on being called from the change event, when targets are held.
    showTargets(*g_actSevenDayTarget->held());
    updateBag();

    const std::int64_t end = accountInfo().target_end_time;
    countDownTo(end);
    // show() runs again after every change, so the old countdown is stopped first. It is separate
    // from the one in countDownTo(), which only writes the page's own time.
    stop(timer_);
    timer_ = countDown(end, [this](std::int64_t left) {
        // At zero the whole event is over, so targets that ran out aren't asked for again.
        if (left > 0) processTime();
    });
}

void actSevenDayView::showTargets(const std::vector<PlayerTarget>& targets) {
    // The flag is touched only when the list is empty, so the toast appears once per page, at the
    // first empty list.
    if (targets.empty() && !std::exchange(toldOfEmptyList_, true))
        toast(data::lastTargets(accountInfo().sub_day) ? "actAllComplete" : "noTaskInfo");
    // With two targets, cells 0 and 1 are filled and the other two emptied. Targets after the
    // fourth aren't shown.
    for (std::size_t i = 0; i < cells_.size(); ++i)
        cells_[i]->show(i < targets.size() ? std::optional(targets[i]) : std::nullopt);
}

void actSevenDayView::processTime() {
    for (SevenDayItemView* cell : cells_) cell->showTime();
    // As soon as no cell has run out, the retry pauses start afresh. Until then begin() decides
    // whether another request may go out.
    if (std::ranges::none_of(cells_, &SevenDayItemView::ranOut))
        renewal_.reset();
    else if (renewal_.begin())
        refresh();
}

void actSevenDayView::refresh() {
    // The first callback runs before getTargetInfo() returns and shows the held targets; the new
    // ones arrive through the change event. The second runs after the answer, so it is bound, and
    // it ends the attempt even on failure.
    ActivityMode::getTargetInfo([this](const auto& targets) { showTargets(targets); },
                                bound([this] { renewal_.done(); }));
}

void actSevenDayView::getReward(SevenDayItemView& cell) {
    const auto rewards = dayReward(*cell.row());  // read first: the reply puts the next target into the cell
    // Waits for the reply, so capturing `cell` and `rewards` by reference is fine.
    ActivityMode::getTargetReward(cell.getData()->id, [&](const Value&) {
        openWindow<TaskAwardAlertLayer>(rewards);
        refresh();
        g_actSevenDayTarget->NotificationUpdateShow();
        playAnimation(cell.ui("btn_claim"));
    });
}

void actSevenDayView::gotoView(int jump) {
    // The window stays open if go() returns false.
    if (targetWays::go(jump) && closeWindow_) closeWindow_();
}

void actSevenDayView::updateBag() {
    // A player who has the general counts as having all 150 pieces. Otherwise 45 pieces give 45 *
    // 100 / 150 = 30 percent, and the marker stands at 30 percent of the bar's width.
    const long long pieces =
        g_GeneralMode->getGeneralById(featuredGeneral) ? piecesNeeded : g_BagMode->findItemNumberById(featuredPiece);
    auto& bar = ui<LoadingBar>("LoadingBar_1");
    bar.setPercent(static_cast<double>(pieces * 100 / piecesNeeded));
    setText("Text_pieces", std::to_string(pieces) + "/" + std::to_string(piecesNeeded));
    ui("Panel_marker").setPosition(bar.width() * bar.percent() / 100, bar.height() / 2);
}

void actSevenDayView::playAnimation(const Node& from) {
    constexpr const char* trailName = "Effect_RenWUTuoWei";
    // Lets one trail fly at a time; it is found by the name given below and removes itself after
    // its flight of one second.
    if (child(trailName)) return;
    const auto middleOf = [this](const Node& node) {
        // The button and the marker have different parents, so both points are converted through
        // world coordinates into those of this page.
        return toNode(node.toWorld({node.width() / 2, node.height() / 2}));
    };
    auto* trail = add(gameTools::LoadVelaAni(trailName));
    trail->setName(trailName);
    trail->setPosition(middleOf(from));
    trail->play(trailName);
    trail->run(stage::sequence({stage::moveTo(1, middleOf(ui("Panel_marker"))), stage::removeSelf()}));
}
