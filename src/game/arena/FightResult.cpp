/*
 * Ends a duel: show() plays the score and, unless the duel was sparring, hands the result to a
 * Settlement node. That node posts after a pause, and a failure leads to another attempt or to a
 * question to the player. Once the server accepts, the node opens the ResultWindow with the answer
 * and removes itself. Closing that window by its button triggers the check for a new rank.
 */
#include "game/arena/FightResult.h"

#include "core/localization.h"
#include "game/arena/FightRankLevelUpEffect.h"
#include "game/arena/arenaRecord.h"
#include "kit/airBox.h"
#include "kit/msgBox.h"
#include "kit/rewards.h"
#include "state/PlayerMode.h"
#include "state/money.h"
#include "state/requestManager.h"

namespace {

using namespace duel;

class ResultWindow : public BaseLayer {
public:
    ResultWindow(const Value& reply, long long winner) {
        loadUI("ArenaRanking_fight_result");
        const auto player = g_PlayerMode->GetData();
        const bool won = player && winner == player->id;
        ui("Image_s1").setVisible(won);
        // The second test keeps a draw, where the winner is 0, from also showing as a defeat.
        ui("Image_s2").setVisible(!won && winner != 0);
        ui("Image_s3").setVisible(winner == 0);
        const int change = static_cast<int>(reply["score"].integer());
        arena::showChange(ui<Label>("Text_jf_0"), change, change > 0);
        showRewards(ui("ListView_1"), gameTools::getDropGroupByDropIdArray(reply["drop_id"].as<data::Ints>()),
                    RowAlign::center);
        closeOn("Button_gb", [this] {
            close(true);
            FightPrepare::checkRankLevelUp();
        });
    }
};

// Posts a result until the server accepts it. This is safe, because the server pays a match only once. After a lost
// answer it tries again without end. After a few refusals the player decides whether to go on.
class Settlement : public Bound {
public:
    Settlement(Json fields, long long winner) : fields_(std::move(fields)), winner_(winner) { begin(); }

private:
    static constexpr std::array pauses{0.25, 0.25, 0.5, 1.0, 2.0, 5.0};  // seconds before each try
    static constexpr int refusalsBorne = 3;

    // Leaves lostOne_ as it is, so an answer lost before the player chose to retry still counts
    // when the result is settled.
    void begin() {
        tries_ = refusals_ = 0;
        attempt();
    }

    void attempt() {
        g_busyTip->show_1();
        // The index stops at the last pause: the first six tries wait 0.25, 0.25, 0.5, 1, 2 and 5
        // seconds, and every later one waits 5.
        later(pauses[std::min(tries_++, pauses.size() - 1)], [this] {
            post(
                "pk/pkResult", fields_, [this](const Reply& reply) { reply ? settle(reply) : fail(reply.refused); },
                Busy::quiet);
        });
    }

    void settle(const Reply& reply) {
        g_busyTip->hide_1();
        // The blocks with the rewards may have been in the lost answer.
        if (lostOne_) g_requestManager->doubtState();
        openWindow<ResultWindow>(reply.data, winner_);
        remove();
    }

    // Lost answers don't count as refusals and don't reset them either. The third refusal since
    // begin() stops the tries and asks the player.
    void fail(bool refused) {
        if (!refused)
            lostOne_ = true;
        else if (++refusals_ == refusalsBorne)
            return askPlayer();
        attempt();
    }

    void askPlayer() {
        g_busyTip->hide_1();
        // Any event but ok gives up: the node is removed and the result is not posted again.
        g_msgBox->show(g_tr("peripheral_result_failed"),
                       {.callback = bound([this](int event) { event == MsgBox::ok ? begin() : remove(); }),
                        .cancellable = true,
                        .okLabel = g_tr("peripheral_result_retry"),
                        .cancelLabel = g_tr("peripheral_result_give_up")});
    }

    Json fields_;
    long long winner_;
    std::size_t tries_ = 0;
    int refusals_ = 0;
    bool lostOne_ = false;
};

Json boutResults(const StepLog& log, Side side) {
    enum { lost, won, drawn };  // codes of the server; those of the log differ
    Json results = Json::object();
    // Bouts count from 1, as do the keys. If side A wins bout 2, general_2_is_win becomes 1 in its
    // results and 0 in those of side B; a draw gives 2 in both.
    for (int bout = 1; bout <= bouts; ++bout) {
        const Win win = log.season(bout).win;
        results["general_" + std::to_string(bout) + "_is_win"] = int{win == Win::draw     ? drawn
                                                                     : win == winOf(side) ? won
                                                                                          : lost};
    }
    return results;
}

}  // namespace

void FightResult::show(const PkInfo& info, const StepLog& log) {
    const int left = log.wins(A), right = log.wins(B);
    FightRankLevelUpEffect::playFightResultScore(left, right);
    if (info.pk_id == PkInfo::sparring) return;
    // With 2 wins to 1 the winner is the player of team A, with 1 to 2 that of team B, and equal
    // wins give 0.
    const long long winner = left == right ? 0 : info.teams[left > right ? A : B].player_id;
    const Json fields = {{"pk_id", info.pk_id},
                         {"win_player_id", winner},
                         {"pk_result", textOf(log)},
                         {"self_general_result", boutResults(log, A)},
                         {"target_general_result", boutResults(log, B)}};
    g_sceneManager->addNodeForTopEffect(std::make_shared<Settlement>(fields, winner));
}
