#pragma once
#include <arpa/inet.h>
#include <sys/socket.h>
#include <unistd.h>

#include <atomic>
#include <functional>
#include <string>
#include <thread>
#include <vector>

#include "host/clock.h"
#include "host/http.h"

// Waits until all asynchronous requests are answered.
inline void deliverAll() {
    for (int i = 0; i < 3000 && host::http::pending() > 0; ++i) {
        host::clock::sleep(0.01);
        host::http::deliver();
    }
}

// A server on this machine. It calls a function of the test for each connection, and closes the connection afterwards.
class Loopback {
public:
    class Peer {
    public:
        explicit Peer(int file) : file_(file) {}

        // Reads up to `end` and returns all of it. When `end` never comes, this reads until the connection is closed.
        std::string readTo(std::string_view end) {
            while (coming_.find(end) == coming_.npos && readMore()) {
            }
            const auto at = coming_.find(end);
            return take(at == coming_.npos ? coming_.size() : at + end.size());
        }
        std::string read(std::size_t size) {
            while (coming_.size() < size && readMore()) {
            }
            return take(std::min(size, coming_.size()));
        }
        bool write(std::string_view bytes) {
            while (!bytes.empty()) {
                const ssize_t written = ::send(file_, bytes.data(), bytes.size(), MSG_NOSIGNAL);
                if (written <= 0) return false;
                bytes.remove_prefix(static_cast<std::size_t>(written));
            }
            return true;
        }
        void waitForTheEnd() { readTo("no such text"); }

    private:
        bool readMore() {
            char bytes[4096];
            const ssize_t size = ::recv(file_, bytes, sizeof bytes, 0);
            if (size <= 0) return false;
            coming_.append(bytes, static_cast<std::size_t>(size));
            return true;
        }
        std::string take(std::size_t size) {
            std::string taken = coming_.substr(0, size);
            coming_.erase(0, size);
            return taken;
        }
        int file_;
        std::string coming_;
    };

    explicit Loopback(std::function<void(Peer&)> treat) : treat_(std::move(treat)) {
        listener_ = ::socket(AF_INET, SOCK_STREAM, 0);
        sockaddr_in address{};
        address.sin_family = AF_INET;
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        socklen_t size = sizeof address;
        ::bind(listener_, reinterpret_cast<sockaddr*>(&address), size);
        ::listen(listener_, 16);
        ::getsockname(listener_, reinterpret_cast<sockaddr*>(&address), &size);
        port = ntohs(address.sin_port);
        thread_ = std::thread([this] { accept(); });
    }
    ~Loopback() {
        ::shutdown(listener_, SHUT_RDWR);
        thread_.join();
        for (const int file : files_) ::shutdown(file, SHUT_RDWR);
        for (std::thread& thread : threads_) thread.join();
        for (const int file : files_) ::close(file);
        ::close(listener_);
    }

    std::string address(const std::string& path) const { return "http://127.0.0.1:" + std::to_string(port) + path; }

    int port = 0;
    std::atomic<int> connections = 0;

private:
    void accept() {
        for (int file; (file = ::accept(listener_, nullptr, nullptr)) >= 0;) {
            ++connections;
            files_.push_back(file);
            threads_.emplace_back([this, file] {
                Peer peer(file);
                treat_(peer);
                ::shutdown(file, SHUT_RDWR);
            });
        }
    }

    std::function<void(Peer&)> treat_;
    int listener_;
    std::vector<int> files_;
    std::vector<std::thread> threads_;
    std::thread thread_;
};
