#pragma once
#include "game/mail/MailContent.h"

struct GuildMember;

// A conversation with one player or in a group, oldest message on top.
class MailContentChat : public MailContent {
public:
    explicit MailContentChat(MailListItem& row);
    void appendNewChat();  // appends messages that arrived meanwhile, and marks them as read

private:
    void showOlder();
    void showNewer(bool askServer);
    void send();
    void forgetSaid(const std::string& said);
    void pickMembers();
    void addMembers(const std::vector<GuildMember>& chosen);
    void quit();

    long long oldest_ = 0, newest_ = 0;  // of the messages shown
};
