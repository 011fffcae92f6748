// The common part of opened mails, and the simple views: reports and system mails.
#include "game/mail/MailContent.h"

#include "core/localization.h"
#include "doors/frame.h"
#include "game/mail/battleSections.h"
#include "game/mail/mailWords.h"
#include "game/mail/reportRows.h"
#include "game/mail/spyReport.h"
#include "state/AllianceMode.h"

// Fills the bar that opened mails share. The buttons act through the window on the row, so the
// list and the opened view work on the same mail.
MailContent::MailContent(MailListItem& row, std::string_view layout, const std::string& title) : row_(row) {
    LoadUI(layout);
    setText("Text_title", title);
    setText("text_time", MailHelper::timeText(mail().create_time));
    mailWords::showLock(ui("img_label"), mail());
    closeOn("btn_back", [this] { window().onGoBack(); });
    actOn("img_delete", [this] { window().doDeleteMails({&row_}); });
    actOn("img_fenxiang", [this] { MailHelper::share(mail()); });
    actOn("img_label", [this] {
        // The sign is redrawn only when the lock was really changed; a refused request leaves it
        // as it was.
        if (window().doMarkMails({&row_})) mailWords::showLock(ui("img_label"), mail());
    });
}

void MailContent::offerShare(bool shareable) {
    ui("img_fenxiang").setVisible(shareable && g_AllianceMode->getSelfHaveAlliance());
}

void MailContent::appendLetter(const std::string& heading, const std::string& text, int category) {
    const NodePtr letter = stage::loadLayout("mail_system_content_info");
    mailWords::showPortrait(letter->get("pic"), mail(), category);
    reportRows::write(*letter, "heading", heading);
    reportRows::write(*letter, "text", text);
    // The order goes from the inside out: the words get their size first, then the sheet around
    // them, and the letter takes the size of the finished sheet before the list receives it.
    letter->get<Panel>("words").arrange();
    auto& sheet = letter->get<Panel>("sheet");
    sheet.arrange();
    stage::putCorner(sheet, {0, 0});
    letter->setSize(sheet.size());
    list().append(letter);
}

void MailContent::markAnswered() {
    // The change goes through the row, and isAnswered() reads the new memo from the same mail.
    row_.change([](Mail& mail) { mail.memo = MailMemo{1}; });
}

namespace {

class MailContentSpy : public MailContent {
public:
    explicit MailContentSpy(MailListItem& row) : MailContent(row, "mail_spy", g_tr("spyReport")) {
        offerShare(mail().type == MailType::Detect);
        spyReport::show(list(), mail());
    }
};

class MailContentBattle : public MailContent {
public:
    explicit MailContentBattle(MailListItem& row)
        : MailContent(row, "mail_spy", g_tr(MailHelper::isKindOfAtk(row.mail().type) ? "attack" : "defense")) {
        const long long kind = mail().data["type"].integer();
        // Both ends of the range count. A battle with all_dead set can't be shared, whatever its
        // kind.
        offerShare(!mail().data["all_dead"].truth() && kind >= BattleSubType::Normal && kind <= BattleSubType::Castle);
        battleSections::show(list(), mail());
    }
};

// Shows a system mail with its gifts and one button, which either claims the items or, for a call
// to war, signs the player up.
class MailContentSystem : public MailContent {
public:
    explicit MailContentSystem(MailListItem& row) : MailContent(row, "mail_system_content", g_tr("systemMail")) {
        const mailWords::Letter letter = mailWords::systemLetter(mail());
        appendLetter(letter.heading, letter.text, viewType::System);
        if (!mail().item.empty()) list().append(reportRows::gifts(mail().item));
        actOn("btn_fetch", [this] {
            // The button is brought up to date after either action, and after a failed request it
            // simply stays open.
            callsToWar() ? signUp() : claim();
            showButton();
        });
        // The mail may change in the store while it is open, so the button is checked again.
        g_MailMode->listChanged.on(life(), [this](int) { showButton(); });
        showButton();
    }

private:
    bool callsToWar() const { return mail().type == MailType::CrossLeaderJoinNotice; }

    void showButton() {
        auto& button = ui<Button>("btn_fetch");
        // A call to war is open until it is answered, another mail as long as it has unclaimed
        // items. Once closed, the button stays visible but is disabled and says that it is done.
        const bool open = callsToWar() ? !isAnswered() : MailHelper::hasUnclaimedItems(mail());
        button.setVisible(callsToWar() || !mail().item.empty());
        button.setCaption(g_tr(callsToWar() ? (open ? "signUpMatch" : "appSucc") : (open ? "fetch2" : "isFetched")));
        button.setEnabled(open);
    }

    void claim() {
        // If the request fails, the mail isn't marked as taken and no award is shown, so the
        // player can try again.
        if (!g_vhHttp->ask("Mail/fetchItem", {{"mailIds", std::vector{mail().id}}})) return;
        row_.change([](Mail& mail) { mail.read_flag = ReadFlag::taken; });
        AwardsToast::show(mail().item);
    }

    void signUp() {
        if (g_vhHttp->ask("cross/applyToJoinBattle", {{"mail_id", mail().id}})) markAnswered();
    }
};

}  // namespace

NodePtr mailContent::spy(MailListItem& row) { return std::make_shared<MailContentSpy>(row); }
NodePtr mailContent::battle(MailListItem& row) { return std::make_shared<MailContentBattle>(row); }
NodePtr mailContent::system(MailListItem& row) { return std::make_shared<MailContentSystem>(row); }
