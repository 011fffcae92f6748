#include "game/login/LoginLayer.h"

#include <gtest/gtest.h>

#include "core/gameManager.h"
#include "core/localization.h"
#include "core/saveCache.h"
#include "doors/login.h"
#include "tests/game/login.h"
#include "tests/play/network.h"
#include "tests/play/package.h"

namespace login_test {

using Mischief = standin::World::Mischief;

// Requests whose address contains `path` get this text; all others get the stand-in's answer.
void answerWith(Play& play, std::string path, std::string text) {
    // `path` and `text` are copied because requests arrive after this function has returned;
    // `play` is held by reference and must live as long as requests are sent. The replaced answer
    // counts as delivered, with status 200, so what is tested is how its text is read.
    host::http::playNetwork([&play, path, text](const host::http::Post& post) -> host::http::Played {
        if (post.address.find(path) == std::string::npos) return answer(play.server, post);
        return {{.ok = true, .text = text, .status = 200}};
    });
}

TEST(Login, BeginsWithTheHealthAdviceOnceInItsRegion) {
    // The region is zhtw while `Play` is built and zhcn afterwards, so the first login scene under
    // zhcn is the one opened below.
    Package package;
    package.settings.region = "zhtw";
    Play play;
    package.settings.region = "zhcn";
    g_sceneManager->setScene(sceneMode::login);
    // At 3.5 seconds the advice still holds back taps and the announcement; a second later it has
    // gone. When the scene opens again, the announcement is there within 0.2 seconds, so the
    // advice was not repeated.
    play.wait(3.5).tap("bg_select_server");
    EXPECT_FALSE(play.shows("ListView_left")) << "nothing can be touched meanwhile";
    EXPECT_FALSE(play.shows("btn_confirm"));
    EXPECT_TRUE(play.wait(1).shows("btn_confirm"));

    g_sceneManager->setScene(sceneMode::login);
    EXPECT_TRUE(play.wait(0.2).shows("btn_confirm"));
}

TEST(Login, OffersRegistrationToAPlayerWithoutAnAccount) {
    Play play;
    openLogin(play);
    EXPECT_FALSE(play.shows("btn_login"));
    play.tap("btn_1").wait(0.3).tap("btn_tab_2");
    // Looked up below its panel, because the name TextField_1 is used in Panel_1 and in Panel_2.
    play.find("Panel_1")->get<stage::EditBox>("TextField_1").setText("lord@example.org");
    play.find("bg_input_4")->get<stage::EditBox>("TextField_4").setText("secret1");
    play.type("TextField_3", "secret1").tap("btn_register").wait(0.3);
    EXPECT_TRUE(play.shows("btn_login"));
    EXPECT_TRUE(play.sees("函谷关"));

    play.tap("btn_login").wait(0.5);
    EXPECT_TRUE(isIn(sceneMode::cg));
    const standin::Json& sent = play.server.last("common/checkPlayer");
    EXPECT_EQ(sent["uuid"], "88001_qirv");
    EXPECT_EQ(sent["download_channel"], "qirv_cn");
    // The text "null", not an empty JSON value.
    EXPECT_EQ(sent["af_uid"], "null");
    EXPECT_FALSE(g_session->loginHashCode.empty());
}

TEST(Login, ShowsThePhoneNumberOfANewAccount) {
    constexpr const char* phone = "13800000001";
    Play play;
    openLogin(play);
    play.tap("btn_1").wait(0.3);
    play.find("Panel_2")->get<stage::EditBox>("TextField_1").setText(phone);
    play.tap("btn_send").wait(0.2);
    // The code exists once btn_send has been answered, and the test reads it from the server's
    // store in place of a phone message.
    const auto code = play.server.shared["phoneCodes"][phone]["code"].get<std::string>();
    play.find("bg_input_2")->get<stage::EditBox>("TextField_2").setText(code);
    play.type("TextField_3", "secret1").tap("btn_register").wait(0.3);
    EXPECT_TRUE(play.sees(phone));
}

TEST(Login, OffersANewcomerTheServerWithGiftsForNewcomers) {
    Play play([](standin::World& world) { world.onlyNewServers = true; });
    signIn(play);
    EXPECT_TRUE(play.sees("邯郸"));
}

TEST(Login, SignsInTheAccountThatPlayedLast) {
    Play play;
    saveAnAccount(play, "first@example.org");
    saveAnAccount(play, "second@example.org");
    openLogin(play);
    play.tap("btn_1").wait(0.2).tap("bg_input_1");
    // Rows count from zero, so this picks the second account, not the one at the top. After the
    // restart the screen must name the same one.
    tapRow(play, "accounts", 1);
    play.tap("btn_2").wait(0.3).tap("btn_login").wait(0.5);
    EXPECT_TRUE(isIn(sceneMode::cg));

    g_Account->logout();
    play.restart();
    openLogin(play);
    EXPECT_TRUE(play.shows("btn_login")) << "signed in already";
    play.tap("Button_manage").wait(0.2);
    EXPECT_EQ(dynamic_cast<stage::Label&>(*play.find("text_username")).text(), "second@example.org");
    openLogin(play);
    play.wait(5).tap("btn_login").wait(0.5);
    EXPECT_TRUE(isIn(sceneMode::loading)) << "the server knows the lord";
}

TEST(Login, SaysWhyItFailedAndCanBeRepeated) {
    struct Case {
        const char* path;
        Mischief::Kind kind;
        const char* sees;
        // Used by the kinds that carry a number: the code 9996 for getValidCode and the status 500
        // for checkPlayer.
        int number = 0;
    };
    for (const Case& c : {Case{"getServerList", Mischief::cut, "服务器列表加载失败"},
                          {"getServerList", Mischief::notJson, "服务器列表加载失败"},
                          {"getServerList", Mischief::empty, "服务器列表加载失败"},
                          {"getServerList", Mischief::noCode, "服务器列表加载失败"},  // an answer without servers
                          {"getServerList", Mischief::late, "服务器列表加载失败"}}) {
        Play play;
        play.server.misbehave({.path = c.path, .kind = c.kind});
        openLogin(play);
        // A late answer counts as failed only after a long wait; the other kinds fail within the
        // second that openLogin waits.
        if (c.kind == Mischief::late) play.wait(20);
        EXPECT_TRUE(play.sees(c.sees));
        // Closing the message must lead to another try. The announcement button shows that the
        // list has come this time.
        play.wait(0.5).tap("btn_ok").wait(0.5);
        EXPECT_TRUE(play.shows("btn_confirm"));
    }
    for (const Case& c : {Case{"login_server/login", Mischief::cut, "网络连接失败"},
                          {"login_server/login", Mischief::notJson, "网络连接失败"},
                          {"login_server/login", Mischief::noCode, "登录失败，请稍候再试"},
                          {"detect_encrypt", Mischief::cut, "暂时连不上"},
                          {"getValidCode", Mischief::code, "暂时连不上", 9996},
                          {"checkPlayer", Mischief::status, "网络连接失败", 500}}) {
        SCOPED_TRACE(c.path);
        Play play;
        signIn(play);
        // Set after signing in, since that talks to the login server too and would otherwise meet
        // the fault first.
        play.server.misbehave({.path = c.path, .kind = c.kind, .number = c.number});
        play.tap("btn_login").wait(0.5);
        EXPECT_TRUE(play.sees(c.sees));
        EXPECT_TRUE(isIn(sceneMode::login));
        // Not each of these failures shows a dialog with a button.
        if (play.shows("btn_ok")) play.tap("btn_ok");
        play.wait(1).tap("btn_login").wait(0.5);
        EXPECT_TRUE(isIn(sceneMode::login)) << "taps within five seconds count as one";
        // Counted from the first tap, the second comes after about 1.5 seconds and is ignored, and
        // this one after about 6. It is just 4.5 seconds after the second, so an ignored tap must
        // not start the five seconds anew.
        play.wait(4).tap("btn_login").wait(0.5);
        EXPECT_TRUE(isIn(sceneMode::cg));
    }
}

TEST(Login, PacksMessagesWhenTheServerAnswersWithOne) {
    // A line end after the 1 does no harm, but a page that merely contains a 1 must not switch
    // packing on.
    for (const auto& [answer, packs] : {std::pair("1", true), {"1\r\n", true}, {"0\n", false}, {"<html>1", false}}) {
        Play play;
        answerWith(play, "detect_encrypt", answer);
        g_Account->probe({.gameServerHost = g_session->serverHost}, [](bool) {});
        play.wait(0.1);
        EXPECT_EQ(g_session->packsMessages, packs) << answer;
    }
}

TEST(Login, OffersNoServerThatCannotBeEntered) {
    // In turn: no servers, entries that aren't usable objects, a server with nothing but an id and
    // a name, and a text where the list should be. Each must end in the same message as a list
    // that didn't come.
    for (const char* servers : {"[]", "[1, null, {}]", R"([{"id": 1, "name": "无处"}])", R"("none")"}) {
        Play play;
        answerWith(play, "getServerList", R"({"server_list": )" + std::string(servers) + "}");
        openLogin(play);
        EXPECT_TRUE(play.sees("服务器列表加载失败")) << servers;
    }
}

TEST(Login, SaysInWordsWhyAnAccountIsNotSignedIn) {
    struct Case {
        const char *path, *answer, *says;
    };
    // Covers both requests of signing in. A number as the message is turned into words, as 1006 is
    // here, while a text such as 账号已停用 is shown as it came.
    for (const Case& c :
         {Case{"login.php", "{}", "登录失败，请稍候再试"},
          {"login.php", "<html>", "网络连接失败"},
          {"server/login", "{}", "登录失败，请稍候再试"},
          {"server/login", R"({"returnMsg": {"status": "success"}})", "登录失败，请稍候再试"},
          {"server/login", R"({"returnMsg": {"status": "fail", "message": 1006}})", "用户凭证已过期"},
          {"server/login", R"({"returnMsg": {"status": "fail", "message": "账号已停用"}})", "账号已停用"}}) {
        SCOPED_TRACE(c.answer);
        Play play;
        saveAnAccount(play);
        openLogin(play);
        // Comes after the account is saved, because registering needs the server's proper answers.
        answerWith(play, c.path, c.answer);
        signInAgain(play);
        EXPECT_TRUE(play.sees(c.says));
        // This beginning of a text key on the screen would mean that the reason was not put into
        // words. The account itself must stay in the list after a failure.
        EXPECT_FALSE(play.sees("userPlatform_"));
        EXPECT_FALSE(play.shows("btn_login"));
        EXPECT_EQ(g_Account->getUserConfig().accountList.size(), 1u);
    }
}

TEST(Login, RefusesATokenThatTheLoginServerDoesNotKnow) {
    Play play;
    signIn(play);
    // The device keeps its token, but the server no longer knows it. The login must stop there,
    // before getValidCode is asked.
    play.server.shared["tokens"].clear();
    play.tap("btn_login").wait(0.5);
    EXPECT_TRUE(play.sees("verfity fail"));
    EXPECT_EQ(play.server.count("common/getValidCode"), 0);

    // Signs in again with the saved account; the wait of five seconds keeps the second login tap
    // from counting as one with the first.
    play.tap("btn_ok").tap("Button_manage").wait(0.2).tap("btn_2").wait(5).tap("btn_login").wait(0.5);
    EXPECT_TRUE(isIn(sceneMode::cg)) << "the saved password brings a new one";
}

TEST(Login, TellsOfMaintenanceWhenTheServerIsShut) {
    Play play;
    signIn(play);
    constexpr int shut = 3;
    // Changes the saved choice behind the screen's back, so updateView has to follow before the
    // tap.
    g_saveCache->set(g_Account->getTargetAreaTag(), shut);
    LoginLayer::current()->updateView();
    play.tap("btn_login").wait(0.5);
    EXPECT_TRUE(play.sees("渑池正在修缮城墙"));
    EXPECT_TRUE(isIn(sceneMode::login));
}

TEST(Login, EntersTheChosenServer) {
    Play play;
    signIn(play);
    play.tap("bg_select_server").wait(0.2);
    EXPECT_TRUE(play.sees("1-9区")) << "the hidden fourth server doesn't count";
    // Tabs and rows count from zero: tab 1 holds the recommended server and tab 2 the ordinary
    // ones used here.
    const auto chooseRow = [&](int tab, int row) {
        tapRow(play, "ListView_left", tab);
        tapRow(play, "ListView_right", row);
    };
    chooseRow(2, 1);  // is under maintenance
    EXPECT_TRUE(play.sees("渑池正在修缮城墙"));
    play.wait(0.4).tap("btn_ok").tap("btn_1").wait(0.2);

    chooseRow(1, 0);  // the recommended server
    EXPECT_FALSE(play.shows("ListView_left"));
    EXPECT_TRUE(play.sees("邯郸"));
    play.tap("btn_login").wait(0.5);
    EXPECT_TRUE(isIn(sceneMode::cg));
    EXPECT_TRUE(play.server.players.contains("s9/88001_qirv"));
    // Entering uses up the saved choice, which reads as 0 afterwards; the account's settings
    // remember server 9 instead.
    EXPECT_EQ(g_saveCache->number("target_area_88001_qirv"), 0);
    EXPECT_EQ(g_Account->getUserConfig().lastServerId, 9);
}

TEST(Login, OffersTheServerThatWasChosenInTheGame) {
    Play play;
    signIn(play);
    g_sceneManager->addNodeForUI(settingLayer::create());
    play.wait(0.1).tap("Button_3").wait(0.2);
    tapRow(play, "ListView_left", 1);
    tapRow(play, "ListView_right", 0);
    EXPECT_TRUE(play.sees("下次登录时进入该服务器")) << "nothing else changes now";

    // The choice has to outlive a restart, since it takes effect at the next login.
    play.restart();
    openLogin(play);
    signInAgain(play);
    EXPECT_TRUE(play.sees("邯郸"));
}

TEST(Login, ForgetsAChoiceOfServerFromBeforeTheLogin) {
    Play play;
    // Between the two underscores nothing stands where target_area_88001_qirv has the account's
    // number: the choice was saved while nobody was signed in.
    g_saveCache->set("target_area__qirv", 2);
    signIn(play);
    play.tap("btn_login").wait(0.5);
    EXPECT_EQ(g_saveCache->number("target_area__qirv"), 0);
}

TEST(Login, ListsTheLordsOfTheSignedInAccount) {
    Play play;
    signIn(play);
    // This first login creates the lord that the list shows as Lv.1 afterwards.
    play.tap("btn_login").wait(0.5);
    openLogin(play);
    play.tap("bg_select_server").wait(0.2);
    EXPECT_TRUE(play.sees("Lv.1"));

    openLogin(play);
    play.server.misbehave({.path = "getPlayerServerList", .kind = Mischief::cut});
    play.tap("bg_select_server").wait(0.2);
    EXPECT_FALSE(play.sees(g_tr("accountNoRoles"))) << "the list didn't come, so it isn't known whether there are any";

    openLogin(play);
    // Registering makes another account the current one, so the lord of the first must vanish from
    // the list.
    saveAnAccount(play, "other@example.org");
    play.tap("bg_select_server").wait(0.2);
    EXPECT_FALSE(play.sees("Lv.1"));
}

TEST(Login, TakesAUserCodeWhereTheBuildHasAPasswordForIt) {
    Package package;
    package.settings.userCodePassword = "tester01";
    Play play;
    openLogin(play);
    play.tap("btn_2").wait(0.2).tap("bg_input_3_0");
    tapRow(play, "ListView_2", 3);
    // The wrong password is refused on the device, before a request is sent. Half a second later
    // the right one must pass, so a refusal doesn't block the next try.
    play.type("TextField_1", "AB12").type("TextField_3", "tester02").tap("btn_usercode").wait(0.5);
    EXPECT_EQ(play.server.count("common/getValidCode"), 0);

    play.type("TextField_3", "tester01").tap("btn_usercode").wait(0.5);
    EXPECT_EQ(play.server.last("common/checkPlayer")["userCode"], "AB12");
    EXPECT_EQ(g_Account->getCurrentAreaInfo().id, 9);
}

TEST(Login, EndsTheGameAtTheSecondBackKey) {
    Play play;
    openLogin(play);
    // Presses the key after the given pause and tells whether the game now wishes to exit.
    const auto endsWhenPressedAfter = [&](double seconds) {
        play.wait(seconds);
        stage::director().backKey();
        return g_gameManager->wish() == GameManager::Wish::exit;
    };
    // A second press counts if it follows neither too quickly nor too late: 0.4 and 4 seconds
    // don't end the game, 1 second does. Each press is measured against the one just before it, or
    // some of these twenty, spread over 7.6 seconds, would end it.
    for (int quick = 0; quick < 20; ++quick) EXPECT_FALSE(endsWhenPressedAfter(0.4));
    for (int late = 0; late < 2; ++late) EXPECT_FALSE(endsWhenPressedAfter(4));
    EXPECT_TRUE(endsWhenPressedAfter(1));
}

}  // namespace login_test
