#pragma once
#include "game/mail/MailBaseLayer.h"
#include "game/mail/MailListItem.h"

// An opened mail in the mail window. It uses the row that it was opened from, and mustn't outlive it.
class MailContent : public BaseWidget {
protected:
    // Loads a layout that includes the bar with the title and the buttons, and connects the buttons.
    MailContent(MailListItem& row, std::string_view layout, const std::string& title);

    const Mail& mail() const { return row_.mail(); }
    MailBaseLayer& window() const { return row_.getDelegate(); }
    ListView& list() const { return ui<ListView>("ListView_1"); }

    void offerShare(bool shareable);  // only to members of an alliance
    void appendLetter(const std::string& heading, const std::string& text, int category);
    bool isAnswered() const { return mail().memo && mail().memo->exec_flag != 0; }
    void markAnswered();

    MailListItem& row_;
};

// The views of mails by category.
namespace mailContent {
NodePtr system(MailListItem& row);
NodePtr spy(MailListItem& row);
NodePtr battle(MailListItem& row);
NodePtr alliance(MailListItem& row);
NodePtr chat(MailListItem& row);
}  // namespace mailContent
