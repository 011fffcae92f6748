/*
 * Checks and sends a new mail, as a widget that can be placed in any layout or in the window that
 * MailContentWritePop opens. The constructor fixes the recipients or leaves them to the player;
 * send builds the request from the fields and hands it to deliver. Letters whose outcome is
 * unknown are kept in lostLetters, outside the widget, so that writing the same letter again asks
 * for confirmation even in a new window.
 */
#include "game/mail/MailContentWrite.h"

#include "core/localization.h"
#include "doors/mail.h"
#include "game/mail/MailHelper.h"
#include "kit/SelectGuildPlayerView.h"
#include "kit/airBox.h"
#include "kit/msgBox.h"
#include "state/perPlayer.h"
#include "state/requestManager.h"

namespace {

// Letters whose answers were lost. They may have arrived.
constinit PerPlayer<std::vector<Json>> lostLetters;

class WritePop : public BaseLayer {
public:
    WritePop(bool isSendToAlliance, const std::string& recvName) {
        loadUI("mail_alliance_write");
        closeOn("btn_close");
        ui("Panel_1").make<MailContentWrite>(isSendToAlliance, recvName)->setSuccessCallback([this] { close(); });
    }
};

}  // namespace

void MailContentWritePop::open(const std::string& toNick) { openWindow<WritePop>(false, toNick); }
void MailContentWritePop::openToAlliance() { openWindow<WritePop>(true, ""); }

MailContentWrite::MailContentWrite(bool isSendToAlliance, std::string recvName)
    : toAlliance_(isSendToAlliance), recvName_(std::move(recvName)) {
    LoadUI("mail_write");
    recipients_ = &ui<EditBox>("Panel_recv");
    text_ = &ui<stage::TextArea>("content_node");

    // The recipients can be edited only if neither the alliance nor a player was given.
    const bool free = !toAlliance_ && recvName_.empty();
    // For the alliance this text is for display. In that case send doesn't read the box.
    recipients_->setText(toAlliance_ ? g_tr("allAllianceMembers") : recvName_);
    recipients_->setEnabled(free);
    ui("btn_members").setVisible(free);
    actOn("btn_members", [this] { pickMembers(); });
    actOn("btn_send", [this] { send(); });
}

void MailContentWrite::pickMembers() {
    if (!g_AllianceMode->getSelfHaveAlliance()) return toast("battleHallNoAlliance");
    auto* picker = openWindow<SelectGuildPlayerView>(true);
    // A faulty list is no obstacle: the picker then opens without a selection.
    if (const auto names = MailHelper::getRecvNames(recipients_->text())) picker->initSelectedState(*names);
    picker->setSaveCallback(bound([this](const std::vector<GuildMember>& members) {
        std::string names;
        for (const GuildMember& member : members) names += member.Player.nick + ";";
        // Choosing nobody keeps the names typed before.
        if (!names.empty()) recipients_->setText(names);
    }));
}

void MailContentWrite::send() {
    const std::string text = MailHelper::getTrimedSpace(text_->text());
    // getTrimedSpace removes blanks but not line breaks, so a text made of both must be caught
    // here.
    if (text.find_first_not_of(" \n") == text.npos) return toast("noContent");
    Json fields = {{"type", MailRecipient::alliance}, {"msg", text}};
    if (!toAlliance_) {
        const std::string to = recvName_.empty() ? recipients_->text() : recvName_;
        if (to.empty()) return toast("noReceiver");
        const auto names = MailHelper::getRecvNames(to);
        if (!names) return toast("invalidRecvName");
        // One name makes a letter to a player, two or more make a group. The names are sent as a
        // list in both cases.
        fields["type"] = names->size() > 1 ? MailRecipient::group : MailRecipient::nick;
        fields["toPlayer"] = *names;
    }
    // Compares the whole request. Another text, or the same names in another order, counts as a
    // new letter.
    if (std::ranges::count(*lostLetters, fields) == 0) return deliver(fields);
    g_msgBox->confirm(g_tr("letterMayHaveArrived"), bound([this, fields] { deliver(fields); }));
}

void MailContentWrite::deliver(const Json& letter) {
    // Read before the request is made. A letter is noted as lost only if there was no doubt
    // beforehand, the reply failed and the server didn't refuse it; a refused letter can be
    // repeated without a question.
    const bool sent = !g_requestManager->inDoubt();
    const Reply reply = g_vhHttp->ask("Mail/chat", letter);
    if (!reply && !reply.refused && sent) lostLetters->push_back(letter);
    if (!reply) return;
    std::erase(*lostLetters, letter);
    toast("sendSuccess");
    recipients_->setText("");
    text_->setText("");
    // Comes last, because the callback of the window closes the layer that holds this widget.
    if (sent_) sent_();
}
