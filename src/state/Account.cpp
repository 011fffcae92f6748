#include "state/Account.h"

#include "core/saveCache.h"
#include "core/versionConfig.h"
#include "core/vhHttpEx.h"
#include "host/cipher.h"
#include "host/files.h"
#include "host/http.h"
#include "host/log.h"

namespace {

std::string storeFile() { return host::files::writable() / "user_account"; }

Json toJson(const SavedAccount& account) {
    if (account.user_account.empty()) return Json::object();
    return {{"uid", account.uid}, {"user_account", account.user_account}, {"password", account.password}};
}

// Posts under the busy spinner; `done` gets nothing when no answer came.
void ask(const std::string& address, std::string body, double patience, std::function<void(const std::string*)> done) {
    g_vhHttp->hooks.spinner(true);
    host::http::post(
        {.address = address, .body = std::move(body), .connectSeconds = patience, .totalSeconds = 2 * patience},
        [done = std::move(done)](const host::http::Answer& answer) {
            g_vhHttp->hooks.spinner(false);
            done(answer.ok && !answer.text.empty() ? &answer.text : nullptr);
        });
}

void askLoginServer(const char* method, std::string body, double patience,
                    std::function<void(const std::string*)> done) {
    ask(versionConfig().configHost + "/login_server/" + method, std::move(body), patience, std::move(done));
}

constexpr double patience = 10;

}  // namespace

Account::Account() {
    load();
    const auto parameters = Value::parse(host::files::read("client_params.json").value_or("{}"));
    if (parameters) downloadChannel_ = (*parameters)["download_channel"].text(downloadChannel_);
}

void Account::load() {
    std::error_code ignored;
    if (!std::filesystem::exists(storeFile(), ignored)) return saveToFile();

    const auto encrypted = saveTools::getStringFromFile(storeFile());
    const auto text = encrypted ? host::decrypt(*encrypted, host::userKey()) : std::nullopt;
    const Value saved = text ? Value::parse(*text).value_or(Value()) : Value();
    if (saved.isObject()) {
        saved_ = saved.as<SavedAccounts>();
        return;
    }
    // Whoever lost the key may find it again: the accounts are kept for that day.
    const std::string kept = storeFile() + ".broken";
    host::warn("the saved accounts can't be read; they are kept as ", kept);
    std::filesystem::rename(storeFile(), kept, ignored);
    saveToFile();
}

void Account::saveToFile() {
    Json accounts = Json::object();
    for (const auto& [uid, account] : saved_.accountList) accounts[uid] = toJson(account);
    Json all = {{"accountList", accounts}, {"lastLoginAccount", toJson(saved_.lastLoginAccount)}};
    if (saved_.lastServerId) all["lastServerId"] = saved_.lastServerId;

    const std::string key = host::userKey();
    if (key.empty() || !saveTools::saveStringToFile(storeFile(), host::encrypt(all.dump(), key)))
        host::warn("the accounts can't be saved; they hold for this run");
}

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
    return channelLogin();
}

void Account::logout() {
    reset();
    sdkLogout();
    saveToFile();
}

std::string Account::getTargetAreaTag() const { return "target_area_" + getUserPlatformUid() + "_" + getChannel(); }

void Account::setCurrentAreaInfo(const ServerListEntry& area) {
    currentArea_ = area;
    g_session->serverHost = area.gameServerHost;
    g_session->netHost = area.netServerHost;
}

// ---- the login server

void Account::requestServerList(std::function<void(bool)> done) {
    askLoginServer("getServerList", {}, patience, [this, done = std::move(done)](const std::string* text) {
        const Value answer = text ? Value::parse(*text).value_or(Value()) : Value();
        auto servers = answer["server_list"].as<std::vector<ServerListEntry>>();
        const bool usable = !servers.empty();
        if (usable) {
            gameServerList = std::move(servers);
            isTestUser = answer["whitelist_flag"].integer() == 1;
        }
        if (done) done(usable);
    });
}

void Account::probe(const ServerListEntry& server, std::function<void(bool)> done) {
    ask(server.gameServerHost + "/detect_encrypt.php", {}, patience,
        [done = std::move(done)](const std::string* text) { done(text != nullptr); });
}

void Account::verifyUserUidByToken(const std::string& channel, Done done) {
    Json fields = {{"sessionId", token_}, {"channel", channel}};
    if (!getUserPlatformUid().empty()) fields["uid"] = getUserPlatformUid();
    if (channel == "huawei") fields["channel_extern_data"] = 7.2;
    constexpr double longer = 30;  // channels ask their own servers meanwhile
    askLoginServer("login", "json=" + fields.dump(), longer, [this, done = std::move(done)](const std::string* text) {
        if (!text) {
            g_vhHttp->hooks.netError({});
            return done(false, {});
        }
        const Value answer = Value::parse(*text).value_or(Value())["returnMsg"];
        if (answer["status"].text() == "success") verified();
        done(true, answer);
    });
}

void Account::doVerfityUid(const std::string& channel, Done done) {
    verifyUserUidByToken(channel, [this, done = std::move(done)](bool result, const Value& data) {
        if (result && data["status"].text() == "success") {
            setChannel(data["channel"].text(getChannel()));
            if (const std::string uid = data["uid"].text(); !uid.empty()) setUserPlatformUid(uid);
        }
        if (done) done(result, data);
    });
}

void Account::requestPlayerServerList(std::function<void(bool)> done) {
    askLoginServer("getPlayerServerList", "uuid=" + g_vhHttp->getUUID().text, patience,
                   [this, done = std::move(done)](const std::string* text) {
                       const auto history = text ? Value::parse(*text) : std::nullopt;
                       if (history) setHistoryServerList(*history);
                       if (done) done(history.has_value());
                   });
}

void Account::setHistoryServerList(const Value& history) { history_ = history.as<PlayerServerHistory>(); }
