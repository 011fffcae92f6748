// The two rankings of the archery contest, with the rewards of their places.
#include "core/localization.h"
#include "game/contests/ActivityArrowMode.h"
#include "game/contests/contestParts.h"
#include "kit/RankRow.h"
#include "kit/Tabs.h"
#include "kit/playerIcon.h"
#include "kit/rewards.h"
#include "state/format.h"

namespace {

using ActivityArrowMode::Record;
// The values are positions in the list of tab names given to wire, so both must keep the same
// order.
enum Tab { local, global };

class activityArrowRankAwardsView : public BaseLayer {
public:
    // The tab callback holds its own copy of the record, which keeps the reward ladders alive
    // while the window is open.
    explicit activityArrowRankAwardsView(const Record& record) {
        loadUI("Archery_awards");
        closeOn("btn_close");
        tabs_.wire(*this, {"tab_local", "tab_global"}, [this, record](int tab) {
            show(tab == local ? record->activity_para.localRank : record->activity_para.globalRank);
        });
        tabs_.select(local);
    }

private:
    // Rebuilds the list for one ladder, with one row for each range of places: a rung from 4 to 10
    // is labelled "4-10".
    void show(const std::vector<contests::ArcheryRules::Rung>& ladder) {
        auto& list = ui<ListView>("ListView_1");
        list.clear();
        for (const auto& rung : ladder) {
            BaseWidget& row = *list.append(contests::cell("Archery_awards_list1"));
            row.setText("Text_range", std::to_string(rung.from) + "-" + std::to_string(rung.to));
            showRewards(row.ui("Panel_rewards"), rung.drop);
        }
    }

    Tabs tabs_;
};

// Builds one line of a ranking. A player called Ann on server 12 appears as "S12.Ann", and the
// line below stays empty for a player without a guild. The picture given here is a placeholder
// until loadPlayerIcon sets the avatar.
NodePtr rankRow(double width, const contests::Archer::Rank& entry) {
    const auto row = std::make_shared<RankRow>(
        width, RankRow::Entry{.rank = entry.rank,
                              .picture = "frame/head.png",
                              .name = "S" + std::to_string(entry.server_id) + "." + entry.nick,
                              .below = entry.guild_short_name.empty()
                                           ? ""
                                           : g_tr("peripheral_rank_txt1", {{"guild_name", entry.guild_short_name}}),
                              .figures = {g_tr("arrow_best_scroe"), entry.best_general_total}});
    loadPlayerIcon(row->ui("picture"), entry.avatar_id);
    return row;
}

class RankWindow : public BaseLayer {
public:
    explicit RankWindow(const Record& record) {
        loadUI("Archery_panel1");
        closeOn("btn_close");
        actOn("btn_award", [record] { openWindow<activityArrowRankAwardsView>(record); });
        // While time is left, the caption announces the countdown. At zero it changes to the
        // awarding text and the time is blanked.
        countDown(record->activity_para.arcEndTime, [this](std::int64_t left) {
            setText("Text_caption", g_tr(left > 0 ? "arrow_award_count_down" : "arrow_awarding"));
            setText("Text_time", left > 0 ? gameTools::convertSecondToString(left) : "");
        });
        tabs_.wire(*this, {"tab_local", "tab_global"}, [this, record](int tab) {
            const auto& ranks = tab == local ? record->player_arrow.sysLocalRank : record->player_arrow.sysGlobalRank;
            auto& list = ui<ListView>("ListView_1");
            list.clear();
            // The rows are made by index from a callback that refers to the ranking inside the
            // record. Capturing the record as well keeps that reference valid for as long as the
            // list holds the callback.
            list.fill(static_cast<int>(ranks.size()),
                      [record, &ranks, width = list.width()](int index) { return rankRow(width, ranks[index]); });
        });
        // Selected after wiring, so that the callback is in place to fill the list for the first
        // tab.
        tabs_.select(local);
    }

private:
    Tabs tabs_;
};

}  // namespace

void activityArrowRankView::open(Record record) { openWindow<RankWindow>(record); }
