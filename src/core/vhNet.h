#pragma once
#include <functional>
#include <string>

#include "core/handlers.h"

// The push channel: a connection to the game server that stays open, so that the server can send messages by itself. It
// logs in, sends heartbeats, and connects again five seconds after each loss.
class VhNet {
public:
    // Connects to "http://host:port" and closes an open connection. False for an address without a port: then no pushes
    // arrive.
    bool open(std::string address);
    void disConnect();
    bool isConnected() const { return state_ == State::connected; }
    int line() const { return line_; }  // number of the connection; changes each time it is made

    // Sends a message while the connection is up; otherwise the message is lost.
    bool sendMessage(int msgId, const Json& data);
    // Calls back for each message with that id. A target has one handler for each id: a second one replaces the first.
    void registMsgCallback(int msgId, const void* target, Handlers::Handler handler);
    void unregistMsgCallback(int msgId, const void* target) { handlers_.remove(msgId, target); }
    void unregistAllCallback(const void* target) { handlers_.removeAll(target); }

    // Stops the heartbeats while the client is in the background.
    void reqToPauseServerHearBeat(bool isReqToPause);
    void updateForMainLoop(double delta);

    // Filled by app/wiring.cpp and by whoever watches the connection.
    std::function<Json()> loginFields = [] { return Json::object(); };
    std::function<void(bool isPoor)> onHealth = [](bool) {};

private:
    enum class State { closed, connecting, loggingIn, connected, waiting };

    void connect();
    void lost();
    void loggedIn();
    void readNotices();
    void dispatch(int msgId, const std::string& text);
    void keepAlive();

    State state_ = State::closed;
    std::string host_;
    int port_ = 0, line_ = 0;
    double pollIn_ = 0;   // seconds until the queue is read again
    double wait_ = 0;     // seconds until the next heartbeat, the next attempt or the end of the present attempt
    int unanswered_ = 0;  // heartbeats since the last answer
    Handlers handlers_;
};

inline VhNet* g_vhNet = nullptr;
