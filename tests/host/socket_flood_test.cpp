/*
 * Checks that the client socket holds back its sender: a loopback peer writes parts of at least 1
 * MiB while nobody calls pick, has to stall before all 64 are through, and has to move on once
 * pick takes messages.
 */
#include <gtest/gtest.h>

#include "host/clock.h"
#include "host/socket.h"
#include "tests/host/loopback.h"

// Far more is sent than the buffers of both ends hold, and nobody picks it up.
TEST(SocketFlood, MakesTheSenderWait) {
    constexpr int parts = 64;
    for (const std::size_t length : {std::size_t(1) << 20, std::size_t(0)}) {
        SCOPED_TRACE(length);
        std::string part;
        while (part.size() < 1 << 20) part += host::packMessage(0, 10005, std::string(length, 'x'));
        std::atomic<int> sent = 0;
        Loopback server([&](Loopback::Peer& peer) {
            while (sent < parts && peer.write(part)) ++sent;
            peer.waitForTheEnd();
        });
        host::socket().connect("127.0.0.1", server.port);
        int before = -1;
        // Two equal samples 0.1 seconds apart, with at least one part through, mean that write is
        // blocked.
        for (; before != sent || sent == 0; host::clock::sleep(0.1)) before = sent;
        ASSERT_LT(before, parts);

        // One pick frees little room when the messages are empty, hence the loop.
        const double end = host::clock::steady() + 60;
        while (sent == before && host::clock::steady() < end) host::socket().pick();
        EXPECT_GT(sent, before) << "it goes on as soon as there is room again";
        host::playSocket(nullptr);
    }
}
