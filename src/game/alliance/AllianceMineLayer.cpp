// The home of the player's alliance: its card, and buttons to everything else.
#include "core/Consts.h"
#include "core/clock.h"
#include "data/settings.h"
#include "doors/activity.h"
#include "doors/alliance.h"
#include "doors/defence.h"
#include "doors/frame.h"
#include "doors/guide.h"
#include "doors/mail.h"
#include "doors/shop.h"
#include "doors/territory.h"
#include "doors/warhall.h"
#include "game/alliance/AllianceCommentLayer.h"
#include "game/alliance/AllianceInviteLayer.h"
#include "game/alliance/AllianceManageLayer.h"
#include "game/alliance/AllianceMemberCleanup.h"
#include "game/alliance/AllianceMissionRewardLayer.h"
#include "game/alliance/AlliancePlayerManageLayer.h"
#include "game/alliance/alliancePages.h"
#include "game/alliance/allianceParts.h"
#include "kit/itemTips.h"
#include "state/ActivityData.h"
#include "state/AllianceCommentData.h"
#include "state/AllianceManorData.h"
#include "state/AllianceMissionMode.h"
#include "state/BattleHallData.h"
#include "state/PlayerMode.h"
#include "state/perPlayer.h"

namespace {

using namespace alliance;

// Kept outside the page, so that building Home again doesn't repeat the offer.
struct Offers {
    bool made = false;  // whether the cleanup or the impeachment has opened by itself
};
constinit PerPlayer<Offers> m_offers;

int levelForTech() { return static_cast<int>(data::setting(data::Setting::guild_donate_lv_open)); }

bool isTechOpen() {
    const auto lord = g_PlayerMode->GetData();
    // Without player data the technology counts as locked.
    return lord && lord->level >= levelForTech();
}

void openTech() {
    isTechOpen() ? AllianceTechMainLayer::open() : toast("allianceTechCondition", {{"lv", levelForTech()}});
}

void openTasks() {
    g_activityData->GetData();
    if (!AllianceMissionMode::isActOpen()) return toast("allianceTaskClosed");
    ActivityMainLayer::show(data::ActivityId::allianceMissions);
}

bool isLeaderIdle() {
    // 72 hours are 259200 seconds, and the leader must have been away longer than that. A leader
    // whose data isn't known doesn't count as idle.
    constexpr int idleAfter = 72 * 3600;
    const auto head = g_AllianceMode->getLeaderInfo();
    return head && g_clock->getCurServerTime() - head->Player.last_online_time > idleAfter;
}

// The page stays hidden until fresh alliance data arrives; then begin shows it, subscribes to the
// changes and makes the offers of the first visit. If the fetch fails, the whole alliance window
// closes. From then on updateView redraws everything from the held data, so the handlers needn't
// update the page after each request.
class Home : public BaseWidget {
public:
    Home() : page_(LoadUI("alliance_content_myAlliance")) {
        wire();
        page_.setVisible(false);
        const auto fetched = [this](const Reply& reply) { reply ? begin() : allianceMainView::close(); };
        g_AllianceMode->request(bound(fetched), Busy::yes);
    }

private:
    void wire() {
        constexpr int territoryButton = 9999503;
        g_guideManager->registComponent(territoryButton, ui("btn_field"));
        actOn("btn_battle", [this] {
            // Hidden at once on the press; the next updateView asks g_battleHallData again.
            ui("dot_battle").setVisible(false);
            BattleHallView::open();
        });
        actOn("btn_field", [this] {
            ui("hint").setVisible(false);
            AllianceManorLayer::open();
        });
        actOn("btn_tech", openTech);
        actOn("btn_shop", [] { ShopLayer::open(Consts::ShopType::ALLIANCE_PLAYER); });
        actOn("btn_help", TunView::open);
        actOn("btn_task", openTasks);
        actOn("btn_report", [] { BattleRecordView::open(); });
        actOn("btn_board", AllianceCommentLayer::open);
        actOn("btn_mail", MailContentWritePop::openToAlliance);
        actOn("btn_invite", AllianceInviteLayer::open);
        actOn("btn_members", AlliancePlayerManageLayer::open);
        // A lambda is needed here, as a default argument is lost when the function itself is
        // passed on.
        actOn("btn_manage", [] { AllianceManageLayer::open(); });
        actOn("btn_notice", [] { AllianceManageLayer::open(AllianceManageLayer::notice); });
        actOn("btn_random", [this] { onInviteToJoin(); });
        actOn("btn_daily", [this] { manageIdle(); });
        actOn("btn_gifts", [this] { checkGifts(); });
    }

    void begin() {
        page_.setVisible(true);
        // Must run before the offers, which depend on whether btn_daily has become visible.
        updateView();
        g_AllianceMode->changed.on(life(), [this](auto&, auto&) { updateView(); });
        g_allianceCommentData->changed.on(life(), [this](auto&, auto&) { updateView(); });
        g_activityData->changed.on(life(), [this](auto&, auto&) { showTaskLock(); });
        const int rank = ownRank();
        if (rank >= officer) hintAtTerritory();
        // The flag is only used up when the button is visible. Entering while nobody is idle
        // leaves the offer for a later visit.
        const bool offers = ui("btn_daily").visible() && !std::exchange(m_offers->made, true);
        // Returning here keeps the check for gifts below from running as well. It waits for the
        // cleanup to close, and later(0) puts it after the handling of that exit.
        if (offers && rank == leader)  // the windows open one after the other
            return AllianceMemberCleanup::open(bound([this] { later(0, [this] { checkGifts(); }); }));
        // The leader has returned above, so this is an officer whose leader is idle.
        if (offers) changeLeader();
        if (rank == leader) checkGifts();
    }

    void updateView() {
        const auto guild = g_AllianceMode->held();
        // The player is no longer in an alliance, so there is nothing to draw.
        if (!guild || guild->id == 0) return;  // the window changes to the search
        const int rank = ownRank();
        g_guideManager->execute();
        mainSurfaceAllianceInvite::clearAllInvites();
        ui("dot_battle").setVisible(g_battleHallData->showTip());
        ui("dot_board").setVisible(g_allianceCommentData->haveNew());
        ui("lock_tech").setVisible(!isTechOpen());
        showTaskLock();
        showFlag(ui<Image>("flag"), guild->icon_id);
        setText("name", guild->name);
        setText("leader", guild->leader_player_nick);
        setText("members", std::to_string(guild->num) + "/" + std::to_string(guild->max_num));
        setText("power", gameTools::groupedCount(guild->guild_power));
        setText("notice", guild->notice);
        // The divisor is at least 1, so a maximum of 0 can't divide by zero. 30 of 50 members give
        // 60 percent.
        ui<LoadingBar>("bar").setPercent(100.0 * guild->num / std::max(guild->max_num, 1));
        updateMemberTips(g_AllianceMode->isHaveApplyedMembers());

        ui("btn_notice").setVisible(rank >= officer);
        ui("btn_random").setVisible(rank == leader);
        // One button with two uses: a leader sees it when there are idle members, an officer when
        // the leader is idle. manageIdle makes the same split.
        ui("btn_daily").setVisible(rank == leader ? !idleMembers().empty() : rank == officer && isLeaderIdle());
        // Only hidden here, for those who aren't leader. Whether a leader sees it is decided by
        // the answer in checkGifts, and a redraw mustn't undo that.
        if (rank != leader) ui("btn_gifts").setVisible(false);
        updateInviteBtn(guild->invite_end_time);
        // Comes last, because it places only the tools that are visible by now.
        updateButtonPos();
    }

    void showTaskLock() { ui("lock_task").setVisible(!AllianceMissionMode::isActOpen()); }

    void updateMemberTips(int count) {
        ui("applicants").setVisible(count > 0);
        ui("applicants").get<Label>("text").setText(std::to_string(count));
    }

    // Arranges the tools from the right, without gaps.
    void updateButtonPos() {
        constexpr double gap = 10;
        // With a width of 300, tools 80 and 60 wide get their left edges at 220 and 150. The first
        // child ends up furthest right, and hidden ones take no room.
        double right = ui("tools").width();
        for (const NodePtr& tool : ui("tools").children()) {
            if (!tool->visible()) continue;
            stage::putCorner(*tool, {right - tool->width(), 0});
            right -= tool->width() + gap;
        }
    }

    // Tells officers and the leader that something can still be built. The fortress is named first
    // if both kinds have room. Without territory data hasRoom is false, so no hint appears.
    void hintAtTerritory() {
        constexpr int fortress = 101, anyMine = 0;
        const auto manor = g_allianceManorData->GetData();
        const auto hasRoom = [&](int element) {
            return manor && std::ranges::any_of(manor->CanCreate, [&](const BuildingLimit& limit) {
                       return limit.map_element_id == element && limit.current < limit.max;
                   });
        };
        if (!hasRoom(fortress) && !hasRoom(anyMine)) return;
        const std::string name = g_tr(hasRoom(fortress) ? "allianceFortress" : "allianceRecourse");
        setText("hint_text", g_tr("guildBuildCanCreateTip", {{"build_name", name}}));
        ui("hint").setVisible(true);
        // The hint goes by itself, or earlier when the territory button is pressed.
        later(6.18, [this] { ui("hint").setVisible(false); });
    }

    // ---- the leader's tools

    void updateInviteBtn(std::int64_t coolUntil) {
        Button& button = ui<Button>("btn_random");
        // Used both when no wait is left and when the countdown runs out, so the button ends up
        // the same either way.
        const auto warm = [&button] {
            button.setBright(true);
            button.setCaption(g_tr("allianceInviteToJoin"));
            g_itemTips->clearTip(button);
        };
        // updateView runs at every change, so the former countdown must end first, or two would
        // write the same caption.
        stop(coolDown_);
        if (coolUntil <= g_clock->getCurServerTime()) return warm();
        button.setBright(false);
        // While it cools down the caption shows the time left, so the button's name moves into the
        // tip.
        g_itemTips->tipStr(button, g_tr("allianceInviteToJoin"), g_tr("allianceInviteDesc"));
        coolDown_ = countDown(
            coolUntil, [&button](std::int64_t left) { button.setCaption(gameTools::convertSecondToString(left)); },
            warm);
    }

    void onInviteToJoin() {
        const auto guild = g_AllianceMode->held();
        // The time is checked again because the button is only dimmed here, not disabled. An early
        // press is ignored without a toast.
        if (!guild || g_clock->getCurServerTime() < guild->invite_end_time) return;
        if (guild->num >= guild->max_num) return toast("allianceIsFull");
        if (g_vhHttp->ask("guild/inviteRandPlayers")) toast("allianceInviteSuccess");
    }

    void checkGifts() {
        // The answer may show or hide the gift button, so the tools have to be arranged again.
        AllianceMissionRewardLayer::show(bound([this](bool someLeft) {
            ui("btn_gifts").setVisible(someLeft);
            updateButtonPos();
        }));
    }

    void manageIdle() { ownRank() == leader ? AllianceMemberCleanup::open() : changeLeader(); }

    static void changeLeader() {
        const auto head = g_AllianceMode->getLeaderInfo();
        if (!head) return;
        g_msgBox->confirm(g_tr("guildMemberChangeLeader", {{"name", head->Player.nick}}), [] {
            const auto replaced = [](const Reply& reply) {
                // The new leader is known only after the data has been fetched again. The handlers
                // capture nothing of the page, so they don't depend on it still being there.
                if (reply) g_AllianceMode->request([](auto&) { toast("guildMemberChangeLeaderSuccess"); }, Busy::yes);
            };
            g_vhHttp->post("guild/replaceGuildLeader", Json::object(), replaced, Busy::yes);
        });
    }

    Node& page_;
    // The running countdown of the invite button, kept so that updateInviteBtn can stop it.
    int coolDown_ = 0;
};

}  // namespace

NodePtr AllianceMineLayer::create() { return std::make_shared<Home>(); }
