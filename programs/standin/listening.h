#pragma once
#include <httplib.h>

#include <thread>

// Serves a port that is already bound, from its construction to its destruction.
class Listening {
public:
    explicit Listening(httplib::Server& server) : server_(server), thread_([this] { server_.listen_after_bind(); }) {
        // stop() does nothing until the server runs.
        while (!server_.is_running()) std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    ~Listening() {
        server_.stop();
        thread_.join();
    }

private:
    httplib::Server& server_;
    std::thread thread_;
};
