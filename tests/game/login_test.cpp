#include "game/login/LoginLayer.h"

#include <gtest/gtest.h>

#include "core/gameManager.h"
#include "core/saveCache.h"
#include "core/sceneManager.h"
#include "game/login/sdkManager.h"
#include "host/channel.h"
#include "host/files.h"
#include "tests/play/play.h"

using Mischief = standin::World::Mischief;

namespace {

// As after the first start of the day, with the notice read.
void openLogin(Play& play) {
    g_sceneManager->setScene(sceneMode::login);
    play.wait(1);
    if (play.shows("btn_confirm")) play.tap("btn_confirm");
}

void saveAnAccount(Play& play) {
    g_Account->userPlatformRegist("lord@example.org", "secret1", [](bool, const Value&) {});
    play.wait(0.1);
    ASSERT_FALSE(g_Account->getUserPlatformUid().empty());
}

// The account that this device knows signs in.
void signIn(Play& play) {
    saveAnAccount(play);
    openLogin(play);
    play.tap("btn_1").wait(0.2).tap("btn_2").wait(0.3);
}

bool isIn(sceneMode mode) { return g_sceneManager->getCurrentSceneMode() == mode; }

}  // namespace

TEST(Login, LeadsWhoeverHasNoAccountToRegister) {
    Play play;
    openLogin(play);
    EXPECT_FALSE(play.shows("btn_login"));
    play.tap("btn_1").wait(0.3).tap("btn_tab_2");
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
    EXPECT_EQ(sent["af_uid"], "null");
    EXPECT_FALSE(g_session->loginHashCode.empty());
}

TEST(Login, TakesASavedAccountInFourTaps) {
    Play play;
    saveAnAccount(play);
    g_sceneManager->setScene(sceneMode::login);
    play.wait(1);
    play.tap("btn_confirm").wait(0.2).tap("btn_1").wait(0.2).tap("btn_2").wait(0.3).tap("btn_login").wait(0.5);
    EXPECT_TRUE(isIn(sceneMode::cg));

    // The second time the server knows the lord.
    openLogin(play);
    play.wait(5).tap("btn_1").wait(0.2).tap("btn_2").wait(0.3).tap("btn_login").wait(0.5);
    EXPECT_TRUE(isIn(sceneMode::loading));
}

TEST(Login, SaysWhyItFailedAndGoesOnFromThere) {
    struct Case {
        const char* path;
        Mischief::Kind kind;
        const char* sees;
        int number = 0;
    };
    for (const Case& c : {Case{"getServerList", Mischief::cut, "服务器列表加载失败"},
                          {"getServerList", Mischief::notJson, "服务器列表加载失败"},
                          {"getServerList", Mischief::empty, "服务器列表加载失败"},
                          {"getServerList", Mischief::noCode, "服务器列表加载失败"},  // an object without servers
                          {"getServerList", Mischief::late, "服务器列表加载失败"}}) {
        Play play;
        play.server.misbehave({.path = c.path, .kind = c.kind});
        openLogin(play);
        if (c.kind == Mischief::late) play.wait(20);
        EXPECT_TRUE(play.sees(c.sees));
        play.wait(0.5).tap("btn_ok").wait(0.5);
        EXPECT_TRUE(play.shows("btn_confirm"));
    }
    for (const Case& c : {Case{"login_server/login", Mischief::cut, "网络连接失败"},
                          {"getValidCode", Mischief::code, "暂时连不上", 9996},
                          {"checkPlayer", Mischief::status, "网络连接失败", 500}}) {
        SCOPED_TRACE(c.path);
        Play play;
        signIn(play);
        play.server.misbehave({.path = c.path, .kind = c.kind, .number = c.number});
        play.tap("btn_login").wait(0.5);
        EXPECT_TRUE(play.sees(c.sees));
        EXPECT_TRUE(isIn(sceneMode::login));
        if (play.shows("btn_ok")) play.tap("btn_ok");
        play.wait(1).tap("btn_login").wait(0.5);
        EXPECT_TRUE(isIn(sceneMode::login)) << "taps within five seconds count as one";
        play.wait(4).tap("btn_login").wait(0.5);
        EXPECT_TRUE(isIn(sceneMode::cg));
    }
}

TEST(Login, RefusesATokenThatTheLoginServerDoesNotKnow) {
    Play play;
    signIn(play);
    play.server.shared["tokens"].clear();
    play.tap("btn_login").wait(0.5);
    EXPECT_TRUE(play.sees("verfity fail"));
    EXPECT_EQ(play.server.count("common/getValidCode"), 0);
}

TEST(Login, TellsOfMaintenanceWhenTheServerIsShut) {
    Play play;
    signIn(play);
    constexpr int shut = 3;
    g_saveCache->set(g_Account->getTargetAreaTag(), shut);
    LoginLayer::current()->updateView();
    play.tap("btn_login").wait(0.5);
    EXPECT_TRUE(play.sees("渑池正在修缮城墙"));
    EXPECT_TRUE(isIn(sceneMode::login));
}

TEST(Login, EntersTheServerThatWasPicked) {
    Play play;
    signIn(play);
    play.tap("bg_select_server").wait(0.2);
    EXPECT_TRUE(play.sees("1-3区")) << "the hidden fourth server doesn't count";
    const auto tapRow = [&](const char* list, int index) {
        const stage::Node* row = dynamic_cast<stage::ListView&>(*play.find(list)).row(index);
        play.tapAt(row->toWorld({row->width() / 2, row->height() / 2})).wait(0.3);
    };
    const auto chooseRow = [&](int tab, int row) {
        tapRow("ListView_left", tab);
        tapRow("ListView_right", row);
    };
    chooseRow(2, 2);  // in maintenance
    EXPECT_TRUE(play.sees("渑池正在修缮城墙"));
    play.wait(0.4).tap("btn_ok").tap("btn_1").wait(0.2);

    chooseRow(1, 0);  // the recommended one
    EXPECT_FALSE(play.shows("ListView_left"));
    EXPECT_TRUE(play.sees("邯郸"));
    play.tap("btn_login").wait(0.5);
    EXPECT_TRUE(isIn(sceneMode::cg));
    EXPECT_TRUE(play.server.players.contains("s2/88001_qirv"));
    EXPECT_EQ(g_saveCache->number("target_area_88001_qirv"), 0);
    EXPECT_EQ(g_Account->getUserConfig().lastServerId, 2);
}

TEST(Channel, SignsInOutAndSwitchesOnPhones) {
    auto& services = host::channel::services();
    int logins = 0;
    std::string role;
    services = {.platform = host::channel::Platform::android,
                .login = [&] { ++logins; },
                .updateRoleInfo = [&](auto& info) { role = info; },
                .pushClientId = [] { return "push-1"; }};
    {
        Play play;
        saveAnAccount(play);
        const std::string token = g_Account->getToken();
        openLogin(play);
        EXPECT_EQ(logins, 1);
        EXPECT_TRUE(play.shows("btn_login")) << "the channel's own window asks";
        onBrenloSdkLogin(0, "", "", "");
        EXPECT_EQ(logins, 2);
        onBrenloSdkLogin(1, "88001", "lord", token);
        play.tap("btn_login").wait(0.5);
        EXPECT_TRUE(isIn(sceneMode::cg));
        EXPECT_EQ(Value::parse(role).value()["optType"].integer(), sdkManager::roleCreated);
        EXPECT_EQ(sdkManager::getQuenTaClientId(), "push-1");

        g_sceneManager->setScene(sceneMode::game);
        onBrenloSdkSwitchAccount("88002", "other", "token");
        play.wait(1);
        EXPECT_TRUE(isIn(sceneMode::login));
        EXPECT_EQ(g_Account->getUserPlatformUid(), "88002") << "the new account is kept";
        EXPECT_EQ(logins, 2);
    }
    services = {};
}

TEST(Channel, LogsInThroughABundleOfStores) {
    namespace channel = host::channel;
    const auto package = std::filesystem::temp_directory_path() / ("package-" + std::to_string(getpid()));
    std::filesystem::create_directories(package);
    host::files::writeWhole(package / "client_params.json", R"({"download_channel": "aggregator"})");
    host::files::prependSearchPath(package);
    channel::Aggregator::Listener tell;
    bool in = false;
    {
        Play play;
        openLogin(play);
        play.tap("btn_login").wait(0.1);
        EXPECT_TRUE(play.sees("pluginChannel invaild"));

        channel::services().aggregator = [&](auto&, auto&) {
            channel::Aggregator bundle;
            bundle.listen = [&](auto& listener) { tell = listener; };
            bundle.login = [&](auto&, auto&) { in = true; };
            bundle.isLogined = [&] { return in; };
            bundle.userId = [] { return "501"; };
            return bundle;
        };
        play.wait(5).tap("btn_login").wait(0.1);
        ASSERT_TRUE(in);
        tell(channel::loginSuccess, R"({"ext": {"last": {"last_server_id": 2}, "list": []}})");
        play.wait(0.2);
        EXPECT_TRUE(play.sees("登录成功"));
        EXPECT_TRUE(play.sees("邯郸")) << "where the account played last";
        play.wait(5).tap("btn_login").wait(0.5);
        EXPECT_TRUE(isIn(sceneMode::cg));
        EXPECT_EQ(play.server.last("common/checkPlayer")["uuid"], "501_qirv");

        tell(channel::exitPage, "onGameExit");
        EXPECT_EQ(g_gameManager->wish(), GameManager::Wish::none);
        tell(channel::accountSwitchSuccess, "");
        EXPECT_EQ(g_gameManager->wish(), GameManager::Wish::restart);
    }
    channel::services() = {};
    host::files::removeSearchPath(package);
    std::filesystem::remove_all(package);
}
