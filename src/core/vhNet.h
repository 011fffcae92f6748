#pragma once
#include <functional>
#include <string>

#include "core/handlers.h"

// The push channel: one line to the game server that stays open for what it has to say by itself. It logs in, keeps a
// heartbeat, and comes back five seconds after each loss.
class VhNet {
public:
    // To "http://host:port"; a line that is open ends. False for an address without a port: then nothing is ever
    // pushed.
    bool open(std::string address);
    void disConnect();
    bool isConnected() const { return state_ == State::connected; }
    int line() const { return line_; }  // another number each time that it comes up

    // Sends a message while the line is up; else it is lost.
    bool sendMessage(int msgId, const Json& data);
    // Calls back for each message of that id. A target has one handler for each: a second replaces the first.
    void registMsgCallback(int msgId, const void* target, Handlers::Handler handler);
    void unregistMsgCallback(int msgId, const void* target) { handlers_.remove(msgId, target); }
    void unregistAllCallback(const void* target) { handlers_.removeAll(target); }

    // Around the background, where no heartbeat is sent.
    void reqToPauseServerHearBeat(bool isReqToPause);
    void updateForMainLoop(double delta);

    // Filled by wiring and by whoever follows the line's health.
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
    double pollIn_ = 0;   // seconds to the next look into the queue
    double wait_ = 0;     // until the next heartbeat, the next attempt or the end of this one
    int unanswered_ = 0;  // heartbeats since the last answer
    Handlers handlers_;
};

inline VhNet* g_vhNet = nullptr;
