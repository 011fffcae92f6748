// Requests to the account platform, a separate HTTP service. Each request is signed.
#include "core/clock.h"
#include "core/langConfig.h"
#include "core/localization.h"
#include "core/versionConfig.h"
#include "host/cipher.h"
#include "host/digest.h"
#include "host/fresh.h"
#include "stage/text.h"
#include "state/Account.h"

using stage::trimmed;

namespace {

constexpr int codePause = 60;  // seconds between two codes for one number

constinit host::Fresh<std::string> unanswered;  // name in the last registration whose answer was lost

bool isDigits(std::string_view text) { return text.find_first_not_of("0123456789") == text.npos; }

std::string encoded(const std::string& password) {
    return host::encrypt(password, versionConfig().userPlatformPasswordKey);
}

// Checks the part of an e-mail address before the "@".
bool isRightMailbox(std::string_view name) {
    constexpr std::string_view letters = "abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789_.";
    if (name.empty()) return false;
    if (langConfig::getLanguage() == "ja") return name.find_first_of(" \t\n\v\f\r") == name.npos;
    return name.front() != '.' && name.find_first_not_of(letters) == name.npos;
}

// For a login that is tried after a refusal: if the login is refused too, `done` gets the first refusal.
Account::Done orRefusal(const Value& refusal, Account::Done done) {
    return [refusal, done = std::move(done)](bool heard, const Value& login) {
        done(heard, heard && !Account::agrees(login) ? refusal : login);
    };
}

}  // namespace

// The signature covers all values in the order of the query. The address contains a password, so it is never logged.
void Account::askPlatform(const char* path, Query query, Done done) {
    query.emplace_back("source", versionConfig().userPlatformSource);
    query.emplace_back("timestamp", std::to_string(g_clock->getCurServerTime()));
    std::string signature, address = versionConfig().userPlatformHost + path + "?";
    for (const auto& [name, value] : query) {
        signature += value;
        address += std::string(name) + "=" + host::percentEncode(value) + "&";
    }
    address += "skey=" + host::sha1(signature + versionConfig().userPlatformSignKey);
    ask(address, {}, reading(std::move(done)));
}

Account::Done Account::userPlatformVerify(std::string password, Done done) {
    return [this, password = std::move(password), done = std::move(done)](bool result, const Value& platform) {
        if (!agrees(platform)) return done(result, platform);
        setToken(platform["user_token"].text());
        setUserPlatformAccount(platform["user_account"].text());
        // The platform made up the password of a quick account and sends it.
        const std::string secret = password.empty() ? platform["password"].text() : password;
        doVerfityUid("qirv", [this, secret, done](bool answered, const Value& data) {
            if (agrees(data)) {
                saveUserInfo({getUserPlatformUid(), getUserPlatformAccount(), secret});
                saveToFile();
            }
            // The account exists even when its first login has failed.
            done(answered, answered ? data : toValue("userPlatformVerifyError"));
        });
    };
}

void Account::userPlatformRegist(const std::string& name, const std::string& password, Done done) {
    constexpr const char* isRegistered = "1003";
    const auto answered = [=, this, done = std::move(done)](bool result, const Value& platform) {
        const std::string before = std::exchange(*unanswered, result ? "" : trimmed(name));
        if (platform["message"].text() != isRegistered || before != trimmed(name))
            return userPlatformVerify(password, done)(result, platform);
        // The name is taken, perhaps by this player's own registration whose answer was lost. Then the password is
        // right.
        userPlatformLogin(name, password, orRefusal(platform, done));
    };
    adviseBefore([=, this] {
        askPlatform("/auth/register/", {{"user_account", trimmed(name)}, {"password", encoded(password)}}, answered);
    });
}

void Account::userPlatformRegisterQuick(Done done) {
    adviseBefore(
        [this, done = std::move(done)] { askPlatform("/auth/registerQuick.php", {}, userPlatformVerify({}, done)); });
}

void Account::userPlatformLogin(const std::string& name, const std::string& password, Done done) {
    askPlatform("/auth/login.php", {{"user_account", trimmed(name)}, {"password", encoded(password)}},
                userPlatformVerify(password, std::move(done)));
}

Account::Done Account::unlessRenamed(const std::string& newName, const std::string& newPassword, Done done) {
    constexpr const char* isUnknown = "1001";
    return [=, this, done = std::move(done)](bool result, const Value& platform) {
        if (platform["message"].text() != isUnknown) return done(result, platform);
        userPlatformLogin(newName, newPassword, orRefusal(platform, done));
    };
}

void Account::renameSaved(const std::string& name, const std::string& newName, const std::string& newPassword) {
    const auto rename = [&](SavedAccount& account) {
        account.user_account = newName;
        account.password = newPassword;
    };
    if (saved_.lastLoginAccount.user_account == name) rename(saved_.lastLoginAccount);
    const auto found =
        std::ranges::find(saved_.accountList, name, [](auto& entry) { return entry.second.user_account; });
    if (found == saved_.accountList.end()) return;
    rename(found->second);
    saveToFile();
}

void Account::userPlatformBind(const std::string& name, const std::string& password, const std::string& newName,
                               const std::string& newPassword, Done done) {
    const std::string from = trimmed(name), to = trimmed(newName);
    const auto answered = [=, this, done = std::move(done)](bool result, const Value& data) {
        if (agrees(data)) {
            setUserPlatformAccount(data["user_account"].text(to));
            renameSaved(from, to, newPassword);
        }
        done(result, data);
    };
    askPlatform("/auth/bindEmail/",
                {{"user_account", from},
                 {"password", encoded(password)},
                 {"user_account_new", to},
                 {"password_new", encoded(newPassword)}},
                unlessRenamed(to, newPassword, answered));
}

void Account::userPlatformMobileBind(const std::string& name, const std::string& password, int countryCode,
                                     const std::string& newName, const std::string& newPassword, Done done) {
    const std::string from = trimmed(name);
    const auto answered = [=, this, done = std::move(done)](bool result, const Value& data) {
        if (agrees(data)) {
            setUserPlatformAccount(newName);
            renameSaved(from, newName, newPassword);
        }
        done(result, data);
    };
    askPlatform("/mobileauth/bindMobile/",
                {{"user_account", from},
                 {"country_code", std::to_string(countryCode)},
                 {"password", encoded(password)},
                 {"user_account_new", newName},
                 {"password_new", encoded(newPassword)}},
                unlessRenamed(newName, newPassword, answered));
}

void Account::userPlatformMobileGetVerification(const std::string& phone, int countryCode, Done done) {
    const std::string number = trimmed(phone);
    askPlatform("/mobileauth/getVerification/",
                {{"user_account", number}, {"country_code", std::to_string(countryCode)}},
                [this, number, done = std::move(done)](bool result, const Value& data) {
                    if (agrees(data)) passcodeTimes_[number] = g_clock->getCurServerTime();
                    done(result, data);
                });
}

void Account::userPlatformMobileVerify(const std::string& phone, int countryCode, const std::string& code, Done done) {
    askPlatform("/mobileauth/verify/",
                {{"user_account", trimmed(phone)},
                 {"country_code", std::to_string(countryCode)},
                 {"password_code", trimmed(code)}},
                std::move(done));
}

std::int64_t Account::getNextPasscodeTime(const std::string& phone) const {
    const auto sent = passcodeTimes_.find(phone);
    // The clock is corrected by the first request to a game server. A time from before that may lie in the future; it
    // is ignored.
    const bool counts = sent != passcodeTimes_.end() && sent->second <= g_clock->getCurServerTime();
    return codePause + (counts ? sent->second : 0);
}

// The text for a refusal. The platform sends a code; the login server sends a code, a text or nothing.
std::string Account::refusalText(const Value& data) {
    const std::string message = data["message"].text();
    if (!isDigits(message)) return message;
    constexpr const char* loginFailed = "1004";
    return g_tr_original("userPlatform_" + (message.empty() ? loginFailed : message))
        .value_or(g_tr("msgBox_unknowError") + message);
}

// ---- rules for names, passwords and numbers

bool Account::isRightTel(std::string_view text, int countryCode) {
    const std::size_t digits = countryCode == 886 ? 9 : countryCode == 852 || countryCode == 853 ? 8 : 11;
    return text.size() == digits && isDigits(text);
}

bool Account::isRightPassword(std::string_view text) {
    const auto letters = std::ranges::count_if(text, [](char byte) { return (byte & 0xc0) != 0x80; });
    return letters >= 6 && letters <= 15;
}

bool Account::isRightEmail(std::string_view text) {
    const std::size_t at = text.find('@');
    if (text.size() < 6 || at == text.npos || !isRightMailbox(text.substr(0, at))) return false;
    const std::string_view domain = text.substr(at + 1);
    const auto dots = std::ranges::count(domain, '.');
    return dots >= 1 && dots <= 3 && domain.front() != '.' && domain.back() != '.' &&
           domain.find("..") == domain.npos && domain.find('@') == domain.npos;
}
