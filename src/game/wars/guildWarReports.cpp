// The reports of the guild war, after the first round and at the end.
#include "core/clock.h"
#include "core/localization.h"
#include "core/musicManager.h"
#include "core/resManager.h"
#include "data/tables.h"
#include "doors/frame.h"
#include "doors/wars.h"
#include "doors/world.h"
#include "kit/BaseLayer.h"
#include "kit/gameTools.h"
#include "kit/playerIcon.h"
#include "stage/layout.h"
#include "state/ActivityData.h"
#include "state/GroundData.h"
#include "state/format.h"
#include "state/war/WarState.h"

namespace {

using S = StatusType;

// Common part of both reports. The members below are initialised before any constructor body runs,
// so the derived constructors can read the battle at once.
class GuildReport : public BaseLayer {
protected:
    explicit GuildReport(std::string_view layout) {
        loadUI(layout);
        showGuild(ui("guild_1"), battle_.guild_1_name, battle_.guild_1_avatar);
        showGuild(ui("guild_2"), battle_.guild_2_name, battle_.guild_2_avatar);
    }

    void stamp(std::string_view animation, std::string_view clip) {
        ui("stamp").add(gameTools::LoadVelaAni(animation))->play(clip);
        g_musicManager->playEffect("sound/siege_drums.ogg");
    }

    // Leaves the map if the war is over.
    bool leaveIfOver() const {
        // The data is requested only once the war has finished, and the result of that request
        // decides whether the player leaves. Callers learn from the return value whether the map
        // is being left.
        const bool leaves = war_.status() == S::STATUS_FINISH && g_activityData->crossBasicInfo.RequestData();
        if (leaves) changeMapScene::changeToHome();
        return leaves;
    }

    // A reference, so each call of status() sees the present state of the war, whereas battle_
    // below keeps what was known when the report opened.
    const WarState& war_ = warState(War::guild);
    // Without a held battle the report works on a default one instead of following a null pointer.
    const BattleInfo battle_ = war_.info.held() ? *war_.info.held() : BattleInfo{};

private:
    static void showGuild(Node& side, const std::string& name, int flag) {
        side.get<Label>("name").setText(name);
        // An unknown flag leaves the picture of the layout.
        if (const data::Alliance_flag* row = g_data->alliance_flag.find(flag))
            side.get<Image>("flag").setPath(resManager::getResPath(row->res_flag));
    }
};

class RoundChangeItemView : public BaseWidget {
public:
    // Either player may be null, if one side has fewer ranked players than the other. That half of
    // the row is then hidden.
    RoundChangeItemView(const TopPlayer* attacker, const TopPlayer* defender, std::size_t rank) {
        LoadUI("guildwar_main1_list1");
        show(ui("attack"), attacker, rank);
        show(ui("defend"), defender, rank);
    }

private:
    static void show(Node& half, const TopPlayer* player, std::size_t rank) {
        half.setVisible(player);
        if (!player) return;
        half.get<Label>("rank").setText(std::to_string(rank));
        half.get<Label>("nick").setText(player->nick);
        half.get<Label>("kills").setText(gameTools::groupedCount(player->kill_soldier));
        // An avatar without a row in the table is replaced by number 1.
        loadPlayerIcon(half.get("head"), g_data->res_head.find(player->avatar_id) ? player->avatar_id : 1);
    }
};

class RoundChange : public GuildReport {
public:
    // Follows onEnter() and onExit(), and keeps show() from putting a second report on top of the
    // first.
    static inline constinit bool isOpen = false;

    RoundChange() : GuildReport("guildwar_main1") {
        setText("time", g_tr("spendTime") + gameTools::convertSecondToString(battle_.guild_1_time));
        // This report looks at guild 1 alone: its time, and whether it got through.
        stamp("Effect_KuaFuYinZhang", battle_.guild_1_beat == 1 ? "JiPo" : "ShiJianOver");
        showRanking();
        actOn("btn_next", [this] {
            leaveIfOver();
            g_groundData->RequestSycCrossData();
            close();
            currentMap().requestMapAllData_Manual(true);  // its reply lets the map announce the next round
        });
        stage::tapByBackKey(ui("btn_next"));
        // Lets the player leave when the server doesn't answer any more.
        actOn("btn_leave", [this] {
            close();
            changeMapScene::changeToHome();
        });
        // The direct call sets the buttons and the countdown at once, as the timer would leave
        // them unset for the first second.
        every(1, [this] { tick(); });
        tick();
    }

private:
    // In seconds of server time: a countdown lasts 10, and the way out appears after 30.
    static constexpr int wait = 10, patience = 3 * wait;

    void onEnter() override { isOpen = true; }
    void onExit() override { isOpen = false; }

    void showRanking() {
        const TopPlayers& top = war_.info.GetTopPlayerData();
        // Both sides must be present, since at() would throw for a missing one. Otherwise the list
        // stays empty.
        if (!top.contains("attack") || !top.contains("defend")) return;
        const auto &attack = top.at("attack"), &defend = top.at("defend");
        // Pairs the players by rank up to the longer list: with three attackers and five defenders
        // there are five rows, and the last two show only a defender.
        for (std::size_t i = 0; i < std::max(attack.size(), defend.size()); ++i)
            ui<ListView>("list").append(std::make_shared<RoundChangeItemView>(
                i < attack.size() ? &attack[i] : nullptr, i < defend.size() ? &defend[i] : nullptr, i + 1));
    }

    // The countdown is repeated until the server has evaluated the round.
    void tick() {
        // Opened at 100, the deadline is 110. At 110 the label shows zero and the deadline moves
        // to 120, so at 111 it shows 9 seconds.
        const long long now = g_clock->getCurServerTime(), left = std::max(0LL, deadline_ - now);
        const bool settling = war_.status() == S::STATUS_ATTACK_CLAC || war_.status() == S::STATUS_DEFEND_CLAC;
        if (left == 0) deadline_ = now + wait;
        // The player can go on only when the round has been evaluated. Until then this button is
        // hidden, and btn_leave takes its place once more than 30 seconds have passed since
        // opening.
        ui("btn_next").setVisible(!settling);
        ui("btn_leave").setVisible(settling && now > opened_ + patience);
        ui("waiting").setVisible(settling);
        setText("countdown", gameTools::convertSecondToString(left));
    }

    const long long opened_ = g_clock->getCurServerTime();
    // Computed from opened_, which therefore has to be declared first.
    long long deadline_ = opened_ + wait;
};

// Both halves come from the same function with the scores swapped, so each side is judged against
// the other.
class Result : public GuildReport {
public:
    Result() : GuildReport("guildwar_main1_xin1") {
        const Score first{battle_.guild_1_time, battle_.guild_1_kill, battle_.guild_1_beat == 1, battle_.win == 1};
        const Score second{battle_.guild_2_time, battle_.guild_2_kill, battle_.guild_2_beat == 1, battle_.win == 2};
        show(ui("guild_1"), first, second);
        show(ui("guild_2"), second, first);
        // If win is neither 1 nor 2, there is no stamp, and neither half is marked as won or lost.
        if (first.won || second.won) {
            const bool ours = (first.won ? battle_.guild_1_id : battle_.guild_2_id) == war_.sideId();
            stamp("Effect_KuaFuZhanChangHuiHeShengLiShiBai", ours ? "ShengLi" : "ShiBai");
        }
        closeOn("btn_done", [this] {
            // Windows below this one belong to the war, too.
            leaveIfOver() ? g_sceneManager->clearAllNodeForUI() : close();
        });
    }

private:
    struct Score {
        long long time, kills;
        bool through, won;
    };

    // The faster alliance wins. Kills are shown only if both took the same time, because only then they decide.
    static void show(Node& side, const Score& own, const Score& other) {
        // With 95 against 120 seconds, the first side is marked as faster and both kills read
        // "--". With 95 each, nobody is faster, and 300 kills against 200 mark the first side as
        // deadlier.
        const bool even = own.time == other.time;
        side.get("through").setVisible(own.through);
        side.get("held").setVisible(!own.through);
        side.get<Label>("time").setText(gameTools::convertSecondToString(own.time));
        side.get("faster").setVisible(own.time < other.time);
        side.get<Label>("kills").setText(even ? gameTools::groupedCount(own.kills) : "--");
        side.get("deadlier").setVisible(even && own.kills > other.kills);
        side.get("won").setVisible(own.won);
        // Depends on the other side's victory and not on the lack of an own one, so that an
        // undecided war marks nobody as the loser.
        side.get("lost").setVisible(other.won);
    }
};

}  // namespace

void GuildWarRoundChangeView::show() {
    if (!isOpen()) g_sceneManager->addNodeForTopEffect(std::make_shared<RoundChange>());
}
bool GuildWarRoundChangeView::isOpen() { return RoundChange::isOpen; }

void GuildWarInfoView::show() {
    // Keeps a result that is already open instead of building it again.
    if (!theOpen<Result>()) openOnly<Result>();
}
