// The page of the alliances' four contests.
#include "core/Consts.h"
#include "core/localization.h"
#include "data/tables.h"
#include "doors/alliance.h"
#include "doors/contests.h"
#include "doors/warhall.h"
#include "game/activity/ActivityPage.h"
#include "game/contests/contestParts.h"
#include "kit/DropItemView.h"
#include "kit/HelpInfoBox.h"
#include "kit/Tabs.h"
#include "kit/airBox.h"
#include "kit/rewardStrip.h"
#include "state/AllianceMissionData.h"
#include "state/AllianceMissionMode.h"
#include "state/AllianceMode.h"
#include "state/format.h"
#include "state/huangjinNpcData.h"

namespace {

using namespace AllianceMissionMode;
using contests::numbered;
constexpr std::size_t places = 3;

struct Kind {
    int type;
    const char *tab, *action;
    int help;
};
// The position in this table is the tab number. The tab callback reads kinds[tab] and
// updateMissionInfo marks kind_ - kinds, so judian_fight is tab 2. A new order here moves the tabs
// without other changes.
constexpr Kind kinds[] = {{alliance_devote, "Button_2", "Button_10", 2},
                          {yellow_turbans, "Button_4", "Button_13", 15},
                          {judian_fight, "Button_3", "Button_12", 14},
                          {treasure_fight, "Button_1", "Button_11", 1}};
constexpr char report[] = "Button_14";

// Lists the contents of the chest in a drop. For a rank it adds the gifts that the leader may share out.
void showDropItems(int dropId, int rank = 0) {
    // Takes two steps: the drop names a chest item, and the first drop of that item holds what is
    // listed. If the item, its drop or the table row is absent, no window opens.
    const auto handed = contentsOf({dropId});
    const data::Item* chest = handed.empty() ? nullptr : g_data->item.find(handed.front().id);
    if (!chest || chest->drop.empty() || !g_data->drop.find(chest->drop.front())) return;
    auto* popup = openWindow<contests::ListPopup>(g_tr("alliancePointAward"));
    if (rank > 0) {
        std::vector<data::DropTriple> gifts;
        for (const auto* gift : data::leaderGifts(rank))
            gifts.push_back({Consts::DropType::Props, gift->item_id, gift->max_count});
        popup->addHeading(g_tr("allianceLeaderAwards"));
        popup->addRewards(gifts);
    }
    popup->addHeading(g_tr("allianceMenberAwards"));
    popup->addRewards(contentsOf({chest->drop.front()}));
}

bool invaded() { return g_AllianceMode->getSelfHaveAlliance() && isYellowTurbansValid(); }

// Answers waits when no invasion data are held, the player has no alliance or the contest isn't
// valid, so callers can compare the result without checking these cases first.
int invasionStatus() {
    const auto& invasion = huangjinNpcData::model().held();
    return invasion && invaded() ? invasion->guildHuangjin.status : HuangjinNpcInfo::waits;
}

class MissionPage : public ActivityPage {
public:
    explicit MissionPage(const PageContext& context)
        : ActivityPage("AllianceMission_main1", data::ActivityId::allianceMissions), closeWindow_(context.closeWindow) {
        std::vector<std::string> tabs;
        for (const Kind& kind : kinds) {
            tabs.push_back(kind.tab);
            // The action buttons share one handler, which branches on the current type.
            // updateMissionInfo shows at most one of them at a time.
            regBtnCallback(kind.action, [this] { onDoMission(true); });
        }
        tabs_.wire(*this, tabs, [this](int tab) { fetch(kinds[tab].type); });
        regBtnCallback(report, [this] { onDoMission(false); });
        regBtnCallback("Button_20", [this] {
            if (kind_) HelpInfoBox::show(kind_->help);
        });
        for (std::size_t i = 0; i < places; ++i) wireRewards(i);
        // Shows the known state until fresh data arrive.
        updateMissionInfo(context.para != 0 ? context.para : getValidMission());
        // Uses the chosen tab, because the page may still show the previous mission.
        whenCaughtUp([this] {
            const int tab = tabs_.current();
            fetch(tab < 0 ? 0 : kinds[tab].type);
        });
        // With 0 the mission is chosen when the answer arrives, so it can differ from the one
        // shown from the old data.
        fetch(context.para);
    }

private:
    void wireRewards(std::size_t i) {
        // The rows are looked up at the tap, not here, because the mission changes with the tab.
        // The rank i + 1 makes the popup list the leader's gifts too.
        regBtnCallback(&place(i).get("Button_5"), [this, i](Node&) {
            if (const auto rows = data::contestRankRewards(type()); i < rows.size())
                showDropItems(rows[i]->drop, static_cast<int>(i + 1));
        });
        // Passes no rank, so the popup leaves out the leader's gifts: these chests are earned by
        // points.
        regBtnCallback(numbered("Image_baoxiang", i + 1), [this, i] {
            if (const auto rows = data::contestPointRewards(type()); i < rows.size()) showDropItems(rows[i]->drop);
        });
    }

    Node& place(std::size_t i) const { return ui(numbered("Panel_", i + 1)); }
    int type() const { return kind_ ? kind_->type : 0; }

    // Fetches the data, then shows the wanted mission, or the current one for 0. After a failure it shows the old data.
    void fetch(int wanted, Busy busy = Busy::yes) {
        const auto answered = [this, wanted](const Reply&) {
            updateMissionInfo(wanted != 0 ? wanted : getValidMission());
            // Only this mission needs the invasion data as well. The page is drawn at once with
            // what is held and again after the second answer, then with the type shown at that
            // moment, since the player may have changed the tab.
            if (type() == yellow_turbans && invaded())
                huangjinNpcData::model().RequestData_Async(bound([this] { updateMissionInfo(type()); }));
        };
        g_allianceMissionData->request(bound(answered), busy);
    }

    // Redraws the whole page for one mission. kind_ must be set first, because type() reads it and
    // the three show methods choose their reward rows by type(). An unknown number leaves kind_
    // null, marks tab -1 and makes type() 0.
    void updateMissionInfo(int shown) {
        const auto found = std::ranges::find(kinds, shown, &Kind::type);
        kind_ = found == std::end(kinds) ? nullptr : found;
        tabs_.mark(kind_ ? static_cast<int>(kind_ - kinds) : -1);
        const auto mission = getMissionData(shown);
        const int state = getMissionState(mission.get());
        // Only an open mission counts as seen. Marking it earlier would make hasNewMission stay
        // false once it opens.
        if (state == opening) contests::markSeen(data::ActivityId::allianceMissions, shown);

        // An open yellow_turbans mission needs two things more: an alliance with a valid contest,
        // and an invasion that isn't over. One that still waits can be entered.
        const bool playable =
            state == opening && (shown != yellow_turbans || (invaded() && invasionStatus() != HuangjinNpcInfo::over));
        for (const Kind& kind : kinds) ui(kind.action).setVisible(&kind == kind_ && playable);
        // The battle records exist as a button for two missions only, and take the place of the
        // action button while that one is hidden.
        ui(report).setVisible(!playable && (shown == yellow_turbans || shown == judian_fight));
        showRanking(mission.get());
        showState(mission.get(), state);
        showChests(mission.get());
    }

    void showRanking(const AllianceMission* mission) {
        const auto rewards = data::contestRankRewards(type());
        const std::size_t ranked = mission ? mission->rank.size() : 0;
        for (std::size_t i = 0; i < places; ++i) {
            Node& row = place(i);
            // Without a ranking the three rows stay visible and show "--". With two ranked
            // alliances the first two are filled and the third is hidden.
            row.setVisible(ranked == 0 || i < ranked);
            row.get<Label>("Text_2").setText(i < ranked ? mission->rank[i].name : "--");
            row.get<Label>("Text_3").setText(i < ranked ? gameTools::groupedCount(mission->rank[i].score) : "--");
            if (i >= rewards.size()) continue;
            const auto prizes = contentsOf({rewards[i]->drop});
            // At most two prizes are shown for a place, in Image_5 and Image_6.
            for (std::size_t prize = 0; prize < 2 && prize < prizes.size(); ++prize)
                row.get<Image>(numbered("Image_", prize + 5)).setPath(DropItemView(prizes[prize]).getIconPath());
        }
        // The mission can hold a ranking while the player has no alliance; own rank and score then
        // show "--".
        const bool own = mission && g_AllianceMode->getSelfHaveAlliance();
        setText("Text_30", own ? std::to_string(mission->myRank) : "--");
        setText("Text_34", own ? gameTools::groupedCount(mission->myScore) : "--");
    }

    void showState(const AllianceMission* mission, int state) {
        // The value -1 means that the invasion has no say, because another mission is shown or
        // this one isn't open. The tests below rely on the real states not being negative.
        const int invasion = type() == yellow_turbans && state == opening ? invasionStatus() : -1;
        const bool over = state == closed || invasion == HuangjinNpcInfo::over;
        // Must come before the early returns. A countdown left from the previous mission would go
        // on writing to Text_32_0 and fetch when it ends.
        stop(timer_);
        setText("Text_32_0", "");
        setText("Text_32_1", over ? g_tr("actIsClosedTips") : "");
        if (over) return setText("Text_32", g_tr("actIsClosed"));
        // The open yellow_turbans mission tells the state of the invasion instead of counting down
        // to the end of the contest.
        if (invasion >= 0)
            return setText("Text_32",
                           g_tr(invasion == HuangjinNpcInfo::runs ? "huangjinIsFighting" : "activityWillOpenAt8"));
        setText("Text_32", g_tr(state == opening ? "actLeftTime" : "actOpenTime"));
        // Counts to the end of an open mission, otherwise to its start. At zero it fetches with 0,
        // so the page moves on to the mission that is current by then.
        timer_ = countDown("Text_32_0", state == opening ? mission->activityEndTime : mission->activityStartTime,
                           [this] { fetch(0, Busy::no); });
    }

    void showChests(const AllianceMission* mission) {
        const auto rows = data::contestPointRewards(type());
        const long long score = mission ? mission->myScore : 0;
        for (std::size_t i = 0; i < places; ++i) {
            Node& chest = ui(numbered("Image_baoxiang", i + 1));
            chest.get<Label>("Text_25").setText(i < rows.size() ? gameTools::groupedCount(rows[i]->min_point) : "");
            // The limit itself counts as reached: with a min_point of 500, a score of 500 opens
            // the chest and 499 doesn't.
            const bool reached = mission && i < rows.size() && score >= rows[i]->min_point;
            chest.get<Image>("Image_chest").setPath(reached ? "activity/chest_open.png" : "activity/chest_closed.png");
        }
        // The third chest marks the full bar: with its limit at 600, a score of 300 gives 50
        // percent. With fewer than three rows, or a limit of 0, the bar stays empty and nothing is
        // divided by zero.
        const int top = rows.size() >= places ? rows[places - 1]->min_point : 0;
        ui<LoadingBar>("LoadingBar_1").setPercent(top > 0 ? 100.0 * static_cast<double>(score) / top : 0);
    }

    // Serves the action buttons (true) and the report button (false). Both need an alliance, so
    // that check comes first.
    void onDoMission(bool play) {
        if (!g_AllianceMode->getSelfHaveAlliance()) return toast("battleHallNoAlliance");
        if (!play)
            return BattleRecordView::open(type() == judian_fight ? BattleRecordView::stronghold
                                                                 : BattleRecordView::invasion);
        // This local copy outlives the page, which may go away while the function runs. For the
        // same reason nothing after the call touches a member.
        const auto closeWindow = closeWindow_;
        // Returns early because this mission is played in a window and not on the map: the page
        // stays open and fetches again when that window calls back.
        if (type() == alliance_devote) return AllianceTechMainLayer::open(bound([this] { fetch(alliance_devote); }));
        if (type() == treasure_fight) {
            ActivityJadeMainLayer::gotoWorldToFindHSB();
        } else if (type() == judian_fight) {
            strongholdFindView::open();
        } else {
            // Stops only when the held data say that there is no base. Without data the decision
            // is left to ActivityHuangJinQiYi::show, which requests them itself.
            if (const auto& invasion = huangjinNpcData::model().held(); invasion && !invasion->hasBase)
                return toast("activityNoAllianceBase");
            ActivityHuangJinQiYi::show();
        }
        closeWindow();
        allianceMainView::close();  // the window would cover the map
    }

    const std::function<void()> closeWindow_;
    const Kind* kind_ = nullptr;
    Tabs tabs_;
    int timer_ = 0;
};

}  // namespace

NodePtr ActivityAllianceMission::create(const PageContext& context) { return std::make_shared<MissionPage>(context); }

// True while the current mission is open and updateMissionInfo hasn't yet marked it as seen, so
// showing the page once clears it.
bool ActivityAllianceMission::hasNewMission() {
    if (!isActOpen()) return false;
    const int type = getValidMission();
    return getMissionState(getMissionData(type).get()) == opening &&
           !contests::hasSeen(data::ActivityId::allianceMissions, type);
}
