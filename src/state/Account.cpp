/*
 * Keeps the accounts of the device in an encrypted file and asks the login server for servers,
 * logins and the player's history. saved_ is the state of this run and stored_ the file's content
 * as last known; their difference is what a save carries into the file. Requests go through ask,
 * which hands on the text or nothing; reading turns that into a parsed Value where a failure
 * should be reported. The callbacks hold `this`, so the Account must outlive its requests.
 */
#include "state/Account.h"

#include "core/saveCache.h"
#include "core/versionConfig.h"
#include "core/vhHttpEx.h"
#include "host/cipher.h"
#include "host/digest.h"
#include "host/files.h"
#include "host/http.h"
#include "host/lock.h"
#include "host/log.h"
#include "host/package.h"
#include "stage/text.h"

namespace {

std::string storeFile() { return host::files::writable() / "user_account"; }
std::string lockFile() { return storeFile() + ".lock"; }

Json toJson(const SavedAccount& account) {
    if (account.user_account.empty()) return Json::object();
    return {{"uid", account.uid}, {"user_account", account.user_account}, {"password", account.password}};
}

Json toJson(const SavedAccounts& saved) {
    Json accounts = Json::object();
    for (const auto& [uid, account] : saved.accountList) accounts[uid] = toJson(account);
    Json all = {{"accountList", accounts}, {"lastLoginAccount", toJson(saved.lastLoginAccount)}};
    // A zero id or an empty lastPlayed is left out of the file.
    if (saved.lastServerId) all["lastServerId"] = saved.lastServerId;
    if (!saved.lastPlayed.empty()) all["lastPlayed"] = saved.lastPlayed;
    return all;
}

// Reads the saved accounts; empty when that fails. A broken file is moved away, so that a new one can be written. But a
// file whose key can't be read now stays, because both may be readable at the next start.
std::optional<SavedAccounts> readStore(const std::string& key) {
    std::error_code ignored;
    if (!std::filesystem::exists(storeFile(), ignored)) return std::nullopt;
    const auto encrypted = saveTools::getStringFromFile(storeFile());
    const auto text = encrypted ? host::decrypt(*encrypted, key) : std::nullopt;
    // A failure in reading, decrypting or parsing leaves a Value that isn't an object, so one test
    // below covers all three, and JSON of another kind as well.
    const Value saved = text ? Value::parse(*text).value_or(Value()) : Value();
    if (saved.isObject()) return saved.as<SavedAccounts>();
    if (key.empty())
        host::warn("the key of the saved accounts can't be read");
    else
        host::warn("the saved accounts can't be read; they are kept as ", host::files::setAside(storeFile()).string());
    return std::nullopt;
}

// Another client on this device may have written the file since `before` was read. So only the changes from `before` to
// `here` are applied to the file's present content `there`.
SavedAccounts merged(const SavedAccounts& before, const SavedAccounts& here, SavedAccounts there) {
    // If before has accounts 1 and 2, here has 2 and 3, and there has 1, 2 and 4, then 1 is erased
    // and 3 is added: 2, 3 and 4 remain.
    for (const auto& [uid, account] : before.accountList)
        if (!here.accountList.contains(uid)) there.accountList.erase(uid);
    for (const auto& [uid, account] : here.accountList) {
        const auto known = before.accountList.find(uid);
        // An account that is unchanged here isn't written, so another client's change or removal
        // of it stands. When both have changed it, this client wins.
        if (known == before.accountList.end() || known->second != account) there.accountList[uid] = account;
    }
    if (here.lastLoginAccount != before.lastLoginAccount) there.lastLoginAccount = here.lastLoginAccount;
    if (here.lastServerId != before.lastServerId) there.lastServerId = here.lastServerId;
    if (here.lastPlayed != before.lastPlayed) there.lastPlayed = here.lastPlayed;
    return there;
}

std::string loginServer(const char* method) { return versionConfig().configHost + "/login_server/" + method; }

}  // namespace

Account::Account() {
    std::error_code ignored;
    if (std::filesystem::exists(storeFile(), ignored)) {
        // Held only to the end of this block, because saveToFile below takes the lock itself.
        const host::FileLock turn(lockFile(), host::FileLock::alone);
        const auto stored = readStore(host::userKey());
        someUnread_ = !stored;
        // Both start equal, so the first save finds no changes of this run except those made after
        // this point.
        saved_ = stored_ = stored.value_or(SavedAccounts());
    }
    // The file is missing at the first start, or because readStore has just moved a broken one
    // away. A file that stayed for want of its key isn't touched here.
    if (!std::filesystem::exists(storeFile(), ignored)) saveToFile();
    const auto parameters = Value::parse(host::files::readPackaged("client_params.json").value_or("{}"));
    if (parameters) downloadChannel_ = (*parameters)["download_channel"].text(downloadChannel_);
}

bool Account::saveToFile() {
    // One lock spans reading, merging and writing, so that a client that takes the same lock can't
    // write in between and lose its changes.
    const host::FileLock turn(lockFile(), host::FileLock::alone);
    const std::string key = host::userKey();
    if (!key.empty()) {
        // before receives the old stored_, and stored_ the file's present content. If that can't
        // be read, both are the old state, and merged simply returns what this run has.
        const SavedAccounts before = std::exchange(stored_, readStore(key).value_or(stored_));
        saved_ = merged(before, saved_, stored_);
        if (saveTools::saveStringToFile(storeFile(), host::encrypt(toJson(saved_).dump(), key))) {
            // Only after a successful write. After a failed one, saved_ still differs from
            // stored_, so the next save tries the same changes again.
            stored_ = saved_;
            return true;
        }
    }
    host::warn("the accounts can't be saved; they hold for this run");
    return false;
}

const SavedAccount* Account::getLastPlayed() const {
    const auto last = saved_.accountList.find(saved_.lastPlayed);
    // The pointer leads into saved_, which saveToFile replaces as a whole, so it must not be kept
    // across a save.
    return last == saved_.accountList.end() ? nullptr : &last->second;
}

// Warns the player once before a new account is made, for two reasons. If accounts can't be saved, a made-up account is
// lost when the game ends. And if the old accounts can't be read, the player may not need a new one.
void Account::adviseBefore(std::function<void()> making) {
    const char* reason = !saveToFile() ? "accountsUnsaved" : someUnread_ ? "accountsUnread" : nullptr;
    // advised_ is set only when there is a reason, so a call without one doesn't use up the single
    // warning.
    if (!reason || std::exchange(advised_, true)) return making();
    advise(reason, std::move(making));
}

// Changes only the memory, and leaves accountList as it is. The file still names the last login
// until saveToFile runs, as at the end of logout.
void Account::reset() {
    token_.clear();
    accountName_.clear();
    setUserPlatformUid({});
    saved_.lastLoginAccount = {};
}

bool Account::sdkLogout() {
    setLoginUserCode({});
    setChannel("qirv");
    setUserPlatformUid({});
    history_.reset();
    return channelLogin();
}

void Account::logout() {
    reset();
    sdkLogout();
    saveToFile();
}

std::string Account::getTargetAreaTag() const { return "target_area_" + getUserPlatformUid() + "_" + getChannel(); }

void Account::setCurrentAreaInfo(const ServerListEntry& area) {
    // probe compares its server with the serverHost set here, so the area has to be chosen before
    // the answer of its probe arrives.
    currentArea_ = area;
    g_session->serverHost = area.gameServerHost;
    g_session->netHost = area.netServerHost;
}

// ---- requests

void Account::ask(const std::string& address, std::string body, Heard done, double patience) {
    g_vhHttp->hooks.spinner(true);
    host::http::post(
        {.address = address, .body = std::move(body), .connectSeconds = patience, .totalSeconds = 2 * patience},
        [done = std::move(done)](const host::http::Answer& answer) {
            // Ends before done runs, so that a further request made by done can turn the spinner
            // on again.
            g_vhHttp->hooks.spinner(false);
            // An empty answer counts as a failure, like a broken connection.
            done(answer.ok && !answer.text.empty() ? std::optional(answer.text) : std::nullopt);
        });
}

Account::Heard Account::reading(Done done) {
    return [done = std::move(done)](const std::optional<std::string>& text) {
        const auto answer = text ? Value::parse(*text) : std::nullopt;
        // done is called after a failure too, with false and an empty Value, so the caller is
        // never left waiting.
        if (!answer) g_vhHttp->hooks.netError({});
        done(answer.has_value(), answer.value_or(Value()));
    };
}

// ---- the login server

void Account::requestServerList(std::function<void(Servers)> done) {
    ask(loginServer("getServerList"), {}, [this, done = std::move(done)](const auto& text) {
        const Value answer = Value::parse(text.value_or("")).value_or(Value());
        Servers servers = answer["server_list"].as<Servers>();
        std::erase_if(servers, [](const ServerListEntry& server) { return server.gameServerHost.empty(); });
        // isTestUser changes only with a list that has a usable server; a failed request leaves it
        // alone. Failures show as an empty list, without netError.
        if (!servers.empty()) isTestUser = answer["whitelist_flag"].integer() == 1;
        done(std::move(servers));
    });
}

void Account::probe(const ServerListEntry& server, std::function<void(bool)> done) {
    ask(server.gameServerHost + "/detect_encrypt.php", {},
        [host = server.gameServerHost, done = std::move(done)](const auto& text) {
            // The player may have changed servers in the meantime; a late answer of another server
            // must not set how messages to the present one are packed.
            if (host == g_session->serverHost)
                g_session->packsMessages = data::toInteger(stage::trimmed(text.value_or(""))) == 1;
            // True for every answer with text, whatever it says.
            done(text.has_value());
        });
}

void Account::doVerfityUid(const std::string& channel, Done done) {
    Json fields = {{"uid", getUserPlatformUid()}, {"sessionId", token_}, {"channel", channel}};
    if (channel == "huawei") fields["channel_extern_data"] = 7.2;
    const auto take = [this, done = std::move(done)](bool result, const Value& answer) {
        const Value data = answer["returnMsg"];
        // result only says that an answer came and could be parsed. A refusal passes it on as
        // true, so the caller has to look into data.
        if (!agrees(data)) return done(result, data);
        if (const std::string uid = data["uid"].text(); !uid.empty()) setUserPlatformUid(uid);
        if (getUserPlatformUid().empty()) return done(result, {});  // an accepted login without an account is no login
        setChannel(data["channel"].text(getChannel()));
        // The uid and the channel are set before this call, so verified finds those of the new
        // login.
        verified();
        done(result, data);
    };
    constexpr double longer = 30;  // seconds; the login server has to ask the channel's server first
    // ask doubles the patience for the whole request: 30 seconds to connect, 60 in total.
    ask(loginServer("login"), "json=" + fields.dump(), reading(take), longer);
}

void Account::requestPlayerServerList(std::function<void(bool)> done) {
    const auto take = [this, done = std::move(done)](const std::optional<std::string>& text) {
        const auto history = text ? Value::parse(*text) : std::nullopt;
        // After a failure the former history stays, and done, which may be empty, hears false.
        if (history) setHistoryServerList(*history);
        if (done) done(history.has_value());
    };
    ask(loginServer("getPlayerServerList"), "uuid=" + host::percentEncode(g_vhHttp->getUUID().text), take);
}

void Account::setHistoryServerList(const Value& history) { history_ = history.as<PlayerServerHistory>(); }
