/*
 * Begins and ends listening twenty times, with a new server and a free port each time.
 */
#include "programs/standin/listening.h"

#include <gtest/gtest.h>

namespace {

TEST(Listening, EndsAlsoRightAfterItHasBegun) {
    for (int i = 0; i < 20; ++i) {
        httplib::Server server;
        ASSERT_GT(server.bind_to_any_port("127.0.0.1"), 0);
        Listening listening(server);
    }
}

}  // namespace
