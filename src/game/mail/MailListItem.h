#pragma once
#include "kit/BaseLayer.h"
#include "state/MailMode.h"

class MailBaseLayer;

// A row of the mail window: a mail in short, a conversation by its newest message, or a whole report of gathering or
// hunting. It shares its entry with the store and with the view that is opened from it.
class MailListItem : public BaseWidget {
public:
    MailListItem(MailBaseLayer& window, int category, MailEntryPtr entry);

    const MailEntryPtr& getData() const { return entry_; }
    const Mail& mail() const { return entry_->mail; }
    MailBaseLayer& getDelegate() const { return window_; }

    void change(const std::function<void(Mail&)>& how);  // stores the mail and shows it anew
    void refresh();
    bool catchUp();  // refreshes a conversation that has gone on; whether it has

    bool isSelected() const { return !tick_ || tick_->checked(); }  // a whole report always is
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
