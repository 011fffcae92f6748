/*
 * Tests the push channel without a network. Line is the socket that the client gets, and FarEnd
 * holds the server's side of it: what the client sends is kept in `heard`, what it receives waits
 * in `coming`, and the flags decide what is answered. The fixture turns events into signs in
 * `health` and `items`, while play.wait lets time pass. The two tests at the end concern the event
 * handlers themselves.
 */
#include <deque>

#include "core/Consts.h"
#include "core/gameCommon.h"
#include "core/gameManager.h"
#include "core/session.h"
#include "core/vhNet.h"
#include "host/clock.h"
#include "host/digest.h"
#include "host/http.h"
#include "host/socket.h"
#include "tests/play/play.h"

// The address sanitizer defines it; without that it is null.
extern "C" std::size_t __sanitizer_get_current_allocated_bytes() __attribute__((weak));

namespace push_test {

using namespace Consts;

// The server's end of the push channel, controlled by the test.
struct FarEnd {
    // Read at the moment of a connect or send, so a test can change them while connected. Clearing
    // `reachable` doesn't break a standing connection; breakOff does that.
    bool reachable = true, answersLogin = true, answersHeartbeat = true;
    int connects = 0;
    std::vector<std::pair<int, standin::Json>> heard;
    std::deque<host::Notice> coming;

    void push(const Json& body) { coming.push_back({host::Notice::message, 0, NetMsg::ServerPushRsp, body.dump()}); }
    void breakOff() { coming.push_back({host::Notice::lost}); }
    int count(int message) const {
        return static_cast<int>(std::ranges::count(heard, message, &std::pair<int, standin::Json>::first));
    }
};

class Line : public host::Socket {
public:
    explicit Line(FarEnd& end) : end_(end) {}
    void connect(const std::string&, int) override {
        ++end_.connects;
        // Replaces the queue, so that notices of an earlier connection can't reach the new one.
        end_.coming = {{end_.reachable ? host::Notice::connected : host::Notice::lost}};
    }
    void close() override { end_.coming.clear(); }
    bool send(int, int id, const std::string& json) override {
        // Recorded whether or not an answer follows. Since send returns true in each case, the
        // client can notice a dead server just by its silence.
        end_.heard.emplace_back(id, standin::Json::parse(json));
        if (id == NetMsg::LoginReq && end_.answersLogin) answer(NetMsg::LoginRsp);
        if (id == NetMsg::HeartBeatReq && end_.answersHeartbeat) answer(NetMsg::HeartBeatRsp);
        return true;
    }
    std::optional<host::Notice> pick() override {
        if (end_.coming.empty()) return std::nullopt;
        const host::Notice first = end_.coming.front();
        end_.coming.pop_front();
        return first;
    }

private:
    void answer(int id) { end_.coming.push_back({host::Notice::message, 0, id, "{}"}); }
    FarEnd& end_;
};

class Push : public testing::Test {
protected:
    Push() {
        // Comes before vhNetInit, so that the connection opened there already gets a Line.
        host::playSocket([this] { return std::make_unique<Line>(end); });
        g_gameCommon->addEventHandler(CustomEvent::PoorNetWork,
                                      [this](const Value& data) { health += data["is_poor"].truth() ? '-' : '+'; });
        g_gameCommon->addEventHandler(CustomEvent::Item, [this](const Value& push) { items += push["name"].text(); });
        g_gameCommon->vhNetInit();
    }

    // Declared before `play` and so destroyed after it, because a Line of the client refers to it.
    FarEnd end;
    Play play;
    std::string health, items;  // one sign for each event
};

TEST_F(Push, LogsInAndKeepsItsHeartbeat) {
    play.wait(1);
    ASSERT_EQ(end.count(NetMsg::LoginReq), 1);
    const standin::Json& login = end.heard.front().second;
    EXPECT_EQ(login["uuid"], "_qirv");
    EXPECT_EQ(login["hash_code"], host::md5(std::to_string(login["player_id"].get<long long>())));
    play.wait(60);
    // One heartbeat at the beginning and one every five seconds make 1 + 12 in this time.
    EXPECT_EQ(end.count(NetMsg::HeartBeatReq), 13);
    EXPECT_EQ(end.connects, 1);
    EXPECT_EQ(health, "+");
}

TEST_F(Push, ComesBackAfterSilenceAndLoss) {
    play.wait(1);
    end.answersHeartbeat = false;
    // After 15 seconds in total the silence is still borne, after 17 it isn't, so the limit lies
    // between them.
    play.wait(14);  // the last ping with an answer was sent at the beginning
    EXPECT_EQ(health, "+");
    EXPECT_TRUE(g_vhNet->isConnected());
    play.wait(2);
    EXPECT_EQ(health, "+-");
    end.reachable = false;
    play.wait(12);
    // The first connection and two further attempts: retries are spaced out and not made in each
    // frame.
    EXPECT_EQ(end.connects, 3);
    EXPECT_FALSE(g_vhNet->isConnected());
    end.reachable = end.answersHeartbeat = true;
    play.wait(6);
    EXPECT_TRUE(g_vhNet->isConnected());

    // A connection without an answered login doesn't count as connected. As Line answers just at
    // the moment of sending, the client has to send its login again to recover.
    end.answersLogin = false;
    end.breakOff();
    play.wait(10);
    EXPECT_FALSE(g_vhNet->isConnected());
    end.answersLogin = true;
    play.wait(12);
    EXPECT_TRUE(g_vhNet->isConnected());
}

TEST_F(Push, TellsABurstAtOnceAndInOrder) {
    play.wait(1);
    for (const char* name : {"a", "b", "c", "d", "e"}) end.push({{"type", "item"}, {"name", name}});
    // An unknown type and a message cut short must be skipped without holding up the push behind
    // them, which "f" proves.
    end.push({{"type", "nobody knows"}});
    end.coming.push_back({host::Notice::message, 0, NetMsg::ServerPushRsp, "{cut o"});
    end.push({{"type", "item"}, {"name", "f"}});
    play.wait(0.6);
    EXPECT_EQ(items, "abcdef");
}

TEST_F(Push, SpreadsAFloodOverManyFramesAndStaysConnected) {
    constexpr int flood = 12000;
    int read = 0, mostInAFrame = 0;
    g_gameCommon->addEventHandler(CustomEvent::Item, [&](const Value&) {
        ++read;
        // Makes each push cost a millisecond of the game's clock, so that a frame's share of time
        // can run out.
        host::clock::advance(0.001);
    });
    play.wait(1);
    // The answers to all heartbeats of this time stand behind it.
    for (int i = 0; i < flood; ++i) end.push({{"type", "item"}});
    // The bound on frames ends the test if pushes stop coming through. At five a frame, 12000
    // pushes take 2400 frames or 40 seconds, longer than the silence that ends a connection, so
    // pushes themselves must count as a sign of life.
    for (int frame = 0; frame < flood && read < flood; ++frame) {
        const int before = read;
        play.wait(1.0 / 60);
        mostInAFrame = std::max(mostInAFrame, read - before);
    }
    play.wait(20);
    EXPECT_EQ(read, flood);
    EXPECT_LE(mostInAFrame, 5);
    EXPECT_GT(end.count(NetMsg::HeartBeatReq), 10) << "the server expects them during the flood too";
    EXPECT_EQ(end.connects, 1);
    EXPECT_EQ(health, "+");
}

TEST_F(Push, WaitsWhileTheServerIsBusyAnswering) {
    play.server.misbehave(
        {.path = "getBuff", .times = 1000, .kind = standin::World::Mischief::late, .seconds = 1});
    int read = 0, mostAtOnce = 0;
    g_gameCommon->addEventHandler(CustomEvent::Item, [&](const Value&) {
        ++read;
        g_vhHttp->post("Player/getBuff");
        // Measured right after posting, when the number of open requests is at its highest. The
        // client must stop reading pushes while too many are open.
        mostAtOnce = std::max(mostAtOnce, host::http::pending());
    });
    play.wait(1);
    for (int i = 0; i < 100; ++i) end.push({{"type", "item"}});
    // Eight requests at a time, a second each, need about 13 seconds for 100 pushes.
    play.wait(30);
    EXPECT_EQ(read, 100);
    EXPECT_LE(mostAtOnce, 8);
    EXPECT_EQ(health, "+");
}

TEST_F(Push, OpenedAgainReplacesTheFirst) {
    play.wait(1);
    g_gameCommon->vhNetInit();
    play.wait(1);
    end.push({{"type", "item"}, {"name", "a"}});
    play.wait(1);
    // A second "a" would mean that the replaced connection is still listened to.
    EXPECT_EQ(items, "a");
    EXPECT_EQ(end.count(NetMsg::LoginReq), 2);  // one for each connection
}

TEST_F(Push, SurvivesAStayInTheBackground) {
    play.wait(1);
    g_gameManager->onDidEnterBackground();
    // No time passes before this check, so the pause must be told at once, before the game stops.
    EXPECT_EQ(end.heard.back().second["is_pause"], 1);
    play.wait(3600);
    // This is the heartbeat from the beginning; none is sent in the background. The hour without
    // answers must not count as silence after the return.
    EXPECT_EQ(end.count(NetMsg::HeartBeatReq), 1);
    g_gameManager->onWillEnterForeground();
    EXPECT_EQ(end.heard.back().second["is_pause"], 0);
    play.wait(20);
    EXPECT_EQ(end.connects, 1);
    EXPECT_EQ(health, "+");
}

TEST_F(Push, NeedsAnAddressWithAPort) {
    // These lack a host or a port, or exceed the highest port, 65535. The fixture's connection is
    // replaced before any time passes, so it reports no health either.
    for (const char* address : {"", "http://game", "http://:80", "http://game:", "http://game:99999"}) {
        g_session->netHost = address;
        g_gameCommon->vhNetInit();
        play.wait(0.6);
        EXPECT_EQ(end.connects, 1) << address;  // only the connection of the fixture
    }
    EXPECT_EQ(health, "");
}

TEST(Events, ReachWhoeverStillListens) {
    Play play;
    std::string heard;
    const int event = CustomEvent::KingPoint;
    // These serve by their addresses, as the owners under which handlers can be removed.
    const int first = 0, second = 0;
    auto life = std::make_shared<int>();
    g_gameCommon->addEventHandler(
        event, [&](const Value& data) { heard += data["sign"].text() + "1"; }, &first);
    g_gameCommon->addEventHandler(
        event,
        [&](const Value&) {
            // During the same dispatch this handler removes "3" by its owner, ends the life that
            // "4" depends on and throws. Neither may run any more, yet "5" still must.
            heard += "2";
            g_gameCommon->removeAllEventHandlers(&second);
            life = nullptr;
            throw std::runtime_error("a faulty subscriber");
        },
        &first);
    g_gameCommon->addEventHandler(
        event, [&](const Value&) { heard += "3"; }, &second);
    g_gameCommon->addEventHandler(
        event, [&](const Value&) { heard += "4"; }, host::Life(life));
    g_gameCommon->addEventHandler(event, [&](const Value&) { heard += "5"; });

    g_gameCommon->dispatchEvent(event, toValue({{"sign", "x"}}));
    EXPECT_EQ(heard, "x125");
    // The earlier of the two goes, so "1" is missing from now on and "2" stays.
    g_gameCommon->removeEventHandler(event, &first);  // removes one of the two
    g_gameCommon->dispatchEvent(event);
    EXPECT_EQ(heard, "x12525");
    // A null owner stands for the handlers added without one, here "5".
    g_gameCommon->removeEventHandler(event, nullptr);
    g_gameCommon->dispatchEvent(CustomEvent::Chat);
    g_gameCommon->dispatchEvent(event);
    EXPECT_EQ(heard, "x125252");
    // The handler threw in three dispatches, but the same complaint is told once.
    EXPECT_EQ(play.complaints.take(), "signal: a faulty subscriber\n");
}

TEST(Events, TakeNoMemoryWhenNobodyKnowsTheirNumber) {
    if (!__sanitizer_get_current_allocated_bytes) GTEST_SKIP() << "only the address sanitizer counts the memory";
    Handlers handlers;
    const std::size_t before = __sanitizer_get_current_allocated_bytes();
    for (int id = 0; id < 10000; ++id) handlers.call(id, {});
    // This leaves ten bytes for each number, less than a stored entry would take.
    EXPECT_LT(__sanitizer_get_current_allocated_bytes(), before + 100'000);
}

}  // namespace push_test
