#pragma once
#include <functional>
#include <string>
#include <vector>

#include "core/json.h"

// The push channel: one line to the game server that stays open for what it has to say by itself. It logs in, keeps a
// heartbeat, and comes back five seconds after each loss.
class VhNet {
public:
    using MsgCallback = std::function<void(const Value& body)>;

    // To "http://host:port"; a line that is open ends. False for an address without a port: then nothing is ever
    // pushed.
    bool open(std::string address);
    void disConnect();
    bool isConnected() const { return state_ == State::connected; }

    // Sends a message while the line is up; else it is lost.
    bool sendMessage(int msgId, const Json& data);
    void registMsgCallback(int msgId, const void* target, MsgCallback handler);  // a target has one handler for each id
    void unregistMsgCallback(int msgId, const void* target);
    void unregistAllCallback(const void* target);

    // Around the background, where no heartbeat is sent.
    void reqToPauseServerHearBeat(bool isReqToPause);
    void updateForMainLoop(double delta);

    // Filled by wiring and by whoever follows the line's health.
    std::function<Json()> loginFields = [] { return Json::object(); };
    std::function<void(bool isPoor)> onHealth = [](bool) {};

private:
    enum class State { closed, connecting, loggingIn, connected, waiting };
    struct Registered {
        int msgId;
        const void* target;
        MsgCallback handler;
    };

    void connect();
    void lost();
    void loggedIn();
    void readNotices();
    void dispatch(int msgId, const std::string& text);
    void keepAlive();

    State state_ = State::closed;
    std::string host_;
    int port_ = 0;
    double pollIn_ = 0;      // seconds to the next look into the queue
    double wait_ = 0;        // until the next heartbeat, reconnect or the end of a login's patience
    double unanswered_ = 0;  // when the oldest heartbeat without an answer was sent; 0: none
    std::vector<Registered> registered_;
};

inline VhNet* g_vhNet = nullptr;
