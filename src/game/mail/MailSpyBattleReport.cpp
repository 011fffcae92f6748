/*
 * Opens a scouting or battle report in a window of its own, where the mail's type picks the title
 * and the function that fills the list; a report known just by its id is requested first, and no
 * window opens when no mail comes back.
 */
#include "game/mail/MailSpyBattleReport.h"

#include "core/localization.h"
#include "game/mail/MailHelper.h"
#include "game/mail/battleSections.h"
#include "game/mail/spyReport.h"
#include "kit/BaseLayer.h"

namespace {

class SharedReport : public BaseLayer {
public:
    explicit SharedReport(const Mail& mail) {
        loadUI("mail_spy_report");
        for (const char* way : {"mask", "btn_confirm", "btn_close"}) closeOn(way);
        // A type other than Detect is laid out as a battle.
        const bool scouting = mail.type == MailType::Detect;
        setText("title", g_tr(scouting ? "spyReport" : "battleReport"));
        setText("text_time", MailHelper::timeText(mail.create_time));
        (scouting ? spyReport::show : battleSections::show)(ui<ListView>("ListView_1"), mail);
    }
};

}  // namespace

void MailSpyBattleReport::open(const Mail& mailData) { openWindow<SharedReport>(mailData); }

void MailSpyBattleReport::openShared(long long mailId) {
    if (const std::optional<Mail> mail = g_MailMode->RequestOneMailData(mailId)) open(*mail);
}
