#pragma once
#include "kit/BaseLayer.h"
#include "state/MailMode.h"

class MailBaseLayer;

// A row of the mail window: a short form of a mail, a conversation with its newest message, or a complete report of
// gathering or hunting. It shares its entry with the store and with the opened view.
class MailListItem : public BaseWidget {
public:
    MailListItem(MailBaseLayer& window, int category, MailEntryPtr entry);

    const MailEntryPtr& getData() const { return entry_; }
    const Mail& mail() const { return entry_->mail; }
    MailBaseLayer& getDelegate() const { return window_; }

    void change(const std::function<void(Mail&)>& how);  // stores the changed mail and updates the row
    void refresh();
    bool catchUp();  // updates a conversation; returns whether there were new messages

    bool isSelected() const { return !tick_ || tick_->checked(); }  // a complete report is always selected
    void setSelected(bool selected);

private:
    void showLetter();
    void showBattle();
    void initCollectionReport();
    void initMonsterReport();

    MailBaseLayer& window_;
    int category_;
    MailEntryPtr entry_;
    long long shownId_ = 0;
    CheckBox* tick_ = nullptr;
};
