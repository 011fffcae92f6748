#include <gtest/gtest.h>

#include "core/sceneManager.h"
#include "game/login/AccountManagerLayer.h"
#include "game/login/LoginInputLayer.h"
#include "game/login/RegistInfoInputLayer.h"
#include "host/clock.h"
#include "stage/text_input.h"
#include "tests/game/login.h"

namespace account_windows_test {

constexpr const char* phone = "13800000001";

// The login scene without its own window, and one of the account windows.
template <class Window, class... Args>
void open(Play& play, Args... args) {
    // Tests may open several windows in turn, and many control names recur, so the layer is
    // emptied first to let find() and tap() meet the new window.
    g_sceneManager->clearRoot(SceneManager::webView);
    g_sceneManager->addNodeForUI(std::make_shared<Window>(args...));
    play.wait(0.2);
}

// The row is looked up first because field names repeat: TextField_1 exists in both Panel_1 and
// Panel_2.
void typeIn(Play& play, const char* row, const char* field, const char* text) {
    play.find(row)->get<stage::EditBox>(field).setText(text);
}

// Reads the code from the server's records, under the number as typed without a country prefix.
// Call it after btn_send has been tapped for that number.
std::string codeSentTo(Play& play, const char* number) {
    return play.server.shared["phoneCodes"][number]["code"].get<std::string>();
}

// Expects the mail tab to be selected already. The password secret1 is the one that later sign-ins
// have to repeat.
void fillInMail(Play& play, const char* mail) {
    typeIn(play, "Panel_1", "TextField_1", mail);
    typeIn(play, "bg_input_4", "TextField_4", "secret1");
    play.type("TextField_3", "secret1").tap("btn_register").wait(0.2);
}

void registerByMail(Play& play, const char* mail) {
    open<RegistInfoInputLayer>(play);
    play.tap("btn_tab_2");
    fillInMail(play, mail);
}

// The list is keyed by uid, so a name can be found only by going through the entries.
bool ownsName(const std::string& name) {
    for (const auto& [uid, account] : g_Account->getUserConfig().accountList)
        if (account.user_account == name) return true;
    return false;
}

TEST(Registration, MakesAnAccountForAPhone) {
    Play play;
    int successes = 0;
    open<RegistInfoInputLayer>(play, [&] { ++successes; });
    typeIn(play, "Panel_2", "TextField_1", phone);
    play.tap("btn_send").wait(0.2);
    EXPECT_TRUE(play.sees("(60s)"));

    // A wrong code comes first: the window must stay open, keep the callback silent and accept the
    // right code afterwards.
    typeIn(play, "bg_input_2", "TextField_2", "1");
    play.type("TextField_3", "secret1").tap("btn_register").wait(0.2);
    EXPECT_TRUE(play.sees("验证码不正确"));
    EXPECT_EQ(successes, 0);

    typeIn(play, "bg_input_2", "TextField_2", codeSentTo(play, phone).c_str());
    play.tap("btn_register").wait(0.3);
    EXPECT_EQ(successes, 1);
    EXPECT_FALSE(play.shows("btn_register"));
    EXPECT_TRUE(ownsName(phone));
    EXPECT_FALSE(g_Account->getUserPlatformUid().empty());
}

TEST(Registration, WaitsAMinuteBetweenTwoCodes) {
    Play play;
    open<RegistInfoInputLayer>(play);
    typeIn(play, "Panel_2", "TextField_1", phone);
    const auto& send = dynamic_cast<stage::Button&>(*play.find("btn_send"));
    // The two checks lie on either side of the minute: 58 seconds after the tap the button is
    // still disabled, at 62 it is enabled.
    play.tap("btn_send").wait(58);
    EXPECT_FALSE(send.enabled());
    play.wait(4);
    EXPECT_TRUE(send.enabled());

    play.tap("btn_send").wait(1);
    EXPECT_FALSE(send.enabled());
    constexpr double hour = 3600;
    // Setting the clock back during the countdown would leave a plain end time three hours and a
    // minute away, so the button has to notice the jump.
    host::clock::advance(-3 * hour);
    play.wait(1.1);
    EXPECT_TRUE(send.enabled()) << "a clock that was put right makes nobody wait for hours";
}

TEST(Registration, VerifiesANumberOncePerCountry) {
    constexpr const char* number = "61234567";
    enum { hongKong = 1, macau };
    Play play;
    open<RegistInfoInputLayer>(play);
    const auto chooseCountry = [&](int row) { play.tap("Panel_dianji"), tapRow(play, "codes", row); };
    chooseCountry(hongKong);
    typeIn(play, "Panel_2", "TextField_1", number);
    play.tap("btn_send").wait(0.2);
    typeIn(play, "bg_input_2", "TextField_2", codeSentTo(play, number).c_str());
    // The code is right but binding the number fails, which leaves an account made and a number
    // verified without the two being joined.
    play.server.misbehave({.path = "bindMobile", .kind = standin::World::Mischief::noCode});
    play.type("TextField_3", "secret1").tap("btn_register").wait(0.3);

    // From here the code field holds a wrong code. Macau must refuse it, while Hong Kong accepts
    // the number because that pair was verified in the first try.
    typeIn(play, "bg_input_2", "TextField_2", "1");
    chooseCountry(macau);
    play.tap("btn_register").wait(0.3);
    EXPECT_FALSE(ownsName(number));
    chooseCountry(hongKong);
    play.tap("btn_register").wait(0.3);
    EXPECT_TRUE(ownsName(number));
    EXPECT_EQ(g_Account->getUserConfig().accountList.size(), 1u) << "the account of the first try was bound";
}

TEST(Registration, SaysBelowTheFieldWhatIsWrong) {
    Play play;
    open<RegistInfoInputLayer>(play);
    // Ten digits, one fewer than the valid number used elsewhere, so the tap is answered with the
    // message at once.
    typeIn(play, "Panel_2", "TextField_1", "1380000000");
    play.tap("btn_send");
    EXPECT_TRUE(play.sees("手机号码有误"));

    play.tap("btn_tab_2");
    EXPECT_FALSE(play.sees("手机号码有误"));
    struct Case {
        const char *mail, *password, *again, *says;
    };
    // The rows follow the order of the checks: each gets past the faults of the rows before it and
    // stops at its own. For instance, "short" has five characters, one below the minimum of six.
    for (const Case& c : {Case{"nobody", "secret1", "secret1", "邮箱地址有误"},
                          {"a@example.org", "", "", "请输入密码"},
                          {"a@example.org", "short", "short", "密码为6至15位"},
                          {"a@example.org", "secret1", "", "请再输入一次密码"},
                          {"a@example.org", "secret1", "secret2", "两次输入的密码不一致"}}) {
        typeIn(play, "Panel_1", "TextField_1", c.mail);
        typeIn(play, "bg_input_4", "TextField_4", c.password);
        play.type("TextField_3", c.again).tap("btn_register");
        EXPECT_TRUE(play.sees(c.says)) << c.mail << c.password << c.again;
    }
    // The tap gives the field the input, and typed() then delivers a character as the keyboard
    // would, which has to clear the message.
    play.tap("TextField_3").wait(0.1);
    stage::textInput::typed()("1");
    EXPECT_FALSE(play.sees("两次输入的密码不一致")) << "it is being corrected";
    EXPECT_TRUE(g_Account->getUserConfig().accountList.empty());
}

TEST(Registration, KeepsAPasswordOutOfTheOtherTabsField) {
    Play play;
    open<RegistInfoInputLayer>(play);
    // Both tabs share this one field: it holds the password on the phone tab and its repetition on
    // the mail tab. The reference therefore stays good across the switches.
    const auto& field = dynamic_cast<const stage::EditBox&>(*play.type("TextField_3", "secret1").find("TextField_3"));
    for (const char* tab : {"btn_tab_2", "btn_tab_1"}) {
        play.tap(tab);
        EXPECT_EQ(field.text(), "") << tab;
        // Refills the field so that the switch back has something to clear as well.
        play.type("TextField_3", "secret2");
    }
}

TEST(Registration, SucceedsThoughTheFirstLoginFails) {
    Play play;
    // The account is made, but the login that follows gets an empty answer. Success is still
    // reported, and only the uid is lacking.
    play.server.misbehave({.path = "login_server/login", .kind = standin::World::Mischief::empty});
    registerByMail(play, "lord@example.org");
    EXPECT_TRUE(play.sees("账号注册成功"));
    EXPECT_TRUE(g_Account->getUserPlatformUid().empty());
}

TEST(LoginInput, SignsInByNameAndPassword) {
    Play play;
    registerByMail(play, "lord@example.org");
    // Registering has signed the player in, so without this logout the uid check at the end would
    // prove nothing.
    g_Account->sdkLogout();

    bool done = false;
    open<LoginInputLayer>(play, [&] { done = true; });
    EXPECT_FALSE(play.shows("btn_usercode")) << "without a password nobody plays by user code";
    play.type("TextField_1", "lord@example.org").type("TextField_3", "secret2").tap("btn_register").wait(0.2);
    EXPECT_TRUE(play.sees("密码输入错误"));
    EXPECT_FALSE(done);
    play.type("TextField_3", "secret1").tap("btn_register").wait(0.2);
    EXPECT_TRUE(done);
    EXPECT_FALSE(g_Account->getUserPlatformUid().empty());
}

TEST(AccountManager, SignsInAgainAndForgetsWhatIsDeleted) {
    Play play;
    registerByMail(play, "one@example.org");
    registerByMail(play, "two@example.org");
    SavedAccounts& saved = g_Account->getUserConfig();
    ASSERT_EQ(saved.accountList.size(), 2u);
    // Marks the first entry as last used, so that deleting it also shows whether lastLoginAccount
    // moves on to the remaining account.
    saved.lastLoginAccount = saved.accountList.begin()->second;

    open<AccountManagerLayer>(play);
    // Opening the manager ends the session that the registration had left behind.
    EXPECT_TRUE(g_Account->getUserPlatformUid().empty());
    EXPECT_TRUE(play.sees("one@example.org"));
    play.tap("bg_input_1");
    const auto& rows = dynamic_cast<stage::ListView&>(*play.find("accounts"));
    const stage::Node& cross = rows.row(0)->get("btn_delete");
    // Taps by position, because btn_delete occurs in more than one row and a lookup by name could
    // meet the wrong one.
    play.tapAt(cross.toWorld({cross.width() / 2, cross.height() / 2}));
    EXPECT_FALSE(ownsName("one@example.org"));
    EXPECT_EQ(saved.lastLoginAccount.user_account, "two@example.org");

    play.tapAt({5, 5}).tap("btn_2").wait(0.2);
    EXPECT_FALSE(play.shows("btn_2"));
    EXPECT_FALSE(g_Account->getUserPlatformUid().empty());
}

TEST(AccountManager, OffersAnAccountThatWasJustMade) {
    Play play;
    saveAnAccount(play, "one@example.org");
    open<AccountManagerLayer>(play);
    play.tap("btn_3").tap("btn_tab_2");
    fillInMail(play, "two@example.org");
    // No account is chosen from the list before this tap, so the new one must already be the one
    // on offer.
    play.tap("btn_2").wait(0.2);
    EXPECT_EQ(g_Account->getUserPlatformAccount(), "two@example.org");
}

TEST(AccountManager, ClosesWhenTheLastAccountIsDeleted) {
    Play play;
    signIn(play);
    play.tap("Button_manage").tap("bg_input_1").tap("btn_delete");
    EXPECT_FALSE(play.shows("bg_input_1"));
    EXPECT_FALSE(play.shows("btn_login"));
    EXPECT_TRUE(play.sees("注册账号"));
}

TEST(AccountManager, SaysWhenTheSavedPasswordIsWrong) {
    Play play;
    registerByMail(play, "one@example.org");
    // Changes just the saved copy. The server still knows secret1, so signing in with the saved
    // password fails and the window stays.
    g_Account->getUserConfig().accountList.begin()->second.password = "secret0";
    open<AccountManagerLayer>(play);
    play.tap("btn_2").wait(0.2);
    EXPECT_TRUE(play.sees("密码输入错误"));
    EXPECT_TRUE(play.shows("btn_2"));
}

TEST(AccountManager, BindsAnAccountThatThePlatformMadeUp) {
    Play play;
    g_Account->userPlatformRegisterQuick([](bool, const Value&) {});
    play.wait(0.2);
    open<AccountManagerLayer>(play);
    play.tap("bg_input_1").tap("btn_delete");
    EXPECT_TRUE(play.sees("临时账号")) << "deleting it loses it, so the player is asked";
    play.wait(0.5).tap("btn_cancel").tapAt({5, 5});

    play.tap("btn_3").tap("btn_tab_2");
    fillInMail(play, "lord@example.org");
    // One entry, not two: the mail address was bound to the existing account instead of making
    // another.
    EXPECT_EQ(g_Account->getUserConfig().accountList.size(), 1u);
    EXPECT_TRUE(ownsName("lord@example.org"));
    EXPECT_TRUE(play.sees("lord@example.org"));
}

}  // namespace account_windows_test
