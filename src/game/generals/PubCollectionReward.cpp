/*
 * Lists the star steps from the data table, one row for each, and lets the player claim the
 * rewards of steps already reached. The window reads the star total and the claimed steps once,
 * while it is built, and hands them to the rows. From then on a row updates itself, from the reply
 * to its claim and from changes of the player data. After a successful claim it calls back into
 * the window, which scrolls to the next claimable row.
 */
#include "game/generals/PubCollectionReward.h"

#include <algorithm>

#include "core/Consts.h"
#include "core/localization.h"
#include "data/tables.h"
#include "doors/frame.h"
#include "kit/BaseLayer.h"
#include "kit/DropItemView.h"
#include "state/PlayerInfoData.h"
#include "state/PlayerPubMode.h"
#include "state/money.h"

namespace {

using Step = data::General_total_stars;
constexpr std::size_t rewardsInSight = 6;

class Row : public BaseWidget {
public:
    Row(const Step& step, int total, bool claimed, std::function<void()> taken)
        : step_(step), taken_(std::move(taken)), rewards_(gameTools::getDropGroupByDropIdArray({step.drop_id})) {
        LoadUI("Pub_new_Panel_list1");
        setName("step_" + std::to_string(step.id));
        const bool reached = total >= step.total_stars;
        ui<Label>("title").setText(g_tr("generalStarReward") + std::to_string(step.total_stars));
        auto& progress = ui<Label>("progress");
        // The count stops at the goal, so 37 stars against a step of 30 show as 30/30.
        progress.setText(std::to_string(std::min(total, step.total_stars)) + "/" + std::to_string(step.total_stars));
        progress.setColor(reached ? Consts::ColorType::Green : Consts::ColorType::Red);
        auto& list = ui<ListView>("list");
        for (const data::DropTriple& reward : rewards_) {
            auto icon = std::make_shared<DropItemView>(reward.type, reward.id, reward.num);
            icon->enableTip();
            icon->setScale(list.height() / icon->height());
            list.append(icon);
        }
        // Six rewards stay fixed; from seven on, the list scrolls and both markers appear.
        const bool many = rewards_.size() > rewardsInSight;
        list.setScrollable(many);
        ui("more_left").setVisible(many);
        ui("more_right").setVisible(many);
        showClaimed(claimed);
        // showClaimed(false) leaves the enabled state alone, so an unclaimed row gets it here.
        if (!claimed) ui<Button>("btn_get").setEnabled(reached);
        actOn(
            "btn_get", [this] { claim(); }, Taps::silent);
        g_playerInfoData->changed.on(life(), [this](const PlayerInfo& info, auto&) {
            if (std::ranges::count(info.general_star_reward, step_.id)) showClaimed(true);
        });
    }

private:
    void showClaimed(bool claimed) {
        ui<Button>("btn_get").setCaption(g_tr(claimed ? "commonAwardGeted" : "commonAwardGet"));
        if (claimed) ui<Button>("btn_get").setEnabled(false);
    }
    void claim() {
        post(
            "Pub/starReward", {{"id", step_.id}},
            [this](const Reply& reply) {
                if (!reply) return;
                // The button must be disabled before taken_ runs, because showNext looks for the
                // first enabled button and could otherwise stop at this row.
                showClaimed(true);
                AwardsToast::show(rewards_);
                taken_();
            },
            Busy::yes);
    }

    const Step& step_;
    const std::function<void()> taken_;
    const std::vector<data::DropTriple> rewards_;
};

class PubCollectionRewardWindow : public BaseLayer {
public:
    explicit PubCollectionRewardWindow(std::function<void()> closed) : closed_(std::move(closed)) {
        loadUI("Pub_new_Panel_popup");
        const auto info = g_playerInfoData->GetData();
        const int total = g_PlayerPubMode->getCurrentTotalStar();
        auto& list = ui<ListView>("list");
        int first = -1;
        for (const Step& step : g_data->general_total_stars) {
            const bool claimed = info && std::ranges::count(info->general_star_reward, step.id);
            if (!claimed && first < 0) first = list.count();
            list.append(std::make_shared<Row>(step, total, claimed, [this] { showNext(); }));
        }
        // With every step claimed, first is still -1 and takes this branch too. If only rows 0 to
        // 4 are claimed, first is 5, so the list scrolls there, and the close button is wired only
        // after that scroll has been started.
        if (first <= 3) {
            closeOn("btn_close");
            return;
        }
        later(0.1, [this, &list, first] {
            list.showRow(first, 0.5);
            closeOn("btn_close");
        });
    }

private:
    // Brings the next reward that can be taken into view.
    void showNext() {
        auto& list = ui<ListView>("list");
        // A disabled button means either claimed or short of stars, so one test covers both.
        const auto waits = [](const NodePtr& row) { return row->get<Button>("btn_get").enabled(); };
        const auto next = std::ranges::find_if(list.rows(), waits);
        if (next != list.rows().end()) list.showRow(static_cast<int>(next - list.rows().begin()), 0.5);
    }

    void onExit() override {
        if (closed_) closed_();
    }
    std::function<void()> closed_;
};

}  // namespace

void PubCollectionReward::open(std::function<void()> closed) {
    openWindow<PubCollectionRewardWindow>(std::move(closed));
}
