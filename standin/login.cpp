// The account platform and the login server: accounts, tokens, the list of game servers, the pages for players.
#include <random>

#include "core/versionConfig.h"
#include "host/cipher.h"
#include "host/digest.h"
#include "host/log.h"
#include "standin/records.h"

namespace standin {
namespace {

using Fields = std::map<std::string, std::string, std::less<>>;

// A percent sign counts as coded only when two hex digits follow, so "%41b" becomes "Ab" while
// "5%" and "%zz" stay as they are.
std::string percentDecode(std::string_view text) {
    std::string out;
    for (std::size_t i = 0; i < text.size(); ++i) {
        const bool coded =
            text[i] == '%' && i + 2 < text.size() && std::isxdigit(text[i + 1]) && std::isxdigit(text[i + 2]);
        out += coded ? static_cast<char>(std::stoi(std::string(text.substr(i + 1, 2)), nullptr, 16)) : text[i];
        if (coded) i += 2;
    }
    return out;
}

// Splits at each ampersand, then at the first equals sign, so a value may contain more of them.
// Parts without one are dropped, names stay undecoded, and the last of equal names wins.
Fields readQuery(std::string_view query) {
    Fields fields;
    while (!query.empty()) {
        const std::string_view part = query.substr(0, query.find('&'));
        query.remove_prefix(std::min(part.size() + 1, query.size()));
        const std::size_t equals = part.find('=');
        if (equals != part.npos) fields[std::string(part.substr(0, equals))] = percentDecode(part.substr(equals + 1));
    }
    return fields;
}

// ---- the account platform

// Error codes for which the client has texts.
enum Fault {
    noAccount = 1001,
    wrongPassword = 1002,
    accountTaken = 1003,
    wrongCode = 1007,
    badName = 1009,
    badPassword = 1010,
    unknownSource = 1011,
    wrongSignature = 1012,
    oldTimestamp = 1013,
    codeTooSoon = 1019,
    alreadyBound = 1025,
    badPhone = 1029,
};

// Serves a single request. Its methods give up by throwing a Fault, which accountPlatform turns
// into the reply, so they finish their checks before they change a stored account.
struct Platform {
    World& world;
    Fields fields;
    std::int64_t now;

    Json& accounts() { return world.shared["accounts"]; }
    const std::string& operator[](const char* field) { return fields[field]; }

    std::string password(const char* field) {
        const auto text = host::decrypt(fields[field], versionConfig().userPlatformPasswordKey);
        if (!text) throw Fault(badPassword);
        return *text;
    }
    // Checks the password and returns the account.
    Json& prove(const char* name, const char* passwordField) {
        // Asked first because the lookup below would add a null entry under an unknown name.
        if (!accounts().contains(fields[name])) throw Fault(noAccount);
        Json& account = accounts()[fields[name]];
        if (account["password"] != hashed(password(passwordField), account["salt"])) throw Fault(wrongPassword);
        return account;
    }
    // Stored hashes depend on the salt, the order and the 1000 rounds. Changing one of them locks
    // out the existing accounts.
    static std::string hashed(const std::string& password, const std::string& salt) {
        std::string hash = salt + password;
        for (int i = 0; i < 1000; ++i) hash = host::sha1(salt + hash);
        return hash;
    }
    void setPassword(Json& account, const std::string& password) {
        if (password.size() < 6 || password.size() > 60) throw Fault(badPassword);
        const std::string salt = randomText(12);
        account["salt"] = salt;
        account["password"] = hashed(password, salt);
    }
    // The token leads to the uid, not to the name, so it outlives a rename. verifyToken looks it
    // up later for the login server.
    Json loggedIn(const std::string& name) {
        const std::string token = randomText(24);
        world.shared["tokens"][token] = accounts()[name]["uid"];
        return {{"status", "success"}, {"user_token", token}, {"user_account", name}};
    }
    Json create(const std::string& name, const std::string& password) {
        if (name.size() < 2 || name.size() > 60) throw Fault(badName);
        if (accounts().contains(name)) throw Fault(accountTaken);
        // rename puts back the account it takes out, so the count still gives a fresh uid: 88001
        // for the first account, 88002 for the second.
        Json account = {{"uid", std::to_string(88001 + accounts().size())}};
        setPassword(account, password);
        accounts()[name] = std::move(account);
        return loggedIn(name);
    }
    // Gives the account a new name and a new password.
    Json rename(const char* oldPassword) {
        // A copy, because the erase below destroys the stored account. It also leaves that one
        // untouched if a later check throws. The uid moves along to the new name.
        Json account = prove("user_account", oldPassword);
        const std::string name = fields["user_account_new"];
        if (name.empty()) throw Fault(badName);
        if (accounts().contains(name)) throw Fault(alreadyBound);
        setPassword(account, password("password_new"));
        accounts().erase(fields["user_account"]);
        accounts()[name] = std::move(account);
        return {{"status", "success"}, {"user_account", name}};
    }
};

Json registerAccount(Platform& p) { return p.create(p["user_account"], p.password("password")); }

// The request brings no name or password, so both are made up: with 4 accounts the name begins
// with guest10005. The reply must carry the password, since the account keeps only its hash.
Json registerQuick(Platform& p) {
    const std::string password = randomText(8);
    const std::string name = "guest" + std::to_string(10001 + p.accounts().size());
    Json reply = p.create(name + "@" + versionConfig().quickAccountDomain, password);
    reply["password"] = password;
    return reply;
}

Json login(Platform& p) {
    p.prove("user_account", "password");
    return p.loggedIn(p["user_account"]);
}

Json bind(Platform& p) { return p.rename("password"); }

// The text message appears as a line in this server's own output.
Json getVerification(Platform& p) {
    // The phone number comes in the account field here and in verify, but as the new account name
    // in bindMobile. All three calls must give the same number to reach the same entry.
    const std::string phone = p["user_account"];
    if (phone.size() < 8 || phone.find_first_not_of("0123456789") != phone.npos) throw Fault(badPhone);
    constexpr int pause = 60;
    Json& sent = p.world.shared["phoneCodes"][phone];
    if (!sent.is_null() && p.now - numberIn(sent, "time") < pause) throw Fault(codeTooSoon);
    std::random_device random;
    const std::string code = std::to_string(100000 + random() % 900000);
    // Replacing the whole entry also drops the tries and the proof that belonged to the earlier
    // code.
    sent = {{"code", code}, {"time", p.now}};
    host::info("text message to ", phone, ": ", code);
    return {{"status", "success"}};
}

Json verify(Platform& p) {
    constexpr int lasts = 600, tries = 5;
    Json& sent = p.world.shared["phoneCodes"][p["user_account"]];
    if (sent.is_null() || p.now - numberIn(sent, "time") > lasts || numberIn(sent, "tries") >= tries)
        throw Fault(wrongCode);
    // Counted before the comparison, so that wrong guesses count too. After five tries even the
    // right code is refused until getVerification makes a new one.
    sent["tries"] = numberIn(sent, "tries") + 1;
    if (sent["code"] != p["password_code"]) throw Fault(wrongCode);
    sent["proved"] = p.now;
    return {{"status", "success"}};
}

// Needs a verify for the new number within the last 1800 seconds and, through rename, the password
// of the old account.
Json bindMobile(Platform& p) {
    constexpr int lasts = 1800;
    const Json& sent = p.world.shared["phoneCodes"][p["user_account_new"]];
    if (sent.is_null() || p.now - numberIn(sent, "proved") > lasts) throw Fault(wrongCode);
    return p.rename("password");
}

// A row for each request that the platform answers. The order in isSigned is part of the agreement
// with the client: another order gives another signature.
struct Operation {
    const char* path;
    std::vector<const char*> isSigned;  // fields in the order in which they are signed, before source, time and key
    Json (*answer)(Platform&);
};

const Operation* operationAt(std::string_view path) {
    static const Operation all[] = {
        {"/auth/register/", {"user_account", "password"}, registerAccount},
        {"/auth/registerQuick.php", {}, registerQuick},
        {"/auth/login.php", {"user_account", "password"}, login},
        {"/auth/bindEmail/", {"user_account", "password", "user_account_new", "password_new"}, bind},
        {"/mobileauth/getVerification/", {"user_account", "country_code"}, getVerification},
        {"/mobileauth/verify/", {"user_account", "country_code", "password_code"}, verify},
        {"/mobileauth/bindMobile/",
         {"user_account", "country_code", "password", "user_account_new", "password_new"},
         bindMobile},
    };
    const auto found = std::ranges::find(all, path, &Operation::path);
    return found == std::end(all) ? nullptr : found;
}

// The signature is the SHA-1 of the signed fields, source, timestamp and key, joined without
// separators. For registerQuick, which signs no fields, only the last three remain.
void checkSignature(Platform& p, const Operation& operation) {
    constexpr int tolerance = 600;
    if (p["source"] != versionConfig().userPlatformSource) throw Fault(unknownSource);
    std::string text;
    for (const char* field : operation.isSigned) text += p[field];
    text += p["source"] + p["timestamp"] + versionConfig().userPlatformSignKey;
    if (host::sha1(text) != p["skey"]) throw Fault(wrongSignature);
    if (std::abs(std::atoll(p["timestamp"].c_str()) - p.now) > tolerance) throw Fault(oldTimestamp);
}

// ---- the login server

Json servers(const World& world) {
    const auto server = [&](int id, const char* name, int status, bool isNew) -> Json {
        return {{"id", id},
                {"server_id", id},
                {"name", name},
                {"areaName", std::to_string(id) + "区"},
                {"isNew", isNew ? 1 : 0},
                {"status", status},
                {"default_enter", isNew ? 1 : 0},
                {"gameServerHost", world.address + "/s" + std::to_string(id)},
                {"netServerHost", world.netAddress},
                {"maintain_notice", status == 1 ? "渑池正在修缮城墙，今晚八点开门。" : ""}};
    };
    // closed must stay 1, the status for which the function above adds the maintenance notice.
    enum { open, closed, test };
    // The client offers server 1 first. The activities for newcomers run on server 9 and later ones.
    const auto listed = [&](int id) {
        // The millions of a lord's id are his server: 2000017 / 1000000 gives 2.
        const auto livesThere = [id](const auto& known) { return known.second.id / 1'000'000 == id; };
        return (id == 1 && !world.onlyNewServers) || std::ranges::any_of(world.players, livesThere);
    };
    // Server 2 appears once a lord lives there, and so does server 1 when onlyNewServers is set.
    // The other three are always listed.
    Json all = Json::array();
    if (listed(1)) all.push_back(server(1, "函谷关", open, false));
    if (listed(2)) all.push_back(server(2, "大梁", open, false));
    all.push_back(server(3, "渑池", closed, false));
    all.push_back(server(4, "稷下", test, false));
    all.push_back(server(9, "邯郸", open, true));
    return all;
}

Json verifyToken(World& world, const std::string& body) {
    // With exceptions off, a body that is no JSON gives a discarded value. That is no object, so
    // the token stays empty and the answer is a failure.
    const Json fields = Json::parse(body.starts_with("json=") ? body.substr(5) : body, nullptr, false);
    const std::string token = fields.is_object() && fields.contains("sessionId") && fields["sessionId"].is_string()
                                  ? fields["sessionId"].get<std::string>()
                                  : "";
    const Json& tokens = world.shared["tokens"];
    // The check must come before tokens[token], as a lookup in a const Json needs an existing key.
    if (token.empty() || !tokens.contains(token)) return {{"status", "fail"}, {"message", "登录已失效，请重新登录"}};
    return {{"status", "success"}, {"uid", tokens[token]}, {"channel", fields.value("channel", "qirv")}};
}

Json playedServers(const World& world, const std::string& body) {
    const std::string uuid = body.starts_with("uuid=") ? percentDecode(body.substr(5)) : "";
    Json history = {{"list", Json::array()}};
    // Starts below zero so that a lord whose time is 0 can still become the last one.
    std::int64_t latest = -1;
    for (const auto& [key, player] : world.players) {
        // The uuid follows the slash in a key. Without a slash, npos + 1 is 0 and the whole key is
        // compared.
        if (key.substr(key.find('/') + 1) != uuid) continue;
        const Json& lord = player.blocks.at("Player");
        history["list"].push_back({{"server_id", lord["server_id"]},
                                   {"nick", lord["nick"]},
                                   {"level", lord["level"]},
                                   {"avatar_id", lord["avatar_id"]}});
        // Only a later time replaces the last server: for the times 50, 80 and 60 it is the
        // second, and of equal times the first one found stays.
        if (numberIn(player.hidden, "entered") <= latest) continue;
        latest = numberIn(player.hidden, "entered");
        history["last"] = {{"last_server_id", lord["server_id"]}};
    }
    return history;
}

// Each visit shows another piece of advice.
std::string notice(std::int64_t now) {
    static constexpr const char* advice[] = {
        "点一下左上角的战力，军师便告诉您眼下怎样变强。",
        "农田与矿场存满了就不再增产，路过时记得收取。",
        "加入联盟后，建造与研究都可请盟友相助，每次相助都能省下时间。",
        "独力难胜的凶兽，可以在地图上发起集结，与盟友同去讨伐。",
        "每天签到都送VIP点数，连日不断，所得更多。",
        "演武场每天有几场免费的比试，胜负都能长见识。",
    };
    constexpr int minute = 60;
    // The choice moves on once a minute: at 600, 600 / 60 % 6 = 4 picks the fifth piece, and
    // everybody gets the same one until 660.
    return std::string(R"(<!doctype html><meta charset="utf-8"><title>公告</title><h1>军中锦囊</h1><p>)") +
           advice[now / minute % std::size(advice)] + "</p><p>新区「邯郸」正在招贤，欢迎各位主公携友同来。</p>";
}
// The link is relative: from /question/list it leads to /question/show, so the two paths in
// loginServer must stay side by side.
constexpr char questions[] =
    R"(<h1>有奖问卷</h1><p>请选择一份：<ul><li><a href="show?id=1&amp;lang=zh">关于攻城</a></ul>)";
constexpr char question[] = "<h1>关于攻城</h1><p>您每周参加几次攻城？</p>";

}  // namespace

// Finds the operation, checks the signature, runs the operation and then saves. The path must
// begin with /account, since that many characters are cut off without a look:
// /account/auth/login.php becomes /auth/login.php.
Answer accountPlatform(World& world, const Request& request, std::int64_t now) {
    const Operation* operation = operationAt(std::string_view(request.path).substr(sizeof "/account" - 1));
    if (!operation) return {.text = "", .status = 404};
    Platform platform{world, readQuery(request.query), now};
    try {
        checkSignature(platform, *operation);
        const Json reply = operation->answer(platform);
        world.saveShared();
        return {reply.dump()};
    } catch (const Fault fault) {
        return {Json{{"status", "fail"}, {"message", std::to_string(fault)}}.dump()};
    }
}

// Paths must match in full, except for notices, where whatever follows /notice/ gives the same
// page.
Answer loginServer(World& world, const Request& request, std::int64_t now) {
    if (request.path == "/login_server/getServerList")
        return {Json{{"server_list", servers(world)}, {"whitelist_flag", 0}}.dump()};
    if (request.path == "/login_server/login") return {Json{{"returnMsg", verifyToken(world, request.body)}}.dump()};
    if (request.path == "/login_server/getPlayerServerList") return {playedServers(world, request.body).dump()};
    if (request.path.starts_with("/notice/")) return {notice(now)};
    if (request.path == "/question/list") return {questions};
    if (request.path == "/question/show") return {question};
    return {.text = "", .status = 404};
}

}  // namespace standin
