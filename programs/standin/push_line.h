#pragma once
#include <atomic>
#include <functional>
#include <list>
#include <mutex>
#include <string>
#include <thread>

// The server's end of the push channel: a connection for each client, on a port that only this machine can reach.
class PushLine {
public:
    // `received` gets each message together with the connection's player, whom a login sets. It may call send().
    using Received =
        std::function<void(std::atomic<long long>& player, int line, int message, const std::string& json)>;
    PushLine(int port, Received received);
    ~PushLine();

    void send(int line, int message, const std::string& json);
    void sendTo(long long player, int message, const std::string& json);

private:
    struct Client {
        int socket;
        std::atomic<long long> player = 0;
        std::thread thread;
    };
    void accept();
    void serve(Client& client);

    int listener_;
    Received received_;
    std::mutex lock_;
    std::list<Client> clients_;
    std::atomic<bool> ending_ = false;
    std::thread thread_;
};
