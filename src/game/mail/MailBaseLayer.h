#pragma once
#include "game/mail/MailHelper.h"
#include "kit/BaseLayer.h"
#include "kit/Tabs.h"

class MailListItem;

// The mail window: categories at the left, and beside them the list of one category or an opened mail.
class MailBaseLayer : public BaseLayer {
public:
    using Rows = std::vector<MailListItem*>;

    static void open() { openAt(viewType::System); }
    static void openAt(int category);
    static void closeIfOpen();

    explicit MailBaseLayer(int category);

    // ---- for rows and opened mails
    void onTouchMailItem(MailListItem& row);
    bool doMarkMails(const Rows& rows);  // locks the mails, or unlocks them when the first is locked
    bool doDeleteMails(const Rows& rows);
    void setMailIsRead(MailListItem* row);  // without a row, marks the whole category
    void onGoBack();

private:
    using Filter = MailHelper::BattleFilter;

    void choose(int category);
    void showFirstPage(Filter filter = Filter::all);
    void buildList();
    void showContent(const NodePtr& content);  // without content, shows the list
    NodePtr makeRow(const MailEntryPtr& entry);
    Rows rows() const;
    Rows selectedRows() const;
    long long highestListedId() const;
    void updateButtons();

    void updateUnreadTips(const MailMode::UnreadCounts& counts);
    void lowerUnread(int count);
    void reloadMailList(int category);
    void insertNewMail(int category, long long mailId);
    void fetchNewer();
    void fetchOlder();

    int category_ = -1;
    Filter filter_ = Filter::all;
    MailHelper::Entries listed_;
    MailListItem* opened_ = nullptr;
    bool stale_ = false;  // new mail has arrived while the player was reading
    Tabs categories_, filters_;
    ListView* list_;
    Node *listPanel_, *contentPanel_, *pull_ = nullptr;
};
