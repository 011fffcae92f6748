/*
 * Shows the alliance's battle log as a list and a single battle in full. BattleRecordView::open
 * fetches the log before it opens a window and opens none if that fails; tapping a battle leads to
 * BattleRecordInfoView::open. That window opens first and then asks for its record, so its share
 * and place handlers test whether the record has come. The place callback travels along from the
 * list to the report.
 */
#include "doors/warhall.h"

#include "core/clock.h"
#include "core/localization.h"
#include "doors/chat.h"
#include "game/mail/MailHelper.h"
#include "game/warhall/battleLog.h"
#include "game/warhall/rallies.h"
#include "kit/BaseLayer.h"
#include "state/PlayerMode.h"

namespace {

// False also while no player data is held.
bool isMe(long long player) {
    const auto me = g_PlayerMode->held();
    return me && me->id == player;
}

std::string ageText(long long seconds) {
    // Longest first, since the first unit that fits is taken and the rest dropped: 7300 seconds
    // give 2 hours. A negative age counts as 0 seconds.
    constexpr std::pair<int, const char*> units[] = {{86400, "day"}, {3600, "hour"}, {60, "minute"}};
    for (const auto& [length, name] : units)
        if (seconds >= length) return std::to_string(seconds / length) + g_tr(name) + g_tr("collectBefore");
    return std::to_string(std::max(0LL, seconds)) + g_tr("second") + g_tr("collectBefore");
}

class BattleRecordItemView : public BaseWidget {
public:
    BattleRecordItemView(const BattleLogEntry& battle, const GotoPos& gotoPos) {
        LoadUI("HistoryReport1_02");
        ui("attack_own").setVisible(isMe(battle.attack_player_id));
        ui("defend_own").setVisible(isMe(battle.defend_player_id));
        // Switches one picture on and none off, so the layout has to start with both hidden.
        ui(battle.is_win ? "pic_win" : "pic_lose").setVisible(true);
        setText("age", ageText(g_clock->getCurServerTime() - battle.create_time));
        actOn("btn_battle", [id = battle.id, gotoPos] { BattleRecordInfoView::open(id, gotoPos); });

        const auto named = [](bool hasGuild, const std::string& guild, const std::string& name) {
            return hasGuild ? "[" + guild + "]" + name : name;
        };
        const bool invasion = battle.type == BattleRecordView::invasion;
        setText("attack_place", tileText(battle.attack_x, battle.attack_y));
        if (invasion) {
            // In an invasion the attacker is a wave, and a_list holds its number.
            battleLog::showWave(ui("attack_head"), static_cast<int>(battle.a_list.integer()));
            setText("attack_name", g_tr("waveNum", {{"num", battle.a_list.text()}}));
        } else {
            loadPlayerIcon(ui("attack_head"), battle.attack_avatar_id);
            setText("attack_name", named(battle.attack_guild_id, battle.attack_guild_name, battle.attack_player_name));
        }
        setText("defend_place", tileText(battle.defend_x, battle.defend_y));
        if (invasion || battle.type == BattleSubType::Castle) {
            MailHelper::loadElementIcon(ui("defend_head"), battleReport::fortressElement);
            // The fortress gets the guild's name in front for an invasion but not for a Castle
            // battle.
            setText("defend_name", named(invasion, battle.defend_guild_name, g_tr("allianceFortress")));
        } else {
            loadPlayerIcon(ui("defend_head"), battle.defend_avatar_id);
            setText("defend_name", named(battle.defend_guild_id, battle.defend_guild_name, battle.defend_player_name));
        }
    }
};

class LogList : public BaseLayer {
public:
    LogList(std::vector<BattleLogEntry> log, GotoPos gotoPos) {
        loadUI("HistoryReport_01");
        closeOn("btn_close");
        ui("Text_none").setVisible(log.empty());
        // Taken before the call, because the lambda in its arguments moves log away.
        const int count = static_cast<int>(log.size());
        ui<ListView>("ListView_1").fill(count, [log = std::move(log), gotoPos = std::move(gotoPos)](int i) {
            return std::make_shared<BattleRecordItemView>(log[i], gotoPos);
        });
    }
};

class LogReport : public BaseLayer {
public:
    LogReport(long long id, GotoPos gotoPos) {
        loadUI("HistoryReport_ReportDetails");
        closeOn("btn_close", Taps::silent);
        actOn("btn_share", [this] { share(); });
        if (gotoPos)
            regBtnCallback("place", [this, gotoPos = std::move(gotoPos)] {
                // A tap before the record has arrived does nothing. A missing coordinate counts as
                // 0.
                if (log_) gotoPos(log_->x.value_or(0), log_->y.value_or(0));
            });
        else
            ui<Label>("place").setStyle("body");  // the place can't be shown on the map
        const auto answered = [this](const Reply& reply) {
            reply ? show(reply.data["guildBattleLogDetail"]) : close();
        };
        post("Army/getBattleLogDetail", {{"battleLogId", id}}, answered, Busy::yes);
    }

private:
    void show(const Value& record) {
        if (!record.isObject()) return;
        shared_.id = record["id"].integer();
        shared_.data = record["detail"];
        // rows_ refers to the log inside log_, so the log has to be stored here first, and
        // replacing it later would need new rows.
        const BattleLog& log = log_.emplace(record);
        setText("place", g_tr("battlePos", {{"X", log.x.value_or(0)}, {"Y", log.y.value_or(0)}}));
        // An own attack with all_dead set ends here: the text takes the place of the time, and no
        // sections are listed.
        if (log.all_dead && isMe(record["attack_player_id"].integer())) return setText("time", g_tr("allMyArmyKilled"));
        setText("time", record["create_time"].text());
        rows_ = battleLog::rowsOf(log);
        ui<ListView>("ListView_1").fill(static_cast<int>(rows_.size()), [this](int i) { return rows_[i](); });
    }

    void share() {
        if (!log_ || !MailHelper::canMailShared(shared_.id)) return;
        // The callback holds the id by value and nothing of the window, which may be closed before
        // it runs.
        ChatMode::shareMailToGuild(
            shared_, true, [id = shared_.id] { MailHelper::setMailSharedTime(id, g_clock->getCurServerTime()); });
    }

    std::optional<BattleLog> log_;
    battleLog::Rows rows_;
    Mail shared_;
};

}  // namespace

void BattleRecordView::open(std::optional<Kind> kind, GotoPos gotoPos) {
    // Without a kind no type is sent; stronghold would send 9.
    const Reply reply = g_vhHttp->ask("Army/getBattleLog", kind ? Json{{"type", int{*kind}}} : Json::object());
    if (reply) openWindow<LogList>(reply.data["log"].as<std::vector<BattleLogEntry>>(), std::move(gotoPos));
}

void BattleRecordInfoView::open(long long battleLogId, GotoPos gotoPos) {
    openWindow<LogReport>(battleLogId, std::move(gotoPos));
}
