/*
 * Opens the pop-ups for rewards, rankings and earlier winners of the time-limited match. Rewards
 * come from local tables and players from the server, and both end up as rows of a ListPopup.
 * RankingWindow switches between the two with tabs, while HistoryWindow loads on opening and again
 * if its list is still empty. The Span chosen by the caller selects titles, rewards and the
 * player's own score, and its number is sent as the request's type.
 */
#include "game/contests/limitMatchLists.h"

#include "core/Consts.h"
#include "core/localization.h"
#include "data/tables.h"
#include "game/contests/contestParts.h"
#include "game/contests/replies.h"
#include "kit/RankRow.h"
#include "kit/Tabs.h"
#include "kit/rewardStrip.h"
#include "state/format.h"
#include "state/money.h"
#include "state/timeLimitMatchData.h"

// Opens chests one level deep: a prop whose item has its own drop is replaced by that drop, and
// other things are kept as they are. An unknown drop id gives an empty list.
std::vector<data::DropTriple> limitMatch::contentsOf(const data::Time_Limit_Match_Point_drop& reward) {
    std::vector<data::DropTriple> contents;
    if (!g_data->drop.find(reward.drop)) return contents;
    for (const data::DropTriple& thing : gameTools::getDropGroupByDropIdArray({reward.drop}, 1)) {
        const data::Item* chest = thing.type == Consts::DropType::Props ? g_data->item.find(thing.id) : nullptr;
        if (chest && !chest->drop.empty())
            std::ranges::copy(gameTools::getDropGroupByDropIdArray(chest->drop, 1), std::back_inserter(contents));
        else
            contents.push_back(thing);
    }
    return contents;
}

namespace {

using contests::ListPopup;
using limitMatch::Span;
using Players = std::vector<contests::MatchPlayer>;

std::string rankingTitle(Span span) {
    return g_tr(span == Span::stage ? "limitedMatchListRankNow" : "limitedMatchListRankAll");
}

NodePtr rankRow(const ListView& list, int rank, const std::string& name, long long score, bool own = false) {
    return std::make_shared<RankRow>(
        list.width(),
        RankRow::Entry{.rank = rank, .name = name, .figures = {gameTools::groupedCount(score)}, .own = own});
}

void addPlayers(ListView& list, Players players) {
    const int count = static_cast<int>(players.size());
    // The callback owns the players, so rows can be made after this function returns. The order of
    // the answer is the ranking: entry 0 becomes rank 1.
    list.fill(count, [&list, players = std::move(players)](int i) {
        return rankRow(list, i + 1, players[i].nick, players[i].score);
    });
}

class RankingWindow : public ListPopup {
public:
    RankingWindow(int matchId, Span span) : ListPopup("", "turntable_resources_main1"), matchId_(matchId), span_(span) {
        ui<Button>("tab_rank").setCaption(either("limitedMatchNowRank", "limitedMatchTotalRank"));
        ui<Button>("tab_award").setCaption(either("limitedMatchNowRankAward", "limitedMatchTotalRankAward"));
        tabs_.wire(*this, {"tab_rank", "tab_award"}, [this](int tab) {
            list().clear();
            tab == 0 ? askRanking() : showRewards();
        });
        whenCaughtUp([this] {
            // An empty list means that the tab has no rows yet, so selecting it again repeats its
            // loading.
            if (list().count() == 0) tabs_.select(tabs_.current());
        });
        tabs_.select(0);
    }

private:
    std::string either(const char* ofStage, const char* ofPeriod) const {
        return g_tr(span_ == Span::stage ? ofStage : ofPeriod);
    }

    void showRewards() {
        setText("title", either("limitedMatchNowScoreAward", "limitedMatchTotalScoreAward"));
        const data::Time_Limit_Match* match = g_data->time_limit_match.find(matchId_);
        // The stage rewards depend on the match, so an unknown id leaves the tab with its title
        // alone. The period rewards need no match.
        if (span_ == Span::stage && !match) return;
        const auto rewards = span_ == Span::stage ? data::stageRankRewards(*match) : data::matchRankRewards();
        // The place comes from the position in rewards, starting at 1, and not from the table row.
        for (int place = 1; const auto* reward : rewards) {
            addHeading(g_tr("limitedMatchRankFormat", {{"rank", place++}}));
            addRewards(limitMatch::contentsOf(*reward));
        }
    }

    void askRanking() {
        setText("title", rankingTitle(span_));
        const auto answered = [this](const Reply& reply) {
            if (reply) showRanking(reply.data["rank"].as<Players>());
        };
        post("limit_match/rank", {{"type", static_cast<int>(span_)}}, answered, Busy::yes);
    }

    void showRanking(Players players) {
        list().clear();
        // The player's own row stands first, apart from the ranking. Without a held match it is
        // left out, and the others are still listed.
        if (const auto& match = timeLimitMatchData::model().held())
            list().append(span_ == Span::stage
                              ? rankRow(list(), match->rank, g_tr("myRank"), match->player_today_match.score, true)
                              : rankRow(list(), match->rankall, g_tr("myRank"), match->player_total_match.score, true));
        addPlayers(list(), std::move(players));
    }

    const int matchId_;
    const Span span_;
    Tabs tabs_;
};

class HistoryWindow : public ListPopup {
public:
    HistoryWindow() : ListPopup(g_tr("limitedMatchBestPlayer")) {
        whenCaughtUp([this] {
            if (list().count() == 0) fetch();
        });
        fetch();
    }

private:
    void fetch() {
        post("limit_match/historyTop", Json::object(), [this](const Reply& reply) {
            if (reply) show(reply.data["historyTopInfo"].as<Players>());
        });
    }

    void show(const Players& winners) {
        list().clear();
        // Periods are numbered by position, so the order of the answer decides them. The view then
        // starts at the last one.
        for (int period = 1; const auto& winner : winners) {
            BaseWidget& row = *list().append(contests::cell("activity_integral_list4"));
            row.setText("Text_period", g_tr("limitedMatchCnt", {{"cnt", period++}}));
            row.setText("Text_nick", winner.nick);
            row.setText("Text_score", gameTools::groupedCount(winner.score));
            // An avatar that is not in the table leaves the layout's picture.
            if (const data::Res_head* head = g_data->res_head.find(winner.avatar))
                row.setPicture("Image_head", head->head_icon);
        }
        list().setPlace(list().bottomPlace());
    }
};

}  // namespace

void LimitTimeMatchAwardList::open(int matchId, int scoreNum) {
    auto* popup = openWindow<ListPopup>(g_tr("limitedMatchScoreTargetAward"));
    // For an unknown match the window opens with its title and no rewards.
    if (const data::Time_Limit_Match* match = g_data->time_limit_match.find(matchId))
        for (const auto* reward : data::scoreRewards(*match, scoreNum))
            popup->addRewards(limitMatch::contentsOf(*reward));
}

void LimitTimeMatchTabList::open(int matchId, Span currentOrTotal) {
    openWindow<RankingWindow>(matchId, currentOrTotal);
}

void LimitTimeMatchRankList::open(Span type) {
    // The window is opened by the answer, so a failed request shows none. As no window exists yet
    // to post from, the request goes through g_vhHttp.
    const auto loadList = [type](const Reply& reply) {
        if (reply) addPlayers(openWindow<ListPopup>(rankingTitle(type))->list(), reply.data["rank"].as<Players>());
    };
    g_vhHttp->post("limit_match/rank", {{"type", static_cast<int>(type)}}, loadList, Busy::yes);
}

void LimitTimeMatchHistoryRankList::open() { openWindow<HistoryWindow>(); }
