#include "core/Consts.h"
#include "core/gameCommon.h"
#include "core/gameManager.h"
#include "core/vhNet.h"
#include "game/login/PluginChannel.h"
#include "game/login/sdkManager.h"
#include "state/PlayerMode.h"
#include "state/guideData.h"
#include "tests/game/login.h"
#include "tests/play/network.h"
#include "tests/play/package.h"

namespace channel_test {

namespace channel = host::channel;
using channel::Platform;

// A package that offers the logins of many stores, with one of them active.
struct Bundle : Package {
    Bundle() : Package("aggregator") {
        // The functions hold a pointer to this Bundle, so it must stay where it was built for as
        // long as the client may call them.
        services.aggregator = [this](auto&, auto&) {
            return channel::Aggregator{.channelId = "160136",
                                       .listen = [this](auto& listener) { tell = listener; },
                                       .login = [this](auto&, auto&) { ++logins; },
                                       .isLogined = [this] { return logins > 0; },
                                       .userId = [] { return "501"; },
                                       .submitLoginGameRole = [this](auto& role) { roles.push_back(role); }};
        };
    }
    // Set when the client registers its listener. Until then a message sent through it reaches
    // nobody.
    channel::Aggregator::Listener tell;
    int logins = 0;
    std::vector<std::string> roles;
};

// Logs the calls of the package's functions with their arguments.
void noteCalls(Package& package, std::map<std::string, std::string>& calls) {
    package.services.call = [&calls](std::string_view function, const std::string& argument) {
        // A later call of the same function replaces the earlier argument. The map is held by
        // reference and must outlive the client's calls.
        calls[std::string(function)] = argument;
        // Every function gets this answer, which is where the "af-1" expected as af_uid further
        // down comes from.
        return std::optional<std::string>("af-1");
    };
}

TEST(Channel, SignsInOutAndSwitchesOnPhones) {
    Package package;
    int logins = 0;
    std::string role;
    package.services = {.platform = Platform::android,
                        .login = [&] { ++logins; },
                        .updateRoleInfo = [&](auto& info) { role = info; },
                        .pushClientId = [] { return "push-1"; }};
    Play play;
    saveAnAccount(play);
    const std::string token = g_Account->getToken();
    openLogin(play);
    EXPECT_EQ(logins, 1);
    EXPECT_TRUE(play.shows("btn_login")) << "the channel's own window asks";
    // A result of 0 is a failed login, after which the client opens the channel's window again. A
    // result of 1 brings the account.
    onBrenloSdkLogin(0, "", "", "");
    EXPECT_EQ(logins, 2);
    onBrenloSdkLogin(1, "88001", "lord", token);
    play.tap("btn_login").wait(0.5);
    EXPECT_TRUE(isIn(sceneMode::cg));
    EXPECT_EQ(Value::parse(role).value()["optType"].integer(), sdkManager::roleCreated);
    EXPECT_EQ(sdkManager::getQuenTaClientId(), "push-1");

    g_sceneManager->setScene(sceneMode::game);
    // The store has already chosen the next account, so the client goes back to the login screen
    // without asking for a login: the count stays at 2. After a logout there is no account, and it
    // asks a third time.
    onBrenloSdkSwitchAccount("88002", "other", "token");
    play.wait(1);
    EXPECT_TRUE(isIn(sceneMode::login));
    EXPECT_EQ(g_Account->getUserPlatformUid(), "88002") << "the new account is kept";
    EXPECT_EQ(logins, 2);

    g_sceneManager->setScene(sceneMode::game);
    onBrenloSdkLogout();
    play.wait(1);
    EXPECT_TRUE(isIn(sceneMode::login));
    EXPECT_EQ(logins, 3);
}

TEST(Channel, LeavesNothingOfOnePlayerToTheNext) {
    Play play;
    g_guideData->guideEnabled = false;  // both players are new
    const auto enterAndBeInvited = [&](int id, const char* alliance) {
        g_sceneManager->setScene(sceneMode::loading);
        play.wait(3);
        // Plays the part of the push channel, which would deliver such an invitation as an event.
        g_gameCommon->dispatchEvent(Consts::CustomEvent::GuildInvite,
                                    toValue({{"guild", {{"id", id}, {"name", alliance}}}}));
    };
    enterAndBeInvited(1, "合纵盟");
    const auto first = g_PlayerMode->held()->id;
    ASSERT_TRUE(g_vhNet->isConnected());

    onBrenloSdkSwitchAccount("88002", "other", "token");
    // Checked without any wait: the connection and the player's data must be dropped during the
    // switch itself, or news for the first player could still reach the second.
    EXPECT_FALSE(g_vhNet->isConnected());
    EXPECT_FALSE(g_PlayerMode->held());
    enterAndBeInvited(2, "连横盟");
    EXPECT_NE(g_PlayerMode->held()->id, first);
    // Neither invitation has been opened yet, so the first would turn up here if the switch had
    // left it behind.
    g_sceneManager->clearRoot(SceneManager::ui);
    play.tap("Button_1");
    EXPECT_TRUE(play.sees("连横盟"));
    EXPECT_FALSE(play.sees("合纵盟"));
}

TEST(Channel, ProvesTheTokenOfAStoreBeforeItEnters) {
    Package package("huawei");
    package.services = {.platform = Platform::android, .login = [] {}};
    Play play;
    saveAnAccount(play);  // leaves a token, as the login of the store would
    openLogin(play);
    std::string sent;
    host::http::playNetwork([&](const host::http::Post& post) {
        if (post.address.ends_with("/login")) sent = post.body;
        return answer(play.server, post);
    });
    // The first tap has the token checked and stays on the login screen. The second enters, with
    // the store's name added to the user id.
    play.tap("btn_login").wait(5);
    EXPECT_TRUE(isIn(sceneMode::login));
    // Searched as plain text, so the number must be sent without quotes and as 7.2, not as a
    // longer fraction.
    EXPECT_NE(sent.find(R"("channel_extern_data":7.2)"), sent.npos) << sent;
    play.tap("btn_login").wait(0.5);
    EXPECT_EQ(play.server.last("common/checkPlayer")["uuid"], "88001_huawei");
}

TEST(Channel, KeepsFacebookAccountsOffLaterServers) {
    Package package("googleplay");
    package.settings.region = "zhtw";
    Play play;
    saveAnAccount(play);
    openLogin(play);
    play.tap("btn_2").wait(0.2).tap("Panel_6").tap("Button_1_0").wait(0.2).tap("btn_login").wait(0.5);
    EXPECT_TRUE(play.shows("btn_ok"));
    // The message must appear translated, not as its bare key. The missing request below shows
    // that the client refuses by itself.
    EXPECT_FALSE(play.sees("accountFbDisableTip"));
    EXPECT_EQ(play.server.count("common/getValidCode"), 0);
}

TEST(Channel, SaysWhereAPlayerCameFromOnNewerApplePackages) {
    struct Case {
        Platform platform;
        const char *version, *uid, *source;
        bool tracks;
    };
    for (const Case& c : {Case{Platform::ipad, "2.1", "af-1", "poster", true},
                          {Platform::ipad, "2.0.9.9", "null", "null", true},
                          {Platform::ipad, "0.0.0.1", "null", "null", false},
                          {Platform::android, "2.1", "null", "null", false}}) {
        SCOPED_TRACE(c.version);
        Package package;
        std::map<std::string, std::string> calls;
        noteCalls(package, calls);
        package.settings.packageVersion = c.version;
        package.services.platform = c.platform;
        package.services.registerAfScriptHandler = [](const auto& handler) { handler("poster"); };
        Play play;
        signIn(play);
        play.tap("btn_login").wait(0.5);
        EXPECT_EQ(play.server.last("common/checkPlayer")["af_uid"], c.uid);
        EXPECT_EQ(play.server.last("common/checkPlayer")["af_media_sourc"], c.source);
        EXPECT_EQ(calls.contains("trackLoginEvent"), c.tracks);
    }
}

TEST(Channel, ClearsTheBadgeOfWhoeverComesBackToTheGame) {
    Package package;
    std::map<std::string, std::string> calls;
    noteCalls(package, calls);
    Play play;
    g_sceneManager->setScene(sceneMode::game);
    play.wait(1);
    // Forgets what was called while the game started, so that a badge cleared then can't pass for
    // one cleared on the return.
    calls.clear();
    g_gameManager->onDidEnterBackground();
    EXPECT_FALSE(calls.contains("setBadge"));
    g_gameManager->onWillEnterForeground();
    EXPECT_EQ(calls["setBadge"], "0");
}

TEST(Channel, ReportsTheLordToTheStoreThatAsks) {
    Package package("aligames");
    std::map<std::string, std::string> calls;
    noteCalls(package, calls);
    package.services.platform = Platform::android;
    Play play;
    sdkManager::addPlayerInfo(sdkManager::enterGame);
    const auto role = standin::Json::parse(calls["submitRoleData"]);
    EXPECT_EQ(role["dataType"], "1");
    // Compared as JSON, where the text "1" would not equal the number 1. The dataType above, in
    // contrast, has to be text.
    EXPECT_EQ(role["roleLevel"], 1) << "a number for this store";
    EXPECT_EQ(role["partyName"], "暂无公会");
}

TEST(Aggregator, IsMissedWhereThePackageShouldHaveOne) {
    // Named like the package in Bundle but given no aggregator, so the login button can only lead
    // to a message.
    Package package("aggregator");
    Play play;
    openLogin(play);
    play.tap("btn_login").wait(0.1);
    EXPECT_TRUE(play.sees("pluginChannel invaild"));
}

TEST(Aggregator, LogsInAtEveryVisitOfTheLoginScreen) {
    Bundle bundle;
    Play play;
    // On the second visit isLogined already says yes, and the client must ask for a login all the
    // same.
    for (const int visit : {1, 2}) {
        openLogin(play);
        play.wait(5).tap("btn_login").wait(0.1);
        ASSERT_EQ(bundle.logins, visit);
        bundle.tell(channel::loginSuccess, R"({"ext": {"last": {"last_server_id": 9}, "list": []}})");
        play.wait(0.2);
        EXPECT_TRUE(play.sees("登录成功"));
        EXPECT_TRUE(play.sees("邯郸")) << "where the account played last";
        // The first tap logs in at the store; this one enters the game with the account the store
        // reported.
        play.wait(5).tap("btn_login").wait(0.2);
        EXPECT_FALSE(isIn(sceneMode::login));
        EXPECT_EQ(play.server.last("common/checkPlayer")["uuid"], "501_qirv");
    }
}

TEST(Aggregator, RestartsAndEndsTheGame) {
    Bundle bundle;
    bundle.services.platform = Platform::android;
    Play play;
    // Creating the channel also registers the listener, without which the messages below would go
    // unheard.
    EXPECT_EQ(PluginChannel::getInstance()->getCurrentChannelName(), "tencent");
    // With this text the message must not end the game, while the same message with an empty text
    // does so further down.
    bundle.tell(channel::exitPage, "onGameExit");
    EXPECT_EQ(g_gameManager->wish(), GameManager::Wish::none);
    bundle.tell(channel::accountSwitchSuccess, "");
    EXPECT_EQ(g_gameManager->wish(), GameManager::Wish::restart);

    play.restart();
    bundle.tell(channel::loginSuccess, "{}");
    EXPECT_EQ(g_Account->getUserPlatformUid(), "") << "who listened went with the run before";

    // The restart took the old listener away, so the channel has to be created again before the
    // store can be heard.
    PluginChannel::getInstance();
    g_sceneManager->setScene(sceneMode::game);
    bundle.tell(channel::exitPage, "");
    // Leaving from within the game first submits the role to the store. This has to stop the test
    // on failure, as back() needs an element.
    ASSERT_FALSE(bundle.roles.empty());
    EXPECT_EQ(standin::Json::parse(bundle.roles.back())["dataType"], "4");
    EXPECT_EQ(g_gameManager->wish(), GameManager::Wish::exit);
}

}  // namespace channel_test
