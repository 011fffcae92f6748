// The main page of the archery contest.
#include "core/localization.h"
#include "data/tables.h"
#include "doors/contests.h"
#include "game/activity/ActivityMode.h"
#include "game/activity/ActivityPage.h"
#include "game/contests/ActivityArrowMode.h"
#include "game/contests/contestParts.h"
#include "kit/airBox.h"
#include "kit/richText.h"
#include "state/GeneralMode.h"
#include "state/format.h"

namespace {

using namespace ActivityArrowMode;

// The figures on the page follow one path: load or another sender emits an Update, take copies it
// into record_, and showFigures redraws from there.
class ArcheryPage : public ActivityPage {
public:
    ArcheryPage() : ActivityPage("activity4_mian10", data::ActivityId::archery) {
        // The four lines are created with empty figures, so that showFigures has valid pointers to
        // fill once the record arrives.
        best_ = richLine("Text_best", g_tr("arrow_cur_point", {{"num", ""}}));
        localRank_ = richLine("Text_local", g_tr("arrow_my_local_rank", {{"rank", ""}}));
        globalRank_ = richLine("Text_global", g_tr("arrow_my_global_rank", {{"rank", ""}}));
        medals_ = richLine("Text_medals", g_tr("arrow_medal_count", {{"num", ""}}));
        onceLoaded("btn_rank", [this] { activityArrowRankView::open(record_); });
        onceLoaded("btn_exchange", [this] { activityArrowExchangeView::open(record_); });
        onceLoaded("btn_generals", [this] { chooseGenerals(); });
        onceLoaded("btn_buy", [this] { activityArrowShopView::open(record_->activity_para.arrowPrice); });
        onceLoaded("btn_start", [this] { start(); });
        // Subscribed before the first request, because load shows its figures by emitting an
        // Update that take receives.
        UpdateArrowMatchInfo().on(life(), [this](const Update& update) { take(update); });
        whenCaughtUp([this] { onReqData(); });
        onReqData();
    }

private:
    gameTools::MarkupText* richLine(std::string_view label, const std::string& text) {
        return gameTools::createRichText(ui<Label>(label), text);
    }

    // Makes a button do nothing until the first record has arrived. The test runs at the tap, so
    // the actions may dereference record_ freely.
    void onceLoaded(std::string_view button, std::function<void()> act) {
        actOn(button, [this, act = std::move(act)] {
            if (record_) act();
        });
    }

    void onReqData() {
        const auto answered = [this](const Reply& reply) {
            if (reply) load(reply.data);
        };
        post("Arrow/main", Json::object(), answered, Busy::yes);
    }

    void load(const Value& reply) {
        // Must be set before the Update below is emitted, since take returns without drawing while
        // there is no record. Each load makes a new record instead of changing the old one.
        record_ =
            std::make_shared<ArrowMatchRecord>(reply["player_arrow"].as<contests::Archer>(),
                                               ActivityMode::settingsOf(reply["activity"]).as<contests::ArcheryRules>(),
                                               reply["activity"]["end_time"].integer());
        const auto& held = record_->player_arrow.playerArrowInfo;
        UpdateArrowMatchInfo()({.arrowNum = held.arrow, .medals = held.medal});
        // Shots that were paid for but not yet taken are announced here. The start button uses
        // them up first.
        if (getArrowInfo().paidShots > 0) toast("arrow_turn_paid");
        showGenerals({held.general_1, held.general_2, held.general_3});
        count(shootingEnds_, "Text_shooting", record_->activity_para.arcEndTime, "arrow_match_end");
        count(exchangeEnds_, "Text_exchange", record_->end_time, "arrow_exchange_end");

        const auto& windows = record_->activity_para.advantageGeneral;
        if (windows.empty()) return;
        // Without a camp that has the advantage now, the camp of the first window is named. That
        // is why an empty list has to return earlier.
        const int camp = record_->advantageCamp().value_or(windows.front().campId);
        setText("Text_camp", g_tr("city_battle_camp" + std::to_string(camp)));
    }

    // Stops the timer of an earlier load first, or two countdowns would write to the same label.
    // The text key is kept as a bare pointer for as long as the countdown runs, so callers must
    // pass a literal.
    void count(int& timer, std::string_view label, std::int64_t end, const char* over) {
        stop(timer);
        timer = countDown(end, [shown = &ui<Label>(label), over](std::int64_t left) {
            shown->setText(left > 0 ? gameTools::convertSecondToString(left) : g_tr(over));
        });
    }

    void showFigures() {
        const contests::Archer& archer = record_->player_arrow;
        best_->setRichText(g_tr("arrow_cur_point", {{"num", archer.myMaxTarget}}));
        localRank_->setRichText(g_tr("arrow_my_local_rank", {{"rank", archer.myLocalRank}}));
        globalRank_->setRichText(g_tr("arrow_my_global_rank", {{"rank", archer.myGlobalRank}}));
        medals_->setRichText(
            g_tr("arrow_medal_count", {{"num", gameTools::groupedCount(archer.playerArrowInfo.medal)}}));
        setText("Text_arrows", gameTools::groupedCount(archer.playerArrowInfo.arrow));
    }

    // Keeps the ids even where no picture can be shown, because start and the choice window work
    // from generals_. A slot without a known general is skipped and its picture and name are left
    // alone.
    void showGenerals(const Generals& generals) {
        generals_ = generals;
        for (std::size_t slot = 0; slot < generals.size(); ++slot) {
            const data::General* row = generals[slot] > 0 ? data::generalByOriginalId(generals[slot]) : nullptr;
            if (!row) continue;
            setPicture(contests::numbered("Image_general", slot + 1), row->general_big_icon);
            setText(contests::numbered("Text_general", slot + 1), g_tr(row->general_name));
        }
    }

    void chooseGenerals() {
        activityArrowSelectGenView::open(generals_, bound([this](const Generals& chosen) { showGenerals(chosen); }));
    }

    // A general that has turned god since the choice has a new id. The server would refuse the old id after the
    // payment.
    bool areThere() const {
        return std::ranges::all_of(generals_, [](int id) { return g_GeneralMode->getGeneralById(id) != nullptr; });
    }

    // Sends the player to the choice window first if one of the generals is no longer owned.
    // Otherwise it makes the request and opens the shooting window with the wind that comes back.
    void start() {
        if (!areThere()) return chooseGenerals();
        const int paid = getArrowInfo().paidShots;
        // Paid shots come before the check box: with 10 paid, 10 are shot even if the box is
        // clear. Without any, the box chooses between 10 and 1.
        const int shots = paid > 0 ? paid : ui<CheckBox>("CheckBox_ten").checked() ? 10 : 1;
        const auto shoot = [this, shots](int wind) {
            // The last argument loads the page again, which brings the ranks up to date along with
            // the arrows and medals.
            activityArrowShootView::open(record_, generals_, shots, wind, bound([this] { onReqData(); }));
        };
        reqpreArchery(generals_, shots, bound(shoot));
    }

    // Stores the update even when no record has been loaded yet. Arrows and medals are then read
    // back through getArrowInfo and not taken from the update itself.
    void take(const Update& update) {
        setArrowInfo(update);
        if (!record_) return;
        contests::Archer& archer = record_->player_arrow;
        // The best score can only rise: with a best of 80, a score of 75 leaves 80 and one of 90
        // replaces it. An update without a score changes nothing here.
        archer.myMaxTarget = std::max(archer.myMaxTarget, update.score.value_or(archer.myMaxTarget));
        archer.playerArrowInfo.medal = getArrowInfo().medals;
        archer.playerArrowInfo.arrow = getArrowInfo().arrowNum;
        showFigures();
    }

    // Empty until the first successful load, and shared with the windows that are opened from this
    // page.
    std::shared_ptr<ArrowMatchRecord> record_;
    Generals generals_{};
    gameTools::MarkupText *best_, *localRank_, *globalRank_, *medals_;
    // Timer handles, kept so that count can stop the old countdown when the page loads again.
    int shootingEnds_ = 0, exchangeEnds_ = 0;
};

}  // namespace

NodePtr activityArrowMatchView::create(const PageContext&) { return std::make_shared<ArcheryPage>(); }
