// The page of the time-limited match: today's stage, or the wait for the next period.
#include <cstdio>

#include "core/clock.h"
#include "core/localization.h"
#include "data/tables.h"
#include "doors/contests.h"
#include "game/activity/ActivityPage.h"
#include "game/contests/contestParts.h"
#include "game/contests/limitMatchLists.h"
#include "kit/DropItemView.h"
#include "kit/HelpInfoBox.h"
#include "kit/icons.h"
#include "kit/playOn.h"
#include "kit/rewardStrip.h"
#include "kit/rewards.h"
#include "kit/richText.h"
#include "state/format.h"
#include "state/ready.h"
#include "state/timeLimitMatchData.h"

namespace {

using timeLimitMatchData::CustomMatchInfo;

// The page between two periods. It counts down to the next start and calls `ended` at zero, which
// lets MatchPage ask for the new stage.
class Pause : public BaseWidget {
public:
    Pause(std::int64_t next, std::function<void()> ended) {
        LoadUI("TimeLimitActivity_main1");
        setPicture("Image_person", 1030127);
        gameTools::createRichText(ui<Label>("Text_rule"), g_tr("limitedMatchRule"));
        countDown("Text_time", next, std::move(ended));
        std::vector<data::DropTriple> prize;
        // The points of a rank reward are ranks, so max_point 1 picks the prize of the first
        // place. If several rows match, their contents are joined.
        for (const auto* reward : data::matchRankRewards())
            if (reward->max_point == 1) std::ranges::copy(limitMatch::contentsOf(*reward), std::back_inserter(prize));
        showRewards(ui("Panel_rewards"), prize);
        actOn("btn_history", LimitTimeMatchHistoryRankList::open);
    }
};

// The page of a running stage. It keeps its own copies of the stage and the rank, so it doesn't
// depend on the model's data after it is built. Scores and chests stay as they are until MatchPage
// builds a new one; only the time line and the rank text are refreshed.
class Stage : public BaseWidget {
public:
    Stage(const LimitMatch& match, const CustomMatchInfo& info) : info_(info), rank_(match.rank) {
        LoadUI("TimeLimitActivity_main2");
        playOn(ui("Panel_motes"), "Effect_FaZhanKeJiZaoJianZhuLiZiTuoWei");
        // An unknown type gives null. Title and picture then keep what the layout has, and the
        // help button does nothing.
        const data::Time_Limit_Match_Type* kind = data::matchKind(info.match_type);
        if (kind) setText("Text_stage", g_tr("limitedMatchTypeName" + std::to_string(info.match_type)));
        if (kind && kind->match_show > 0) setPicture("Image_stage", kind->match_show);
        setText("Text_totalRank", std::to_string(match.rankall));
        setText("Text_score", gameTools::groupedCount(match.player_today_match.score));
        setText("Text_totalScore", gameTools::groupedCount(match.player_total_match.score));
        // The ladder is measured with the score of today's stage, not with the total of the
        // period.
        if (const auto* row = g_data->time_limit_match.find(info.match_id))
            showLadder(*row, match.player_today_match.score);

        actOn("btn_help", [help = kind ? kind->help_type : 0] {
            if (help > 0) HelpInfoBox::show(help);
        });
        // Both buttons open the same list for the same match; the span decides whether it covers
        // the stage or the whole period.
        actOn("btn_today", [this] { LimitTimeMatchTabList::open(info_.match_id, limitMatch::Span::stage); });
        actOn("btn_total", [this] { LimitTimeMatchTabList::open(info_.match_id, limitMatch::Span::period); });
        // The first call fills the texts at once, without waiting for the timer's first tick.
        showTime();
        every(0.25, [this] { showTime(); });
    }

private:
    void showLadder(const data::Time_Limit_Match& match, long long score) {
        constexpr std::size_t tiers = 3;
        const data::MatchRewards targets = data::scoreTargets(match);
        for (std::size_t i = 0; i < tiers && i < targets.size(); ++i) {
            Node& tier = ui(contests::numbered("Panel_tier", i + 1));
            const int needed = targets[i]->min_point;
            // Arrow and chest change together at the limit: with 500 needed, a score of 499 shows
            // the arrow and a closed chest, and 500 hides the arrow and opens the chest.
            tier.get("Image_arrow").setVisible(score < needed);
            tier.get<Label>("Text_needed").setText(gameTools::groupedCount(needed));
            tier.get<Image>("Image_chest")
                .setPath(score >= needed ? "activity/chest_open.png" : "activity/chest_closed.png");
            // Only the first item of the reward gets an icon and a name. The tier button opens the
            // award list for this limit.
            if (const auto contents = limitMatch::contentsOf(*targets[i]); !contents.empty())
                tier.get<Label>("Text_name").setText(showIcon(tier.get("Panel_icon"), contents.front())->getName());
            // Copies the id and the limit, because the tap comes long after the loop's variables
            // are gone.
            actOn(tier.get("btn_tier"), [id = match.id, needed] { LimitTimeMatchAwardList::open(id, needed); });
        }
        ui<LoadingBar>("LoadingBar_1").setPercent(data::scoreBar(match, static_cast<double>(score)));
    }

    void showTime() {
        const std::int64_t now = g_clock->getCurServerTime();
        // The timer runs four times a second but the clock counts whole seconds, so repeated calls
        // within one second end here. A change of second is thus shown about a quarter of a second
        // late at most.
        if (std::exchange(shownAt_, now) == now) return;
        // The opening second itself still counts as closed, while the closing second counts as
        // open and shows no time left. The rank appears only once the stage is open.
        const bool open = now > info_.open_time;
        setText("Text_rank", open ? std::to_string(rank_) : g_tr("limitedMatchNoRanked"));
        if (!open) {
            const Clock::Fields opens = g_clock->localFields(info_.open_time);
            // Gives times such as 9:05. The size is enough for two 32-bit numbers of 11
            // characters, the colon and the end mark.
            char time[24];
            std::snprintf(time, sizeof time, "%d:%02d", opens.hour, opens.minute);
            setText("Text_time", g_tr("limitedMatchOpenTime", {{"time", time}}));
        } else if (now > info_.close_time) {
            setText("Text_time", g_tr("limitedMatchClosedToday"));
        } else {
            setText("Text_time",
                    g_tr("limitedMatchCloseTime") + " " + gameTools::convertSecondToString(info_.close_time - now));
        }
    }

    const CustomMatchInfo info_;
    const int rank_;
    std::int64_t shownAt_ = 0;
};

// Holds one child at a time, a Stage or a Pause, and replaces it after an answer. The timer for
// the next request belongs to this page and not to the child, so it doesn't depend on the child
// that is being replaced.
class MatchPage : public BaseWidget {
public:
    MatchPage() {
        setSize({890, 490});
        reloadDataAndView(Busy::yes);
        whenCaughtUp([this] {
            // An empty page means that no data could be shown yet. A page that already has content
            // is left alone.
            if (children().empty()) reloadDataAndView(Busy::yes);
        });
    }

private:
    void reloadDataAndView(Busy busy) {
        const auto answered = [this](const Reply& reply) {
            // After a failure, a page that waits for the next period is built again, so that it asks again.
            if (reply || !children().empty()) updateView();
        };
        timeLimitMatchData::model().request(bound(answered), busy);
    }

    void updateView() {
        const auto match = timeLimitMatchData::model().held();
        // Returns before the old child is removed, so existing content stays, and an empty page
        // remains empty for the retry in the constructor.
        if (!match) return;
        removeChildren();
        // A status of 0 means that no stage can be shown, and the pause page is built instead.
        if (const CustomMatchInfo info = timeLimitMatchData::GetCustomMatchInfo(); info.status != 0) {
            // Marks this match type as seen, which makes isNew false until a stage of another type
            // comes.
            contests::markSeen(data::ActivityId::limitedMatch, info.match_type);
            return make<Stage>(*match, info)->setAnchor(0, 0);
        }
        // Copies the start time, since the model may hold other data when the countdown ends. The
        // request is quiet because no tap caused it. If its answer still has no stage, a new Pause
        // is built and asks again in turn.
        const auto askAgain = [this, next = match->next_match_time] {
            later(refetch_.pauseAfter(next), [this] { reloadDataAndView(Busy::quiet); });
        };
        make<Pause>(match->next_match_time, askAgain)->setAnchor(0, 0);
    }

    contests::Refetch refetch_;
};

}  // namespace

NodePtr ActivityTimeLimitMatch::create(const PageContext&) { return std::make_shared<MatchPage>(); }

// Without loaded data nothing counts as new, so no mark appears on a guess.
bool ActivityTimeLimitMatch::isNew() {
    if (!ready(timeLimitMatchData::model())) return false;
    const CustomMatchInfo info = timeLimitMatchData::GetCustomMatchInfo();
    return info.status != 0 && !contests::hasSeen(data::ActivityId::limitedMatch, info.match_type);
}
