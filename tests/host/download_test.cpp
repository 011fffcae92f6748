#include "host/download.h"

#include <gtest/gtest.h>

#include "host/clock.h"
#include "tests/host/loopback.h"

namespace download_test {

TEST(Downloads, GiveUpTogetherWhenHardlyAnythingComes) {
    Loopback server([](Loopback::Peer& peer) {
        peer.readTo("\r\n\r\n");
        peer.write("HTTP/1.1 200 OK\r\nContent-Length: 100000\r\n\r\nthe first few bytes");
        peer.waitForTheEnd();
    });
    const auto folder = std::filesystem::path(testing::TempDir()) / ("downloads" + std::to_string(getpid()));
    std::vector<host::http::Download> files;
    for (int i = 0; i < 20; ++i) files.push_back({server.address("/"), folder / std::to_string(i), 100000});
    host::clock::takeOver(0);
    host::http::Downloads downloads(files);
    while (server.connections < 6) std::this_thread::yield();
    for (std::size_t ended = 0; !downloads.finished(); std::this_thread::yield()) {
        host::clock::advance(0.1);
        ended += downloads.take().size();
        EXPECT_TRUE(ended == 0 || downloads.stalled());
    }
    EXPECT_TRUE(downloads.stalled());
    EXPECT_TRUE(std::filesystem::is_empty(folder));
    host::clock::release();
    std::filesystem::remove_all(folder);
}

}  // namespace download_test
