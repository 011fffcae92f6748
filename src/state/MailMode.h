#pragma once
#include <map>
#include <memory>
#include <optional>
#include <set>

#include "data/values.h"
#include "state/mailTypes.h"
#include "state/model.h"

// Categories of mail: the lists of the mail window, and the kinds for which the server sends counts.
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
    long long id{};  // grows with each mail
    MailType type{};
    long long connect_id{};  // id of the other player or of the group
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
    Value data;  // report or notice; its shape depends on the type

    bool isChat() const;  // whether the mail belongs to a conversation; other mails stand alone
};

struct GroupMember {
    long long player_id{};
    std::string nick;
    int avatar_id{};
};

// A line in a mail list: a single mail, or a conversation shown by its newest mail.
struct MailEntry {
    Mail mail;
    std::map<long long, Mail> chatLog;  // all mails of the conversation that were fetched so far, by id
    std::vector<GroupMember> groupMembers;
};
using MailEntryPtr = std::shared_ptr<MailEntry>;

class MailMode {
public:
    using UnreadCounts = std::map<int, int>;  // by viewType

    // ---- the store
    // Stores a mail that is new or has changed. Group members are requested if they aren't given.
    void setMailData(int kind, const Mail& mail, std::optional<std::vector<GroupMember>> groupMembers = {});
    // Stores the list `mail` of a reply and returns the number of mails in it.
    int SetData(const Value& data, int kind);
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
    enum Direction { older, newer };  // relative to `mailId`; `older` with 0 gives the newest page
    struct Fetched {
        bool ok{};
        int count{};
    };
    using Done = std::function<void(Fetched)>;
    Fetched RequestData(int kind, Direction direction, long long mailId);  // waits
    void RequestData_Async(int kind, Direction direction, long long mailId, Done done = {}, Busy busy = Busy::no);
    Fetched requestChatLog(MailType mailType, long long connectId, Direction direction, long long mailId);  // waits
    // Deletes mails on the server, and waits; the caller removes them from the store. `type` is the kind of a list that
    // is shown whole, or 0. If the answer is lost, they are deleted by deleteAgain().
    bool requestDelete(int kind, const std::vector<long long>& ids, int type);
    // Sends each order to delete whose answer was lost once more. When it succeeds, the mails leave the store.
    void deleteAgain();
    // Fetches a mail that somebody shared; waits and doesn't store it.
    std::optional<Mail> RequestOneMailData(long long mailId);
    bool requestMailUnreadCount();  // waits
    void updateNewMailTips();       // fetches the counts and shows them

    // ---- unread mails, as the server counts them
    void setUnreadInfo(const Value& mailCount);
    const UnreadCounts& getUnreadInfo() const { return unread_; }
    void incressUnreadCount(int kind, int count);
    void reduceUnreadCount(int kind, int count);
    // Raises the signals. An open mail window fetches the missing mails, unless `notRequest` is set.
    void updateUnreadUITips(bool notRequest = false);

    void setMailView(host::Life window) { window_ = std::move(window); }  // the open mail window
    static int getPreReqMailTypeWhenEnter() { return viewType::BattleReport; }
    void onNewMail(const Value& push);

    host::Signal<int> unreadTotal;                    // for the badges of the overlays
    host::Signal<const UnreadCounts&> unreadChanged;  // for the tabs of the mail window
    // Missing mails of that kind were fetched while the mail window is open.
    host::Signal<int> listChanged;
    // Kind and id of a mail that came while the window is open; it is already stored.
    host::Signal<int, long long> newMail;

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
    std::set<long long> askedGroups_;  // groups whose members are being fetched
    // For each kind, the id after which new mails are being asked for. It ends with the last of these requests.
    std::map<int, std::weak_ptr<const long long>> awaitedFrom_;
    struct Deletion {
        int kind;
        std::vector<long long> ids;
        Json fields;
    };
    std::vector<Deletion> lostDeletions_;
    host::Life window_;
};

inline MailMode* g_MailMode = nullptr;
