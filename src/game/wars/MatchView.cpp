/*
 * Runs the guild war's page as a view of the basic info in g_activityData. A change of that info
 * leads to init, which fills in the alliance's results, picks the button for the phase and starts
 * the countdown to the phase's end. When the countdown runs out, the page asks repeatedly until
 * newer info starts the next countdown. The actions of the player don't alter the info themselves:
 * they post to the server and then request it again. Entering the battle is a chain of requests,
 * each of which depends on the success of the one before.
 */
#include "core/clock.h"
#include "core/localization.h"
#include "data/activities.h"
#include "doors/frame.h"
#include "doors/rankings.h"
#include "doors/wars.h"
#include "game/activity/ActivityPage.h"
#include "game/wars/FormationView.h"
#include "game/wars/MapInfoView.h"
#include "game/wars/MemberView.h"
#include "game/wars/matchRecords.h"
#include "kit/HelpInfoBox.h"
#include "kit/airBox.h"
#include "state/ActivityData.h"
#include "state/AllianceMode.h"
#include "state/PlayerMode.h"
#include "state/format.h"
#include "state/war/WarState.h"

namespace {

// The values are compared with round_status from the server, and they also give the order of the
// rows in `phases`. A new phase therefore needs a row at the same position there.
enum Phase { ahead = -1, signUp, matching, matched, battle, rewards, closing };

// The caption of the countdown and the end of a phase. The first row is for `ahead`.
struct PhaseText {
    const char* key;
    // Points to a member instead of holding a time, so that the constant table can be applied to
    // whichever guild info has just arrived.
    long long CrossGuildInfo::*end;
};
constexpr PhaseText phases[] = {
    {"startActivity", &CrossGuildInfo::wf_enroll_start_finish_time},
    {"endSignUp", &CrossGuildInfo::wf_match_start_finish_time},
    {"endMatch", &CrossGuildInfo::open_time},
    {"endMatch", &CrossGuildInfo::open_time},
    {"endMatchEnd", &CrossGuildInfo::wf_award_start_finish_time},
    {"endActivityEnd", &CrossGuildInfo::wf_close_time},
    {"endActivityEnd", &CrossGuildInfo::wf_close_time},
};

constexpr const char *signUpButton = "Button_1", *membersButton = "Button_2", *applyButton = "Button_4",
                     *enterButton = "Button_5";

Model<CrossBasicInfo>& basicInfo() { return g_activityData->crossBasicInfo; }

// Returns a copy, or nothing if no info is held or the info has no guild in it. Callers must check
// for that.
std::optional<CrossGuildInfo> guildInfo() {
    return basicInfo().held() ? basicInfo().held()->current_guild_info : std::nullopt;
}

bool takesPart(const CrossGuildInfo& guild) { return guild.cross_joined_flag == 1 && guild.guild_status == 1; }

// Looks for the player's own entry among the members and for its flag. Without a held player the
// answer is no.
bool hasApplied(const CrossBasicInfo& info) {
    const auto player = g_PlayerMode->held();
    return player && std::ranges::any_of(info.members, [&](const CrossBattleMember& member) {
               return member.player_id == player->id && member.application_flag == 1;
           });
}

// The activity page of the guild war, with the alliance's results and the button that fits the phase. It follows the
// basic info of g_activityData.
class MatchView : public ActivityPage {
public:
    explicit MatchView(const PageContext& context);

private:
    void wire();
    void init(const CrossBasicInfo& info);
    void showPodium(const CrossBasicInfo& info);
    void setStatus(const CrossBasicInfo& info);
    void updateTime(const CrossGuildInfo& guild);
    void getServerData();
    void offer(std::string_view action, bool formation);  // shows only this button; empty for none

    void joinBattle();
    void applyToJoinBattle();
    void openRanking();
    void enter();

    std::function<void()> closeWin_;
    int countdown_ = 0, refetch_ = 0;
};

}  // namespace

MatchView::MatchView(const PageContext& context)
    : ActivityPage("CrossService_main1", data::ActivityId::guildWar), closeWin_(context.closeWindow) {
    g_activityData->SetInActivity(true);
    // The page stays hidden until init has data to show, so the layout's sample values don't
    // appear.
    setVisible(false);
    offer("", true);
    wire();
    basicInfo().changed.on(life(), [this](const CrossBasicInfo& now, const auto&) { init(now); });
    // A sign-up may have succeeded although its answer was lost.
    whenCaughtUp([] { basicInfo().RequestData_Async(); });
    basicInfo().request({}, Busy::yes);
    // Asks again and again, because no push announces an ally's sign-up.
    constexpr double pause = 10;
    every(pause, [] { basicInfo().request({}, Busy::quiet); });
}

void MatchView::wire() {
    constexpr int help = 25;
    actOn(signUpButton, [this] { joinBattle(); });
    actOn(membersButton, [this] {
        const auto fresh = [](const Reply& reply) {
            // Opens the window from the info as it is after the request, because the list of
            // members may have changed since the last update. After a failed request nothing
            // opens.
            if (reply && basicInfo().held()) MemberView::open(*basicInfo().held());
        };
        basicInfo().request(bound(fresh), Busy::yes);
    });
    actOn(applyButton, [this] { applyToJoinBattle(); });
    actOn(enterButton, [this] { enter(); });
    actOn("Button_ls", [] {
        if (const auto info = basicInfo().held())
            MatchRecordView::open(info->history.as<std::vector<CrossMatchRecord>>());
    });
    actOn("Button_ls1", MatchRewardView::open);
    actOn("Button_wenh", [] { HelpInfoBox::show(help); });
    actOn("Image_dt", MapInfoView::open);
    actOn("Image_wj", [] { FormationView::open(War::guild); });
    actOn("Image_phb", [this] { openRanking(); });
}

void MatchView::init(const CrossBasicInfo& info) {
    setVisible(true);
    const bool closed = info.isClosed();
    for (const char* button : {"Button_ls", "Button_ls1"}) ui(button).setVisible(!closed);
    if (closed || !g_AllianceMode->getSelfHaveAlliance()) {
        for (const char* value : {"Text_sz", "Text_1_0", "Text_3_0", "Text_4_0"}) setText(value, "--");
        offer("", !closed);
        // The ids are set to 0 as the timers stop. getServerData takes a refetch_ other than 0 for
        // a running timer and would not start a new one.
        stop(std::exchange(countdown_, 0));
        stop(std::exchange(refetch_, 0));
        setText("Text_6", closed ? g_tr("noAllianceNoBattle") : "");
        setText("Text_6_0", "");
        ui("podium_words").setVisible(false);
        return;
    }
    const CrossGuildInfo& guild = *info.current_guild_info;
    // A round id below 1 is shown as 1.
    setText("Text_sz", std::to_string(std::max(guild.current_round_id, 1)));
    showPodium(info);
    setText("Text_1_0", guild.guild_name);
    setText("Text_3_0", std::to_string(guild.joined_round));
    setText("Text_4_0", std::to_string(guild.win_times));
    // Keeps the index into `phases` within the table. For an unknown status the button and the
    // countdown stay as they were.
    if (guild.round_status < ahead || guild.round_status > closing) return;
    setStatus(info);
    updateTime(guild);
}

// Shows the best three of the last war, unless this is the first.
void MatchView::showPodium(const CrossBasicInfo& info) {
    const CrossGuildInfo& guild = *info.current_guild_info;
    ui("podium_words").setVisible(guild.current_round_id > 1);
    ui("last_war").setVisible(guild.round_status < rewards);  // from then on it shows the war that has just ended
    for (int place = 0; const char* name : {"champion", "second", "third"})
        setText(name, info.top_info.at(place++)["guild_name"].text());
}

void MatchView::offer(std::string_view action, bool formation) {
    // An empty action equals none of the names, so all four buttons are hidden.
    for (const char* button : {signUpButton, membersButton, applyButton, enterButton})
        ui(button).setVisible(action == button);
    ui("Image_wj").setVisible(formation);
    // The hint is hidden on each call, so a caller that wants it must show it after offer, as
    // setStatus does.
    ui("Text_ts").setVisible(false);
}

void MatchView::setStatus(const CrossBasicInfo& info) {
    const CrossGuildInfo& guild = *info.current_guild_info;
    const bool signedUp = guild.guild_status == 1, manager = g_AllianceMode->isAllianceManager();
    // Managers count as inside without an application, so they get the button for the members
    // instead of the one for applying.
    const bool inside = manager || hasApplied(info);
    switch (guild.round_status) {
        case signUp:
            // Once the alliance is signed up, its managers and applicants see the members and the
            // others may apply. Before that, a manager gets the sign-up button and the others get
            // the hint.
            if (signedUp) return offer(inside ? membersButton : applyButton, inside);
            offer(manager ? signUpButton : "", false);
            return ui("Text_ts").setVisible(!manager);
        case matching:
            return offer(inside ? membersButton : applyButton, true);
        case matched:
            return offer(signedUp ? membersButton : "", signedUp);
        case battle:
            return offer(takesPart(guild) ? enterButton : "", false);
        default:
            return offer("", false);
    }
}

void MatchView::updateTime(const CrossGuildInfo& guild) {
    // The table starts at `ahead`, which is -1. The status `battle` is 3, so it takes row 4 with
    // the caption "endMatchEnd".
    const PhaseText& phase = phases[guild.round_status - ahead];
    // The old countdown must go before a new one starts, since this runs again with each update.
    stop(std::exchange(countdown_, 0));
    // If the end has passed already, the info is behind the clock. refetch_ is left running here
    // and stops below, once an end lies in the future.
    if (guild.*phase.end <= g_clock->getCurServerTime()) return getServerData();
    stop(std::exchange(refetch_, 0));
    setText("Text_6", g_tr(phase.key));
    countdown_ = countDown("Text_6_0", guild.*phase.end, [this] { getServerData(); });
}

// The phase is over. Asks until the server reports the next one.
void MatchView::getServerData() {
    setText("Text_6", g_tr("waitAMoment"));
    setText("Text_6_0", "");
    // While the info still carries the expired end, updateTime comes back here. Without this check
    // each such update would add another timer and ask again at once.
    if (refetch_) return;
    const auto ask = [] { basicInfo().request({}, Busy::quiet); };
    // Stored before the first request, so that an update caused by it already finds the timer
    // running.
    refetch_ = every(2, ask);
    ask();
}

void MatchView::joinBattle() {
    const auto joined = [](const Reply& reply) {
        if (!reply) return;
        toast("signSucc");
        basicInfo().request({}, Busy::yes);
    };
    post("cross/joinBattle", Json::object(), joined, Busy::yes);
}

void MatchView::applyToJoinBattle() {
    const auto applied = [this](const Reply& reply) {
        if (!reply) return;
        toast("appSucc");
        // Switches the button at once, without waiting for the info that is requested next.
        offer(membersButton, true);
        basicInfo().RequestData_Async();
    };
    post("cross/applyToJoinBattle", Json::object(), applied, Busy::yes);
}

void MatchView::openRanking() {
    if (const auto guild = guildInfo()) guild->round_status >= battle ? toast("notSeeRank") : RankCrossView::open();
}

// Leads into the battle in up to three steps: fetch the player's state, register if its status is
// 0, then load the data and change the scene. A failed step ends the chain without changing the
// scene.
void MatchView::enter() {
    const auto guild = guildInfo();
    if (guild && guild->luck_round == 1) return toast("luckyWin");
    if (!guild || !takesPart(*guild)) return;

    WarState& war = warState(War::guild);
    // Takes a copy of closeWin_ instead of `this`, because closing the window may end the page
    // while this function is still running.
    const auto admitted = [&war, closeWin = closeWin_](const Reply& reply) {
        if (!reply) return;
        if (closeWin) closeWin();
        if (war.RequestAllData()) changeBattleScene::changeToWorld(War::guild);
    };
    const auto report = [this, &war, admitted](const Reply& reply) {
        if (!reply || !war.player.held()) return;
        // A status other than 0 skips the post of enterBattlefield. Both ways end in `admitted`.
        if (war.player.held()->status != 0) return admitted(reply);
        post(war.mode.methods.enterBattlefield, Json::object(), admitted, Busy::yes);
    };
    war.player.request(bound(report), Busy::yes);
}

stage::NodePtr warPages::guildWar(const PageContext& context) { return std::make_shared<MatchView>(context); }
