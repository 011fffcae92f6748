#pragma once
#include <functional>
#include <string>

#include "core/handlers.h"
#include "host/socket.h"

// The push channel: a connection to the game server that stays open for news the client didn't ask for. It logs in,
// keeps a heartbeat, and is opened again five seconds after each loss.
class VhNet {
public:
    // Connects to "http://host:port" and ends the connection before it. False for an address without a port: then the
    // channel stays closed.
    bool open(std::string address);
    void disConnect();
    bool isConnected() const { return state_ == State::connected; }
    int line() const { return line_; }  // changes with each successful login

    // Returns false, and sends nothing, while there is no connection.
    bool sendMessage(int msgId, const Json& data);
    // Calls the handler for each message with that id. A target has one handler for each id; the last one counts.
    void registMsgCallback(int msgId, const void* target, Handlers::Handler handler);
    void unregistMsgCallback(int msgId, const void* target) { handlers_.remove(msgId, target); }
    void unregistAllCallback(const void* target) { handlers_.removeAll(target); }

    // Tells the server not to expect heartbeats while the game is in the background.
    void reqToPauseServerHearBeat(bool isReqToPause);
    // Reads for a few milliseconds and leaves the rest to the next frames. The connection is given up as silent only
    // when nothing is left to read: an answer may stand behind many other messages.
    void updateForMainLoop(double delta);

    // Set by wiring and by gameCommon.
    std::function<Json()> loginFields = [] { return Json::object(); };
    std::function<void(bool isPoor)> onHealth = [](bool) {};

private:
    enum class State { closed, connecting, loggingIn, connected, waiting };

    void connect();
    void lost();
    void loggedIn();
    void readNotices();
    void take(const host::Notice& notice);
    void dispatch(int msgId, const std::string& text);
    void keepAlive();

    State state_ = State::closed;
    std::string host_;
    int port_ = 0, line_ = 0;
    double pollIn_ = 0;       // seconds until the queue is looked at again
    bool moreWaits_ = false;  // the last look ended before the queue was found empty
    double wait_ = 0;     // seconds until the next heartbeat, the next attempt to connect or the end of this attempt
    int unanswered_ = 0;  // heartbeats since the last answer
    Handlers handlers_;
};

inline VhNet* g_vhNet = nullptr;
