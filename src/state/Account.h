#pragma once
#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "core/json.h"
#include "core/session.h"
#include "host/signal.h"

// An account saved on this device, with its password as the player typed it or as the platform made it.
struct SavedAccount {
    std::string uid, user_account, password;
    bool operator==(const SavedAccount&) const = default;
};

// What this device remembers of its accounts.
struct SavedAccounts {
    std::map<std::string, SavedAccount> accountList;  // by uid
    SavedAccount lastLoginAccount;                    // offered first; without a name when there is none
    int lastServerId = 0;                             // the last one entered, 0 before
    std::string lastPlayed;                           // the uid that entered it
};

// A game server, as the login server lists it.
struct ServerListEntry {
    enum Status { open, closed, hidden };  // hidden ones are closed too, and show to the account platform's testers

    int id{}, server_id{};
    std::string name, areaName;
    int isNew{}, status{}, default_enter{};
    std::string gameServerHost, netServerHost, maintain_notice;
};

// The servers on which the account has a lord.
struct PlayerServerHistory {
    struct Last {
        int last_server_id{};
    };
    struct Role {
        int server_id{};
        std::string nick;
        int level{}, avatar_id{};
    };
    Last last;
    std::vector<Role> list;
};

// Who plays: the accounts saved on this device, the account platform and the login server. What every request needs of
// it stands in g_session.
//
// A window that asks binds the callback to its own life: g_Account->userPlatformLogin(name, password, bound(...)).
class Account {
public:
    // `result` is false when no answer came; the player has been told. Otherwise `data` is the answer: it agrees, or
    // says why not (refusalText).
    using Done = std::function<void(bool result, const Value& data)>;
    using Servers = std::vector<ServerListEntry>;

    Account();

    // ---- the accounts of this device. Changes count from now on and are kept from the next saveToFile() on, which
    // also brings what other clients on this device have changed. False when nothing can be kept.
    SavedAccounts& getUserConfig() { return saved_; }
    bool saveToFile();
    void saveUserInfo(const SavedAccount& account) { saved_.accountList[account.uid] = account; }
    void removeUserInfo(const std::string& uid) { saved_.accountList.erase(uid); }
    // The account that last entered a game server; nothing when it isn't saved here.
    const SavedAccount* getLastPlayed() const;

    // ---- signing out
    void reset();      // forgets who was signed in; the channel stays
    bool sdkLogout();  // leaves the channel; true when a phone's channel now asks for the next login
    void logout();     // both, and saved

    // ---- who is signed in
    const std::string& getUserPlatformUid() const { return g_session->platformUid; }
    void setUserPlatformUid(const std::string& uid) { g_session->platformUid = uid; }
    const std::string& getChannel() const { return g_session->channel; }
    void setChannel(const std::string& channel) { g_session->channel = channel; }
    const std::string& getLoginUserCode() const { return g_session->loginUserCode; }
    void setLoginUserCode(const std::string& code) { g_session->loginUserCode = code; }
    const std::string& getToken() const { return token_; }
    void setToken(const std::string& token) { token_ = token; }
    const std::string& getUserPlatformAccount() const { return accountName_; }
    void setUserPlatformAccount(const std::string& name) { accountName_ = name; }
    const std::string& getDownloadChannel() const { return downloadChannel_; }
    std::string getTargetAreaTag() const;  // the setting that holds the server picked for the next login

    // ---- the login server
    // Sets isTestUser. `done` gets no servers when the answer was lost or named none that could be entered.
    void requestServerList(std::function<void(Servers servers)> done);
    // Whether a game server answers at all. The one entered says "1" when its messages are to be packed.
    void probe(const ServerListEntry& server, std::function<void(bool answers)> done);
    // Has the login server prove the token for a channel; its owner is then signed in.
    void doVerfityUid(const std::string& channel, Done done);
    void requestPlayerServerList(std::function<void(bool answered)> done = {});  // of whoever is signed in
    const std::optional<PlayerServerHistory>& getHistoryServerList() const { return history_; }
    void setHistoryServerList(const Value& history);
    Servers gameServerList;  // those of the login screen, in the login server's order
    const ServerListEntry& getCurrentAreaInfo() const { return currentArea_; }  // the one entered
    void setCurrentAreaInfo(const ServerListEntry& area);                       // all later requests go there
    bool isTestUser = false;                                                    // may see hidden servers

    // ---- the account platform
    void userPlatformRegist(const std::string& name, const std::string& password, Done done);
    void userPlatformRegisterQuick(Done done);
    void userPlatformLogin(const std::string& name, const std::string& password, Done done);
    // An account goes on under a new name: an e-mail address, or a phone number that was verified.
    void userPlatformBind(const std::string& name, const std::string& password, const std::string& newName,
                          const std::string& newPassword, Done done);
    void userPlatformMobileBind(const std::string& name, const std::string& password, int countryCode,
                                const std::string& newName, const std::string& newPassword, Done done);
    void userPlatformMobileGetVerification(const std::string& phone, int countryCode, Done done);
    void userPlatformMobileVerify(const std::string& phone, int countryCode, const std::string& code, Done done);
    std::int64_t getNextPasscodeTime(const std::string& phone) const;  // when it may get the next code
    std::map<std::string, std::string> vcodeCaches;  // codes that were right, by country code and number: "86 138..."

    static bool agrees(const Value& data) { return data["status"].text() == "success"; }
    static std::string refusalText(const Value& data);
    static bool isRightTel(std::string_view text, int countryCode);
    static bool isRightPassword(std::string_view text);
    static bool isRightEmail(std::string_view text);

    host::Signal<> verified;         // somebody is signed in, and all values above are his
    host::Signal<> channelVerified;  // the same, asked for by the login screen: the account manager can close

    // Filled by wiring.
    std::function<bool()> channelLogin = [] { return false; };  // opens a phone's own login
    // Tells why a new account is a bad idea, by a text's key, and goes on if the player still wants one.
    std::function<void(const char* reason, std::function<void()> goOn)> advise = [](auto, auto goOn) { goOn(); };

private:
    using Query = std::vector<std::pair<const char*, std::string>>;

    void adviseBefore(std::function<void()> making);
    // Posts under the busy spinner; `done` gets nothing when no answer came.
    using Heard = std::function<void(const std::optional<std::string>& text)>;
    static void ask(const std::string& address, std::string body, Heard done, double patience = 10);
    static Heard reading(Done done);  // tells the player when the answer is lost or unreadable
    void askPlatform(const char* path, Query query, Done done);
    // Ends a platform's login or registration: the login server has the last word.
    Done userPlatformVerify(std::string password, Done done);
    // Hears the platform on a new name. An earlier try whose answer was lost may have given it already.
    Done unlessRenamed(const std::string& newName, const std::string& newPassword, Done done);
    void renameSaved(const std::string& name, const std::string& newName, const std::string& newPassword);

    SavedAccounts saved_, stored_;  // the latter as this client last read or wrote them
    bool someUnread_ = false, advised_ = false;
    std::string token_, accountName_, downloadChannel_ = "qirv_cn";
    std::optional<PlayerServerHistory> history_;
    ServerListEntry currentArea_;
    std::map<std::string, std::int64_t> passcodeTimes_;
};

inline Account* g_Account = nullptr;
