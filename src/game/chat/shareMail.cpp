/*
 * Shares a battle or scouting report with the guild as one sentence plus a reference to the mail.
 * shareMailToGuild chooses the sentence by the sort of report and passes the message to
 * ChatMode::share, which tells the player of a refusal. The callback therefore runs only after the
 * server has accepted it.
 */
#include "doors/chat.h"

#include "core/localization.h"
#include "doors/mail.h"
#include "game/chat/ChatMode.h"
#include "kit/airBox.h"
#include "state/mailTypes.h"

namespace {

using MailHelper::withGuild;

std::string ofBattleLog(const Value& detail) {
    return g_tr(detail["win"].truth() ? "chat_history_battle_win" : "chat_history_battle_lost",
                {{"name1", detail["player1"]["nick"].text()}, {"name2", detail["player2"]["nick"].text()}});
}

std::string ofScouting(const Value& report) {
    const Value lord = report["target_player"];
    // Starts with the name of the map element. A normal target is replaced by its lord and guild,
    // while a castle keeps its name and gets the guild of the report.
    std::string target = MailHelper::elementName(report["map_element_id"].integer());
    if (report["type"].integer() == SpyType::Normal)
        target = withGuild(lord["guild_short_name"].text(), lord["nick"].text());
    if (report["type"].integer() == SpyType::Castle) target = withGuild(report["guild_short_name"].text(), target);
    return g_tr("chat_spy_info", {{"name", target}});
}

std::string ofBattle(const Mail& mail) {
    const Value other = mail.data["player2"];
    const std::string name = withGuild(other["guild_short_name"].text(), other["nick"].text());
    // The outcome is part of the key: a won attack on a city gives "chat_battle_city_win", a won
    // defence "chat_battle_city_win2". Castles don't distinguish the two sides.
    const std::string outcome = MailHelper::isWin(mail) ? "win" : "lost";
    const bool attack = MailHelper::isKindOfAtk(mail.type);
    switch (mail.data["type"].integer()) {
        case BattleSubType::Normal:
            return g_tr("chat_battle_city_" + outcome + (attack ? "" : "2"), {{"name", name}});
        case BattleSubType::Resource:
            return g_tr((attack ? "chat_battle_res_atk_" : "chat_battle_res_def_") + outcome, {{"name", name}});
        case BattleSubType::Castle:
            return g_tr("chat_battle_castle_" + outcome, {{"name", other["nick"].text()}});
        default:
            return {};
    }
}

}  // namespace

void ChatMode::shareMailToGuild(const Mail& mailData, bool isHistroy, std::function<void()> callback) {
    // The history flag goes first, because such an entry holds a battle log, whatever the mail's
    // type says.
    const bool scouting = !isHistroy && mailData.type == MailType::Detect;
    const int category = scouting ? viewType::SpyReport : viewType::BattleReport;
    const Json message = {{"content", isHistroy  ? ofBattleLog(mailData.data)
                                      : scouting ? ofScouting(mailData.data)
                                                 : ofBattle(mailData)},
                          {"userData", {{"mail_type", category}, {"mail_id", mailData.id}, {"histroy", isHistroy}}}};
    share(message, [callback = std::move(callback)] {
        toast("chat_share_success");
        if (callback) callback();
    });
}
