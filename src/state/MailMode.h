#pragma once
#include <map>
#include <memory>
#include <optional>
#include <set>

#include "data/values.h"
#include "state/mailTypes.h"
#include "state/model.h"

// The categories of mail: the lists of the mail window, and the kinds that the server counts by.
namespace viewType {
enum {
    SendMail,
    ChatInfo,
    Alliance,
    SpyReport,
    BattleReport,
    System,
    CollectionReport,
    MonsterReport,
    CrossFight,
    CityBattle
};
}

struct MailMemo {
    int exec_flag{};  // 1: answered
};

struct Mail {
    long long id{};  // later mails have larger ones
    MailType type{};
    long long connect_id{};  // the other player, or the group
    std::string connect_nick;
    long long from_player_id{};
    std::string from_player_name;
    std::optional<int> from_player_avatar;
    std::string from_guild_short, msg;
    ReadFlag read_flag{};
    int status{};  // 1: locked
    std::vector<data::DropTriple> item;
    long long create_time{};
    std::optional<MailMemo> memo;
    Value data;  // the report or notice; its shape differs by type

    bool isChat() const;  // part of a conversation; other mails stand alone
};

struct GroupMember {
    long long player_id{};
    std::string nick;
    int avatar_id{};
};

// A line of a mail list: one mail, or a conversation with its newest mail in front.
struct MailEntry {
    Mail mail;
    std::map<long long, Mail> chatLog;  // every mail of the conversation seen so far, by id
    std::vector<GroupMember> groupMembers;
};
using MailEntryPtr = std::shared_ptr<MailEntry>;

class MailMode {
public:
    using UnreadCounts = std::map<int, int>;  // by viewType

    // ---- the store
    // Keeps a mail that is new or has changed. Group members that aren't given are asked for.
    void setMailData(int kind, const Mail& mail, std::optional<std::vector<GroupMember>> groupMembers = {});
    int SetData(const Value& data, int kind);  // the `mail` list of a reply; how many there were
    void deleteMailData(int kind, const Mail& mail);
    MailEntryPtr getMailData(int kind, long long mailId, MailType mailType, long long connectId) const;
    std::vector<MailEntryPtr> getListData(int kind) const;  // conversations first
    struct Count {
        int all{}, unread{};
    };
    Count getDataCount(int kind) const;
    struct Ids {
        long long max = 0, min = 0xffffffff;
    };
    Ids getDataMaxMinId(int kind) const;
    std::vector<Mail> getChatLogData(long long connectId) const;  // newest first

    // ---- requests
    enum Direction { older, newer };  // than that mail; older from 0 is the newest page
    struct Fetched {
        bool ok{};
        int count{};
    };
    using Done = std::function<void(Fetched)>;
    Fetched RequestData(int kind, Direction direction, long long mailId);  // waits
    void RequestData_Async(int kind, Direction direction, long long mailId, Done done = {}, Busy busy = Busy::no);
    Fetched requestChatLog(MailType mailType, long long connectId, Direction direction, long long mailId);  // waits
    std::optional<Mail> RequestOneMailData(long long mailId);  // one that was shared; waits, keeps nothing
    bool requestMailUnreadCount();                             // waits
    void updateNewMailTips();                                  // asks for the counts and shows them

    // ---- what is unread, as the server counts it
    void setUnreadInfo(const Value& mailCount);
    const UnreadCounts& getUnreadInfo() const { return unread_; }
    void incressUnreadCount(int kind, int count);
    void reduceUnreadCount(int kind, int count);
    // Tells everybody; an open mail window gets the mails that it lacks unless `notRequest`.
    void updateUnreadUITips(bool notRequest = false);

    void setMailView(host::Life window) { window_ = std::move(window); }  // the open mail window
    static int getPreReqMailTypeWhenEnter() { return viewType::BattleReport; }
    void onNewMail(const Value& push);

    host::Signal<int> unreadTotal;                    // for the badges of the overlays
    host::Signal<const UnreadCounts&> unreadChanged;  // for the tabs of the mail window
    host::Signal<int> listChanged;                    // mails of that kind came that the window had to fetch
    host::Signal<int, long long> newMail;             // kind and id: it came while the window is open, and is stored

    void forget();

private:
    struct Box {
        std::map<long long, MailEntryPtr> chats;  // by connect_id
        std::map<long long, MailEntryPtr> singles;
    };
    MailEntryPtr conversation(long long connectId) const;
    void requestMembers(long long groupId);
    void fetchMissing();
    Fetched take(const Reply& reply, int kind);

    std::map<int, Box> boxes_;
    UnreadCounts unread_;
    std::set<long long> askedGroups_;  // whose members are on their way
    host::Life window_;
};

inline MailMode* g_MailMode = nullptr;
