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

// An account that is saved on this device. The password is the one that the player typed or that the platform made up.
struct SavedAccount {
    std::string uid, user_account, password;
    bool operator==(const SavedAccount&) const = default;
};

// The accounts that are saved on this device.
struct SavedAccounts {
    std::map<std::string, SavedAccount> accountList;  // key: uid
    SavedAccount lastLoginAccount;  // the account to offer first; its name is empty when there is none
    int lastServerId = 0;           // id of the server that was entered last; 0 for none
    std::string lastPlayed;         // uid of the account that entered it
};

// A game server in the list of the login server.
struct ServerListEntry {
    enum Status { open, closed, hidden };  // hidden: closed, and visible only to testers

    int id{}, server_id{};
    std::string name, areaName;
    int isNew{}, status{}, default_enter{};
    std::string gameServerHost, netServerHost, maintain_notice;
};

// The servers on which the account already plays.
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

// The player's account: the accounts saved on this device, the account platform and the login server. The values that
// every request to the game server needs are in g_session.
//
// A window binds callbacks to its own life: g_Account->userPlatformLogin(name, password, bound(...)).
class Account {
public:
    // `result` is false when no answer came; the player has already been told. Otherwise `data` is the answer, which
    // accepts the request (agrees) or gives a reason for the refusal (refusalText).
    using Done = std::function<void(bool result, const Value& data)>;
    using Servers = std::vector<ServerListEntry>;

    Account();

    // ---- the accounts of this device. saveToFile() writes changes to the file and takes over the changes of other
    // clients on this device. It returns false when the file can't be written.
    SavedAccounts& getUserConfig() { return saved_; }
    bool saveToFile();
    void saveUserInfo(const SavedAccount& account) { saved_.accountList[account.uid] = account; }
    void removeUserInfo(const std::string& uid) { saved_.accountList.erase(uid); }
    // The account that last entered a game server; empty when it isn't saved on this device.
    const SavedAccount* getLastPlayed() const;

    // ---- signing out
    void reset();      // forgets the account, but not the channel
    bool sdkLogout();  // signs out of the channel; true when the channel now asks for a new login
    void logout();     // does both and saves

    // ---- the account that is signed in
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
    std::string getTargetAreaTag() const;  // name of the setting with the server chosen for the next login

    // ---- the login server
    // Also sets isTestUser. `done` gets an empty list when the answer was lost or has no server that can be entered.
    void requestServerList(std::function<void(Servers servers)> done);
    // Checks that a game server answers. The answer of the entered server also says whether to pack messages to it.
    void probe(const ServerListEntry& server, std::function<void(bool answers)> done);
    // Lets the login server check the token for a channel. If it is valid, its owner is signed in.
    void doVerfityUid(const std::string& channel, Done done);
    void requestPlayerServerList(std::function<void(bool answered)> done = {});  // for the account that is signed in
    const std::optional<PlayerServerHistory>& getHistoryServerList() const { return history_; }
    void setHistoryServerList(const Value& history);
    Servers gameServerList;  // the servers on the login screen, in the order of the login server
    const ServerListEntry& getCurrentAreaInfo() const { return currentArea_; }  // the entered server
    void setCurrentAreaInfo(const ServerListEntry& area);                       // later requests go to this server
    bool isTestUser = false;  // whether the player may see hidden servers

    // ---- the account platform
    void userPlatformRegist(const std::string& name, const std::string& password, Done done);
    void userPlatformRegisterQuick(Done done);
    void userPlatformLogin(const std::string& name, const std::string& password, Done done);
    // Gives an account a new name: an e-mail address, or a phone number that was verified.
    void userPlatformBind(const std::string& name, const std::string& password, const std::string& newName,
                          const std::string& newPassword, Done done);
    void userPlatformMobileBind(const std::string& name, const std::string& password, int countryCode,
                                const std::string& newName, const std::string& newPassword, Done done);
    void userPlatformMobileGetVerification(const std::string& phone, int countryCode, Done done);
    void userPlatformMobileVerify(const std::string& phone, int countryCode, const std::string& code, Done done);
    std::int64_t getNextPasscodeTime(const std::string& phone) const;  // server time at which it may get the next code
    std::map<std::string, std::string> vcodeCaches;  // verified codes; key: country code and number, "86 138..."

    static bool agrees(const Value& data) { return data["status"].text() == "success"; }
    static std::string refusalText(const Value& data);
    static bool isRightTel(std::string_view text, int countryCode);
    static bool isRightPassword(std::string_view text);
    static bool isRightEmail(std::string_view text);

    host::Signal<> verified;         // an account is signed in, and all values above belong to it
    host::Signal<> channelVerified;  // the same for a login that the login screen asked for

    // Filled by app/wiring.cpp.
    std::function<bool()> channelLogin = [] { return false; };  // opens the login of a phone's channel
    // Shows a reason against a new account (the key of a text), and continues if the player still wants one.
    std::function<void(const char* reason, std::function<void()> goOn)> advise = [](auto, auto goOn) { goOn(); };

private:
    using Query = std::vector<std::pair<const char*, std::string>>;

    void adviseBefore(std::function<void()> making);
    // Posts a request while the busy spinner is shown. `done` gets no text when no answer came.
    using Heard = std::function<void(const std::optional<std::string>& text)>;
    static void ask(const std::string& address, std::string body, Heard done, double patience = 10);
    static Heard reading(Done done);  // tells the player if the answer is lost or unreadable
    void askPlatform(const char* path, Query query, Done done);
    // Completes a login or registration at the platform with a login at the login server.
    Done userPlatformVerify(std::string password, Done done);
    // Takes the platform's answer to a new name. A refusal may come from an earlier try that worked but whose answer
    // was lost.
    Done unlessRenamed(const std::string& newName, const std::string& newPassword, Done done);
    void renameSaved(const std::string& name, const std::string& newName, const std::string& newPassword);

    SavedAccounts saved_, stored_;  // stored_: the content of the file as this client last read or wrote it
    bool someUnread_ = false, advised_ = false;
    std::string token_, accountName_, downloadChannel_ = "qirv_cn";
    std::optional<PlayerServerHistory> history_;
    ServerListEntry currentArea_;
    std::map<std::string, std::int64_t> passcodeTimes_;
};

inline Account* g_Account = nullptr;
