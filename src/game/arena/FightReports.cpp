/*
 * Fetches the list of duel reports and builds a row for each. A row turns both sides into lineups
 * when it is made and keeps them, because the step log of a duel is fetched only when its button
 * is pressed, and a replay needs lineups and log together. If the list can't be fetched, the
 * window closes itself.
 */
#include "game/arena/FightReports.h"

#include "core/clock.h"
#include "core/localization.h"
#include "game/arena/FightPreview.h"
#include "game/arena/arenaRecord.h"
#include "game/arena/replies.h"
#include "kit/airBox.h"
#include "kit/playerIcon.h"
#include "state/PlayerMode.h"

namespace {

using namespace arena;
constexpr int rowsAtOnce = 5;

// Only a robot's nick is treated as a text key. If the key has no text, the nick itself is shown.
duel::PkLineup lineupOf(const PkReportSide& side, bool robot) {
    const auto& [first, second, third] = side.general_info;
    return {side.player_id,
            robot ? g_tr_original(side.nick).value_or(side.nick) : side.nick,
            side.server_id,
            side.duel_rank_id,
            side.total_score,
            first,
            second,
            third,
            {}};
}

std::string ageOf(long long endTime) {
    constexpr long long day = 1440, oldest = 7;
    // Rounds up to whole minutes, so 61 seconds give (61 + 59) / 60 = 2. An end time in the future
    // gives 0, and a missing one counts as seven days. Hours and days are then rounded down: 119
    // minutes read as 1 hour.
    const long long minutes =
        endTime <= 0 ? oldest * day : std::max(0LL, (g_clock->getCurServerTime() - endTime + 59) / 60);
    if (minutes < 60) return g_tr("miniuteago", {{"value", minutes}});
    if (minutes < day) return g_tr("hourago", {{"value", minutes / 60}});
    return g_tr("dayago", {{"value", std::min(oldest, minutes / day)}});
}

class ReportRow : public BaseWidget {
public:
    explicit ReportRow(const PkReport& report)
        : left_(lineupOf(report.me, false)), right_(lineupOf(report.target, report.type == 0)) {
        LoadUI("ArenaGrand_list1");
        const auto player = g_PlayerMode->GetData();
        // Without player data this is -1, not 0, because 0 in win_player_id means a draw and would
        // match.
        const long long own = player ? player->id : -1;
        ui("Panel_1").setVisible(report.win_player_id == own);
        ui("Panel_2").setVisible(report.win_player_id != own && report.win_player_id != 0);
        ui("Panel_3").setVisible(report.win_player_id == 0);
        const bool began = report.me.player_id == own, defended = !began && report.target.player_id == own;
        ui("Image_fs_0").setVisible(began);
        ui("Image_fs").setVisible(defended);
        const int change = began ? report.me.score : defended ? report.target.score : 0;
        showChange(ui<Label>("Text_3_1"), change, change >= 0);
        showSide("1", report.me, left_);
        showSide("2", report.target, right_);
        setText("Text_3", ageOf(report.end_time));
        // The id is copied, since the report belongs to a vector that may be gone by the time of
        // the press.
        actOn("Button_1", [this, id = report.id] {
            post(
                "pk/getPkResult", {{"id", id}},
                [this](const Reply& reply) {
                    if (reply) replay(reply.data["pk_result"].text());
                },
                Busy::yes);
        });
    }

private:
    void showSide(const std::string& number, const PkReportSide& side, const duel::PkLineup& lineup) {
        loadPlayerIcon(ui("Image_t" + number), std::max(side.avatar_id, 1));
        setText("Text_n" + number, lineup.shownName());
        setText("Text_dengji" + number, "Lv." + std::to_string(side.level));
    }

    void replay(const std::string& text) {
        auto log = duel::readStepLog(text);
        log ? FightPreview::replay(left_, right_, std::move(*log)) : toast("peripheral_replay_invaild");
    }

    duel::PkLineup left_, right_;
};

}  // namespace

FightReports::FightReports() {
    loadUI("ArenaGrand_popup");
    closeOn("close_btn");
    post(
        "pk/getPkList", Json::object(),
        [this](const Reply& reply) {
            if (!reply) return close();
            const auto reports = reply.data.as<std::vector<PkReport>>();
            // With 12 reports, 5 rows are made now and 7 are left to the list, whose index 0 is
            // then report 5. The lambda keeps its own copy of the reports, because the local
            // vector ends with this callback.
            const int count = static_cast<int>(reports.size()), first = std::min(count, rowsAtOnce);
            ui("empty").setVisible(count == 0);
            ListView& list = ui<ListView>("ListView_1");
            for (int i = 0; i < first; ++i) list.append(std::make_shared<ReportRow>(reports[i]));
            list.fill(count - first,
                      [reports, first](int i) { return std::make_shared<ReportRow>(reports[first + i]); });
        },
        Busy::yes);
}
