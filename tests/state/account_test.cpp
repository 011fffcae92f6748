#include "state/Account.h"

#include <gtest/gtest.h>

#include "core/localization.h"
#include "core/saveCache.h"
#include "host/files.h"
#include "tests/play/package.h"
#include "tests/play/play.h"

namespace account_test {

using Operation = std::function<void(Account::Done)>;

// The platform's answer: its status, or the reason for a refusal.
std::string outcome(Play& play, const Operation& operation) {
    // Stays "none" if no answer arrives within the wait or the operation reports a failure.
    // Otherwise it becomes "success" or the platform's message, such as "1003".
    std::string answer = "none";
    operation([&](bool result, const Value& data) {
        if (result) answer = data["status"].text() == "success" ? "success" : data["message"].text();
    });
    play.wait(0.1);
    return answer;
}

std::string registerLord(Play& play, const std::string& name = "lord@example.org") {
    // The spaces around the name are there on purpose: the tests expect it to be saved and known
    // without them.
    return outcome(play, [&](auto done) { g_Account->userPlatformRegist(" " + name + " ", "secret1", done); });
}

// The tests read, damage and delete this file directly, behind the back of the running client.
host::files::Path store() { return host::files::writable() / "user_account"; }

TEST(Account, StaysOnThisDeviceUnreadableToOthers) {
    Play play;
    EXPECT_TRUE(g_Account->getUserConfig().accountList.empty());
    EXPECT_EQ(registerLord(play), "success");
    EXPECT_EQ(g_Account->getTargetAreaTag(), "target_area_88001_qirv");
    g_Account->getUserConfig().lastServerId = 2;
    // The server was changed in memory only, through the reference from getUserConfig, so it has
    // to be saved before the restart.
    g_Account->saveToFile();
    const std::string text = host::files::readFile(store()).value();
    // Neither the password, the start of the address nor the uid may be found in the file as plain
    // text.
    for (const char* secret : {"secret1", "lord@", "88001"}) EXPECT_EQ(text.find(secret), text.npos);

    play.restart();
    const SavedAccounts& saved = g_Account->getUserConfig();
    ASSERT_TRUE(saved.accountList.contains("88001"));
    EXPECT_EQ(saved.accountList.at("88001").user_account, "lord@example.org");
    EXPECT_EQ(saved.accountList.at("88001").password, "secret1");
    EXPECT_EQ(saved.lastServerId, 2);
    EXPECT_EQ(g_Account->getUserPlatformUid(), "") << "nobody is signed in by itself";
}

TEST(Account, BelongsToThePlayerThoughTheAnswerToItsRegistrationWasLost) {
    Play play;
    // The request reaches the platform and the account is made, but the client never hears of it.
    play.server.misbehave({.path = "auth/register", .kind = standin::World::Mischief::cut});
    EXPECT_EQ(registerLord(play), "none");
    // The same name and password again: the platform takes this as the same player asking once
    // more and hands over the account.
    EXPECT_EQ(registerLord(play), "success");
    EXPECT_EQ(g_Account->getUserPlatformAccount(), "lord@example.org");
    // The last answer did arrive, so a third attempt is an ordinary repeat and is refused.
    EXPECT_EQ(registerLord(play), "1003") << "an address that was registered before is taken";

    play.server.misbehave({.path = "auth/register", .kind = standin::World::Mischief::cut});
    // Another password is no proof of owning the account, so even after a lost answer the address
    // stays taken.
    const auto registerAnew = [](auto done) { g_Account->userPlatformRegist("lord@example.org", "another", done); };
    EXPECT_EQ(outcome(play, registerAnew), "none");
    EXPECT_EQ(outcome(play, registerAnew), "1003") << "and so is another's";
}

TEST(Account, HasItsNewNameThoughTheAnswerWasLost) {
    Play play;
    EXPECT_EQ(outcome(play, [](auto done) { g_Account->userPlatformRegisterQuick(done); }), "success");
    // A copy from before the renaming, because the entry in the list changes later while the old
    // name and password are still needed.
    const SavedAccount quick = g_Account->getUserConfig().accountList.at(g_Account->getUserPlatformUid());
    const auto giveName = [&](auto done) {
        g_Account->userPlatformBind(quick.user_account, quick.password, "lord@example.org", "secret3", done);
    };
    play.server.misbehave({.path = "auth/bindEmail", .kind = standin::World::Mischief::cut});
    // The platform has already renamed the account here, while the client still holds the old
    // name.
    EXPECT_EQ(outcome(play, giveName), "none");
    // The repeat sends the old name and password, which no longer fit the account, and has to
    // succeed all the same. The entry under the same uid then takes the new ones.
    EXPECT_EQ(outcome(play, giveName), "success");
    const SavedAccount& saved = g_Account->getUserConfig().accountList.at(quick.uid);
    EXPECT_EQ(saved.user_account, "lord@example.org");
    EXPECT_EQ(saved.password, "secret3");
}

TEST(Account, KeepsAStoreThatItCannotRead) {
    Play play;
    registerLord(play);
    const std::string whole = host::files::readFile(store()).value();
    // Three different contents that can't be read as a store. The endings are those under which
    // the client is expected to put them aside, in this order.
    const std::pair<const char*, std::string> files[] = {
        {".broken", whole.substr(0, whole.size() / 2)}, {".broken2", "{}__FILE_SAVED__"}, {".broken3", ""}};
    for (const auto& [ending, broken] : files) {
        host::files::writeWhole(store(), broken);
        // The client reads the store as it starts, so each damaged file needs a restart of its
        // own.
        play.restart();
        EXPECT_TRUE(g_Account->getUserConfig().accountList.empty());
    }
    // Checked only after all three restarts, which shows that a later damaged file did not replace
    // an earlier one.
    for (const auto& [ending, broken] : files)
        EXPECT_EQ(host::files::readFile(store().string() + ending), broken) << ending;
    // Making a new account is the moment when the player is told that older ones could not be
    // read.
    g_Account->userPlatformRegisterQuick([](auto...) {});
    EXPECT_TRUE(play.sees(g_tr("accountsUnread")));
}

TEST(Account, WaitsForAKeyThatItCannotRead) {
    Play play;
    registerLord(play);
    const std::string whole = host::files::readFile(store()).value();
    const auto key = host::files::writable() / "key", away = host::files::writable() / "key.away";
    // The store itself stays whole. Only the key is moved away, so the accounts can be read again
    // once it is back.
    std::filesystem::rename(key, away);
    std::filesystem::create_directory(key);  // exists but can't be read
    play.restart();
    EXPECT_TRUE(g_Account->getUserConfig().accountList.empty());

    // An account that can't be saved is made only if the player still wants it.
    g_Account->userPlatformRegisterQuick([](auto...) {});
    EXPECT_TRUE(play.wait(1).sees(g_tr("accountsUnsaved")));
    // Nothing is made while the question is open. After the tap the account exists in memory, but
    // the store keeps its old bytes, since writing it now would destroy accounts that the key can
    // still open.
    EXPECT_TRUE(g_Account->getUserConfig().accountList.empty());
    play.tap("btn_ok2").wait(1);
    EXPECT_TRUE(g_Account->getUserConfig().accountList.contains("88002"));
    EXPECT_EQ(host::files::readFile(store()), whole);

    // The directory has to go first, because a file can't be renamed onto it.
    std::filesystem::remove(key);
    std::filesystem::rename(away, key);
    play.restart();
    EXPECT_TRUE(g_Account->getUserConfig().accountList.contains("88001"));
}

TEST(Account, KeepsWhatAnotherClientSavesMeanwhile) {
    Play play;
    for (const char* uid : {"1", "2", "3"}) g_Account->saveUserInfo({uid, "lord", "secret"});
    g_Account->saveToFile();
    // A second client on the same store. It reads accounts 1, 2 and 3, and g_Account hears nothing
    // of its changes until it saves.
    Account other;
    other.saveUserInfo({"4", "quick", "known to nobody"});
    other.removeUserInfo("1");
    other.getUserConfig().lastServerId = 7;
    other.saveToFile();
    g_Account->saveUserInfo({"2", "renamed", "secret"});
    g_Account->saveUserInfo({"5", "lord", "secret"});
    g_Account->removeUserInfo("3");
    // Saving merges both sides. The store holds 2, 3 and 4 after the other client; g_Account
    // renames 2, adds 5 and removes 3, which leaves 2, 4 and 5. Account 1 must not come back,
    // though g_Account still had it.
    g_Account->saveToFile();

    const SavedAccounts together = Account().getUserConfig();
    // Without the file, the second save can write only what g_Account has in memory, so this shows
    // that it also took over the other client's changes.
    std::filesystem::remove(store());
    g_Account->saveToFile();
    for (const SavedAccounts& saved : {together, Account().getUserConfig()}) {
        std::string names;
        // The expected text relies on the list being ordered by uid.
        for (const auto& [uid, account] : saved.accountList) names += uid + " " + account.user_account + ", ";
        EXPECT_EQ(names, "2 renamed, 4 quick, 5 lord, ");
        EXPECT_EQ(saved.lastServerId, 7);
    }
}

TEST(Account, IsMadeProvedAndRenamedByThePlatform) {
    Play play;
    EXPECT_EQ(registerLord(play), "success");
    EXPECT_EQ(registerLord(play), "1003");
    const auto login = [&](const char* name, const char* password) {
        return outcome(play, [&](auto done) { g_Account->userPlatformLogin(name, password, done); });
    };
    // The platform tells the two failures apart: 1001 for an unknown name, 1002 for a wrong
    // password.
    EXPECT_EQ(login("nobody", "secret1"), "1001");
    EXPECT_EQ(login("lord@example.org", "secret2"), "1002");

    EXPECT_EQ(outcome(play, [](auto done) { g_Account->userPlatformRegisterQuick(done); }), "success");
    const SavedAccount quick = g_Account->getUserConfig().accountList.at(g_Account->getUserPlatformUid());
    EXPECT_FALSE(quick.password.empty());
    // The account is now held in two places, the list and the last login, and the renaming has to
    // reach both.
    g_Account->getUserConfig().lastLoginAccount = quick;
    EXPECT_EQ(outcome(play,
                      [&](auto done) {
                          g_Account->userPlatformBind(quick.user_account, quick.password, "new@example.org", "secret3",
                                                      done);
                      }),
              "success");
    for (const SavedAccount& account :
         {g_Account->getUserConfig().accountList.at(quick.uid), g_Account->getUserConfig().lastLoginAccount}) {
        EXPECT_EQ(account.user_account, "new@example.org");
        EXPECT_EQ(account.password, "secret3");
    }
    EXPECT_EQ(login("new@example.org", "secret3"), "success");
}

TEST(Account, SendsNoPasswordToAnotherMachineInTheClear) {
    Package package;
    // Plain http is accepted for this machine and https for any other. The answer 1001 proves that
    // the request got through, as nobody has an account; "none" means that it was not sent.
    for (const auto& [host, answer] : {std::pair{"http://127.0.0.1:7451/account", "1001"},
                                       {"https://platform.example.org/account", "1001"},
                                       {"http://platform.example.org/account", "none"}}) {
        package.settings.userPlatformHost = host;
        Play play;
        EXPECT_EQ(outcome(play, [](auto done) { g_Account->userPlatformLogin("nobody", "secret1", done); }), answer);
        // The player sees the network error exactly when no answer came.
        EXPECT_EQ(play.sees(g_tr("msgBox_netError")), answer == std::string("none")) << host;
    }
}

TEST(Account, TellsWhatMayBeTyped) {
    // The code decides what is right: 86 takes 11 digits, while the same 8 digits are right for
    // 852 and 853 and wrong for 1.
    for (const auto& [text, code, right] : {std::tuple{"13800000001", 86, true},
                                            {"1380000000", 86, false},
                                            {"1380000000x", 86, false},
                                            {"912345678", 886, true},
                                            {"61234567", 852, true},
                                            {"61234567", 853, true},
                                            {"61234567", 1, false}})
        EXPECT_EQ(Account::isRightTel(text, code), right) << text << " " << code;

    // From 6 to 15 characters, counted as characters and not as bytes: the six Chinese ones take
    // 18 bytes in UTF-8 and are still right.
    for (const auto& [text, right] : {std::pair{"12345", false},
                                      {"123456", true},
                                      {"123456789012345", true},
                                      {"1234567890123456", false},
                                      {"一二三四五六", true}})
        EXPECT_EQ(Account::isRightPassword(text), right) << text;

    // Before the @ there must be at least two characters and no dot in front, though dots may
    // repeat there. After it come two to four parts with none of them empty, so a.b.c.d is right
    // and a.b.c.d.e is not.
    for (const auto& [text, right] : {std::pair{"ab@c.d", true},
                                      {"a@c.d", false},
                                      {"ab@cde", false},
                                      {"a..b.@c.d", true},
                                      {".ab@c.d", false},
                                      {"ab@.c.d", false},
                                      {"ab@c.d.", false},
                                      {"ab@c..d", false},
                                      {"ab@a.b.c.d", true},
                                      {"ab@a.b.c.d.e", false},
                                      {"ab@c.d@e", false},
                                      {"ab@", false},
                                      {"abcdef", false}})
        EXPECT_EQ(Account::isRightEmail(text), right) << text;

    // Refused for its leading dot under the default region, and accepted below once the region has
    // changed. A space is refused in both.
    EXPECT_FALSE(Account::isRightEmail(".a-b@c.d"));
    Package package;
    package.settings.region = "ja";  // this region has fewer rules for e-mail addresses
    EXPECT_TRUE(Account::isRightEmail(".a-b@c.d"));
    EXPECT_FALSE(Account::isRightEmail("a b@c.d"));
}

}  // namespace account_test
