// A name server that doesn't answer. Looking up a host ends only when the test wants it.
#include <dlfcn.h>
#include <gtest/gtest.h>
#include <netdb.h>

#include <condition_variable>

#include "host/download.h"
#include "host/http.h"
#include "host/socket.h"
#include "tests/host/loopback.h"

namespace silent_names_test {

constexpr std::string_view silentHost = "silent.invalid";

struct NameServer {
    std::mutex mutex;
    std::condition_variable changed;
    int asked = 0;    // number of look-ups in this test
    int waiting = 0;  // number of look-ups that haven't ended
    bool answers = false;
};
NameServer& nameServer() {
    static auto* server = new NameServer;  // never deleted, since a look-up can outlive static objects
    return *server;
}

int lookUpInVain() {
    NameServer& server = nameServer();
    std::unique_lock lock(server.mutex);
    ++server.asked;
    ++server.waiting;
    server.changed.notify_all();
    server.changed.wait_for(lock, std::chrono::seconds(30), [&] { return server.answers; });
    --server.waiting;
    server.changed.notify_all();
    return EAI_AGAIN;
}

}  // namespace silent_names_test

// Replaces the C library's function in the whole program, also for the HTTP library.
extern "C" int getaddrinfo(const char* host, const char* service, const addrinfo* wanted, addrinfo** found) {
    if (host && host == silent_names_test::silentHost) return silent_names_test::lookUpInVain();
    static const auto real = reinterpret_cast<decltype(&getaddrinfo)>(dlsym(RTLD_NEXT, "getaddrinfo"));
    return real(host, service, wanted, found);
}

namespace silent_names_test {

struct SilentNameServer : testing::Test {
    SilentNameServer() {
        server.answers = false;
        server.asked = 0;
    }
    ~SilentNameServer() override {
        host::http::discardAll();
        std::unique_lock lock(server.mutex);
        server.answers = true;
        server.changed.notify_all();
        server.changed.wait(lock, [this] { return server.waiting == 0; });
    }

    // Waits for that number of look-ups since the test began.
    void waitForLookUps(int number) {
        std::unique_lock lock(server.mutex);
        server.changed.wait(lock, [&] { return server.asked >= number; });
    }
    bool stillWaiting() {
        const std::lock_guard lock(server.mutex);
        return server.waiting > 0;
    }

    NameServer& server = nameServer();
    const std::string address = "http://" + std::string(silentHost) + "/";
};

TEST_F(SilentNameServer, HoldsUpNeitherTheCallerNorOtherRequests) {
    EXPECT_EQ(host::http::ask({.address = address, .totalSeconds = 0.1}).failure, "connect timed out");
    waitForLookUps(1);  // on a busy machine it begins after the request has timed out
    EXPECT_TRUE(stillWaiting()) << "the caller had to wait for it";

    Loopback other([](Loopback::Peer& peer) {
        peer.readTo("\r\n\r\n");
        peer.write("HTTP/1.1 200 OK\r\nContent-Length: 2\r\n\r\nhi");
    });
    const auto expectOther = [&] {
        std::string text;
        host::http::post({.address = other.address("/")}, [&](const auto& answer) { text = answer.text; });
        deliverAll();
        EXPECT_EQ(text, "hi");
        EXPECT_TRUE(stillWaiting()) << "another request had to wait for it";
    };
    host::http::post({.address = address, .totalSeconds = 0.1}, {});
    deliverAll();
    expectOther();
    host::http::post({.address = address}, {});
    waitForLookUps(3);
    host::http::discardAll();
    expectOther();
}

TEST_F(SilentNameServer, HoldsUpNoEnd) {
    {
        const host::http::Downloads downloads({{"https://" + std::string(silentHost), "never", 1}});
        waitForLookUps(1);
    }
    EXPECT_TRUE(stillWaiting()) << "of a batch of files";

    host::socket().connect(std::string(silentHost), 80);
    waitForLookUps(2);
    host::playSocket(nullptr);
    EXPECT_TRUE(stillWaiting()) << "of the push line";
}

}  // namespace silent_names_test
