/*
 * Runs the client socket against a loopback peer whose script is a lambda. The test thread
 * connects, sends and then polls the socket through next(), which turns each notice into a string
 * that can be compared. Together the tests follow a connection from connect through messages to
 * its loss or its closing.
 */
#include "host/socket.h"

#include <gtest/gtest.h>

#include "host/clock.h"
#include "tests/host/loopback.h"

namespace socket_test {

using host::Notice;

// The next notice in words, or "silence" when none comes in time.
std::string next(double seconds = 30) {
    // The pause sits in the loop's step, so it also follows an empty pick; a notice that is
    // waiting is returned without delay.
    for (const double end = host::clock::steady() + seconds; host::clock::steady() < end; host::clock::sleep(0.002)) {
        const auto notice = host::socket().pick();
        if (!notice) continue;
        if (notice->kind != Notice::message) return notice->kind == Notice::connected ? "connected" : "lost";
        // The text comes last, so a message without text ends in a space, as in "0 10001 ".
        return std::to_string(notice->request) + " " + std::to_string(notice->id) + " " + notice->text;
    }
    return "silence";
}

// The socket is shared by the whole process, so it is reset here even when an assertion has ended
// a test early.
struct Line : testing::Test {
    ~Line() override { host::playSocket(nullptr); }
};

TEST_F(Line, CarriesMessagesBothWays) {
    const std::string big(3 << 20, 'x');
    Loopback server([&](Loopback::Peer& peer) {
        const std::string login = host::packMessage(100004, 10000, "{\"a\":1}");
        EXPECT_EQ(peer.read(login.size()), login);
        const std::string answers = host::packMessage(0, 10001, "") + host::packMessage(-1, 10005, big);
        peer.write(answers.substr(0, 5));  // a message may come in pieces
        host::clock::sleep(0.01);
        peer.write(answers.substr(5));
    });
    EXPECT_FALSE(host::socket().send(100004, 10000, "too early"));
    host::socket().connect("localhost", server.port);
    ASSERT_EQ(next(), "connected");
    EXPECT_TRUE(host::socket().send(100004, 10000, "{\"a\":1}"));
    EXPECT_EQ(next(), "0 10001 ");
    EXPECT_EQ(next(), "-1 10005 " + big);
    // The peer's function is over after its last write; the loss must not overtake the messages
    // sent before it.
    EXPECT_EQ(next(), "lost");
    EXPECT_FALSE(host::socket().send(100004, 10000, "too late"));
}

TEST_F(Line, IsLostWhenNobodyAnswersOrNonsenseComes) {
    // Nobody is expected to listen on port 1, so "lost" comes without a "connected" before it.
    host::socket().connect("127.0.0.1", 1);
    EXPECT_EQ(next(), "lost");

    Loopback server([](Loopback::Peer& peer) {
        // The peer keeps its end open after these bytes, so the loss has to come from the client
        // refusing them.
        peer.write(std::string(12, '\xff'));
        peer.waitForTheEnd();
    });
    host::socket().connect("127.0.0.1", server.port);
    EXPECT_EQ(next(), "connected");
    EXPECT_EQ(next(), "lost");
}

TEST_F(Line, SaysNothingMoreOnceClosed) {
    std::atomic<int> ended = 0;
    Loopback server([&](Loopback::Peer& peer) {
        peer.write(host::packMessage(0, 10001, "{}"));
        peer.waitForTheEnd();
        ++ended;
    });
    host::socket().connect("127.0.0.1", server.port);
    EXPECT_EQ(next(), "connected");
    // Gives the message time to arrive, so that close also has to drop what is already waiting to
    // be picked.
    host::clock::sleep(0.02);
    host::socket().close();
    EXPECT_EQ(next(0.05), "silence");
    // Waits up to 30 seconds (6000 times 5 ms) for the peer to see the end.
    for (int i = 0; i < 6000 && !ended; ++i) host::clock::sleep(0.005);
    EXPECT_EQ(ended, 1);

    host::socket().connect("127.0.0.1", server.port);  // a closed socket can be used again
    EXPECT_EQ(next(), "connected");
    EXPECT_EQ(next(), "0 10001 {}");
}

}  // namespace socket_test
