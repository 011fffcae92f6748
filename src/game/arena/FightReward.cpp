/*
 * Fills three pages of rewards from the held player record and claims those that are due. start()
 * waits for a fresh record, builds the pages, wires the tabs and then listens for changes. Each
 * change rebuilds the pages through fill(), and showTab() brings marks, title and visible page in
 * line with it. Both kinds of claim go through claim(), which finds its button again by name.
 */
#include "game/arena/FightReward.h"

#include "core/clock.h"
#include "core/localization.h"
#include "data/tables.h"
#include "doors/frame.h"
#include "game/arena/arenaRecord.h"
#include "kit/airBox.h"
#include "kit/cellRows.h"
#include "kit/rewardStrip.h"
#include "state/ExpeditionData.h"
#include "state/format.h"
#include "state/money.h"

namespace {

enum Tab { matches, daily, season };
// Indexed by Tab, so the order must follow the enum. The buttons wired in start() follow it too.
constexpr const char* pages[] = {"ListView_1", "Panel_1", "Panel_2"};

void offer(Button& button, const char* caption, bool enabled) {
    button.setCaption(g_tr(caption));
    button.setEnabled(enabled);
}

// Fills a strip of rewards. Arrows appear when it holds more than fit.
void showDrops(Node& panel, const char* strip, const data::Ints& drops) {
    const bool more = showRewardStrip(panel.get<ListView>(strip), gameTools::getDropGroupByDropIdArray(drops));
    for (const char* arrow : {"Image_j1", "Image_j2"}) panel.get(arrow).setVisible(more);
}

// Shows the rank of a score and the next rank, each with its rewards.
void showRanks(Node& page, int score, data::Ints data::Duel_rank::*drops) {
    // The first panel gets the rank of the score and the second the rank with the next id, for
    // example 7 and 8. This relies on ids that rise by one from rank to rank. At the highest rank
    // the lookup finds nothing and the second panel is hidden.
    for (int id = data::duelRankOf(score); const char* name : {"Panel_f1", "Panel_f2"}) {
        Node& panel = page.get(name);
        const data::Duel_rank* rank = g_data->duel_rank.find(id++);
        panel.setVisible(rank != nullptr);
        if (!rank) continue;
        arena::showRank(panel, rank->id);
        panel.get<Label>("rank_name").setText(arena::nameOf(*rank));
        showDrops(panel, "ListView_2", rank->*drops);
        if (auto* least = dynamic_cast<Label*>(panel.find("Text_9")))
            least->setText(gameTools::groupedCount(rank->min_point));
    }
}

}  // namespace

FightReward::FightReward() {
    loadUI("ArenaRanking_reward1");
    closeOn("close_btn");
}

void FightReward::start() {
    arena::withFreshRecord(*this, [this] {
        fill();
        tabs_.wire(*this, {"Button_j1", "Button_j1_0", "Button_j2"}, [this](int tab) { showTab(tab); });
        tabs_.select(matches);
        // A new day may begin, and a reward may have been taken although the answer was lost.
        g_expeditionData->changed.on(life(), [this](auto&, auto&) {
            fill();
            showTab(tabs_.current());
        });
    });
}

void FightReward::fill() {
    const auto record = g_expeditionData->held();
    if (!record) return;
    refill(ui<ListView>(pages[matches]), [&] { showMatchRewards(*record); });
    showDailyReward(*record);
    showRanks(ui(pages[season]), record->score, &data::Duel_rank::drop);
    ui(pages[season]).get("Button_llq").setVisible(false);
}

void FightReward::showTab(int tab) {
    // A tab is marked while it has a reward to take, but not while it is the one on show.
    tabs_.button(matches).get("Image_2").setVisible(tab != matches && g_expeditionData->IsHaveDailyTimesReward());
    tabs_.button(daily).get("Image_2").setVisible(tab != daily && g_expeditionData->IsHaveDailyRankReward());
    setText("title", g_tr(tab == season ? "peripheral_reward_season_title" : "peripheral_reward_title"));
    for (int page = matches; page <= season; ++page) ui(pages[page]).setVisible(page == tab);
}

void FightReward::showMatchRewards(const PkPlayerInfo& record) {
    for (const data::Duel_times_bonus& bonus : g_data->duel_times_bonus) {
        const auto row = std::make_shared<BaseWidget>();
        row->LoadUI("ArenaRanking_reward_list1");
        row->setName("bonus_" + std::to_string(bonus.id));
        row->setText("Text_q2", std::to_string(bonus.times));
        showDrops(*row, "drops", bonus.drops);
        // Rewards are taken in order of id, and current_day_gain_id is the last one taken. With 2
        // there, rows 1 and 2 are done and only row 3 can be claimed.
        const bool reached = record.current_day_match_times >= bonus.times,
                   taken = bonus.id <= record.current_day_gain_id;
        if (!reached)
            row->setText("Text_cs", g_tr("peripheral_reward_progress") +
                                        std::to_string(record.current_day_match_times) + "/" +
                                        std::to_string(bonus.times));
        Button& button = row->ui<Button>("Button_2");
        button.setVisible(reached);
        offer(button, taken ? "peripheral_reward_geted" : "peripheral_reward_get", !taken);
        actOn(button, [this, &bonus] {
            // Uses the record held at the time of the press, not the one the row was built from. A
            // reward out of turn only gives a message.
            const auto now = g_expeditionData->held();
            if (!now || bonus.id != now->current_day_gain_id + 1) return toast("peripheral_reward_tip_err");
            claim("pk/getTimesBonus", "bonus_" + std::to_string(bonus.id), "Button_2", bonus.drops);
        });
        ui<ListView>(pages[matches]).append(row);
    }
}

void FightReward::showDailyReward(const PkPlayerInfo& record) {
    const bool taken = record.daily_award_status == 1;
    // True when a day's rank has been settled. Otherwise the page shows the reward for the current rank.
    const bool settled =
        taken ? g_clock->isSameDay(record.award_exec_date, g_clock->getCurServerTime()) : record.award_exec_date != 0;
    // Once a day is settled its own score picks the rank, so points won or lost since then don't
    // change the reward shown.
    const int score = settled ? record.daily_score : record.score;
    showRanks(ui(pages[daily]), score, &data::Duel_rank::daily_drop);
    ui(pages[daily])
        .get<Label>("rank_when")
        .setText(g_tr(settled ? "peripheral_settled_rank" : "peripheral_current_rank"));
    Button& button = ui(pages[daily]).get<Button>("Button_llq");
    offer(button,
          !settled ? "peripheral_reward_btntxt3"
          : taken  ? "peripheral_reward_geted"
                   : "peripheral_reward_get",
          !taken);
    // The same score also chose the rank on the page, so the rewards announced after a claim are
    // those listed there.
    if (const data::Duel_rank* rank = g_data->duel_rank.find(data::duelRankOf(score)))
        actOn(button, [this, rank] { claim("pk/getDailyAward", pages[daily], "Button_llq", rank->daily_drop); });
}

// Takes the button's name, not the button, because the row may be rebuilt before the answer arrives.
void FightReward::claim(const char* method, const std::string& place, const char* button, const data::Ints& drops) {
    // The button is turned off only when the server agrees, so a failed claim can be tried again.
    // The lambda copies place and drops but only the pointer of button, which must therefore
    // outlive the request, as a string literal does.
    post(
        method, Json::object(),
        [this, place, button, drops](const Reply& reply) {
            if (!reply) return;
            offer(ui(place).get<Button>(button), "peripheral_reward_geted", false);
            AwardsToast::show(gameTools::getDropGroupByDropIdArray(drops));
        },
        Busy::yes);
}
