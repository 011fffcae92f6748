/*
 * Builds the window that lists the attacks on the player's city during absence. Each mail becomes
 * one row, filled from the report's data, and the details button leads on to the battle reports in
 * the mail window.
 */
#include "doors/mail.h"

#include "core/localization.h"
#include "data/tables.h"
#include "game/mail/MailBaseLayer.h"
#include "game/mail/MailHelper.h"
#include "game/mail/reportRows.h"
#include "kit/playerIcon.h"

namespace {

NodePtr attackRow(const Mail& mail) {
    using reportRows::write;
    const NodePtr row = stage::loadLayout("mail_SuddenStrike");
    // In these reports the attacker is the second player.
    const Value attacker = mail.data["player2"];
    loadPlayerIcon(row->get("pic"), static_cast<int>(attacker["avatar"].integer()));
    write(*row, "guild", MailHelper::withGuild(attacker["guild_short_name"].text(), attacker["guild_name"].text()));
    write(*row, "name", attacker["nick"].text());
    write(*row, "time", MailHelper::timeText(mail.create_time));
    // Every type other than DefenceCityWin counts as lost.
    row->get(mail.type == MailType::DefenceCityWin ? "won" : "lost").setVisible(true);
    return row;
}

class Notice : public BaseLayer {
public:
    explicit Notice(const std::vector<Mail>& mails) {
        loadUI("mail_SuddenStrike_panel");
        closeOn("btn_close");
        for (const Mail& mail : mails) ui<ListView>("ListView_1").append(attackRow(mail));
        // Without mails there are no details to go to, so the button is off.
        ui<Button>("btn_details").setEnabled(!mails.empty());
        actOn("btn_details", [this] {
            MailBaseLayer::openAt(viewType::BattleReport);
            close();
        });
    }
};

}  // namespace

void AttackedNotice::show() { openWindow<Notice>(MailHelper::getOfflineAttackedMails()); }
